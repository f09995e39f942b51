/*
 * Runs the growth of plants from two maps by cell: points for each registered plant, and target
 * times for those that are growing. On the host, FixedUpdate gives one random plant an update,
 * collects the plants whose time has passed and grows them through ServerCallOnGrowLogic, where
 * the tile itself decides what happens and may start the next timer. The methods that change the
 * maps also announce the change, and guests replay it through the same methods. A plant must be
 * registered before its timer can start.
 */
#include "components/TileGrowthWorldComponent.h"

#include "components/ComponentTiles.h"
#include "foundation/Format.h"
#include "io/TagWorldSave.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "model/device/Progress.h"
#include "model/tiles/TileContent.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

// Messages from the host. After its kind, each but CallHarvest has the plant's cell.
enum class TileGrowthSyncType : std::uint8_t {
	AddNode,
	RemoveNode,
	StartGrowingNode,    // f64 target
	OnGrow,              // u16 tile
	UpdateGrowthPoint,   // i32 points
	CancelGrowingNode,   //
	UpdateGrowingTarget, // f64 target
	// Must stay the last value: the receiver ignores anything greater, and handles this kind
	// before it reads a cell.
	CallHarvest,         // u16 tile, i32 layer, i32 player
};

using SavedTargets = CellMap<double>::Saved;
using SavedPoints = CellMap<std::int32_t>::Saved;

// Spreads the work, because each growth sends many messages, and a large field may be overdue when a player returns.
constexpr std::size_t mostGrowthsInStep = 10;

constexpr const char *growthTargetsKey = "tile_growing_target";
constexpr const char *growthPointsKey = "tile_growth_point";

// The first version of saved worlds has the times as floats.
SavedTargets ReadTargetsOfAnyVersion(const TagWorldSave &save) {
	// The two versions store different number types under the same key, so the version has to be
	// known before the times are read.
	if (save.HeaderGetDeserializeCompound<std::int32_t>("world_version_id") >= 2)
		return save.GetDeserializeCompound<SavedTargets>(growthTargetsKey);
	SavedTargets targets;
	for (const auto &[cell, target] : save.GetDeserializeCompound<CellMap<float>::Saved>(growthTargetsKey))
		targets.Add(cell, target);
	return targets;
}

const Content<TileGrowthWorldComponent> growthComponent{"TileGrowthWorldComponent", 1, "growth"};

} // namespace

// Empty if no plant is registered at the cell; a registered plant has at least an entry of 0.
std::optional<std::int32_t> TileGrowthWorldComponent::TryGetGrowthPoint(TilePosition cell) const {
	return _points.TryGet(cell);
}

// Empty also for a registered plant that is not growing at the moment.
std::optional<double> TileGrowthWorldComponent::TryGetGrowthTargetTime(TilePosition cell) const {
	return _targets.TryGet(cell);
}

void TileGrowthWorldComponent::ServerRegisterTileGrowth(TilePosition cell) {
	// Registering a cell again sets its points back to 0 but leaves a running timer alone.
	_points.Set(cell, 0);
	GetSync().Announce(TileGrowthSyncType::AddNode, cell);
}

void TileGrowthWorldComponent::ServerRemoveTileGrowth(TilePosition cell) {
	// Only the host notes the cell, because only its FixedUpdate uses and clears the set. On a
	// guest the set would grow without end.
	if (!IsGuest())
		_removed.Add(cell);
	_targets.Remove(cell);
	_points.Remove(cell);
	GetSync().Announce(TileGrowthSyncType::RemoveNode, cell);
}

void TileGrowthWorldComponent::ServerUpdateTileGrowthPoint(TilePosition cell, std::int32_t point) {
	// Does not check for a registration: a cell without points gets an entry, and so becomes
	// registered.
	_points.Set(cell, point);
	GetSync().Announce(TileGrowthSyncType::UpdateGrowthPoint, cell, point);
}

void TileGrowthWorldComponent::ServerStartTileGrowthDuration(TilePosition cell, double targetTime) {
	// Keeps the rule that each new timer belongs to a cell with points. ServerWriteChunkMessage
	// relies on it, since it sends timers only for chunks that have points.
	if (!_points.Contains(cell))
		throw Error("Cannot start a non registered tile growth!");
	// Replaces a timer that is already running.
	_targets.Set(cell, targetTime);
	GetSync().Announce(TileGrowthSyncType::StartGrowingNode, cell, targetTime);
}

