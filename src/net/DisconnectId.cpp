/*
 * Turns the code of an ended connection into text for the player.
 */
#include "net/DisconnectId.h"

#include "foundation/Format.h"

#include <iterator>

namespace tolvaren {

std::string GetReason(DisconnectId code, const std::string &address, int port) {
	// Indexed by DisconnectId, so the order must follow the enum.
	static constexpr const char *reasons[] = {"", ", server is full", ", Server doesn't support client version",
		", Unauthorized call by client", ", Server closed", ", Incoming player has the same id"};
	const auto index = static_cast<std::size_t>(code);
	// The code arrives as a bare number: 6 is past the table and gives an empty text.
	return index < std::size(reasons) ? Format("Disconnected from {0} port {1}{2}", address, port, reasons[index]) : "";
}

} // namespace tolvaren
