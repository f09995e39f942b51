#pragma once

#include "model/actors/DamageProperties.h"
#include "model/items/LootTable.h"
#include "model/tiles/ParticleColors.h"
#include "model/tiles/Tile.h"

#include <string_view>
#include <vector>

namespace tolvaren {

// What a table row sets for any floor, block or object.
struct TileValues {
	std::int16_t health = 0;
	std::int16_t power = 1; // a hit needs at least this power
	std::string_view biome = "land";
	float warmth = 0;
	std::string_view sounds = {}; // "wood" for the groups "wood_hit" and "wood_break"
	ParticleColors::Range particles{{255, 255, 255, 255}};
	std::vector<LootTable::LootRow> loot = {};
	// Set these two only to replace the usual names: "tile_rock_object" and "s_rock_object" for "rock".
	std::string_view lootKey = {};
	std::string_view picture = {};
	std::string_view tag = {};
	bool isUnbreakable = false;

	// Sets all but the picture and isUnbreakable. `kind` is "floor", "block" or "object".
	void Apply(Tile &tile, std::string_view kind) const;
	std::string PictureName(const Tile &tile, std::string_view kind) const;
};

// Layer is FloorTile, BlockTile or ObjectTile.
template<class Layer> class TableTile : public Layer {
public:
	bool OnHit(int, int, DamageProperties &hit, std::int16_t &, const CallerWorld &) const override {
		if (_values.isUnbreakable)
			hit.damage = 0;
		return true;
	}

protected:
	explicit TableTile(const TileValues &values) : _values(values) { this->isUnbreakable = values.isUnbreakable; }

	const TileValues _values;
};

// `tags` may be null.
bool HasFlag(const TagCompound *tags, std::string_view flag);

} // namespace tolvaren
