#pragma once

#include "foundation/Vector2Int.h"

#include <memory>

namespace tolvaren {

class TagCompound;

struct VillageSave {
	Vector2Int position;               // of the village's statue
	std::shared_ptr<TagCompound> data; // what ElfVillage::Save writes
};

} // namespace tolvaren
