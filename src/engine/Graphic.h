#pragma once

#include "engine/Color.h"
#include "engine/Component.h"
#include "engine/RectF.h"

#include <memory>

namespace engine {

class Material;
class Texture;

// The top of an interface: 1080 units high, as wide as the window's shape asks for. What hangs below
// it with a UiRect is drawn in order of the tree, canvases by their order.
class Canvas : public Component {
public:
	int order = 0;
};

// Base of all that is drawn on a canvas.
class Graphic : public Component {
public:
	~Graphic() override;

	Color color = white;
	bool takesHits = true;
	Material *material = nullptr; // none: the shared one of all graphics

	// A material of its own, copied once from the present one and kept.
	Material &OwnMaterial();

private:
	std::unique_ptr<Material> _own;
};

// A picture over the whole rectangle; without a texture it draws nothing.
class Image : public Graphic {
public:
	Texture *texture = nullptr;
	RectF uv{0, 0, 1, 1}; // y up
};

// The same with borders (in texels) that keep their size while the middle stretches.
class SpriteImage : public Image {
public:
	int border = 0;
};

} // namespace engine
