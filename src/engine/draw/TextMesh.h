#pragma once

#include "engine/base/Color.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextLayout.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {

class Font;

// Text in the world, centred on its object; a line is one unit high at scale 1.
class TextMesh : public WorldGraphic {
public:
	std::string text;
	Color color = white;
	Color outline = clear; // of the line round the letters, one dot wide
	Font *font = nullptr;  // none: Text::defaultFont

	void Draw(Camera &camera) override;

private:
	TextLayout _layout;
	std::vector<std::unique_ptr<Mesh>> _meshes; // one for each page of letters
};

} // namespace engine
