/*
 * Turns the rectangles of graphics into coloured, textured quads and groups them into few draw
 * calls. Begin empties the buffers, Place sets the node, fading and clipping for the quads that
 * follow, and both kinds of quad end in Add, which drops what is out of view and asks FindRun for
 * a run. Until Finish, vertices stay in order of arrival and _runOfQuad remembers the run of each
 * quad; Finish then sorts them by run. _runAreas runs parallel to _runs, so both must grow
 * together.
 */
#include "engine/widgets/UiPainter.h"

#include <algorithm>
#include <cmath>

namespace engine {

void UiPainter::Begin() {
	_vertices.clear();
	_runs.clear();
	_runAreas.clear();
	_runOfQuad.clear();
}

int UiPainter::FindRun(const UiRun &wanted, const UiClip &area) {
	constexpr int furthest = 8;
	const int count = static_cast<int>(_runs.size());
	// Searches from the newest run back, over at most eight, which bounds the work for each quad.
	for (int i = count - 1; i >= 0 && i >= count - furthest; i--) {
		const UiRun &run = _runs[i];
		UiClip &covered = _runAreas[i];
		if (run.material == wanted.material && run.texture == wanted.texture &&
			std::equal(run.clip, run.clip + 4, wanted.clip)) {
			// A match is accepted before the overlap test, because quads of one run keep their
			// order among themselves. The area grows to a box around all quads of the run, gaps
			// included.
			covered = {std::min(covered.left, area.left), std::min(covered.bottom, area.bottom),
				std::max(covered.right, area.right), std::max(covered.top, area.top), false};
			return i;
		}
		// Joining a run older than this one would draw the quad beneath it, so an overlap ends the
		// search. Areas that only share an edge do not count.
		if (area.left < covered.right && area.right > covered.left && area.bottom < covered.top &&
			area.top > covered.bottom)
			break;
	}
	_runs.push_back(wanted);
	_runAreas.push_back(area);
	return count;
}

void UiPainter::Finish(UiPicture &picture) {
	int quads = 0;
	for (UiRun &run : _runs) {
		// Counts become start positions, and quadCount restarts at 0 to serve as the write
		// position below. For quads arriving as A, B, A, run A starts at 0 and B at 2; the copies
		// go to 0, 2 and 1, and the counts end at 2 and 1 again.
		run.firstQuad = quads;
		quads += run.quadCount;
		run.quadCount = 0;
	}
	picture.vertices.resize(_vertices.size());
	for (std::size_t i = 0; i < _runOfQuad.size(); i++) {
		UiRun &run = _runs[_runOfQuad[i]];
		std::copy_n(
			&_vertices[i * 4], 4, &picture.vertices[static_cast<std::size_t>(run.firstQuad + run.quadCount++) * 4]);
	}
	picture.runs = _runs;
}

void UiPainter::Place(const UiNode &node, float alpha, const UiClip &clip) {
	_node = node;
	_corner = node.LowerLeft();
	_alpha = alpha;
	_clip = clip;
}

void UiPainter::AddQuad(const Material *material, Texture *texture, RectF area, RectF uv, Color color) {
	const Vector2 size = _node.size;
	// An area from 25 to 75 in a widget 100 wide gets fill 0.25 to 0.75. A widget without size
	// gets the full range instead of a division by zero.
	const RectF fill = size.x > 0 && size.y > 0
		? RectF{area.x / size.x, area.y / size.y, area.width / size.x, area.height / size.y}
		: RectF{0, 0, 1, 1};
	Add(material, texture, _corner, area, uv, color, fill);
}

void UiPainter::AddSharpQuad(
	const Material *material, Texture *texture, Vector2 place, RectF area, RectF uv, Color color) {
	Vector2 origin = _corner + _node.right * place.x + _node.up * place.y;
	// Halves always go up, which keeps even steps even: 10.5 and 11.5 become 11 and 12.
	if (_node.IsUpright())
		origin = {std::floor(origin.x + 0.5f), std::floor(origin.y + 0.5f)};
	Add(material, texture, origin, area, uv, color, {0, 0, 1, 1});
}

void UiPainter::Add(
	const Material *material, Texture *texture, Vector2 origin, RectF area, RectF uv, Color color, RectF fill) {
	const Vector2 corner = origin + _node.right * area.x + _node.up * area.y;
	const Vector2 right = _node.right * area.width, up = _node.up * area.height;
	const Vector2 corners[]{corner, corner + up, corner + right + up, corner + right};
	// Rotation or a negative scale can make any of the corners the leftmost or lowest, so all four
	// are compared.
	const auto [left, farRight] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
	const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
	if (farRight <= _clip.left || left >= _clip.right || top <= _clip.bottom || bottom >= _clip.top)
		return;

	UiRun wanted{material, texture, 0, 0, {0, 0, -1, -1}};
	if (_clip.cuts) {
		// Rounds the edges and derives the width from them, so that adjoining clip areas meet
		// without a gap: 10.4 to 20.6 becomes 10 to 21, width 11.
		const auto pixel = [](float place) { return static_cast<int>(std::nearbyint(place)); };
		wanted.clip[0] = pixel(_clip.left);
		wanted.clip[1] = pixel(_clip.bottom);
		wanted.clip[2] = pixel(_clip.right) - wanted.clip[0];
		wanted.clip[3] = pixel(_clip.top) - wanted.clip[1];
	}
	const int run = FindRun(wanted, {left, bottom, farRight, top, false});
	_runs[run].quadCount++;
	_runOfQuad.push_back(run);

	color.a *= _alpha;
	const Color32 bytes = color;
	const UiVertex vertices[]{{corners[0], bytes, uv.Min(), fill.Min()},
		{corners[1], bytes, {uv.x, uv.y + uv.height}, {fill.x, fill.y + fill.height}},
		{corners[2], bytes, uv.Max(), fill.Max()},
		{corners[3], bytes, {uv.x + uv.width, uv.y}, {fill.x + fill.width, fill.y}}};
	_vertices.insert(_vertices.end(), vertices, vertices + 4);
}

} // namespace engine
