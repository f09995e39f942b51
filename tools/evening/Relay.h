#pragma once

#include "engine/system/UdpSocket.h"

#include <chrono>
#include <thread>

namespace tolvaren {

// A bad line between one guest and its host, both on this machine: in each direction it loses some datagrams and holds
// back the rest.
class Relay {
public:
	struct Line {
		int lossPercent = 0;
		std::chrono::milliseconds delay{};
	};

	Relay(int hostPort, Line line, std::int32_t seed);

	int Port() const { return _port; } // for the guest to call

private:
	void Run(const std::stop_token &stop, int hostPort, Line line, std::int32_t seed);

	engine::UdpSocket _socket;
	const int _port;
	std::jthread _thread;
};

} // namespace tolvaren
