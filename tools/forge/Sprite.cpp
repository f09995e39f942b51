/*
 * Reads the line of a sprite and turns its drawing into coloured frames. ReadSprite only sorts the
 * words; ramps and drawings are looked up when DrawSprite runs a SpriteBrush. For each frame the
 * brush finds grids of characters, turns, mirrors and shades them as the steps of a rig ask, gives
 * them colours in Paint and lays them on a canvas with a margin of one pixel. CutOut then takes
 * the margin off and fails if something was drawn there, unless the sprite allows it.
 */
#include "Sprite.h"

#include "Art.h"

#include <algorithm>
#include <cmath>

namespace forge {

Sprite ReadSprite(const Line &line) {
	Sprite sprite;
	sprite.place = line.place;
	sprite.name = line.Word(1, "name");
	sprite.drawing = Split(line.Word(2, "drawing"), ',');
	for (std::size_t i = 3; i < line.words.size(); i++) {
		const std::string &word = line.words[i];
		const std::size_t equals = word.find('=');
		if (equals == std::string::npos) {
			sprite.ramps.push_back(word);
			continue;
		}
		const std::string name = word.substr(0, equals);
		const std::string value = word.substr(equals + 1);
		// 'outline=none' must be tested before the general outline, which would read 'none' as a
		// style. An option with an unknown name becomes a slot and is refused only when the sprite
		// is drawn, since the rig decides which slots exist.
		if (word == "outline=none")
			sprite.outline.reset();
		else if (name == "outline")
			sprite.outline = ReadOutline(line.place, value);
		else if (name == "seed")
			sprite.seed = ToInt(line.place, value);
		else if (word == "cut=yes")
			sprite.cut = true;
		else
			sprite.slots[name] = value;
	}
	return sprite;
}

namespace {

// The index is not checked, so a list that has neither one entry nor one per frame must be refused
// before it gets here.
template<typename T> const T &ForFrame(const std::vector<T> &list, int frame) {
	return list[list.size() == 1 ? 0 : frame];
}

// Grids are mirrored and turned before they get their colours.
Grid MirroredGrid(const Grid &grid) {
	Grid result = grid;
	for (int y = 0; y < grid.height; y++)
		for (int x = 0; x < grid.width; x++)
			result.Set(grid.width - 1 - x, y, grid.Get(x, y));
	return result;
}

// A quarter turn clockwise, so width and height change places. In a grid 3 wide and 2 high, the
// cell at 2,0 moves to 1,2. The copied cells only give the result its size.
Grid TurnedGrid(const Grid &grid) {
	Grid result{grid.height, grid.width, grid.cells};
	for (int y = 0; y < grid.height; y++)
		for (int x = 0; x < grid.width; x++)
			result.Set(grid.height - 1 - y, x, grid.Get(x, y));
	return result;
}

// Draws on a canvas that is one pixel larger than the cell on each side, to find what the cell would cut off.
class SpriteBrush {
public:
	SpriteBrush(const Art &art, const Sprite &sprite) : _art(art), _sprite(sprite) {
		for (const std::string &name : sprite.ramps)
			_ramps.push_back(&art.ramps.Find(sprite.place, name));
	}

