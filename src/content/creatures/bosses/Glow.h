#pragma once

#include "foundation/Types.h"

#include <string_view>

namespace tolvaren {

class Entity;

// Emits a round light of diameter `size` for this frame. Each light of an entity needs its own name.
void Glow(const Entity &source, std::string_view name, Vector2 at, float size, Color32 color);

} // namespace tolvaren
