#pragma once

#include "components/CellComponent.h"
#include "components/CellMap.h"
#include "foundation/TolvarenRandom.h"

#include <optional>

namespace tolvaren {

// The growth of plants. Each has growth points, such as its number of berries, and while it grows also a timer: the
// world's time at which it has grown. IGrowableTile decides what changes then.
class TileGrowthWorldComponent : public CellComponent {
public:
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
	// Counts a harvest for the player's quests, on that player's device.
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
	TolvarenRandom _randomUpdateRandom;
};

} // namespace tolvaren
