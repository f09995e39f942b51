/*
 * Leads a creature by the village it belongs to. PrePathfind finds that village, hands its
 * long-way goal to the expensive search of the base class, and then runs the base step. During
 * that step the other two overrides can ask the village; at other times they find none and leave
 * it out.
 */
#include "villages/VillageTargeterCombatControllerEntityAI.h"

#include "entities/combat/CombatEntity.h"
#include "villages/VillageWorldComponent.h"
#include "world/World.h"
#include "world/tiles/CellSquare.h"

namespace tolvaren {

namespace {

constexpr int villageSearchSize = 5;

} // namespace

ElfVillage *VillageTargeterCombatControllerEntityAI::FindOrJoinVillage() const {
	const auto &villages = World::Main().GetComponent<VillageWorldComponent>();
	ElfVillage *village = entity->villagePosition ? villages.TryGetVillage(*entity->villagePosition) : nullptr;
	// A remembered position is not enough: the village must still list this creature, or the
	// search below starts afresh.
	if (village && village->villagers.ContainsKey(entity->persistGuid))
		return village;
	village = villages.FindClaimant({World::GetWorldPositionIndex(entity->position), villageSearchSize});
	if (village)
		village->EntityJoinVillage(*entity);
	return village;
}

void VillageTargeterCombatControllerEntityAI::PrePathfind() {
	_village = FindOrJoinVillage();
	const std::optional<Vector2Int> goal = _village ? _village->GetLongWayGoal(*entity) : std::nullopt;
	expensivePathfindIsActive = goal.has_value();
	expensivePathfindPosition = goal.value_or(expensivePathfindPosition);
	ExpensiveTargeterCombatControllerEntityAI::PrePathfind();
	// The pointer is not kept between steps, as the village may go with its statue.
	_village = nullptr;
}

bool VillageTargeterCombatControllerEntityAI::RedoExpensivePathfinding() {
	if (!_village || IsLongPathRequested() || !_village->NeedsAnotherWay(*entity, LongPath()))
		return false;
	expensivePathfindPosition = _village->position;
	return true;
}

Vector2Int VillageTargeterCombatControllerEntityAI::GetWanderingTarget() {
	const Vector2Int goal = ExpensiveTargeterCombatControllerEntityAI::GetWanderingTarget();
	return _village ? _village->GetWanderingTarget(*entity, goal) : goal;
}

} // namespace tolvaren
