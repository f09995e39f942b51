#pragma once

#include "engine/system/UdpSocket.h"

#include <chrono>
#include <thread>

namespace tolvaren {

// A bad connection between a guest and its host, both on this machine: it loses some datagrams and delays the rest.
class Relay {
public:
	struct Line {
		int lossPercent = 0;
		std::chrono::milliseconds delay{};
	};

	Relay(int hostPort, Line line, std::int32_t seed);

	int Port() const { return _port; } // the guest joins this one instead of the host's

private:
	void Run(const std::stop_token &stop, int hostPort, Line line, std::int32_t seed);

	engine::UdpSocket _socket;
	const int _port;
	std::jthread _thread;
};

} // namespace tolvaren
