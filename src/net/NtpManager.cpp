/*
 * Sends one time request over UDP and turns the answer into a date. Problems such as a short
 * answer are thrown as errors, and the one handler at the end logs them and returns the empty
 * date, so a caller has to check for that value. The calling thread is blocked until the answer or
 * the timeout.
 */
#include "net/NtpManager.h"

#include "engine/system/UdpSocket.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"

#include <algorithm>
#include <chrono>
#include <vector>

namespace tolvaren {

namespace {

constexpr std::size_t packetSize = 48;
constexpr std::uint8_t clientRequest = 27; // version 3, mode "client"
constexpr std::size_t transmitTime = 40;   // offset in the packet: u32 seconds, then a u32 fraction of a second
constexpr std::int64_t ticksAt1900 = 599'266'080'000'000'000;
constexpr std::int64_t eraSeconds = std::int64_t{1} << 32; // the count begins anew in February 2036

std::int64_t ReadBigEndian(const std::vector<std::uint8_t> &packet, std::size_t index) {
	std::int64_t value = 0;
	for (std::size_t i = 0; i < 4; i++)
		value = value << 8 | packet[index + i];
	return value;
}

} // namespace

DateTime NtpManager::GetCurrentUTC() {
	if (server.empty())
		return {};
	try {
		const std::optional<std::string> address = engine::ResolveHost(server);
		if (!address)
			throw Error("unknown server " + server);
		engine::UdpSocket socket;
		socket.Connect(*address, port);
		std::vector<std::uint8_t> request(packetSize);
		request[0] = clientRequest;
		socket.Send(request);

		// A steady clock measures the wait, so a change of the device's clock in the meantime
		// cannot distort it.
		const auto sent = std::chrono::steady_clock::now();
		const std::optional<engine::Datagram> answer = socket.Receive(5000);
		const auto waited = std::chrono::steady_clock::now() - sent;
		if (!answer)
			throw Error("no answer from " + server);
		const std::vector<std::uint8_t> &packet = answer->bytes;
		if (packet.size() < packetSize)
			throw Error("half an answer from " + server);
		if (std::all_of(packet.begin() + 1, packet.end(), [](std::uint8_t byte) { return byte == 0; })) {
			TolvarenDebug::LogWarning("Timed out when receiving ntp data!");
			return {};
		}

		// The answer was on its way for about half of the wait.
		const std::int64_t travelTicks = std::chrono::duration_cast<std::chrono::nanoseconds>(waited).count() / 100 / 2;
		std::int64_t seconds = ReadBigEndian(packet, transmitTime);
		const std::int64_t fraction = ReadBigEndian(packet, transmitTime + 4);
		if (seconds == 0 && fraction == 0)
			throw Error("refused by " + server);
		// Counts below 2^31 are taken for the next era: 100 becomes 4,294,967,396, a moment in
		// 2036. Without this, dates after the turn would fall near 1900.
		if (seconds < eraSeconds / 2)
			seconds += eraSeconds;
		// The multiplication comes before the shift, to keep the fraction: 2^31, half a second,
		// gives 5,000,000 ticks. The product stays below 2^56, so it fits.
		return DateTime(ticksAt1900 + seconds * TimeSpan::ticksPerSecond + (fraction * TimeSpan::ticksPerSecond >> 32) +
			travelTicks);
	} catch (const std::exception &error) {
		TolvarenDebug::LogWarning(Format("Could not request current ntp time, ex : {0}", error.what()));
		return {};
	}
}

} // namespace tolvaren
