#pragma once

#include "components/CellComponent.h"
#include "components/CellMap.h"
#include "foundation/TolvarenRandom.h"

#include <optional>

namespace tolvaren {

// Stores and times the growth of plants. Each plant has growth points, such as its number of berries. A growing plant
// also has a timer: the world's time at which it has grown. Its tile decides what changes then; see IGrowableTile.
class TileGrowthWorldComponent : public CellComponent {
public:
	// None for a cell without a plant. A plant without a timer has no target time either.
	std::optional<std::int32_t> TryGetGrowthPoint(TilePosition cell) const;
	std::optional<double> TryGetGrowthTargetTime(TilePosition cell) const;
	std::int32_t GrowingCount() const { return _targets.Count(); }

	// ---- Called on the host; a guest replays the changes

	void ServerRegisterTileGrowth(TilePosition cell);
	void ServerRemoveTileGrowth(TilePosition cell);
	void ServerUpdateTileGrowthPoint(TilePosition cell, std::int32_t point);

	// Start throws for a cell that is not registered, Update for one without a timer.
	void ServerStartTileGrowthDuration(TilePosition cell, double targetTime);
	void ServerUpdateTileGrowthDuration(TilePosition cell, double targetTime);
	void ServerCancelTileGrowth(TilePosition cell);

	// Grows the plant as if its timer had ended; throws if it has no timer. If the plant then starts a new timer, the
	// time left on the old one is added.
	void ServerCallOnGrowLogic(TilePosition cell);
	// Counts a harvest for the quests of that player, on the player's own device.
	void CallHarvest(std::uint16_t tileId, std::int32_t layer, std::int32_t playerId);

	void OnNewInstanceAtWorld(World &world) override;
	void OnSaving(TagWorldSave &save) override;
	void OnReading(TagWorldSave &save) override;
	void OnFixing(TagWorldSave &save) override;
	void FixedUpdate() override;
	void ServerWriteChunkMessage(int x, int y, IDataContainer &message) override;
	void ReceiveServerChunkMessage(int x, int y, IDataContainer &message) override;
	void ReceiveServerComponentSyncMessage(IDataContainer &message) override;

private:
	void UpdateRandomPlant();

	CellMap<std::int32_t> _points;
	CellMap<double> _targets;
	OrderedSet<TilePosition> _removed; // cells of removed plants, where FixedUpdate grows nothing; cleared at its end
	std::vector<TilePosition> _due;
	TolvarenRandom _randomUpdateRandom; // starts with the world's seed
};

} // namespace tolvaren
