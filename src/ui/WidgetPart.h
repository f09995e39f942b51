#pragma once

#include "engine/scene/SceneObject.h"
#include "foundation/Errors.h"

namespace tolvaren {

// A widget gets its parts from its builder, before it is created. Names the widget that was left without one.
template<class Part> Part &RequirePart(Part *part, const engine::Component &widget) {
	if (!part)
		throw Error("A widget lacks one of its parts: " + widget.Object().name);
	return *part;
}

} // namespace tolvaren
