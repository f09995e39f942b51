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
		if (name == "outline")
			sprite.outline = ReadOutline(line.place, value);
		else if (name == "seed")
			sprite.seed = ToInt(line.place, value);
		else
			sprite.slots[name] = value;
	}
	return sprite;
}

namespace {

int ForFrame(const std::vector<int> &numbers, int frame, int otherwise = 0) {
	return numbers.empty() ? otherwise : numbers.size() == 1 ? numbers[0] : numbers[frame];
}

// Turns and mirrors are done on the characters, so that they cost no colours.
Grid MirroredGrid(const Grid &grid) {
	Grid result = grid;
	for (int y = 0; y < grid.height; y++)
		for (int x = 0; x < grid.width; x++)
			result.Set(grid.width - 1 - x, y, grid.Get(x, y));
	return result;
}

Grid TurnedGrid(const Grid &grid) {
	Grid result{grid.height, grid.width, grid.cells};
	for (int y = 0; y < grid.height; y++)
		for (int x = 0; x < grid.width; x++)
			result.Set(grid.height - 1 - y, x, grid.Get(x, y));
	return result;
}

// Draws one sprite frame by frame.
class SpriteBrush {
public:
	SpriteBrush(const Art &art, const Sprite &sprite) : _art(art), _sprite(sprite) {
		for (const std::string &name : sprite.ramps)
			_ramps.push_back(&art.ramps.Find(sprite.place, name));
	}

	std::vector<Picture> Draw() {
		std::vector<Picture> frames;
		if (const Rig *rig = _sprite.drawing.size() == 1 ? _art.rigs.TryFind(_sprite.drawing[0]) : nullptr) {
			CheckSlots(*rig);
			for (int frame = 0; frame < rig->frames; frame++)
				frames.push_back(DrawRig(*rig, frame));
			return frames;
		}
		if (!_sprite.slots.empty())
			Fail(_sprite.place, "unknown option '" + _sprite.slots.begin()->first + "='");
		for (const std::string &name : _sprite.drawing)
			frames.push_back(DrawPlain(name));
		// An empty frame is as large as the others.
		const auto size = std::find_if(frames.begin(), frames.end(), [](const Picture &p) { return p.Width() > 0; });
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
	void CheckSlots(const Rig &rig) const {
		for (const auto &[name, value] : _sprite.slots)
			if (std::none_of(rig.steps.begin(), rig.steps.end(), [&name = name](const Rig::Step &step) {
					return std::find(step.grids.begin(), step.grids.end(), "$" + name) != step.grids.end();
				}))
				Fail(_sprite.place, "unknown option '" + name + "='");
	}

	Grid FindGrid(const std::string &name, bool snow) const {
		if (const Grid *grid = _art.grids.TryFind(name))
			return *grid;
		if (const Crown *crown = _art.crowns.TryFind(name))
			return crown->Grow(_sprite.seed.value_or(crown->Seed()), snow);
		Fail(_sprite.place, "unknown drawing '" + name + "'");
	}

	Picture DrawPlain(const std::string &name) const {
		if (name == "-")
			return {};
		const Grid grid = FindGrid(name, false);
		Picture picture(grid.width, grid.height);
		picture.Draw(Paint(grid, {}), 0, 0);
		if (_sprite.outline)
			picture.Outline(*_sprite.outline);
		return picture;
	}

	Picture DrawRig(const Rig &rig, int frame) const {
		Picture picture(rig.width, rig.height);
		for (const Rig::Step &step : rig.steps) {
			if (step.kind == Rig::Step::Outline) {
				picture.Outline(step.outline);
				continue;
			}
			const std::string name = GridName(step, frame, rig.frames);
			if (name == "-")
				continue;
			Grid grid = FindGrid(name, step.snow);
			for (int turn = ForFrame(step.turn, frame) & 3; turn > 0; turn--)
				grid = TurnedGrid(grid);
			if (ForFrame(step.mirror, frame))
				grid = MirroredGrid(grid);
			if (const int tone = ForFrame(step.tone, frame))
				for (char &cell : grid.cells)
					if (cell >= '1' && cell <= '5')
						cell = static_cast<char>(std::clamp(cell + tone, int('1'), int('5')));
			Lay(picture, Paint(grid, step.ramps), step, frame);
		}
		return picture;
	}

	std::string GridName(const Rig::Step &step, int frame, int frames) const {
		std::string name = step.grids[step.grids.size() == 1 ? 0 : frame];
		if (!name.starts_with('$'))
			return name;
		const auto slot = _sprite.slots.find(name.substr(1));
		if (slot == _sprite.slots.end())
			Fail(_sprite.place, "lacks " + name.substr(1) + "=GRID");
		const std::vector<std::string> names = Split(slot->second, ',');
		if (names.size() != 1 && static_cast<int>(names.size()) != frames)
			Fail(_sprite.place,
				slot->first + "= has " + std::to_string(names.size()) + " grids for " + std::to_string(frames) +
					" frames");
		return names[names.size() == 1 ? 0 : frame];
	}

	void Lay(Picture &picture, const Picture &layer, const Rig::Step &step, int frame) const {
		const int left = step.x + ForFrame(step.dx, frame);
		const int top = step.y + ForFrame(step.dy, frame);
		// One pixel of room on all sides, for the outline of a lump.
		Picture placed(picture.Width() + 2, picture.Height() + 2);
		for (int y = 0; y < layer.Height(); y++) {
			const bool sways = step.y + y >= step.waveFrom;
			const double phase = 0.9 * (step.y + y) + frame * 1.5707963267948966;
			const int shift = sways ? static_cast<int>(std::lround(0.9 * std::sin(phase))) : 0;
			for (int x = 0; x < layer.Width(); x++)
				placed.Set(left + x + shift + 1, top + y + 1, layer.Get(x, y));
		}
		if (step.kind == Rig::Step::Lump)
			placed.Outline(OutlineStyle());
		picture.Draw(placed, -1, -1, step.alpha);
	}

	// The characters in colour, `~` as the outline of their neighbours.
	Picture Paint(const Grid &grid, const std::vector<int> &ramps) const {
		Picture picture(grid.width, grid.height);
		for (int y = 0; y < grid.height; y++)
			for (int x = 0; x < grid.width; x++)
				picture.Set(x, y, ColorOf(grid.Get(x, y), ramps));
		const OutlineStyle style = _sprite.outline.value_or(OutlineStyle());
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
		int ramp, tone;
		if (!FindTone(cell, ramp, tone))
			return cell == '#' ? nearBlack : cell == '*' ? white : Color();
		if (!ramps.empty()) {
			if (ramp >= static_cast<int>(ramps.size()))
				Fail(_sprite.place, std::string("a step's ramps= lacks one for the character '") + cell + "'");
			ramp = ramps[ramp];
		}
		if (ramp >= static_cast<int>(_ramps.size()))
			Fail(_sprite.place,
				std::string("lacks ramp ") + std::to_string(ramp + 1) + ", for the character '" + cell + "'");
		return (*_ramps[ramp])[tone];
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
