#pragma once

#include "model/tiles/TileContent.h"

namespace tolvaren {

class World;

// Makes tiles appear over time, such as the scrap in the snow, by the rules that tiles have registered.
class TileSpawning {
public:
	static constexpr int randomTileSpawnChance = 300; // once in so many steps

	explicit TileSpawning(World &world) : _world(world) {}

	// In every step; does nothing on a guest.
	void RunTileSpawning() const;

private:
	using Rule = TileContent::TileRandomSpawnData;

	const Rule *PickRule() const;
	bool IsEmpty(const Rule &rule, int x, int y) const;
	bool Suits(const Rule &rule, int x, int y) const;

	World &_world;
};

} // namespace tolvaren
