#pragma once

#include "engine/App.h"
#include "net/Discovery.h"
#include "net/NtpManager.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace bench {

// Gives a benchmark an empty data folder, and keeps the network traffic on this machine.
struct BenchGame {
	std::string data = (std::filesystem::temp_directory_path() / "tolvaren-bench-XXXXXX").string();

	BenchGame() {
		if (!mkdtemp(data.data()))
			throw std::runtime_error("no folder for the benchmark's data");
		setenv("TOLVAREN_DATA", data.c_str(), 1);
		engine::App::Configure({.name = "Tolvaren", .version = "1.0", .dataVariable = "TOLVAREN_DATA"});
		tolvaren::NtpManager::server.clear();
		tolvaren::Discovery::address = "127.0.0.1";
	}
	~BenchGame() { std::filesystem::remove_all(data); }
	BenchGame(const BenchGame &) = delete;
};

} // namespace bench
