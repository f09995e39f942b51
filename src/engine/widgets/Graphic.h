#pragma once

#include "engine/base/Color.h"
#include "engine/base/RectF.h"
#include "engine/scene/Component.h"

#include <memory>
#include <vector>

namespace engine {

class Material;
class Texture;
class UiPainter;

// The root of an interface, 1080 units high; in a window narrower than 4:3 it is 1440 wide, and higher. The objects
// below it are drawn in order of the tree, canvases by their `order`. A canvas below another is a root of its own.
class Canvas : public Component {
public:
	Canvas();
	~Canvas() override;

	int order = 0;

	void OnCreate() override; // adds a UiRect if there is none

	// From back to front.
	static const std::vector<Canvas *> &Visible();
};

// Base of all that is drawn on a canvas.
class Graphic : public Component {
public:
	Graphic();
	~Graphic() override;

	Color color = white;
	bool takesHits = true;
	Material *material = nullptr; // none: the default one

	// This graphic's own copy of its material, made by the first call.
	Material &OwnMaterial();

protected:
	virtual void Draw(UiPainter &) {}

private:
	friend class UiRect;
	friend class UiTree;

	std::unique_ptr<Material> _own;
	Graphic *_next = nullptr; // on the same object
};

// A picture over the whole rectangle; without a texture it draws nothing.
class Image : public Graphic {
public:
	Texture *texture = nullptr;
	RectF uv{0, 0, 1, 1}; // y up

protected:
	void Draw(UiPainter &painter) override;

	// The part of the texture to show. While `uv` is the whole texture, the material's "_TextureID" picks a cell of
	// "_TextureCellSize" pixels, counted in rows from the top left. False when there is nothing to show.
	bool FindPart(RectF &part) const;
};

// An image with borders (in texels) that keep their size while the middle stretches.
class SpriteImage : public Image {
public:
	int border = 0;

protected:
	void Draw(UiPainter &painter) override;
};

} // namespace engine
