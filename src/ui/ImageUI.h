#pragma once

#include "engine/widgets/Graphic.h"

namespace tolvaren {

class BatchTextureAtlas;

// A picture of the interface. Plates and bars stretch only in the middle: `border` is the width in texels of the rim
// that keeps its size (mostly 5 for buttons, 4 for panels and boards, 3 for bars).
class ImageUI : public engine::SpriteImage {
public:
	static constexpr engine::RectF fullRect{0, 0, 1, 1};

	// Shows one cell of an atlas, a part of a picture, or all of it; null shows nothing. The border stays the same.
	void Set(const BatchTextureAtlas *atlas, int textureRegion);
	void Set(const BatchTextureAtlas *atlas, engine::RectF part);
	void Set(engine::Texture *shown, engine::RectF part = fullRect);

	// Draws the picture with "Interface/straight_fill" or "Interface/radial_fill" from now on. Returns the
	// picture's own material, on which to set "_Fill", "_TextureID" and "_TextureCellSize".
	engine::Material &UseFill(const char *shader);
};

} // namespace tolvaren
