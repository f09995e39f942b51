#pragma once

#include "tests/Patience.h"

#include <filesystem>

// What this process holds of the system, for the tests that see to it that nothing is left behind.
struct OwnProcess {
	std::ptrdiff_t threads = Count("task");
	std::ptrdiff_t files = Count("fd"); // and sockets

	// Throws when it holds more than when this was made. A thread is still listed for a moment after it was joined.
	void AwaitNoMore() const {
		Await([this] { return Count("task") <= threads; }, "the end of all threads");
		Await([this] { return Count("fd") <= files; }, "the closing of all files and sockets");
	}

private:
	static std::ptrdiff_t Count(const std::string &folder) {
		return std::distance(std::filesystem::directory_iterator("/proc/self/" + folder), {});
	}
};
