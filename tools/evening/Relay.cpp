/*
 * Passes datagrams both ways between one host and one guest on a single background thread,
 * dropping some by chance and holding the others back. The sender's port tells the direction:
 * whatever does not come from the host is the guest's, and its port is remembered for replies.
 */
#include "tools/evening/Relay.h"

#include "foundation/TolvarenRandom.h"

#include <deque>

namespace tolvaren {

// The thread uses the socket, so the socket has to be initialised before it and destroyed after
// it. The order of the fields sees to both.
Relay::Relay(int hostPort, Line line, std::int32_t seed)
	: _port(_socket.Bind(0, false)), _thread([=, this](std::stop_token stop) { Run(stop, hostPort, line, seed); }) {}

void Relay::Run(const std::stop_token &stop, int hostPort, Line line, std::int32_t seed) {
	using Time = std::chrono::steady_clock;
	struct Held {
		Time::time_point due;
		int toPort;
		std::vector<std::uint8_t> bytes;
	};
	TolvarenRandom random(seed);
	std::deque<Held> held;
	int guestPort = 0;
	while (!stop.stop_requested()) {
		if (std::optional<engine::Datagram> datagram = _socket.Receive(5)) {
			const bool isFromHost = datagram->port == hostPort;
			if (!isFromHost)
				guestPort = datagram->port;
			if (random.NextInt(100) >= line.lossPercent)
				held.push_back(
					{Time::now() + line.delay, isFromHost ? guestPort : hostPort, std::move(datagram->bytes)});
		}
		// Every datagram gets the same delay, so the queue is sorted by due time and checking its
		// front is enough.
		for (; !held.empty() && held.front().due <= Time::now(); held.pop_front())
			_socket.SendTo("127.0.0.1", held.front().toPort, held.front().bytes);
	}
}

} // namespace tolvaren
