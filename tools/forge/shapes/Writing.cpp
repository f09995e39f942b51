// Draws texts in the game's letters, to judge the letters.
#include "shapes/Shape.h"

namespace forge {

namespace {

Picture DrawWriting(ShapeArguments &arguments) {
	return arguments.Writing();
}
const Shape writing{"text", "WORDS,COLOUR", DrawWriting};

} // namespace

} // namespace forge
