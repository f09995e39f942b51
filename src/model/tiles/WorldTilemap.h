#pragma once

#include "foundation/Errors.h"
#include "model/tiles/ObjectTileOffset.h"

#include <array>
#include <cstdint>
#include <vector>

namespace tolvaren {

// A value for each cell of a map.
template<class T> class TileGrid {
public:
	TileGrid() = default;
	TileGrid(int width, int height)
		: _width(width), _height(height), _cells(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}

	T &At(int x, int y) { return _cells[Index(x, y)]; }
	const T &At(int x, int y) const { return _cells[Index(x, y)]; }

	int Width() const { return _width; }
	int Height() const { return _height; }

private:
	// Column by column, as worlds are saved.
	std::size_t Index(int x, int y) const {
		if (static_cast<unsigned>(x) >= static_cast<unsigned>(_width) ||
			static_cast<unsigned>(y) >= static_cast<unsigned>(_height))
			throw OutOfRangeError("A cell outside of the map was asked for!");
		return static_cast<std::size_t>(x) * static_cast<std::size_t>(_height) + static_cast<std::size_t>(y);
	}

	int _width = 0;
	int _height = 0;
	std::vector<T> _cells;
};

// All tiles of a world: three layers, one above the other, and the offsets of the objects. Cell
// (x, y) has its centre at that point of the world.
class WorldTilemap {
public:
	static constexpr int LAYER_LENGTH = 3;
	static constexpr int FLOOR_INDEX = 0;
	static constexpr int BLOCK_INDEX = 1;
	static constexpr int OBJECT_INDEX = 2;
	static constexpr int FLOOR_INDEX_BITS = 1;
	static constexpr int BLOCK_INDEX_BITS = 2;
	static constexpr int OBJECT_INDEX_BITS = 4;
	static constexpr int ALL_INDEX_BITS = 7;
	static constexpr int CHUNK_SIZE = 64; // cells along each side

	struct WorldTilemapData {
		TileGrid<std::uint16_t> tileID; // 0 is an empty cell
		TileGrid<std::uint8_t> tileTextureID;
		TileGrid<std::int16_t> tileHealth;
	};

	WorldTilemap(int width, int height);

	// 0 for an empty cell, and for those outside of the map.
	std::uint16_t GetTileID(int x, int y, int layer) const {
		if (x < 0 || x >= width || y < 0 || y >= height)
			return 0;
		return tilemapLayer.at(static_cast<std::size_t>(layer)).tileID.At(x, y);
	}
	// How far the object of a cell stands from its centre, in tiles.
	Vector2 GetObjectOffset(int x, int y) const { return tileObjectOffset.At(x, y).ToVector(); }

	const int width;
	const int height;
	std::array<WorldTilemapData, LAYER_LENGTH> tilemapLayer;
	TileGrid<ObjectTileOffset> tileObjectOffset;

	// Where things are drawn between the camera and the ground: objects and the tops of blocks from
	// 1 to 18, the fronts of blocks at 19, floors behind them.
	const float floorDepthYMultiplier;
	const float floorDepthXMultiplier;
	const float floorDepthOffset = 20;
	const float highestFloorDepth; // of cells without a floor
	const float blockBottomDepth = 19;
	const float tileDepthMultiplier;
};

} // namespace tolvaren