	std::vector<Picture> Draw() const {
		std::vector<Picture> frames;
		// For an unknown name the pointer is null, and get_if then gives null too. A rig makes all
		// frames itself, so it must stand alone; in a list, FindGrid refuses it.
		const Drawing *drawing = _art.drawings.TryFind(_sprite.drawing[0]);
		if (const Rig *rig = std::get_if<Rig>(drawing); rig && _sprite.drawing.size() == 1) {
			CheckSlots(*rig);
			for (int frame = 0; frame < rig->frames; frame++)
				frames.push_back(CutOut(DrawRig(*rig, frame), frame));
			return frames;
		}
		if (!_sprite.slots.empty())
			Fail(_sprite.place, "unknown option '" + _sprite.slots.begin()->first + "='");
		for (const std::string &name : _sprite.drawing)
			frames.push_back(name == "-" ? Picture() : CutOut(DrawPlain(name), static_cast<int>(frames.size())));
		// A '-' frame has no size yet. It becomes a blank picture as large as the first real
		// frame, which the other frames must match.
		const auto size = std::ranges::find_if(frames, [](const Picture &frame) { return frame.Width() > 0; });
		if (size == frames.end())
			Fail(_sprite.place, "nothing to draw");
		for (Picture &frame : frames) {
			if (frame.Width() == 0)
				frame = Picture(size->Width(), size->Height());
			if (frame.Width() != size->Width() || frame.Height() != size->Height())
				Fail(_sprite.place, "the frames differ in size");
		}
		return frames;
	}

private:
	Picture CutOut(const Picture &canvas, int frame) const {
		Picture cell = canvas.Part(1, 1, canvas.Width() - 2, canvas.Height() - 2);
		// Places in the message count from the cell, not from the canvas, so the left and top
		// margins are at -1.
		for (int y = 0; y < canvas.Height() && !_sprite.cut; y++)
			for (int x = 0; x < canvas.Width(); x++)
				if (canvas.Get(x, y).a && !cell.Contains(x - 1, y - 1))
					Fail(_sprite.place,
						"frame " + std::to_string(frame) + " runs over the border of its cell at " +
							std::to_string(x - 1) + "," + std::to_string(y - 1) + " (cut=yes allows it)");
		return cell;
	}

	void CheckSlots(const Rig &rig) const {
		for (const auto &[name, value] : _sprite.slots)
			if (std::ranges::none_of(rig.steps, [slot = "$" + name](const Rig::Step &step) {
					return std::ranges::find(step.grids, slot) != step.grids.end();
				}))
				Fail(_sprite.place, "unknown option '" + name + "='");
	}

	Grid FindGrid(const std::string &name, bool snow) const {
		const Drawing *drawing = _art.drawings.TryFind(name);
		if (const Grid *grid = std::get_if<Grid>(drawing))
			return *grid;
		if (const Crown *crown = std::get_if<Crown>(drawing))
			return crown->Grow(_sprite.seed.value_or(crown->Seed()), snow);
		Fail(_sprite.place, (drawing ? "a rig is no part of a drawing: '" : "unknown drawing '") + name + "'");
	}

	Picture DrawPlain(const std::string &name) const {
		const Grid grid = FindGrid(name, false);
		Picture canvas(grid.width + 2, grid.height + 2);
		canvas.Draw(Paint(grid, {}), 1, 1);
		if (_sprite.outline)
			canvas.Outline(*_sprite.outline);
		return canvas;
	}

	Picture DrawRig(const Rig &rig, int frame) const {
		Picture canvas(rig.width + 2, rig.height + 2);
		for (const Rig::Step &step : rig.steps) {
			if (step.kind == Rig::Step::Outline) {
				canvas.Outline(step.outline);
				continue;
			}
			const std::string name = GridName(step, frame, rig.frames);
			if (name == "-")
				continue;
			Grid grid = FindGrid(name, step.snow);
			// '& 3' leaves 0 to 3 quarter turns: 5 becomes 1, and -1 becomes 3. Turning must stay
			// before mirroring, as the other order gives a different picture.
			for (int turn = ForFrame(step.turn, frame) & 3; turn > 0; turn--)
				grid = TurnedGrid(grid);
			if (ForFrame(step.mirror, frame))
				grid = MirroredGrid(grid);
			// Only the characters 1 to 5 are shifted, and they stay in that range: '4' with a tone
			// of 2 becomes '5'. This must precede Paint, which replaces characters by colours.
			if (const int tone = ForFrame(step.tone, frame))
				for (char &cell : grid.cells)
					if (cell >= '1' && cell <= '5')
						cell = static_cast<char>(std::clamp(cell + tone, int('1'), int('5')));
			Lay(canvas, Paint(grid, step.ramps), step, frame);
		}
		return canvas;
	}

