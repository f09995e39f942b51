#pragma once

#include "engine/system/UdpSocket.h"

#include <cstdio>
#include <stdexcept>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

// A name that only one process of this machine can have at a time, with those that it forks. It is never given back:
// it ends with them.
inline bool TryClaimPort(int port) {
	sockaddr_un name{.sun_family = AF_UNIX, .sun_path = {}};
	std::snprintf(name.sun_path + 1, sizeof name.sun_path - 1, "tolvaren test port %d", port); // behind a 0: no file
	const int claim = socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0);
	if (bind(claim, reinterpret_cast<const sockaddr *>(&name), sizeof name) == 0)
		return true;
	close(claim);
	return false;
}

// A UDP port that stays free for the caller until its process ends: the system hands out only higher ones by itself,
// and no other test gets this one.
inline int FreePort() {
	constexpr int first = 20000, count = 12000;
	for (int tried = 0; tried < count; tried++) {
		// Each process begins elsewhere, so that it does not hear what was meant for the one before.
		const int port = first + (getpid() % count * 16 + tried) % count;
		try {
			if (TryClaimPort(port))
				return engine::UdpSocket().Bind(port, false);
		} catch (const std::runtime_error &) {
			// Another program has it.
		}
	}
	throw std::runtime_error("No port is free");
}
