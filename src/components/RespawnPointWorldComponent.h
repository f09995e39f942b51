#pragma once

#include "components/CellComponent.h"
#include "components/CellMap.h"

#include <optional>

namespace tolvaren {

class PlayerCharacter;

// The fountains, and the players who come back to life at each. Guests have a copy only to show their own fountain
// flowing.
class RespawnPointWorldComponent : public CellComponent {
public:
	void CreateRespawnPoint(TilePosition cell);
	// Players who had chosen the fountain then have none.
	void RemoveRespawnPoint(TilePosition cell);

	// Replaces the player's earlier choice.
	void SetRespawnPoint(TilePosition cell, const PlayerCharacter &player);
	void UnSetRespawnPoint(TilePosition cell, const PlayerCharacter &player);
	bool IsRespawnPointSetBy(TilePosition cell, const PlayerCharacter &player) const;

	// Always none on a guest.
	std::optional<Vector2> GetRespawnPoint(const PlayerCharacter &player) const;

	void OnNewInstanceAtWorld(World &world) override;
	void OnSaving(TagWorldSave &save) override;
	void OnReading(TagWorldSave &save) override;
	void OnFixing(TagWorldSave &save) override;
	void ServerWriteNewComponentInstanceMessage(IDataContainer &message) override;
	void ReceiveServerNewComponentInstanceMessage(IDataContainer &message) override;
	void ReceiveServerComponentSyncMessage(IDataContainer &message) override;

private:
	std::optional<TilePosition> FindChoice(const std::string &guid) const;
	void AddChoice(const std::string &guid, TilePosition cell);
	void Bind(TilePosition cell, const std::string &guid);
	void Unbind(TilePosition cell, const std::string &guid);

	CellMap<OrderedSet<std::string>> _fountains;          // with the GUIDs of the players who respawn at each
	UnsafeDictionary<std::string, TilePosition> _choices; // by the player's GUID; kept while the player is away
};

} // namespace tolvaren
