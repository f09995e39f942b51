#pragma once

#include "Art.h"

namespace forge {

// A made-up view of the game, described in a text file of art/look/, to judge pictures side by side.
class Screen {
public:
	// The first line is `screen WIDTH HEIGHT SCALE`.
	Screen(const Art &art, std::span<const Line> lines);

	bool HasNight() const { return _hasNight; }
	Picture Draw(bool night) const;

private:
	struct Kind {
		char letter;
		const Tile *tile;
	};
	struct Thing {
		Picture picture;
		int left, top;
		double shadow;
	};
	struct Light {
		double x, y, radius, color[3];
	};

	void ReadLine(const Line &line);
	void ReadMap(const Line &head, std::span<const Line> rows);
	void DrawFloors(Picture &picture) const;
	void DrawBlocks(Picture &picture) const;
	void DrawThings(Picture &picture) const;
	void Darken(Picture &picture) const;

	const Art &_art;
	int _width, _height, _scale;
	std::vector<Kind> _floors, _blocks;
	std::vector<std::string> _floorMap, _blockMap; // one letter per tile
	std::vector<Thing> _things;
	Picture _interface;
	bool _hasNight = false;
	double _night[3] = {1, 1, 1};
	std::vector<Light> _lights;
};

} // namespace forge
