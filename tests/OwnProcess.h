#pragma once

#include "tests/Patience.h"

#include <filesystem>

// Counts this process's threads and open files, to check that none are left behind.
struct OwnProcess {
	std::ptrdiff_t threads = Count("task");
	std::ptrdiff_t files = Count("fd"); // and sockets

	// Waits until neither count is higher than when this object was made: a thread is still listed for a moment after
	// it was joined.
	void AwaitNoMore() const {
		Await([this] { return Count("task") <= threads; }, "the end of all threads");
		Await([this] { return Count("fd") <= files; }, "the closing of all files and sockets");
	}

private:
	static std::ptrdiff_t Count(const std::string &folder) {
		return std::distance(std::filesystem::directory_iterator("/proc/self/" + folder), {});
	}
};
