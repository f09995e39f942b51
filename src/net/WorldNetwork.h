#pragma once

#include "net/IWorldTransport.h"
#include "net/NetworkMode.h"

#include <memory>

namespace tolvaren {

class INetworkListener;
class LocalClient;
class Server;

// The network of one world. This device plays alone until Host or Join. Until closed, the network is the route of all
// messages and sets the network mode.
class WorldNetwork final : public IWorldTransport {
public:
	explicit WorldNetwork(INetworkListener &listener);
	~WorldNetwork() override;

	// `maxClient` includes this device. The mode stays "alone" until the handshake has accepted the host's own client.
	// A failure goes to the listener.
	void Host(int port, int maxClient);
	// Throws when the address is not four numbers; all later failures go to the listener.
	void Join(const std::string &address, int port);

	// Call this once a fixed step: it tells the listener what has happened.
	void Update();
	// Call this after each fixed step: it sends the messages of that step.
	void Flush();

	// ---- For the handshake

	void SendToHost(const Message &message);
	bool IsOwnClient(std::int32_t clientId) const;
	bool IsAccepted(std::int32_t clientId) const;
	void Accept(std::int32_t clientId);

	// ---- For the rules

	void Send(const Message &message) override;
	void SendTo(std::int32_t clientId, const Message &message) override;
	void Receive(const std::function<void(Message &)> &handle) override;
	std::vector<std::int32_t> ReadyGuests() const override;
	void Disconnect(std::int32_t clientId, bool kickPlayer, DisconnectId code) override;
	void SendDiscovery() override;
	void Close() override;

private:
	INetworkListener &_listener;
	std::unique_ptr<Server> _server;           // only on a host
	std::unique_ptr<LocalClient> _localClient; // on a host or a guest
};

} // namespace tolvaren
