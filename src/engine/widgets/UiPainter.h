#pragma once

#include "engine/base/Color.h"
#include "engine/base/RectF.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiNode.h"

#include <vector>

namespace engine {

// The visible area, in pixels.
struct UiClip {
	float left, bottom, right, top;
	bool cuts; // false for the whole screen: nothing to clip
};

// Places, fades and clips the quads of a graphic. Areas are in units from the lower left corner of its rectangle.
class UiPainter {
public:
	void Begin();
	void Finish(UiPicture &picture);

	// Applies to all quads added from now on.
	void Place(const UiNode &node, float alpha, const UiClip &clip);

	Vector2 Size() const { return _node.size; }
	float PixelsPerUnit() const { return _node.up.Length(); }

	void AddQuad(const Material *material, Texture *texture, RectF area, RectF uv, Color color);
	// For letters: moves `place` to a whole pixel, unless the graphic is turned, so that equal letters look equal.
	// `area` counts from that pixel.
	void AddSharpQuad(const Material *material, Texture *texture, Vector2 place, RectF area, RectF uv, Color color);

private:
	void Add(const Material *material, Texture *texture, Vector2 origin, RectF area, RectF uv, Color color, RectF fill);

	// Chooses the run (one draw call) for a quad: a recent one with its material, texture and clipping if nothing drawn
	// after that run lies under the quad, or a new one. This saves draw calls where slots, items and counts alternate.
	int FindRun(const UiRun &wanted, const UiClip &area);

	std::vector<UiVertex> _vertices;
	std::vector<UiRun> _runs;
	std::vector<UiClip> _runAreas;
	std::vector<int> _runOfQuad;

	UiNode _node;
	Vector2 _corner; // lower left, in pixels
	float _alpha = 1;
	UiClip _clip{};
};

} // namespace engine
