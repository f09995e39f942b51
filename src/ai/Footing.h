#pragma once

#include "foundation/Types.h"

#include <optional>

namespace tolvaren {

class CombatEntity;

// Sees to it that a walker who flies over walls does not come down inside one, where it would stay for good.
class Footing {
public:
	// In each step of the flight, before it moves on.
	void Fly(const CombatEntity &creature);
	// In any step without flight. A creature that has ended one in a wall goes back to the last free place.
	void Land(CombatEntity &creature);

private:
	std::optional<Vector2> _lastFreePlace;
};

} // namespace tolvaren
