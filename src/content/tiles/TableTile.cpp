/*
 * Turns the values of a table row into the settings of a tile, deriving the names of its sounds,
 * loot table and picture, and reads yes-or-no flags from tags.
 */
#include "content/tiles/TableTile.h"

#include "audio/SoundAssets.h"
#include "foundation/Format.h"
#include "io/TagCompound.h"
#include "model/world/BiomeContent.h"

namespace tolvaren {

// Needs tile.idName to be set already, because the usual loot key is built from it. Empty tag,
// sounds or loot leave the matching tile settings as they were.
void TileValues::Apply(Tile &tile, std::string_view kind) const {
	tile.health = health;
	tile.minimumDamagePower = power;
	tile.biomeId = BiomeContent::GetID(biome);
	tile.addTemperature = warmth;
	tile.onBreakingParticleColor = particles;
	if (!tag.empty())
		tile.AddTag(std::string(tag));
	if (!sounds.empty()) {
		tile.onPlacedSound = tile.onHitSound = SoundAssets::GetSoundGroup(Format("{0}_hit", sounds));
		tile.onBreakingSound = SoundAssets::GetSoundGroup(Format("{0}_break", sounds));
	}
	if (!loot.empty()) {
		LootTable &table =
			LootTable::Create(lootKey.empty() ? Format("tile_{0}_{1}", tile.idName, kind) : std::string(lootKey));
		for (const LootTable::LootRow &row : loot)
			table.AddLootItem(row);
		// The tile keeps only a pointer, so the table must outlive it.
		tile.lootDrop = &table;
	}
}

std::string TileValues::PictureName(const Tile &tile, std::string_view kind) const {
	return picture.empty() ? Format("s_{0}_{1}", tile.idName, kind) : std::string(picture);
}

// False for null tags, a flag that cannot be read and a flag stored as false.
bool HasFlag(const TagCompound *tags, std::string_view flag) {
	bool value = false;
	return tags && tags->TryGetDeserialize(flag, value) && value;
}

} // namespace tolvaren
