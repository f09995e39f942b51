#pragma once

#include "foundation/Vector2Int.h"

#include <memory>

namespace tolvaren {

class TagCompound;

// What is saved of a village.
struct VillageSave {
	Vector2Int position;               // the cell of the object that holds it together
	std::shared_ptr<TagCompound> data; // that object's own
};

} // namespace tolvaren
