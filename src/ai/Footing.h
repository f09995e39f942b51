#pragma once

#include "foundation/Types.h"

#include <optional>

namespace tolvaren {

class CombatEntity;

// Keeps a creature that flies over walls from getting stuck in one.
class Footing {
public:
	// Call it in each step of a flight, before the creature moves.
	void Fly(const CombatEntity &creature);
	// Call it in each step without flight. A creature that has landed in a wall returns to the last free place.
	void Land(CombatEntity &creature);

private:
	std::optional<Vector2> _lastFreePlace;
};

} // namespace tolvaren
