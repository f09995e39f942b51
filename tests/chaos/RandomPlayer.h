#pragma once

#include "foundation/TolvarenRandom.h"
#include "player/Controls.h"

namespace tolvaren {

class PlayerCharacter;

// A player who does everything at random and at once. It calls the same functions as the widgets, so it works alone, on
// a host and on a guest. The class Mischief gives it items.
class RandomPlayer {
public:
	explicit RandomPlayer(std::int32_t seed) : _random(seed) {}

	int trades = 0; // only those that it could pay for

	// Call it once per frame.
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
