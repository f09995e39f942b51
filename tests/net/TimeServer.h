#pragma once

#include "engine/system/Thread.h"
#include "engine/system/UdpSocket.h"
#include "model/device/NetworkTime.h"
#include "net/NtpManager.h"
#include "tests/FreePort.h"

#include <algorithm>
#include <atomic>

// The game's time server while this object exists. Sends its answers in order, and repeats the last one.
struct TimeServer {
	explicit TimeServer(std::vector<std::vector<std::uint8_t>> answers) : answers(std::move(answers)) {
		tolvaren::NetworkTime::StopNTPRequest();
		tolvaren::NtpManager::server = "127.0.0.1";
		tolvaren::NtpManager::port = port;
	}
	~TimeServer() {
		tolvaren::NetworkTime::StopNTPRequest(); // because the request's thread reads the address
		thread.Interrupt();
		tolvaren::NtpManager::server.clear();
		tolvaren::NtpManager::port = 123;
	}

	// A packet whose last eight bytes are the time.
	static std::vector<std::uint8_t> Answer(std::vector<std::uint8_t> time) {
		std::vector<std::uint8_t> packet(48);
		std::copy_backward(time.begin(), time.end(), packet.end());
		return packet;
	}

	static std::vector<std::uint8_t> AnswerAt(tolvaren::DateTime utc) {
		const std::int64_t seconds = (utc - tolvaren::DateTime(1900, 1, 1)).ticks / tolvaren::TimeSpan::ticksPerSecond;
		std::vector<std::uint8_t> time(8);
		for (std::size_t i = 0; i < 4; i++)
			time[i] = static_cast<std::uint8_t>(seconds >> (24 - 8 * i));
		return Answer(time);
	}

	void Serve() {
		while (const auto request = socket.Receive(-1)) {
			const std::size_t index = asked++;
			socket.SendTo(request->address, request->port, answers[std::min(index, answers.size() - 1)]);
		}
	}

	engine::UdpSocket socket;
	const int port = socket.Bind(FreePort(), false);
	std::vector<std::vector<std::uint8_t>> answers;
	std::atomic<std::size_t> asked = 0;
	engine::Thread thread{[this] { Serve(); }};
};
