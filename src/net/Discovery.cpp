#include "net/Discovery.h"

#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <utility>

namespace tolvaren {

namespace {

struct Announcement {
	std::array<std::int32_t, 3> markers{100, 300, 500};
	std::int32_t gamePort = 0;
};

constexpr std::size_t announcementSize = 512;
constexpr int datagramsPerFrame = 16;
constexpr std::size_t mostListedHosts = 256; // each costs a row on the join page, and senders are easily forged

} // namespace

DiscoveryBroadcast::DiscoveryBroadcast(int gamePort) : _datagram(announcementSize) {
	_socket.EnableBroadcast();
	const Announcement announcement{.gamePort = gamePort};
	std::memcpy(_datagram.data(), &announcement, sizeof announcement);
}

void DiscoveryBroadcast::Send() {
	if (TrySendIntoEachNetwork())
		return;
	// Without an address to send from, the system may still know a way, or says why there is none.
	try {
		_socket.SendTo(Discovery::address, Discovery::port, _datagram);
	} catch (const std::exception &error) {
		if (!std::exchange(_hasFailed, true))
			TolvarenDebug::LogWarning(Format("Error sending broadcast, ex : {0}", error.what()));
	}
}

// An unbound socket broadcasts only into the network of the default route, which may be a VPN's. Bound to this device's
// address in a network, it broadcasts into that one.
bool DiscoveryBroadcast::TrySendIntoEachNetwork() const {
	bool isSent = false;
	for (const std::string &ownAddress : Discovery::ownAddresses())
		try {
			engine::UdpSocket socket;
			socket.EnableBroadcast();
			socket.Bind(0, false, ownAddress);
			socket.SendTo(Discovery::address, Discovery::port, _datagram);
			isSent = true;
		} catch (const std::exception &) { // another network may work
		}
	return isSent;
}

DiscoveryListener::DiscoveryListener() {
	try {
		_socket.emplace().Bind(Discovery::port, true); // two games on one device can both receive
	} catch (const std::exception &error) {
		Fail(error);
	}
}

const std::vector<DiscoveryListener::Host> &DiscoveryListener::FindLocalServers() {
	try {
		for (int count = 0; _socket && count < datagramsPerFrame; count++) {
			const std::optional<engine::Datagram> datagram = _socket->Receive(0);
			if (!datagram)
				break;
			AddDiscovered(*datagram);
		}
	} catch (const std::exception &error) {
		Fail(error);
	}
	return _hosts;
}

void DiscoveryListener::AddDiscovered(const engine::Datagram &datagram) {
	Announcement heard;
	if (datagram.bytes.size() < sizeof heard)
		return;
	std::memcpy(&heard, datagram.bytes.data(), sizeof heard);
	if (heard.markers != Announcement().markers)
		return;
	if (const auto known = std::ranges::find(_hosts, datagram.address, &Host::address); known != _hosts.end())
		known->port = heard.gamePort;
	else if (_hosts.size() < mostListedHosts)
		_hosts.push_back({datagram.address, heard.gamePort});
}

void DiscoveryListener::Fail(const std::exception &error) {
	TolvarenDebug::LogWarning(Format("Error receiving broadcast, ex : {0}", error.what()));
	_socket.reset();
}

} // namespace tolvaren
