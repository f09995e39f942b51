#pragma once

#include "components/CellComponent.h"
#include "components/CellMap.h"
#include "components/TrapSaveData.h"

#include <optional>

namespace tolvaren {

// Runs the traps near the players: each is ready, then fires for a moment, then rests. ITrapTile decides what sets a
// trap off and what it does.
class TrapWorldComponent : public CellComponent {
public:
	void ServerRegisterTrap(TilePosition cell, float fireTime, float cooldown);
	void ServerRemoveTrap(TilePosition cell);

	// When the trap became ready, or will be. None if a guest does not have the trap yet.
	std::optional<double> TryGetTrapTargetCooldown(TilePosition cell) const;

	void OnNewInstanceAtWorld(World &world) override;
	void OnSaving(TagWorldSave &save) override;
	void OnReading(TagWorldSave &save) override;
	void FixedUpdate() override;
	void ServerWriteChunkMessage(int x, int y, IDataContainer &message) override;
	void ReceiveServerChunkMessage(int x, int y, IDataContainer &message) override;
	void ReceiveServerComponentSyncMessage(IDataContainer &message) override;

private:
	void StepChunk(const CellMap<TrapSaveData>::Chunk &chunk);
	void StartFiring(TilePosition cell, double targetFire);
	void StopFiring(TilePosition cell, double targetCooldown);

	CellMap<TrapSaveData> _traps;
	OrderedSet<TilePosition> _trapModifiedEarly; // traps placed since the last StepChunk; the next one skips them
	std::vector<TilePosition> _starting, _ending;
};

} // namespace tolvaren
