#pragma once

#include "engine/system/UdpSocket.h"

#include <optional>
#include <string>
#include <vector>

// How hosts are found without typing their address: each sends a datagram to the whole local network once a second.
// The datagram has 512 bytes and begins with four i32: 100, 300, 500 and the port of the game.
namespace tolvaren {

// Where the datagrams go, and from which addresses. Tests keep them on this device.
struct Discovery {
	static inline std::string address = "255.255.255.255";
	static inline int port = 8888;
	static inline std::vector<std::string> (*ownAddresses)() = engine::OwnAddresses;
};

// Announces a host. Send logs its first failure and never throws.
class DiscoveryBroadcast {
public:
	explicit DiscoveryBroadcast(int gamePort);

	void Send();

private:
	bool TrySendIntoEachNetwork() const;

	engine::UdpSocket _socket;
	std::vector<std::uint8_t> _datagram;
	bool _hasFailed = false;
};

// Collects the hosts that announce themselves. A failure is logged and ends the listening.
class DiscoveryListener {
public:
	struct Host {
		std::string address;
		int port = 0;

		bool operator==(const Host &) const = default;
	};

	DiscoveryListener();

	// Never waits. Gives the hosts found so far, one for each address.
	const std::vector<Host> &FindLocalServers();

private:
	void AddDiscovered(const engine::Datagram &datagram);
	void Fail(const std::exception &error);

	std::optional<engine::UdpSocket> _socket;
	std::vector<Host> _hosts;
};

} // namespace tolvaren
