/*
 * Turns the targeter's results into movement, facing, door use and step sounds. PrePathfind picks
 * a main goal and an alternative, OnThreadPathfind searches a path to the first and, when patience
 * has run out, to the second, PostPathfind takes a waypoint from the chosen path, and FixedUpdate
 * walks towards it. The targeter must have filled its fields before PrePathfind reads them. What
 * passes between these calls is kept in members, so a change to the order of the calls would make
 * a creature follow an older decision.
 */
#include "ai/TargetedMovingCombatControllerEntityAI.h"

#include "ai/TargeterCombatControllerEntityAI.h"
#include "components/ComponentTiles.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/Ease.h"
#include "io/IDataContainer.h"
#include "model/tiles/Tile.h"
#include "net/NetworkMode.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/Pathfinder.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/tiles/TileEdits.h"
#include "world/view/WorldSoundPlayer.h"

namespace tolvaren {

namespace {

constexpr int shortSearchMinStep = 10;
constexpr int shortSearchMaxCost = 200;
// Gives 200 / 10 + 1 = 21 cells. Search counts tile changes within this reach, so a smaller value
// would let it keep a path that a changed tile has made wrong.
constexpr int shortSearchReach = shortSearchMaxCost / 10 + 1; // no cell further away is searched
constexpr float driftRate = 2;

// Null stands both for a cell outside the world and for a tile that is no door, so callers need
// only one test.
const IDoorTile *DoorAt(Vector2Int cell) {
	const World &world = World::Main();
	return world.WithinBounds(cell.x, cell.y) ? dynamic_cast<const IDoorTile *>(&world.GetTileAsset(cell.x, cell.y, 2))
											  : nullptr;
}

} // namespace

void TargetedMovingCombatControllerEntityAI::OnSpawn() {
	_targeter = entity->TryGetAI<TargeterCombatControllerEntityAI>();
	// The other methods use the pointer without a test, so a creature without a targeter must fail
	// here.
	if (!_targeter)
		throw Error("Targetter is null!");
	// Without this, the first UseDoors would take the spawn for a move out of some other cell.
	_lastCell = World::GetWorldPositionIndex(entity->position);
}

// Flight goes before hunting, and hunting before wandering. A hunter falls back on its wandering
// spot or, without one, on the place where it stands; a fleeing creature has the same goal twice.
void TargetedMovingCombatControllerEntityAI::PrePathfind() {
	const Vector2 here = entity->position;
	const auto head = [this](Vector2 goal, Vector2 alternative) {
		_hasGoal = true;
		_main.goal = goal;
		_alternative.goal = alternative;
	};
	_hasGoal = false;
	if (const auto refuge = _targeter->targetFleeingPosition)
		head(*refuge, *refuge);
	else if (const auto target = _targeter->targetMovePosition)
		head(*target, _targeter->targetWanderingPosition.value_or(here));
	else if (const auto somewhere = _targeter->targetWanderingPosition)
		head(*somewhere, here);
	entity->needThreadPathfind = _hasGoal;
}

void TargetedMovingCombatControllerEntityAI::OnThreadPathfind() {
	Search(_main);
	// A path holds its far end first, so another cell in front means that the search stopped short
	// of the goal. An empty path does not count as a miss.
	_missesGoal = !_main.path.empty() && _main.path.front() != World::GetWorldPositionIndex(_main.goal);

	// Patience belongs to the old target; one that has just been picked and cannot be reached is
	// given up at once.
	if (_missesGoal && _targeter->newTargetHitbox)
		_patience.left = 0;
	_givesUp = _missesGoal && _patience.Elapse(World::MainTime().fixedDeltaTime);
	if (_givesUp)
		Search(_alternative);
}

void TargetedMovingCombatControllerEntityAI::Search(Route &route) const {
	const World &world = World::Main();
	const Vector2Int from = world.GetWorldPositionIndexClamped(entity->position);
	// Compares cells and not positions, so moving about inside one cell causes no new search. The
	// data is compared by address: a change inside the same object goes unnoticed.
	const Question question{from, world.GetWorldPositionIndexClamped(route.goal), _targeter->pathfindingData.get(),
		ignoreTile, world.Edits().Changes().CountAround(from, shortSearchReach)};
	// Stores the new question in any case; if it equals the old one, the path already in the route
	// still answers it.
	if (std::exchange(route.asked, question) == question)
		return;

	Pathfinder &finder = Pathfinder::OfThisThread();
	if (ignoreTile)
		finder.GetAstarPathfindIgnoreTile(
			route.path, entity->position, route.goal, shortSearchMinStep, shortSearchMaxCost);
	else
		finder.GetAstarPathfind(
			route.path, question.data, entity->position, route.goal, shortSearchMinStep, shortSearchMaxCost);
}

void TargetedMovingCombatControllerEntityAI::PostPathfind() {
	// Refilled in each step that does not miss the goal, so the time only runs down over misses in
	// a row, and differs between creatures.
	if (!_missesGoal)
		_patience.left = World::Main().Random().NextFloat(1, 10);
	_waypoint = WorldEntity::GetWalkableFromPathfind((_givesUp ? _alternative : _main).path, entity->position);
}

void TargetedMovingCombatControllerEntityAI::FixedUpdate() {
	const float seconds = World::MainTime().fixedDeltaTime;
	if (!IsGuest())
		Walk(seconds);
	if (playStepSound)
		SoundSteps(seconds);
}

void TargetedMovingCombatControllerEntityAI::Walk(float seconds) {
	World &world = World::Main();
	const Vector2 here = entity->position;
	// Without a goal the waypoint may be left from an earlier step, so it must not be used.
	const Vector2 way = _hasGoal ? _waypoint - here : Vector2{};
	// A creature stands still while a player talks to it, and faces that player.
	const PlayerCharacter *partner =
		entity->interactingPlayerId ? world.Players().TryGetPlayer(*entity->interactingPlayerId) : nullptr;
	// Nearer than 0.1 counts as arrived, which also keeps a zero vector away from Normalized
	// below.
	const bool walks = isWalkingEnabled && !partner && way.Length() > 0.1f;
	if (usesDoors)
		UseDoors(walks);

	Vector2 velocity;
	if (walks) {
		const float speed = entity->stats.speed * (isFasterAtNight && !world.Time().IsDay() ? 2.f : 1.f);
		velocity = world.Entities().GetEntitySeperationSteeredVelocity(
			entity->worldId, here, way.Normalized() * speed, 3, 1, 0, 0.5f);
	}
	// The drift is carried from step to step, so a creature that stops walking slows down towards
	// zero instead of halting at once.
	if (!isInstantVelocity)
		velocity = _drift = Ease(_drift, velocity, driftRate, seconds);
	entity->entityVelocity = velocity;

	// Uses the way and not the velocity, so a creature whose walking is disabled still turns
	// towards its waypoint.
	if (enableFlipping)
		entity->flipX = partner ? partner->GetPosition().x < here.x : way.x < 0;
}

// Also runs while the creature stands, so that a door is shut behind one that stops right after
// it. Going from (4, 7) to (5, 7) closes a door at (4, 7) and then tries one at (5, 7).
void TargetedMovingCombatControllerEntityAI::UseDoors(bool isWalking) {
	const Vector2Int cell = World::GetWorldPositionIndex(entity->position);
	const Vector2Int left = std::exchange(_lastCell, cell);
	if (const IDoorTile *door = left != cell ? DoorAt(left) : nullptr)
		door->TryCloseDoor(left.x, left.y);
	// Tries the door in each step of a walk, because a creature ahead may just have shut it.
	if (const IDoorTile *door = left != cell || isWalking ? DoorAt(cell) : nullptr)
		door->TryOpenDoor(cell.x, cell.y);
}

void TargetedMovingCombatControllerEntityAI::SoundSteps(float seconds) {
	const float speed = entity->GetVelocity().Length();
	// The short rest value makes the first step sound soon after a start.
	if (speed == 0)
		_untilStep = 0.1f;
	else if (_untilStep > 0)
		_untilStep -= std::min(speed, 10.f) * 0.5f * seconds;
	else {
		// At speed 3 the countdown loses 1.5 a second, so steps are about 0.3 seconds apart. Above
		// speed 10 they get no faster.
		_untilStep = 0.45f;
		World::MainSound().PlayStepSound(entity->position, -0.45f);
	}
}

void TargetedMovingCombatControllerEntityAI::ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) {
	// Walk, which sets this, does not run on a guest.
	message.Write(entity->flipX);
}

void TargetedMovingCombatControllerEntityAI::ClientReadControllerUpdateOptionalMessage(IDataContainer &message) {
	message.ReadInto(entity->flipX);
}

} // namespace tolvaren
