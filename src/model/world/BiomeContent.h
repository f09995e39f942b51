/*
 * Names the table of biomes and gives typed look-ups by id or key, both through At of
 * ContentTable.
 */
#pragma once

#include "model/ContentLoader.h"
#include "model/world/Biome.h"

namespace tolvaren {

class BiomeContent : public ContentTable<BiomeContent, Biome> {
public:
	BiomeContent() : ContentTable("biome") {}

	static const Biome &GetBiome(std::int32_t id) { return At(id); }
	static const Biome &GetBiome(std::string_view idName) { return At(idName); }
};

} // namespace tolvaren