void TileGrowthWorldComponent::ServerUpdateTileGrowthDuration(TilePosition cell, double targetTime) {
	_targets.At(cell) = targetTime;
	GetSync().Announce(TileGrowthSyncType::UpdateGrowingTarget, cell, targetTime);
}

void TileGrowthWorldComponent::ServerCancelTileGrowth(TilePosition cell) {
	// The points stay, so the plant remains registered and can start a new timer later.
	_targets.Remove(cell);
	GetSync().Announce(TileGrowthSyncType::CancelGrowingNode, cell);
}

void TileGrowthWorldComponent::ServerCallOnGrowLogic(TilePosition cell) {
	// Must be read before OnGrow, which may replace or remove the timer. With a target of 100 and
	// a time of 130, overdue is 30; if OnGrow then sets 190, the new target becomes 160. Called
	// early at 80, overdue is -20, and a new target of 140 also becomes 160.
	const double overdue = _world->Time().second - _targets.At(cell);
	// Taken before OnGrow, which may put another tile in the cell, so guests are told which tile
	// has grown.
	const std::uint16_t tileId = TileAt(cell).id;
	const auto &plant = GetTile<IGrowableTile>(cell);
	// The new points are stored before OnGrow runs, so OnGrow can read them, and points that it
	// sets itself are the ones that remain.
	ServerUpdateTileGrowthPoint(cell, plant.GetGrowthPoint(cell.x, cell.y));
	plant.OnGrow(cell.x, cell.y);
	GetSync().Announce(TileGrowthSyncType::OnGrow, cell, tileId);

	// If nobody was near when the timer ended, the time since then counts for the cell's next growth.
	if (const double *next = _targets.Find(cell))
		ServerUpdateTileGrowthDuration(cell, *next - overdue);
}

void TileGrowthWorldComponent::CallHarvest(std::uint16_t tileId, std::int32_t layer, std::int32_t playerId) {
	const Tile &plant = Assets::GetTile(tileId, layer);
	// Each device that runs this compares the player with its own, so the harvest is counted on
	// one device only.
	if (_world->Players().GetPlayer(playerId).guid == Progress::localGuid)
		TileContent::RegisterHarvest(plant.id, layer);
	GetSync().Announce(TileGrowthSyncType::CallHarvest, tileId, layer, playerId);
}

void TileGrowthWorldComponent::FixedUpdate() {
	if (IsGuest())
		return;
	UpdateRandomPlant();

	const double now = _world->Time().second;
	_due.clear();
	// Cells are collected first and grown afterwards, because growing adds and removes timers in
	// the map being walked here. Plants beyond the limit stay due: of 25, the first step grows 10,
	// and the rest wait for later steps.
	_targets.ForActiveChunks([&](TilePosition cell, double target) {
		if (now > target && _due.size() < mostGrowthsInStep)
			_due.push_back(cell);
	});
	// Growing one plant may remove another that is also in the list. Its timer is then gone, and
	// ServerCallOnGrowLogic would throw. A cell that was cleared and planted again since the last
	// step is skipped too, and can grow in the next one.
	for (const TilePosition cell : _due)
		if (!_removed.Contains(cell))
			ServerCallOnGrowLogic(cell);
	if (!_removed.IsEmpty())
		_removed.Clear();
}

// Updates no plant if every try hits a free slot of the dictionary.
void TileGrowthWorldComponent::UpdateRandomPlant() {
	const auto pick = [this](const auto &all) -> const auto & {
		return all[_randomUpdateRandom.NextInt(static_cast<std::int32_t>(all.size()))];
	};
	// Picks a chunk first, then a slot in it. With two chunks, a plant in one of 8 slots is hit by
	// one try in 16 on average, however many of the slots are in use.
	for (int tries = 0; tries < 5 && !_points.Chunks().empty(); tries++) {
		const auto &chunk = *pick(_points.Chunks());
		const TilePosition cell = pick(chunk.Slots()).item.key;
		// A free slot still has a key field, so the key counts only if the chunk really contains
		// it.
		if (chunk.ContainsKey(cell))
			return GetTile<IGrowableTile>(cell).ServerRandomUpdate(cell.x, cell.y);
	}
}

