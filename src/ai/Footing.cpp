#include "ai/Footing.h"

#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "world/World.h"

namespace tolvaren {

namespace {

// A small circle is enough: if the creature only grazes a wall, physics pushes it out.
bool IsInWall(const CombatEntity &creature) {
	return World::MainEntity()
		.DDATileColliderCircleCast(creature.GetPosition(), creature.GetPosition(), 1, 0.05f)
		.collider;
}

} // namespace

void Footing::Fly(const CombatEntity &creature) {
	if (!IsInWall(creature))
		_lastFreePlace = creature.GetPosition();
}

void Footing::Land(CombatEntity &creature) {
	if (const std::optional<Vector2> place = std::exchange(_lastFreePlace, std::nullopt); place && IsInWall(creature))
		creature.SetPosition(*place);
}

} // namespace tolvaren
