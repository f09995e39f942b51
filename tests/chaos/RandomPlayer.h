#pragma once

#include "foundation/TolvarenRandom.h"
#include "player/Controls.h"

namespace tolvaren {

class PlayerCharacter;

// Somebody who does all that a player can, by chance and all at once: walks, strikes, taps, casts, dashes, drags,
// crafts, trades and wishes for other heroes. It asks as the widgets do, so it serves alone, on a host and on a guest.
// Mischief supplies it.
class RandomPlayer {
public:
	explicit RandomPlayer(std::int32_t seed) : _random(seed) {}

	int trades = 0; // that it could pay for

	// Once in a frame; gives what its hands do.
	Controls Act(PlayerCharacter &player);

private:
	void Aim(const PlayerCharacter &player);
	void Drag(PlayerCharacter &player);
	void Craft(PlayerCharacter &player);
	void Talk(PlayerCharacter &player);
	std::int32_t AnySlot();

	TolvarenRandom _random;
	Controls _controls;
};

} // namespace tolvaren