void TileGrowthWorldComponent::OnNewInstanceAtWorld(World &world) {
	CellComponent::OnNewInstanceAtWorld(world);
	_randomUpdateRandom = TolvarenRandom(world.SeedHash()); // so that the same actions have the same outcome
	_points.Attach(world);
	_targets.Attach(world);
}

void TileGrowthWorldComponent::OnSaving(TagWorldSave &save) {
	save.PlaceHolder(growthTargetsKey, _targets.Convert());
	save.PlaceHolder(growthPointsKey, _points.Convert());
}

void TileGrowthWorldComponent::OnReading(TagWorldSave &save) {
	// Read as optional, so that a missing key can be told from an empty map. Both are checked
	// before either map is filled; if both are missing, the error names the targets.
	const auto targets = save.GetDeserializeCompound<std::optional<SavedTargets>>(growthTargetsKey);
	const auto points = save.GetDeserializeCompound<std::optional<SavedPoints>>(growthPointsKey);
	if (!targets || !points)
		throw KeyNotFoundError(Format("The save has no {0}", targets ? growthPointsKey : growthTargetsKey));
	_targets.AddAll(*targets);
	_points.AddAll(*points);
	_targets.ForEach([this](TilePosition cell, double) { GetTile<IGrowableTile>(cell); });
	// Runs after both maps are filled, so a plant can look up its points and its timer here.
	_points.ForEach(
		[this](TilePosition cell, std::int32_t) { GetTile<IGrowableTile>(cell).OnReadingPoint(cell.x, cell.y); });
}

void TileGrowthWorldComponent::OnFixing(TagWorldSave &save) {
	const auto isPlant = [this](TilePosition cell) { return FindTile<IGrowableTile>(cell); };
	// Also turns the times of old worlds into doubles, the only form that OnReading accepts.
	save.PlaceHolder(growthTargetsKey, KeepCells(ReadTargetsOfAnyVersion(save), isPlant));
	save.PlaceHolder(growthPointsKey, KeepCells(save.GetDeserializeCompound<SavedPoints>(growthPointsKey), isPlant));
}

void TileGrowthWorldComponent::ServerWriteChunkMessage(int x, int y, IDataContainer &message) {
	_points.WriteChunk(x, y, message);
	// Timers follow only if the chunk has points. The reader makes the same decision from the
	// result of ReadChunk, so both sides must keep this condition.
	if (_points.FindChunk(x, y))
		_targets.WriteEntries(x, y, message);
}

void TileGrowthWorldComponent::ReceiveServerChunkMessage(int x, int y, IDataContainer &message) {
	if (_points.ReadChunk(x, y, message))
		_targets.ReadEntries(message);
}

void TileGrowthWorldComponent::ReceiveServerComponentSyncMessage(IDataContainer &message) {
	using Type = TileGrowthSyncType;
	const auto type = message.Read<Type>();
	if (type == Type::CallHarvest)
		return Replay(message, *this, &TileGrowthWorldComponent::CallHarvest);
	if (type > Type::CallHarvest)
		return;
	const auto cell = _points.ReadChecked<TilePosition>(message);
	// A guest does not have the plants of chunks that are not loaded, and changing a timer there
	// would throw. When the chunk is loaded, ReceiveServerChunkMessage brings its current points
	// and timers.
	if (!IsLoaded(cell.x, cell.y))
		return;
	switch (type) {
	case Type::AddNode:
		return ServerRegisterTileGrowth(cell);
	case Type::RemoveNode:
		return ServerRemoveTileGrowth(cell);
	case Type::StartGrowingNode:
		return ServerStartTileGrowthDuration(cell, message.ReadDouble());
	case Type::UpdateGrowthPoint:
		return ServerUpdateTileGrowthPoint(cell, message.ReadInt());
	case Type::CancelGrowingNode:
		return ServerCancelTileGrowth(cell);
	case Type::UpdateGrowingTarget:
		return ServerUpdateTileGrowthDuration(cell, message.ReadDouble());
	default:
		return; // OnGrow: the new tile and points arrive in other messages
	}
}

} // namespace tolvaren
