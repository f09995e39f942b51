/*
 * Works out, once per step, where a creature would flee, hunt and wander, and leaves the three
 * answers in fields without choosing between them. PrePathfind runs the searches in a fixed order,
 * because WanderSearch looks at the target position that TargetSearch has just set. Flight and
 * wandering hold their spots over several steps by means of countdowns, while the target is looked
 * up anew each time.
 */
#include "ai/TargeterCombatControllerEntityAI.h"

#include "engine/physics/BoxCollider.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "world/Pathfinder.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

constexpr float searchFleeRadius = 4.5f;
constexpr float fleeRange = 10;
constexpr std::int32_t wanderingRange = 10;

} // namespace

std::optional<Vector2> TargeterCombatControllerEntityAI::TargetPosition() const {
	// The hitbox may be gone since the search, so it is asked for through the handle at each call.
	const engine::BoxCollider *hitbox = targetHitbox.Get();
	return hitbox ? std::optional(hitbox->Position()) : std::nullopt;
}

void TargeterCombatControllerEntityAI::PrePathfind() {
	const float seconds = World::MainTime().fixedDeltaTime;
	if (!fleeingFamily.empty())
		FleeSearch(seconds);
	TargetSearch();
	WanderSearch(seconds);
}

void TargeterCombatControllerEntityAI::TargetSearch() {
	// Compared before the new search, so a target found in step 7 raises the flag in step 8, and
	// only there if it then stays the same.
	newTargetHitbox = targetHitbox != _lastTargetHitbox;
	_lastTargetHitbox = targetHitbox;
	targetHitbox = targetFamily.empty()
		? nullptr
		: World::MainEntity().CircleOverlapClosestFamilyHitbox(entity->position, searchTargetRadius, targetFamily);
	targetMovePosition = TargetPosition();
}

void TargeterCombatControllerEntityAI::FleeSearch(float seconds) {
	World &world = World::Main();
	const Vector2 here = entity->position;
	// Looks for danger only once the current flight has run out. While nothing is feared the
	// countdown stays over, and the search runs in each step.
	const engine::BoxCollider *feared = _fleeing.Elapse(seconds)
		? world.Entities().CircleOverlapClosestFamilyHitbox(here, searchFleeRadius, fleeingFamily)
		: nullptr;
	if (feared && CanGetAt(feared->Position())) {
		_fleeSpot = here + FleeOffset(feared->Position());
		const Vector2Int cell = World::GetWorldPositionIndex(_fleeSpot);
		std::int32_t penalty = 0;
		// The bounds are tested first, because the offset can lead out of the world. The call
		// demands a penalty, but its value is not used.
		const bool isWalkable = world.WithinBounds(cell.x, cell.y) &&
			world.Entities().IsWalkableNeighbour(
				pathfindingData.get(), world.GetWorldPositionIndexClamped(here), cell, penalty);
		// Gives up a spot sooner if it cannot be entered.
		_fleeing.left = isWalkable ? _fleeing.delay : _fleeing.delay / 2;
	}
	// The spot holds until the countdown ends, even if the danger is gone by then.
	targetFleeingPosition = _fleeing.IsOver() ? std::nullopt : std::optional(_fleeSpot);
}

// Creatures do not fear a danger to which no short path leads.
bool TargeterCombatControllerEntityAI::CanGetAt(Vector2 danger) {
	if (Distance(danger, entity->position) <= 0.35f)
		return true;
	// Passes no pathfinding data, so what the creature itself can do, such as opening doors, plays
	// no part here.
	Pathfinder::OfThisThread().GetAstarPathfind(_wayToDanger, nullptr, entity->position, danger, 5, 75);
	return !_wayToDanger.empty() && _wayToDanger.front() == World::GetWorldPositionIndex(danger);
}

// Leads away from the danger, but one time in three in any direction.
Vector2 TargeterCombatControllerEntityAI::FleeOffset(Vector2 danger) const {
	TolvarenRandom &random = World::Main().Random();
	const Vector2 away = random.NextBool(3) ? Vector2{} : entity->position - danger;
	// For a difference of (3, -2), x is drawn from 0 to 10 and y from -10 to 0. A side of 0 allows
	// both directions, which is how the zero vector above comes to mean anywhere.
	const auto draw = [&](float side) { return random.NextFloat(side > 0 ? 0 : -fleeRange, side < 0 ? 0 : fleeRange); };
	const float x = draw(away.x);
	return {x, draw(away.y)};
}

void TargeterCombatControllerEntityAI::WanderSearch(float seconds) {
	// Stands before the return below, so that _hadTarget stays right if wandering is switched on
	// later.
	const bool targetCameOrWent =
		std::exchange(_hadTarget, targetMovePosition.has_value()) != targetMovePosition.has_value();
	if (!enableWandering)
		return;

	TolvarenRandom &random = World::Main().Random();
	_wanderingWalk.Elapse(seconds);
	// Elapse comes first, so the countdown also runs in steps where the target changes.
	if (_wanderingGoalLife.Elapse(seconds) || targetCameOrWent) {
		_wanderingGoalLife.left = random.NextFloat(2, 3);
		_wanderingGoal = GetWanderingTarget();
	}
	// A period of 6 with a walk of 4 leaves a pause of 2 seconds. A walk of 5 in a period of 3
	// leaves none, as the next period starts a new walk.
	if (_wanderingPeriod.Elapse(seconds)) {
		_wanderingPeriod.left = random.NextFloat(2, 7);
		_wanderingWalk.left = random.NextFloat(2, 5);
	}

	targetWanderingPosition.reset();
	if (!_wanderingWalk.IsOver())
		targetWanderingPosition = CenterOf(_wanderingGoal);
}

Vector2Int TargeterCombatControllerEntityAI::GetWanderingTarget() {
	TolvarenRandom &random = World::Main().Random();
	const auto near = [&](float place) {
		// Counts from the creature's cell: at 12.7, a draw of -3 gives 9.
		return random.NextInt(-wanderingRange, wanderingRange) + static_cast<int>(place);
	};
	const int x = near(entity->position.x);
	return {x, near(entity->position.y)};
}

// Leaves fleeingFamily empty, so FleeSearch does not run unless somebody fills it later.
HostileTargeterCombatControllerEntityAI::HostileTargeterCombatControllerEntityAI(const Values &values) {
	targetFamily = {FamilyId::player};
	if (!values.onlyTargetPlayer)
		targetFamily.push_back(FamilyId::protector);
	searchTargetRadius = values.searchTargetRadius;
	enableWandering = values.enableWandering;
}

} // namespace tolvaren
