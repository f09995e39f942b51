#pragma once

#include "engine/scene/SceneObject.h"
#include "foundation/Errors.h"

namespace tolvaren {

// Throws an error that names the widget if its builder has not set the part.
template<class Part> Part &RequirePart(Part *part, const engine::Component &widget) {
	if (!part)
		throw Error("A widget lacks one of its parts: " + widget.Object().name);
	return *part;
}

} // namespace tolvaren
