/*
 * Sends and receives real packets on the local machine, and ends blocked receives from another
 * thread. Receive takes a limit in milliseconds, waits without one for -1, and gives no value when
 * it ends without a packet. Tests that need a known port take it from FreePort.
 */
#include "engine/system/UdpSocket.h"

#include "engine/system/Thread.h"
#include "tests/FreePort.h"
#include "tests/Patience.h"

#include <doctest/doctest.h>

#include <atomic>
#include <stdexcept>

using namespace engine;

TEST_CASE("udp: packets arrive whole, with the sender to answer") {
	UdpSocket listener, client;
	const int port = listener.Bind(FreePort(), false);
	client.Connect("127.0.0.1", port);
	client.Send({1, 2, 3});
	// An empty packet is still a packet: it arrives as a value without bytes, unlike the time
	// limit below, which gives no value.
	client.Send({});
	const std::optional<Datagram> question = listener.Receive(2000);
	REQUIRE(question);
	CHECK(question->bytes == std::vector<std::uint8_t>{1, 2, 3});
	CHECK(question->address == "127.0.0.1");
	CHECK(listener.Receive(2000)->bytes.empty());
	CHECK_FALSE(listener.Receive(10));

	listener.SendTo(question->address, question->port, {4});
	CHECK(client.Receive(2000)->bytes == std::vector<std::uint8_t>{4});
}

TEST_CASE("udp: programs share a port only when they ask for it") {
	UdpSocket first, second, third;
	const int port = first.Bind(FreePort(), true);
	CHECK_NOTHROW(second.Bind(port, true));
	CHECK_THROWS(third.Bind(port, false));
	CHECK_THROWS(third.Connect("nowhere", port));
	// Ports have 16 bits, so 70000 does not fit and must be refused, not cut down to another port.
	CHECK_THROWS(third.SendTo("127.0.0.1", 70000, {1}));
}

TEST_CASE("udp: closing wakes a thread that receives") {
	// If the socket is closed before Receive begins, the test tries again with a longer delay.
	bool wasTooEarly = true;
	// The delay doubles, 1, 2, 4 and so on, until Receive was already waiting when Close came.
	for (int delayMs = 1; wasTooEarly; delayMs *= 2) {
		REQUIRE(delayMs < patienceSeconds * 1000);
		UdpSocket socket;
		const int port = socket.Bind(FreePort(), false);
		bool gotNone = false;
		Thread receiver([&] {
			try {
				gotNone = !socket.Receive(-1);
				wasTooEarly = false;
			} catch (const std::runtime_error &) {
			}
		});
		ThisThread::Sleep(delayMs);
		socket.Close();
		receiver.Join();
		// Exactly one may hold: Receive ended without a packet, or it threw because the socket was
		// closed first. Join has ended the thread, so plain variables are enough.
		CHECK(gotNone != wasTooEarly);
		CHECK_NOTHROW(UdpSocket().Bind(port, false)); // the port is free again
		CHECK_THROWS(socket.Send({1}));
		CHECK_THROWS(socket.Receive(0));
	}
}

TEST_CASE("udp: an interruption wakes a thread that receives") {
	UdpSocket socket;
	socket.Bind(0, false);
	std::atomic<bool> hasBegun = false, hasReturned = false;
	Thread receiver([&] {
		hasBegun = true;
		// The interruption leaves Receive as an exception and ends the thread, so the next line is
		// not reached.
		socket.Receive(-1);
		hasReturned = true;
	});
	while (!hasBegun)
		ThisThread::Sleep(1);
	receiver.Interrupt();
	receiver.Join();
	CHECK_FALSE(hasReturned);
}

TEST_CASE("udp: a host is found by its name") {
	CHECK(ResolveHost("localhost") == "127.0.0.1");
	CHECK_FALSE(ResolveHost("not a host"));
}
