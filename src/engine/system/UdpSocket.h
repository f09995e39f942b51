#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct Datagram {
	std::vector<std::uint8_t> bytes;
	std::string address;
	int port = 0;
};

// Any thread may use it; failures throw. Receive throws ThreadInterrupted when its thread is interrupted.
class UdpSocket {
public:
	UdpSocket();
	~UdpSocket();
	UdpSocket(const UdpSocket &) = delete;

	// Listens on the port (0: any free one) and returns it. With ownAddress, the socket receives only packets to that
	// address, and sends from it.
	int Bind(int port, bool reuseAddress, const std::string &ownAddress = "0.0.0.0");
	void Connect(const std::string &address, int port);
	void EnableBroadcast();
	void Close();
	void Send(const std::vector<std::uint8_t> &bytes);
	void SendTo(const std::string &address, int port, const std::vector<std::uint8_t> &bytes);
	// None after the time-out (-1: never), or when Close ends the wait.
	std::optional<Datagram> Receive(int timeoutMs);

private:
	struct State;
	std::shared_ptr<State> Open() const; // throws when closed

	mutable std::mutex _stateLock;
	std::shared_ptr<State> _state;
};

// Blocks until the system answers; throws ThreadInterrupted when interrupted. None: no such host, or no network.
std::optional<std::string> ResolveHost(const std::string &name);
// This machine's IPv4 addresses in the networks that it is connected to. With two links into one network, only the
// address that answers come from, because the others cannot be connected to.
std::vector<std::string> OwnAddresses();

} // namespace engine
