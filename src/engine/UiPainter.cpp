/*
 * Turns rectangles of an interface node into vertices, grouped into runs of equal material,
 * texture and clip. Place must come first, as it sets the node, alpha and clip for the quads that
 * follow; the clip is kept by pointer and must outlive them. Both kinds of quad end in Add, which
 * drops those outside the clip and appends the others to the picture.
 */
#include "engine/UiPainter.h"

#include <algorithm>
#include <cmath>

namespace engine {

void UiPainter::Place(const UiNode &node, float alpha, const UiClip &clip) {
	_node = node;
	_corner = node.LowerLeft();
	_alpha = alpha;
	_clip = &clip;
}

void UiPainter::AddQuad(const Material *material, Texture *texture, RectF area, RectF uv, Color color) {
	const Vector2 size = _node.size;
	// The quad's share of the node: an area from 5 to 10 in a width of 10 gives x 0.5 and width
	// 0.5. A node without size counts as filled, which avoids a division by 0.
	const RectF fill = size.x > 0 && size.y > 0
		? RectF{area.x / size.x, area.y / size.y, area.width / size.x, area.height / size.y}
		: RectF{0, 0, 1, 1};
	Add(material, texture, _corner, area, uv, color, fill);
}

void UiPainter::AddSharpQuad(
	const Material *material, Texture *texture, Vector2 place, RectF area, RectF uv, Color color) {
	Vector2 origin = _corner + _node.right * place.x + _node.up * place.y;
	// Only the origin is rounded, so the area keeps its size. Halves go up on both sides of 0: 2.5
	// becomes 3, and -2.5 becomes -2.
	if (_node.IsUpright())
		origin = {std::floor(origin.x + 0.5f), std::floor(origin.y + 0.5f)};
	Add(material, texture, origin, area, uv, color, {0, 0, 1, 1});
}

void UiPainter::Add(
	const Material *material, Texture *texture, Vector2 origin, RectF area, RectF uv, Color color, RectF fill) {
	const Vector2 corner = origin + _node.right * area.x + _node.up * area.y;
	const Vector2 right = _node.right * area.width, up = _node.up * area.height;
	const Vector2 corners[]{corner, corner + up, corner + right + up, corner + right};
	const auto [left, farRight] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
	const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
	if (farRight <= _clip->left || left >= _clip->right || top <= _clip->bottom || bottom >= _clip->top)
		return;

	const int quad = static_cast<int>(_picture->vertices.size() / 4);
	int clip[4]{0, 0, -1, -1};
	if (_clip->cuts) {
		// Rounds the edges, not the size, so that clips side by side still meet: 10.4 to 20.6
		// becomes 10 with a width of 11.
		clip[0] = static_cast<int>(std::nearbyint(_clip->left));
		clip[1] = static_cast<int>(std::nearbyint(_clip->bottom));
		clip[2] = static_cast<int>(std::nearbyint(_clip->right)) - clip[0];
		clip[3] = static_cast<int>(std::nearbyint(_clip->top)) - clip[1];
	}
	UiRun *run = _picture->runs.empty() ? nullptr : &_picture->runs.back();
	// Only the last run may grow; joining an earlier one would change the order of the quads.
	if (!run || run->material != material || run->texture != texture || !std::equal(clip, clip + 4, run->clip)) {
		_picture->runs.push_back({material, texture, quad, 0, {clip[0], clip[1], clip[2], clip[3]}});
		run = &_picture->runs.back();
	}
	run->quadCount++;

	color.a *= _alpha;
	const Color32 bytes = color;
	const UiVertex vertices[]{{corners[0], bytes, uv.Min(), fill.Min()},
		{corners[1], bytes, {uv.x, uv.y + uv.height}, {fill.x, fill.y + fill.height}},
		{corners[2], bytes, uv.Max(), fill.Max()},
		{corners[3], bytes, {uv.x + uv.width, uv.y}, {fill.x + fill.width, fill.y}}};
	_picture->vertices.insert(_picture->vertices.end(), vertices, vertices + 4);
}

} // namespace engine
