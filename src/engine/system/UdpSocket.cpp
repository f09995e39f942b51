/*
 * Wraps an IPv4 datagram socket that several threads can share, and adds host look-up and a list
 * of this machine's addresses. Calls that use the descriptor take their own reference to the
 * shared State through Open. Close can therefore drop the socket's reference while a call still
 * runs, and the descriptor is closed with the last one. Receive waits in short slices to notice
 * interruptions, while ResolveHost waits on a Semaphore, which an interruption wakes.
 */
#include "engine/system/UdpSocket.h"

#include "engine/system/Thread.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <memory>
#include <stdexcept>
#include <thread>
#include <utility>

namespace engine {

// A running call keeps the socket open, so that its descriptor is not reused meanwhile.
struct UdpSocket::State {
	explicit State(int file) : file(file) {}
	~State() { close(file); }
	State(const State &) = delete;

	const int file;
	// Set before the shutdown in Close, so that a Receive woken by it already sees the flag.
	std::atomic<bool> isClosed = false;
};

namespace {

// How soon an interrupted Receive ends.
constexpr int interruptionMs = 50;

[[noreturn]] void FailSocket(const std::string &what) {
	throw std::runtime_error(what + ": " + std::strerror(errno));
}

void CheckSocket(ssize_t result, const std::string &what) {
	if (result < 0)
		FailSocket(what);
}

sockaddr_in ToSocketAddress(const std::string &address, int port) {
	sockaddr_in result{};
	result.sin_family = AF_INET;
	result.sin_port = htons(static_cast<std::uint16_t>(port));
	if (inet_pton(AF_INET, address.c_str(), &result.sin_addr) != 1)
		throw std::runtime_error("not an address: " + address);
	// The cast above has already wrapped a port out of range, 70000 to 4464 for example, but this
	// throws before the result can be used.
	if (port < 0 || port > 65535)
		throw std::runtime_error("not a port: " + std::to_string(port));
	return result;
}

const sockaddr *AsGeneral(const sockaddr_in &address) {
	return reinterpret_cast<const sockaddr *>(&address);
}

std::string AddressText(const sockaddr *address) {
	char text[INET_ADDRSTRLEN] = "";
	inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in *>(address)->sin_addr, text, sizeof text);
	return text;
}

// The address that this machine sends from to neighbours in the link's network, found by way of that network's last
// address. It is the same for two links into one network, such as a cable and Wi-Fi.
std::string AddressTowardsNeighbours(const ifaddrs &link) {
	const auto numberOf = [](const sockaddr *address) {
		return ntohl(reinterpret_cast<const sockaddr_in *>(address)->sin_addr.s_addr);
	};
	sockaddr_in address = ToSocketAddress("0.0.0.0", 1); // any port will do, because connecting sends nothing
	address.sin_addr.s_addr = htonl((numberOf(link.ifa_addr) | ~numberOf(link.ifa_netmask)) - 1);
	socklen_t size = sizeof address;
	const int file = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
	// Connecting makes the system choose a route and with it the local address, which getsockname
	// then writes over the target. If any step fails, the link's own address serves instead.
	const bool isKnown = connect(file, AsGeneral(address), size) == 0 &&
		getsockname(file, reinterpret_cast<sockaddr *>(&address), &size) == 0;
	close(file);
	return AddressText(isKnown ? AsGeneral(address) : link.ifa_addr);
}

std::optional<std::string> AskForAddress(const std::string &name) {
	addrinfo wanted{};
	wanted.ai_family = AF_INET;
	wanted.ai_socktype = SOCK_DGRAM;
	addrinfo *found = nullptr;
	if (getaddrinfo(name.c_str(), nullptr, &wanted, &found) != 0 || !found)
		return std::nullopt;
	// Copied to text before the list that holds it is freed; only the first result counts.
	const std::string address = AddressText(found->ai_addr);
	freeaddrinfo(found);
	return address;
}

void SwitchOn(int file, int option) {
	const int on = 1;
	CheckSocket(setsockopt(file, SOL_SOCKET, option, &on, sizeof on), "cannot set up a UDP socket");
}

} // namespace

UdpSocket::UdpSocket() {
	const int file = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
	CheckSocket(file, "cannot open a UDP socket");
	// Made only after the check, so State never owns an invalid descriptor.
	_state = std::make_shared<State>(file);
}

UdpSocket::~UdpSocket() {
	Close();
}

// The lock covers only the copying of the pointer, so a long Receive does not block Close or other
// senders.
std::shared_ptr<UdpSocket::State> UdpSocket::Open() const {
	const std::lock_guard guard(_stateLock);
	if (_state)
		return _state;
	throw std::runtime_error("the UDP socket is closed");
}

int UdpSocket::Bind(int port, bool reuseAddress, const std::string &ownAddress) {
	const std::shared_ptr<State> state = Open();
	// Has to precede bind, which is where the option takes effect.
	if (reuseAddress)
		SwitchOn(state->file, SO_REUSEADDR);
	sockaddr_in address = ToSocketAddress(ownAddress, port);
	CheckSocket(
		bind(state->file, AsGeneral(address), sizeof address), "cannot listen on UDP port " + std::to_string(port));
	// With port 0 the system has chosen one during bind, so the real number is read back.
	socklen_t size = sizeof address;
	CheckSocket(getsockname(state->file, reinterpret_cast<sockaddr *>(&address), &size),
		"cannot read the port of a UDP socket");
	return ntohs(address.sin_port);
}

