#pragma once

#include "engine/system/Thread.h"
#include "foundation/threads/HandOverQueue.h"
#include "net/DisconnectId.h"
#include "net/Inbox.h"

#include <deque>
#include <enet/enet.h>

namespace tolvaren {

// A connection to another endpoint. Queues refer to this object, not to its id, because ENet may use the id of an ended
// connection again at once.
struct Connection {
	ENetPeer &peer; // only for Endpoint, and only while isOpen
	const std::int32_t id;
	std::atomic<bool> isOpen = true;
	std::atomic<bool> isReady = false; // set by the handshake; until then its world messages are dropped
	Inbox inbox = {};                  // main thread only

	// For the endpoint's thread only.
	enet_uint32 silentMs = 0; // since the last datagram from the other side
	enet_uint32 msAhead = 0;  // how far its messages are ahead of the allowed rate

	// Only for Endpoint, under its lock.
	std::size_t bytesInEnet = 0; // of messages unsent or not acknowledged, and some more for each
	std::deque<std::vector<std::uint8_t>> backlog = {}; // the reliable messages after these
};

// One end of the network, a host's or a client's: an ENet host with the thread that serves it. That thread disconnects
// peers that are silent, flood a host or fall far behind. Only the main thread calls these functions.
class Endpoint {
public:
	struct News {
		enum class Kind { Connected, Received, Ended, Failed } kind;
		std::shared_ptr<Connection> connection = {};
		std::optional<Message> message = {}; // of the handshake
		DisconnectId code = DisconnectId::NONE;
		std::string failure = {}; // what has stopped the thread
	};

	// For a host: listens on the port, to this device alone until HearEverybody. Throws when the port is not free.
	Endpoint(int port, int peerLimit);
	// For a client: calls the host, without waiting for an answer. Throws when the address is not four numbers.
	Endpoint(const std::string &address, int port);

	void HearEverybody();

	// Gives the oldest event, if any. Messages of ended connections are dropped.
	std::optional<News> TakeNews();
	// Call this once a step: it passes the due messages to `handle`.
	void TakeWorldMessages(const std::function<void(Message &)> &handle);

	// Send, Disconnect and NeverTimeOut do nothing on a connection that has ended.
	void Send(Connection &connection, const Message &message);
	void Disconnect(Connection &connection, DisconnectId code);
	// For both ends of a host's connection to itself, so that a device that falls asleep keeps its own player.
	void NeverTimeOut(const Connection &connection);
	// Sends the waiting messages at once, instead of in the thread's next pass.
	void Flush();

private:
	struct WorldMessage {
		std::shared_ptr<Connection> connection;
		Message message;
	};

	void Start();
	void Serve();
	void HandleEvent(const ENetEvent &event);
	void HandlePacket(const std::shared_ptr<Connection> &connection, const ENetPacket &packet);
	void WatchPeers();
	void GiveUp(std::shared_ptr<Connection> connection, DisconnectId code);
	void Close(Connection &connection, DisconnectId code);

	const MessageAuthorityType _side; // arriving messages for the other side are dropped

	std::mutex _lock; // guards ENet and _connections; never held while game code runs
	std::vector<std::shared_ptr<Connection>> _connections; // by id; some are null. Outlive the packets in _host
	std::unique_ptr<ENetHost, void (*)(ENetHost *)> _host;
	enet_uint32 _lastWatch = 0; // in ENet's time

	HandOverQueue<News> _arrivedNews;
	std::deque<News> _news;
	HandOverQueue<WorldMessage> _worldMessages;
	std::vector<std::shared_ptr<Connection>> _senders; // open connections that have sent world messages

	std::optional<engine::Thread> _thread; // declared last, so that it ends before the fields that it uses
};

} // namespace tolvaren
