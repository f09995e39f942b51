#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

namespace tolvaren {

// The direction that the keys W, A, S, D or the arrows give.
class Keyboard : public engine::Component {
public:
	// Of length 1, or (0, 0). Right wins over left, down over up.
	Vector2 GetMovementDirectionNormalized() const;
};

} // namespace tolvaren
