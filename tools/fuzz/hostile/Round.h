#pragma once

#include <cstdint>
#include <functional>

namespace tolvaren {

// One attack, in a process of its own. The round fails when an exception leaves it.
struct Round {
	// Counts of all rounds, in memory that their processes share.
	struct Tally {
		int spoilt, refused, endedLater;
	};
	static inline Tally *tally = nullptr;

	// Whether there is time left. A round that stops calling this is killed as hanging.
	static bool GoesOn();
	// Calls `read`, which reads spoilt bytes. False if it refused them with an exception, which is no failure.
	static bool IsTaken(const std::function<void()> &read);
	// Calls `play`, which plays on after spoilt bytes were accepted. An exception is no failure.
	static void Outlives(const std::function<void()> &play);
};

// Attacks on a world that random players have made busy. Beside each attack stands what it spoils.
void AttackHost(std::int32_t seed);   // the messages of a joined guest
void AttackGuest(std::int32_t seed);  // the host's snapshot and messages
void AttackFile(std::int32_t seed);   // the inflated file, which is loaded and played
void AttackRepair(std::int32_t seed); // the inflated file, which is repaired or migrated before it is loaded

// Attacks on the whole game, through its sockets.
void AttackHandshake(std::int32_t seed); // what a stranger says to a host
void AttackDiscovery(std::int32_t seed); // the broadcasts that the page for joining receives

} // namespace tolvaren