void UdpSocket::Connect(const std::string &address, int port) {
	const sockaddr_in target = ToSocketAddress(address, port);
	CheckSocket(connect(Open()->file, AsGeneral(target), sizeof target), "cannot connect to " + address);
}

void UdpSocket::EnableBroadcast() {
	SwitchOn(Open()->file, SO_BROADCAST);
}

void UdpSocket::Close() {
	const std::lock_guard guard(_stateLock);
	// Emptying the member makes a second Close do nothing and later calls throw in Open.
	if (const std::shared_ptr<State> state = std::exchange(_state, nullptr)) {
		state->isClosed = true;
		shutdown(state->file, SHUT_RDWR); // fails without a connection, but wakes whoever receives
	}
}

void UdpSocket::Send(const std::vector<std::uint8_t> &bytes) {
	CheckSocket(send(Open()->file, bytes.data(), bytes.size(), MSG_NOSIGNAL), "cannot send");
}

void UdpSocket::SendTo(const std::string &address, int port, const std::vector<std::uint8_t> &bytes) {
	const sockaddr_in target = ToSocketAddress(address, port);
	CheckSocket(sendto(Open()->file, bytes.data(), bytes.size(), MSG_NOSIGNAL, AsGeneral(target), sizeof target),
		"cannot send to " + address);
}

std::optional<Datagram> UdpSocket::Receive(int timeoutMs) {
	using Time = std::chrono::steady_clock;
	const std::shared_ptr<State> state = Open();
	const Time::time_point end = Time::now() + std::chrono::milliseconds(timeoutMs);
	// Larger than any UDP payload over IPv4, so no datagram is cut short.
	std::vector<std::uint8_t> buffer(65536);
	while (true) {
		ThisThread::ThrowIfInterrupted();
		sockaddr_in sender{};
		socklen_t senderSize = sizeof sender;
		// Never blocks here; the waiting is left to poll below, which has a limit.
		const ssize_t size = recvfrom(state->file, buffer.data(), buffer.size(), MSG_DONTWAIT,
			reinterpret_cast<sockaddr *>(&sender), &senderSize);
		// Looked at before the result, because what recvfrom returns after a shutdown must not
		// pass for a datagram or an error.
		if (state->isClosed)
			return std::nullopt;
		// Zero is a valid result: an empty datagram.
		if (size >= 0) {
			buffer.resize(static_cast<std::size_t>(size));
			return Datagram{std::move(buffer), AddressText(AsGeneral(sender)), ntohs(sender.sin_port)};
		}
		if (errno != EAGAIN && errno != EINTR)
			FailSocket("cannot receive");

		// Rounded up, so that a remainder of 0.4 ms still waits 1 ms instead of spinning with a
		// zero wait. A time-out of 0 tries once and returns.
		const auto left = std::chrono::ceil<std::chrono::milliseconds>(end - Time::now()).count();
		if (timeoutMs >= 0 && left <= 0)
			return std::nullopt;
		pollfd waiting{state->file, POLLIN, 0};
		// A time-out of 120 ms waits in slices of about 50, 50 and 20 ms. The result of poll is
		// not needed, because the next recvfrom tells whether something came.
		poll(&waiting, 1, timeoutMs < 0 ? interruptionMs : static_cast<int>(std::min<long>(left, interruptionMs)));
	}
}

std::optional<std::string> ResolveHost(const std::string &name) {
	// Without a network, the look-up may take half a minute, and nothing can stop it. So a detached thread does it, and
	// an interrupted caller does not wait for that thread.
	struct Question {
		std::optional<std::string> address;
		Semaphore answered{0, 1};
	};
	// Owned by both threads, so that the look-up can still write its answer after an interrupted
	// caller has left.
	const auto question = std::make_shared<Question>();
	std::thread([question, name] {
		// Written before Release, whose lock makes the address visible to the caller once Wait
		// returns.
		question->address = AskForAddress(name);
		question->answered.Release();
	}).detach();
	question->answered.Wait();
	return question->address;
}

std::vector<std::string> OwnAddresses() {
	ifaddrs *first = nullptr;
	if (getifaddrs(&first) != 0)
		return {};
	std::vector<std::string> addresses;
	// A link may have no address at all, hence the null check. The flags must include running and
	// exclude loopback.
	for (const ifaddrs *link = first; link; link = link->ifa_next)
		if (link->ifa_addr && link->ifa_addr->sa_family == AF_INET &&
			(link->ifa_flags & (IFF_RUNNING | IFF_LOOPBACK)) == IFF_RUNNING)
			if (std::string own = AddressTowardsNeighbours(*link); std::ranges::find(addresses, own) == addresses.end())
				addresses.push_back(std::move(own));
	freeifaddrs(first);
	return addresses;
}

} // namespace engine
