// Draws texts, to see how the game's letters look.
#include "shapes/Shape.h"

namespace forge {

namespace {

Picture DrawWriting(ShapeArguments &arguments) {
	return arguments.Writing();
}
const Shape writing{"text", "WORDS,COLOUR", DrawWriting};

} // namespace

} // namespace forge
