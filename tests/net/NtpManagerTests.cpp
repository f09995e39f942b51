#include "net/NtpManager.h"

#include "engine/system/Thread.h"
#include "engine/system/UdpSocket.h"
#include "model/Assets.h"

#include <doctest/doctest.h>

#include <atomic>

using namespace tolvaren;

namespace {

// A time server for the time of one test. It gives its answers in order, the last one for good.
struct TimeServer {
	static constexpr int port = 42123;

	explicit TimeServer(std::vector<std::vector<std::uint8_t>> answers) : answers(std::move(answers)) {
		socket.Bind(port, true);
		NtpManager::server = "127.0.0.1";
		NtpManager::port = port;
	}
	~TimeServer() {
		socket.Close();
		NtpManager::server.clear();
		NtpManager::port = 123;
	}

	// A packet whose last eight bytes are the time.
	static std::vector<std::uint8_t> Answer(std::vector<std::uint8_t> time) {
		std::vector<std::uint8_t> packet(48 - time.size());
		packet.insert(packet.end(), time.begin(), time.end());
		return packet;
	}

	void Serve() {
		while (const auto request = socket.Receive(-1)) {
			const std::size_t index = asked++;
			socket.SendTo(request->address, request->port, answers[std::min(index, answers.size() - 1)]);
		}
	}

	engine::UdpSocket socket;
	std::vector<std::vector<std::uint8_t>> answers;
	std::atomic<std::size_t> asked = 0;
	engine::Thread thread{[this] { Serve(); }};
};

// 1 January 2024, and half a second.
const std::vector<std::uint8_t> newYear = TimeServer::Answer({0xE9, 0x3C, 0x7F, 0x00, 0x80, 0, 0, 0});

} // namespace

TEST_CASE("network time: the answer of the server, or none") {
	CHECK(NtpManager::GetCurrentUTC() == DateTime()); // nobody to ask
	TimeServer server({newYear, TimeServer::Answer({}), {1, 2, 3}});
	const double late = (NtpManager::GetCurrentUTC() - DateTime(2024, 1, 1)).TotalSeconds();
	CHECK(late >= 0.5);
	CHECK(late < 2);
	CHECK(NtpManager::GetCurrentUTC() == DateTime());
	CHECK(NtpManager::GetCurrentUTC() == DateTime());
}

TEST_CASE("network time: the game learns it on a worker") {
	TimeServer server({newYear});
	Assets::RequestNTPCurrentUTC();
	Assets::RequestNTPCurrentUTC();
	for (int i = 0; i < 500 && Assets::GetReceivedTime().utc == DateTime(); i++)
		engine::ThisThread::Sleep(10);
	CHECK(Assets::GetReceivedTime().utc > DateTime(2024, 1, 1));
	CHECK(Assets::GetReceivedTime().onDevice > DateTime(2024, 1, 1));
	Assets::RequestNTPCurrentUTC();
	Assets::FreeOtherResources();
}
