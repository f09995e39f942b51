#pragma once

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"

#include <vector>

namespace engine {

class Material;
class SceneObject;
class Texture;

struct Ui {
	// All objects at that pixel that take hits, topmost first.
	static void HitTest(Vector2 screen, std::vector<SceneObject *> &found);
	static SceneObject *TopAt(Vector2 screen); // the first of them

	// Act like a pointer at the widget's middle, even if another widget covers it. Press and Release make no click.
	static void Press(SceneObject &object);
	static void Release(SceneObject &object);
	static void Click(SceneObject &object);
};

// What the renderer draws: quads in pixels (corners: bottom left, top left, top right, bottom right), and runs of quads
// that share material, texture and clipping.
struct UiVertex {
	Vector2 position;
	Color32 color;
	Vector2 uv;   // in the texture; a material's "_TextureID" has already picked its cell
	Vector2 fill; // 0 to 1 across the widget, or across a letter
};
struct UiRun {
	const Material *material; // none: the default one
	Texture *texture;         // replaces the material's own
	int firstQuad;
	int quadCount;
	int clip[4]; // x, y, width, height in pixels from the bottom left; width below 0: not clipped
};
struct UiPicture {
	std::vector<UiVertex> vertices;
	std::vector<UiRun> runs;
};

// Collects all visible graphics, back to front.
const UiPicture &BuildUiPicture();

} // namespace engine
