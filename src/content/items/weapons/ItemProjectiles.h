#pragma once

#include "foundation/Types.h"

#include <optional>

namespace tolvaren {

// The middle of the nearest beast within the radius.
std::optional<Vector2> FindNearestBeast(Vector2 position, float radius);

} // namespace tolvaren
