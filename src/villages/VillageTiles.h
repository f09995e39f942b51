/*
 * Keeps the content names of village tiles in one place; houses compare their doors, and the
 * village component its statues, with these ids.
 */
#pragma once

#include "content/worldgen/Terrain.h"

namespace tolvaren {

struct VillageTiles {
	static inline const FloorId road{"dirt"}, boards{"wood"};
	static inline const BlockId wall{"wood"};
	static inline const ObjectId statue{"elf_statue"}, torch{"wooden_torch"}, door{"wooden_door"},
		table{"wooden_table"}, chair{"wooden_chair"}, chest{"wooden_chest"}, furnace{"furnace"}, workbench{"workbench"},
		remains{"pillaged_elf_remains"};
};

} // namespace tolvaren
