/*
 * Keeps the passes of world generation by id.
 */
#pragma once

#include "model/ContentLoader.h"
#include "model/world/WorldGeneration.h"

namespace tolvaren {

class WorldGenerationContent : public ContentTable<WorldGenerationContent, WorldGeneration> {
public:
	WorldGenerationContent() : ContentTable("worldGeneration") {}

	// Gives the registered pass itself, not a clone, so whatever it stores outlasts one world.
	static WorldGeneration &GetWorldGeneration(std::int32_t id) { return At(id); }
};

} // namespace tolvaren
