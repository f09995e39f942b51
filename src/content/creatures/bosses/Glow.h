#pragma once

#include "foundation/Types.h"

#include <string_view>

namespace tolvaren {

class Entity;

// A round light of that diameter for this frame, so that a fight can be followed by night. The name tells the
// lights of one entity apart.
void Glow(const Entity &source, std::string_view name, Vector2 at, float size, Color32 color);

} // namespace tolvaren