	std::string GridName(const Rig::Step &step, int frame, int frames) const {
		const std::string &name = ForFrame(step.grids, frame);
		if (!name.starts_with('$'))
			return name;
		const auto slot = _sprite.slots.find(name.substr(1));
		if (slot == _sprite.slots.end())
			Fail(_sprite.place, "lacks " + name.substr(1) + "=GRID");
		// Returned as a copy, since ForFrame refers into a list that is gone after this statement.
		return ForFrame(SplitFrames(_sprite.place, slot->second, frames), frame);
	}

	static void Lay(Picture &canvas, const Picture &layer, const Rig::Step &step, int frame) {
		const int left = 1 + step.x + ForFrame(step.dx, frame);
		const int top = 1 + step.y + ForFrame(step.dy, frame);
		// The grid gets a layer of its own, so that the outline of a lump goes round this grid
		// alone and alpha applies to both together.
		Picture placed(canvas.Width(), canvas.Height());
		for (int y = 0; y < layer.Height(); y++) {
			const bool sways = step.y + y >= step.waveFrom;
			// The wave moves on by a quarter of its cycle per frame, so it repeats after four
			// frames. Rounding leaves a shift of -1, 0 or 1: row 2 in frame 0 gives 0.9 * sin(1.8)
			// = 0.88, so 1.
			const double phase = 0.9 * (step.y + y) + frame * 1.5707963267948966;
			const int shift = sways ? static_cast<int>(std::lround(0.9 * std::sin(phase))) : 0;
			for (int x = 0; x < layer.Width(); x++)
				placed.Set(left + x + shift, top + y, layer.Get(x, y));
		}
		if (step.kind == Rig::Step::Lump)
			placed.Outline(OutlineStyle());
		canvas.Draw(placed, 0, 0, step.alpha);
	}

	// Gives the grid its colours; `~` gets the colour of an outline around its neighbours.
	Picture Paint(const Grid &grid, const std::vector<int> &ramps) const {
		Picture picture(grid.width, grid.height);
		for (int y = 0; y < grid.height; y++)
			for (int x = 0; x < grid.width; x++)
				picture.Set(x, y, ColorOf(grid.Get(x, y), ramps));
		const OutlineStyle style = _sprite.outline.value_or(OutlineStyle());
		// Outline colours are worked out from this copy, so that one '~' does not affect the next.
		const Picture inside = picture;
		for (int y = 0; y < grid.height; y++)
			for (int x = 0; x < grid.width; x++)
				if (grid.Get(x, y) == '~') {
					const Color color = inside.OutlineAt(x, y, style);
					picture.Set(x, y, color.a ? color : style.color);
				}
		return picture;
	}

	Color ColorOf(char cell, const std::vector<int> &ramps) const {
		const std::optional<RampTone> tone = FindTone(cell);
		if (!tone)
			return cell == '#' ? nearBlack : cell == '*' ? white : Color();
		int ramp = tone->ramp;
		if (!ramps.empty()) {
			if (ramp >= static_cast<int>(ramps.size()))
				Fail(_sprite.place, std::string("a step's ramps= lacks one for the character '") + cell + "'");
			// With a step's ramps 2 and 0, the first ramp of the grid is drawn with the sprite's
			// third.
			ramp = ramps[ramp];
		}
		if (ramp >= static_cast<int>(_ramps.size()))
			Fail(_sprite.place,
				std::string("lacks ramp ") + std::to_string(ramp + 1) + ", for the character '" + cell + "'");
		return (*_ramps[ramp])[tone->tone];
	}

	const Art &_art;
	const Sprite &_sprite;
	std::vector<const Ramp *> _ramps;
};

} // namespace

std::vector<Picture> DrawSprite(const Art &art, const Sprite &sprite) {
	return SpriteBrush(art, sprite).Draw();
}

} // namespace forge
