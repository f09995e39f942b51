#include "net/Endpoint.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/Utility.h"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstddef>
#include <cstring>
#include <limits>

namespace tolvaren {

namespace {

using Time = std::chrono::steady_clock;

constexpr std::size_t channelCount = 2;
constexpr std::uint8_t reliableChannel = 0;
constexpr int eventsPerPass = 256; // then the lock is released for the main thread
// The most that a host keeps of a guest's packets while an earlier one is missing.
constexpr std::size_t waitingBytesOfGuest = 256 << 10;
constexpr enet_uint32 connectingTimeoutMs = 5000; // ENet's default would try a wrong address for half a minute
constexpr enet_uint32 silenceTimeoutMs = 9000;    // any datagram ends a silence; even an idle peer pings twice a second
constexpr enet_uint32 answerTimeoutMs = 20000;    // the longest wait for a peer that sends but acknowledges nothing
constexpr enet_uint32 longestPassMs = 1000;
constexpr enet_uint32 longestResendWaitMs = 500;
constexpr int passesPerResendCheck = 50;

// A guest sends a host some 110 messages a second. It may send twice as many, and 10,000 at once after a stall, because
// messages that are sent again count again.
constexpr enet_uint32 msPerMessage = 4;
constexpr enet_uint32 allowedMsAhead = 40'000;
// A busy host sends a guest some 2,000 reliable messages a second. Whoever is minutes behind will not catch up.
constexpr std::size_t longestBacklog = 500'000;
// After this long with the messages of one guest, a host leaves the rest for the next step.
constexpr std::chrono::milliseconds timeForGuest{5};

ENetAddress ToEnetAddress(const std::string &address, int port) {
	ENetAddress result{ENET_HOST_ANY, static_cast<enet_uint16>(port)};
	std::string numbers = address;
	std::erase(numbers, ' '); // spaces are easily pasted with an address
	if (enet_address_set_host_ip(&result, numbers.c_str()) != 0)
		throw Error("An address is four numbers, like 192.168.0.12");
	return result;
}

// What ENet will find in a datagram.
struct Contents {
	enet_uint32 messages = 0;
	bool hasFragment = false;
};

Contents LookInto(std::span<const std::uint8_t> datagram) {
	const auto numberAt = [datagram](std::size_t index) -> std::size_t {
		return index + 1 < datagram.size() ? datagram[index] << 8 | datagram[index + 1] : 0;
	};
	Contents contents;
	const bool hasTime = numberAt(0) & ENET_PROTOCOL_HEADER_FLAG_SENT_TIME;
	std::size_t next = hasTime ? sizeof(ENetProtocolHeader) : offsetof(ENetProtocolHeader, sentTime);
	while (next < datagram.size()) {
		const enet_uint8 command = datagram[next] & ENET_PROTOCOL_COMMAND_MASK;
		if (command == ENET_PROTOCOL_COMMAND_NONE || command >= ENET_PROTOCOL_COMMAND_COUNT)
			break; // ENet reads no further either
		next += enet_protocol_command_size(command);
		switch (command) {
		case ENET_PROTOCOL_COMMAND_SEND_FRAGMENT:
		case ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE_FRAGMENT:
			contents.hasFragment = true;
			return contents;
		case ENET_PROTOCOL_COMMAND_SEND_RELIABLE:
		case ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE:
		case ENET_PROTOCOL_COMMAND_SEND_UNSEQUENCED:
			contents.messages++;
			next += numberAt(next - 2); // these commands end with the length of the data behind them
		}
	}
	return contents;
}

Connection *FindSender(const ENetHost &host) {
	const std::size_t id = (host.receivedData[0] << 8 | host.receivedData[1]) &
		~(ENET_PROTOCOL_HEADER_FLAG_MASK | ENET_PROTOCOL_HEADER_SESSION_MASK);
	if (id >= host.peerCount)
		return nullptr;
	const ENetPeer &peer = host.peers[id];
	const bool isSender = peer.state == ENET_PEER_STATE_CONNECTED && peer.address.host == host.receivedAddress.host &&
		peer.address.port == host.receivedAddress.port;
	return isSender ? static_cast<Connection *>(peer.data) : nullptr;
}

// On a host, ENet passes every datagram to one of these two functions, and drops it if the result is 1.
//
// Guests never send a message so large that it travels in fragments, and for a forged fragment ENet takes as much
// memory as it claims to need. Messages are counted as they arrive, not when ENet hands them out: while a reliable one
// is missing, ENet holds back the reliable ones after it, and may search all of these whenever another arrives.
int DropFragmentsAndFloods(ENetHost *host, ENetEvent *) {
	if (host->receivedDataLength < offsetof(ENetProtocolHeader, sentTime))
		return 1;
	const Contents contents = LookInto({host->receivedData, host->receivedDataLength});
	Connection *sender = FindSender(*host);
	return contents.hasFragment || (sender && (sender->msAhead += contents.messages * msPerMessage) > allowedMsAhead);
}

int DropStrangersToo(ENetHost *host, ENetEvent *event) {
	return host->receivedAddress.host != ENET_HOST_TO_NET_32(INADDR_LOOPBACK) || DropFragmentsAndFloods(host, event);
}

ENetHost *CreateEnetHost(std::optional<int> port, int peerLimit) {
	const ENetAddress address{ENET_HOST_ANY, static_cast<enet_uint16>(port.value_or(0))};
	ENetHost *host = enet_host_create(port ? &address : nullptr, peerLimit, channelCount, 0, 0);
	if (!host) {
		const std::string reason = std::strerror(errno);
		throw Error(port ? Format("port {0}: {1}", *port, reason) : reason);
	}
	return host;
}

// ENet doubles its wait each time that it sends a packet again, so a few losses in a row could freeze a guest for
// seconds. After a wait of silenceTimeoutMs, ENet would disconnect the peer, even if that peer acknowledges all other
// packets.
void LimitResendWaits(ENetPeer &peer, enet_uint32 now) {
	const enet_uint32 longest = std::max(longestResendWaitMs, 2 * peer.roundTripTime);
	ENetList *unanswered = &peer.sentReliableCommands;
	for (ENetListIterator node = enet_list_begin(unanswered); node != enet_list_end(unanswered); node = node->next)
		if (enet_uint32 &wait = reinterpret_cast<ENetOutgoingCommand *>(node)->roundTripTimeout; wait > longest) {
			wait = longest;
			peer.nextTimeout = now;
		}
}

// On a slow line, ENet drops some lossy packets unsent, and with each of them the next ones in the queue that have the
// same sequence number, 0. Every 65,536th reliable packet has that number, too. If it were dropped, the other side
// would wait for ever.
void NeverThrottle(ENetPeer &peer) {
	enet_peer_throttle_configure(&peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_SCALE, 0);
}

// A message counts more than its length in bytesInEnet, because ENet searches what is underway message by message.
std::size_t Weight(const ENetPacket &packet) {
	return packet.dataLength + 16;
}

void PassToEnet(Connection &connection, std::uint8_t channel, std::span<const std::uint8_t> bytes) {
	ENetPacket *packet = enet_packet_create(bytes.data(), bytes.size(),
		channel == reliableChannel ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNSEQUENCED);
	if (!packet)
		throw std::bad_alloc();
	connection.bytesInEnet += Weight(*packet);
	// ENet frees a lossy packet once it is sent, and a reliable one once it is acknowledged.
	packet->userData = &connection.bytesInEnet;
	packet->freeCallback = [](ENetPacket *freed) { *static_cast<std::size_t *>(freed->userData) -= Weight(*freed); };
	if (enet_peer_send(&connection.peer, channel, packet) != 0)
		enet_packet_destroy(packet);
}

// ENet has at most windowSize bytes underway to a peer. Version 1.3.17 searches all that waits beyond these whenever it
// sends to anybody, so the messages of one slow guest would bring the host to a standstill.
void PassBacklogToEnet(Connection &connection) {
	for (; !connection.backlog.empty() && connection.bytesInEnet < connection.peer.windowSize;
		 connection.backlog.pop_front())
		PassToEnet(connection, reliableChannel, connection.backlog.front());
}

} // namespace

Endpoint::Endpoint(int port, int peerLimit)
	: _side(MessageAuthorityType::Server), _host(CreateEnetHost(port, peerLimit), enet_host_destroy) {
	_host->intercept = DropStrangersToo;
	_host->maximumWaitingData = waitingBytesOfGuest;
	Start();
}

Endpoint::Endpoint(const std::string &address, int port)
	: _side(MessageAuthorityType::Client), _host(CreateEnetHost({}, 1), enet_host_destroy) {
	const ENetAddress target = ToEnetAddress(address, port);
	ENetPeer *peer = enet_host_connect(_host.get(), &target, channelCount, 0);
	if (!peer)
		throw Error("Cannot call " + address);
	enet_peer_timeout(peer, 0, 0, connectingTimeoutMs);
	Start();
}

void Endpoint::Start() {
	_connections.resize(_host->peerCount);
	_thread.emplace([this] { Serve(); }, engine::ThreadPriority::Lowest);
}

void Endpoint::HearEverybody() {
	const std::lock_guard guard(_lock);
	_host->intercept = DropFragmentsAndFloods;
}

std::optional<Endpoint::News> Endpoint::TakeNews() {
	_arrivedNews.TakeAll([this](News &news) { _news.push_back(std::move(news)); });
	while (!_news.empty()) {
		News news = std::move(_news.front());
		_news.pop_front();
		if (!news.message || news.connection->isOpen)
			return news;
	}
	return std::nullopt;
}

void Endpoint::TakeWorldMessages(const std::function<void(Message &)> &handle) {
	_worldMessages.TakeAll([this](WorldMessage &arrived) {
		arrived.connection->inbox.Add(std::move(arrived.message));
		if (!Utility::ContainsItem(_senders, arrived.connection))
			_senders.push_back(arrived.connection);
	});
	for (const std::shared_ptr<Connection> &sender : _senders) {
		const Time::time_point start = Time::now();
		for (std::size_t due = sender->inbox.CountDue(); due > 0 && sender->isOpen; due--) {
			Message message = sender->inbox.Take();
			handle(message);
			if (_side == MessageAuthorityType::Server && Time::now() - start > timeForGuest)
				break;
		}
	}
	std::erase_if(_senders, [](const std::shared_ptr<Connection> &sender) { return !sender->isOpen; });
}

void Endpoint::Send(Connection &connection, const Message &message) {
	const std::span<const std::uint8_t> bytes = message.RawToArraySegment();
	const std::lock_guard guard(_lock);
	if (!connection.isOpen)
		return;
	if (message.ChannelId() != reliableChannel)
		return PassToEnet(connection, message.ChannelId(), bytes);
	connection.backlog.emplace_back(bytes.begin(), bytes.end());
	PassBacklogToEnet(connection);
}

void Endpoint::Disconnect(Connection &connection, DisconnectId code) {
	const std::lock_guard guard(_lock);
	Close(connection, code);
}

void Endpoint::Close(Connection &connection, DisconnectId code) {
	if (!connection.isOpen.exchange(false))
		return;
	enet_peer_disconnect_now(&connection.peer, static_cast<enet_uint32>(code));
	_connections[connection.id] = nullptr;
}

void Endpoint::NeverTimeOut(const Connection &connection) {
	constexpr enet_uint32 never = std::numeric_limits<enet_uint32>::max();
	const std::lock_guard guard(_lock);
	if (connection.isOpen)
		enet_peer_timeout(&connection.peer, 0, never, never);
}

void Endpoint::Flush() {
	const std::lock_guard guard(_lock);
	enet_host_flush(_host.get());
}

// Runs on the endpoint's thread, until the thread's sleep is interrupted.
void Endpoint::Serve() try {
	for (unsigned pass = 0;; pass++, engine::ThisThread::Sleep(1)) {
		const std::lock_guard guard(_lock);
		if (pass % passesPerResendCheck == 0)
			for (const std::shared_ptr<Connection> &connection : _connections)
				if (connection)
					LimitResendWaits(connection->peer, _host->serviceTime);
		// A result below 0 is no reason to stop: an oversized datagram from any stranger causes it.
		ENetEvent event;
		for (int count = 0, result = 1; count < eventsPerPass && result != 0; count++)
			if (result = enet_host_service(_host.get(), &event, 0); result > 0)
				HandleEvent(event);
		WatchPeers();
	}
} catch (const std::exception &error) {
	_arrivedNews.Add({.kind = News::Kind::Failed, .failure = error.what()});
}

void Endpoint::WatchPeers() {
	// A pass counts as a second at most: in a longer one, this device may have slept, or its clock may have been set.
	const enet_uint32 passedMs = std::min(_host->serviceTime - _lastWatch, longestPassMs);
	_lastWatch = _host->serviceTime;
	for (const std::shared_ptr<Connection> &connection : _connections) {
		if (!connection)
			continue;
		if (connection->msAhead > allowedMsAhead) {
			TolvarenDebug::Log(Format("Client {0} floods this host with messages.", connection->id));
			GiveUp(connection, DisconnectId::UNAUTHORIZED_MESSAGE);
			continue;
		}
		connection->msAhead -= std::min(connection->msAhead, passedMs);
		// The other side can tell ENet to have less underway to it. Far more would then wait in ENet, to be searched.
		connection->peer.packetThrottle = ENET_PEER_PACKET_THROTTLE_SCALE;
		connection->peer.windowSize = ENET_PROTOCOL_MAXIMUM_WINDOW_SIZE;
		PassBacklogToEnet(*connection);
		if (connection->backlog.size() > longestBacklog) {
			TolvarenDebug::Log(Format("Client {0} is too far behind this host.", connection->id));
			GiveUp(connection, DisconnectId::NONE);
			continue;
		}
		// ENet adds up the bytes of all datagrams in incomingDataTotal.
		const bool isHeard = std::exchange(connection->peer.incomingDataTotal, 0) > 0;
		connection->silentMs = isHeard ? 0 : connection->silentMs + passedMs;
		if (connection->silentMs >= connection->peer.timeoutMinimum)
			GiveUp(connection, DisconnectId::NONE);
	}
}

void Endpoint::GiveUp(std::shared_ptr<Connection> connection, DisconnectId code) {
	Close(*connection, code);
	_arrivedNews.Add({News::Kind::Ended, std::move(connection), {}, code});
}

void Endpoint::HandleEvent(const ENetEvent &event) {
	std::shared_ptr<Connection> &connection = _connections[event.peer->incomingPeerID];
	switch (event.type) {
	case ENET_EVENT_TYPE_CONNECT:
		enet_peer_timeout(event.peer, 0, silenceTimeoutMs, answerTimeoutMs);
		NeverThrottle(*event.peer);
		connection.reset(new Connection{*event.peer, event.peer->incomingPeerID});
		event.peer->data = connection.get();
		return _arrivedNews.Add({News::Kind::Connected, connection});
	case ENET_EVENT_TYPE_RECEIVE: {
		const std::unique_ptr<ENetPacket, void (*)(ENetPacket *)> packet(event.packet, enet_packet_destroy);
		if (connection)
			HandlePacket(connection, *packet);
		return;
	}
	case ENET_EVENT_TYPE_DISCONNECT: // also when the host did not answer: connection is then null
		if (connection)
			connection->isOpen = false;
		return _arrivedNews.Add({News::Kind::Ended, std::move(connection), {}, static_cast<DisconnectId>(event.data)});
	case ENET_EVENT_TYPE_NONE:
		return;
	}
}

void Endpoint::HandlePacket(const std::shared_ptr<Connection> &connection, const ENetPacket &packet) {
	std::optional<Message> message = Message::FromPacket({packet.data, packet.dataLength}, connection->id);
	if (!message || message->AuthorityType() != _side)
		return;
	if (message->ExecuteType() == ExecuteMessageType::ExecuteOnMain) {
		// The only handshake message to a guest is the snapshot. World messages before that are dropped, because a host
		// could pile them up without end.
		if (_side == MessageAuthorityType::Client)
			connection->isReady = true;
		_arrivedNews.Add({News::Kind::Received, connection, std::move(message)});
	} else if (connection->isReady) {
		_worldMessages.Add({connection, std::move(*message)});
	}
}

} // namespace tolvaren
