#pragma once

#include <chrono>
#include <functional>
#include <stdexcept>
#include <string>
#include <thread>

// How long tests wait at most: only a fault takes longer, even on a busy machine.
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
inline constexpr int patienceSeconds = 600;
#else
inline constexpr int patienceSeconds = 90;
#endif

// Throws after patienceSeconds.
inline void Await(const std::function<bool()> &isSo, const std::string &what) {
	const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(patienceSeconds);
	while (!isSo()) {
		if (std::chrono::steady_clock::now() > end)
			throw std::runtime_error("waited in vain: " + what);
		std::this_thread::sleep_for(std::chrono::milliseconds(1));
	}
}
