#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

namespace tolvaren {

// The keys for walking: W, A, S, D and the arrows.
class Keyboard : public engine::Component {
public:
	// Of length 1, or (0, 0).
	Vector2 GetMovementDirectionNormalized() const;
};

} // namespace tolvaren
