/*
 * Tests the time request against a local server with prepared answers, first called directly and
 * then on a worker. A default DateTime stands for a request that brought no time.
 */
#include "net/NtpManager.h"

#include "model/Assets.h"
#include "model/device/NetworkTime.h"
#include "tests/Patience.h"
#include "tests/net/TimeServer.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Half a second after the start of 2024.
const std::vector<std::uint8_t> newYear = TimeServer::Answer({0xE9, 0x3C, 0x7F, 0x00, 0x80, 0, 0, 0});

} // namespace

TEST_CASE("network time: the answer of the server, or none") {
	CHECK(NtpManager::GetCurrentUTC() == DateTime());
	std::vector<std::uint8_t> refusal = TimeServer::Answer({});
	refusal[12] = 'R';
	TimeServer server(
		{newYear, TimeServer::Answer({}), {1, 2, 3}, refusal, TimeServer::Answer({0, 0, 0, 1, 0, 0, 0, 0})});
	const double late = (NtpManager::GetCurrentUTC() - DateTime(2024, 1, 1)).TotalSeconds();
	CHECK(late >= 0.5);
	CHECK(late < 4);
	// The server gives one answer per request, so the order matters: a time of zero, a packet of
	// three bytes, and the refusal.
	for (int badAnswer = 0; badAnswer < 3; badAnswer++)
		CHECK(NtpManager::GetCurrentUTC() == DateTime());
	// With the top bit clear, NTP seconds count from 7 February 2036 instead of 1900.
	CHECK(NtpManager::GetCurrentUTC().ToText("dd/MM/yyyy") == "07/02/2036");
}

TEST_CASE("network time: the game learns it on a worker") {
	TimeServer server({newYear});
	NetworkTime::RequestNTPCurrentUTC();
	NetworkTime::RequestNTPCurrentUTC();
	Await([] { return NetworkTime::GetReceivedTime().utc != DateTime(); }, "the time");
	CHECK(NetworkTime::GetReceivedTime().utc > DateTime(2024, 1, 1));
	CHECK(NetworkTime::GetReceivedTime().onDevice > DateTime(2024, 1, 1));
	// This request may still be running when the resources are freed.
	NetworkTime::RequestNTPCurrentUTC();
	Assets::FreeOtherResources();
}
