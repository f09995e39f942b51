#pragma once

#include "engine/system/Thread.h"
#include "foundation/threads/HandOverQueue.h"
#include "net/DisconnectId.h"
#include "net/Inbox.h"

#include <deque>
#include <enet/enet.h>

namespace tolvaren {

// From the moment two devices have met until they part. ENet gives its id to the next one at once, so whatever waits
// in a queue names this, and not the id.
struct Connection {
	ENetPeer &peer; // for the endpoint alone, and only while it is open
	const std::int32_t id;
	std::atomic<bool> isOpen = true;
	std::atomic<bool> isReady = false; // until then its world messages are dropped as they arrive
	Inbox inbox = {};                  // the main thread's

	// For the endpoint's thread.
	enet_uint32 silentMs = 0; // since anything at all has come from there
	enet_uint32 msAhead = 0;  // by which its messages have come faster than they may
};

// One end of the network, a host's or a guest's: an ENet host with the thread that serves it every millisecond. That
// thread fills two queues, and gives up those who have fallen silent or talk without end. All other decisions are the
// main thread's, which is the only one to call these functions.
class Endpoint {
public:
	struct News {
		enum class Kind { Connected, Received, Ended, Failed } kind;
		std::shared_ptr<Connection> connection = {};
		std::optional<Message> message = {}; // of the handshake
		DisconnectId code = DisconnectId::NONE;
		std::string failure = {}; // that has stopped the thread
	};

	// A host listens on the port, and hears only this device at first. Throws when the port cannot be had.
	Endpoint(int port, int peerLimit);
	// A guest calls the host there. Throws when that is no address.
	Endpoint(const std::string &address, int port);

	void HearEverybody();

	// Oldest first.
	std::optional<News> TakeNews();
	// Once a step: those of open connections that are due.
	void TakeWorldMessages(const std::function<void(Message &)> &handle);

	// On a connection that has ended these three do nothing.
	void Send(const Connection &connection, const Message &message);
	void Disconnect(Connection &connection, DisconnectId code);
	// For both ends of a host's connection to itself. Else a device that falls asleep between a ping and its answer
	// wakes up without its own player.
	void NeverTimeOut(const Connection &connection);
	// Sends what waits now, and not with the thread's next pass.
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

	const MessageAuthorityType _side; // messages for the other one are dropped

	std::mutex _lock; // for ENet and the connections; the game is never called with it
	std::unique_ptr<ENetHost, void (*)(ENetHost *)> _host;
	std::vector<std::shared_ptr<Connection>> _connections; // by id
	enet_uint32 _lastWatch = 0;                            // when the peers were last looked at, in ENet's time

	HandOverQueue<News> _arrivedNews;
	std::deque<News> _news;
	HandOverQueue<WorldMessage> _worldMessages;
	std::vector<std::shared_ptr<Connection>> _senders; // that have ever filled their inbox

	std::optional<engine::Thread> _thread; // the last: it uses all the others
};

} // namespace tolvaren
