/*
 * Writes files only when their bytes differ, and spreads numbered work over threads.
 */
#include "Output.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <fstream>
#include <iterator>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace forge {

void WriteIfChanged(const std::filesystem::path &file, const std::vector<std::uint8_t> &bytes) {
	std::error_code ignored;
	// A missing file gives an error size that matches no real one, so it is written. Equal sizes
	// still need the comparison of contents.
	if (std::filesystem::file_size(file, ignored) == bytes.size()) {
		std::ifstream old(file, std::ios::binary);
		if (std::equal(bytes.begin(), bytes.end(), std::istreambuf_iterator<char>(old), {},
				[](std::uint8_t a, char b) { return a == static_cast<std::uint8_t>(b); }))
			return;
	}
	std::filesystem::create_directories(file.parent_path());
	std::ofstream out(file, std::ios::binary | std::ios::trunc);
	out.write(reinterpret_cast<const char *>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
	// Buffered bytes may fail only when they are flushed, so the check comes after closing.
	out.close();
	if (!out)
		throw std::runtime_error("cannot write " + file.string());
}

void OnAllCores(int count, const std::function<void(int)> &work) {
	std::atomic<int> next = 0;
	std::exception_ptr failure;
	std::mutex failureLock;
	const auto run = [&] {
		try {
			// The shared counter hands out each index once, whichever thread is free.
			for (int i = next++; i < count; i = next++)
				work(i);
		} catch (...) {
			const std::lock_guard lock(failureLock);
			if (!failure)
				failure = std::current_exception();
			// Lets the other threads finish their current item and take no more; only the first
			// exception is kept.
			next = count;
		}
	};
	std::vector<std::jthread> threads;
	const int cores = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
	// Starts at 1 because the calling thread works too: 3 items on 8 cores need 2 more threads.
	for (int i = 1; i < std::min(cores, count); i++)
		threads.emplace_back(run);
	run();
	// Joins the threads, so that failure can be read without the lock.
	threads.clear();
	if (failure)
		std::rethrow_exception(failure);
}

} // namespace forge
