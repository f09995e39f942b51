#pragma once

#include "components/CellComponent.h"
#include "components/CellMap.h"
#include "villages/ElfVillage.h"

namespace tolvaren {

struct CellSquare;

// All villages, one for each statue, and their land. Runs the villages near the players, and keeps most natural spawns
// away from claimed land. A guest gets the villages of the chunks that it loads, but not their land.
class VillageWorldComponent : public CellComponent {
public:
	// The village whose statue is in this cell, or null. On the host the pointer is valid for as long as the statue
	// stands.
	ElfVillage *TryGetVillage(Vector2Int position) const;
	// The village that owns the first claimed cell of the square, or none.
	ElfVillage *FindClaimant(const CellSquare &cells) const;
	std::optional<Vector2Int> GetVillageClaimParent(Vector2Int cell) const { return _claims.TryGet(cell); }
	bool CanSpawnNatural(Vector2Int cell) const;

	// ---- For statues and their villages, on the host

	void ServerCreateVillage(Vector2Int position);
	// Frees the village's land; its villagers stay in the world.
	void ServerRemoveVillage(Vector2Int position);
	// Gives the village this land, clamped to the map. False, without any change, if another village owns some of it.
	bool TryClaim(ElfVillage &village, const CellSquare &land);
	void AnnounceLook(const ElfVillage &village) const;
	void AnnounceUpgrade(const ElfVillage &village) const;

	void OnNewInstanceAtWorld(World &world) override;
	void OnWorldSceneInitialize() override;
	void OnSaving(TagWorldSave &save) override;
	void OnReading(TagWorldSave &save) override;
	void FixedUpdate() override;
	void ServerWriteChunkMessage(int x, int y, IDataContainer &message) override;
	void ReceiveServerChunkMessage(int x, int y, IDataContainer &message) override;
	void ReceiveServerComponentSyncMessage(IDataContainer &message) override;

private:
	using Owned = std::unique_ptr<ElfVillage>;

	void Claim(ElfVillage &village, Vector2Int cell);
	Owned ReadVillage(IDataContainer &message, Vector2Int position) const;
	void ReceiveStatueMessage(IDataContainer &message) const;

	CellMap<Owned, Vector2Int> _villages;
	CellMap<Vector2Int, Vector2Int> _claims; // the village of each cell
};

} // namespace tolvaren
