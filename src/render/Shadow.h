#pragma once

#include "foundation/Types.h"

namespace tolvaren {

class SpriteBatch;

// Leaves the batch set to the shadow's colour.
void DrawShadow(SpriteBatch &batch, Vector2 center, float depth, float width);

} // namespace tolvaren
