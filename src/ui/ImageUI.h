#pragma once

#include "engine/widgets/Graphic.h"

namespace tolvaren {

class BatchTextureAtlas;

// A picture of the interface. Plates and bars keep their rim while the middle stretches: their border
// says how many texels wide it is (buttons 5, panels and boards 4, bars 3).
class ImageUI : public engine::SpriteImage {
public:
	static constexpr engine::RectF fullRect{0, 0, 1, 1};

	// Shows one cell of an atlas, a part of a picture, or all of it; without one, nothing. The border stays.
	void Set(const BatchTextureAtlas *atlas, int textureRegion);
	void Set(const BatchTextureAtlas *atlas, engine::RectF part);
	void Set(engine::Texture *shown, engine::RectF part = fullRect);

	// Draws it with "Interface/straight_fill" or "Interface/radial_fill" from now on. The material that it
	// gives is this picture's own and takes "_Fill", "_TextureID" and "_TextureCellSize".
	engine::Material &UseFill(const char *shader);
};

} // namespace tolvaren
