#pragma once

#include <cstdint>
#include <functional>

namespace tolvaren {

// One attack on one world, for some seconds and in a process of its own. An exception that leaves it is its failure.
struct Round {
	// Of all rounds, in memory that they share.
	struct Tally {
		int spoilt, refused, endedLater;
	};
	static inline Tally *tally = nullptr;

	// The time runs from the first call. A round that stops asking is ended as hanging.
	static bool GoesOn();
	// Reads spoilt bytes. An error is the one right way to refuse them.
	static bool IsTaken(const std::function<void()> &read);
	// Plays on with bytes that were taken. An error is counted: they had better been refused.
	static void Outlives(const std::function<void()> &play);
};

// On a world that random players have made busy.
void AttackHost(std::int32_t seed);   // the messages of a joined guest
void AttackGuest(std::int32_t seed);  // the host's snapshot and messages
void AttackFile(std::int32_t seed);   // the inflated file, which is loaded and played
void AttackRepair(std::int32_t seed); // the same, repaired or migrated before

// On the whole game, through its sockets.
void AttackHandshake(std::int32_t seed); // what a stranger says to a host
void AttackDiscovery(std::int32_t seed); // what the page for joining hears

} // namespace tolvaren
