#pragma once

#include <cstdint>
#include <string>

namespace tolvaren {

// Why a connection ended. It travels as the data of ENet's disconnection.
enum class DisconnectId : std::uint32_t {
	NONE, // no reason is known, as when the other side does not answer
	SERVER_FULL,
	INVALID_NETWORK_SYNC_VERSION,
	UNAUTHORIZED_MESSAGE,
	SERVER_CLOSED,
	INCOMING_PLAYER_SAME_ID,
};

// The text that tells a guest why it has lost the host; empty for an unknown code.
std::string GetReason(DisconnectId code, const std::string &address, int port);

} // namespace tolvaren
