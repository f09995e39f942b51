#pragma once

#include "engine/Color.h"
#include "engine/Component.h"

#include <string>

namespace engine {

class Font;

// Text in the world, centred on its object; a line is one unit high at scale 1.
class TextMesh : public Component {
public:
	std::string text;
	Color color = white;
	Font *font = nullptr; // none: Text::defaultFont
};

} // namespace engine
