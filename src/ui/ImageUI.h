#pragma once

#include "engine/widgets/Graphic.h"

namespace tolvaren {

class BatchTextureAtlas;

// A picture of the interface. `border` is the width in texels of the rim that does not stretch (mostly 5 for buttons, 4
// for panels and boards, 3 for bars).
class ImageUI : public engine::SpriteImage {
public:
	static constexpr engine::RectF fullRect{0, 0, 1, 1};

	// Shows one cell of an atlas or a part of a picture; null shows nothing. The border stays the same.
	void Set(const BatchTextureAtlas *atlas, int textureRegion);
	void Set(const BatchTextureAtlas *atlas, engine::RectF part);
	void Set(engine::Texture *shown, engine::RectF part = fullRect);

	// `shader` is "Interface/straight_fill" or "Interface/radial_fill". Returns the picture's own material, on which to
	// set "_Fill", "_TextureID" and "_TextureCellSize".
	engine::Material &UseFill(const char *shader);
};

} // namespace tolvaren
