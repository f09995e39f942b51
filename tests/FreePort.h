#pragma once

#include "engine/system/UdpSocket.h"

#include <cstdio>
#include <stdexcept>
#include <string>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

// Keeps other tests on this machine from using a port, until this process and all that it has forked have ended. False
// if the port is claimed already.
inline bool TryClaimPort(int port) {
	sockaddr_un name{.sun_family = AF_UNIX, .sun_path = {}};
	// A socket whose name begins with a 0 byte needs no file.
	std::snprintf(name.sun_path + 1, sizeof name.sun_path - 1, "tolvaren test port %d", port);
	const int claim = socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0);
	if (bind(claim, reinterpret_cast<const sockaddr *>(&name), sizeof name) == 0)
		return true;
	close(claim);
	return false;
}

// A UDP port that no other test gets before this process ends. It lies below those that Linux itself assigns.
inline int FreePort() {
	constexpr int first = 20000, count = 12000;
	for (int tried = 0; tried < count; tried++) {
		// Successive processes begin at different ports, so that late packets of one test do not reach the next.
		const int port = first + (getpid() % count * 16 + tried) % count;
		try {
			if (TryClaimPort(port))
				return engine::UdpSocket().Bind(port, false);
		} catch (const std::runtime_error &) {
			// Another program has this port.
		}
	}
	throw std::runtime_error(
		"None of the " + std::to_string(count) + " ports from " + std::to_string(first) + " on is free");
}
