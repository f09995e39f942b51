#pragma once

#include "model/actors/DamageProperties.h"
#include "world/tiles/TileWriter.h"

namespace tolvaren {

class Tile;
struct CallerWorld;

// Places, hits and breaks tiles with all that follows: hooks, loot, sounds, particles and quests. The host tells its
// guests, who do the same but for the loot.
class TileEdits {
public:
	explicit TileEdits(World &world) : _world(world), _writer(world) {}

	// Only on the host, for cells within the map. The Server functions of World check that.
	bool Place(TilePosition cell, std::uint16_t id, const CallerWorld &caller, TileUpdateMode mode);
	void Damage(TilePosition cell, DamageProperties damage, std::int16_t power, const CallerWorld &caller);
	void Destroy(TilePosition cell, const CallerWorld &caller, TileUpdateMode mode);
	void Set(TilePosition cell, std::uint16_t id, const CallerWorld &caller, TileUpdateMode mode);
	void PointerDown(TilePosition cell, const CallerWorld &caller);
	void Update(TilePosition cell, std::uint8_t textureId) { _writer.SetTexture(cell, textureId); }

	const TileChanges &Changes() const { return _writer.changes; }

	// Reads a TileUpdate message.
	void ClientSetTile(IDataContainer &message);

private:
	// These run on every device.
	void OnPlaced(const Tile &tile, TilePosition cell, const CallerWorld &caller, TileUpdateMode mode);
	void OnHit(
		const Tile &tile, TilePosition cell, DamageProperties &damage, std::int16_t &power, const CallerWorld &caller);
	void OnBreaking(const Tile &tile, TilePosition cell, const CallerWorld &caller, TileUpdateMode mode);

	void DropLoot(const Tile &tile, TilePosition cell, const CallerWorld &caller);
	void ShowBreaking(const Tile &tile, TilePosition cell, const CallerWorld &caller);

	World &_world;
	TileWriter _writer;
};

} // namespace tolvaren
