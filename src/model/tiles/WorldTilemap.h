#pragma once

#include "foundation/containers/LargePages.h"
#include "model/tiles/ObjectTileOffset.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <span>
#include <vector>

namespace tolvaren {

// A value that one thread writes while others read it. Readers get the old value or the new one. When several values
// change, readers may see the changes in another order.
template<class T> class Relaxed {
public:
	Relaxed() = default;
	Relaxed(const Relaxed &) = delete;

	T Get() const { return _value.load(std::memory_order_relaxed); }
	operator T() const { return Get(); }
	void operator=(T value) { _value.store(value, std::memory_order_relaxed); }

private:
	static_assert(std::atomic<T>::is_always_lock_free);

	std::atomic<T> _value;
};

// Out of line, so that the look-ups of a TileGrid stay small.
[[noreturn]] void FailCell(int x, int y);

// A value for each cell of a map. Worker threads read these values, too.
template<class T> class TileGrid {
public:
	TileGrid() = default;
	TileGrid(int width, int height)
		: _width(width), _height(height), _cells(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}

	// A cell outside of the map throws.
	Relaxed<T> &At(int x, int y) { return _cells[Index(x, y)]; }
	T At(int x, int y) const { return _cells[Index(x, y)]; }
	// All cells with this x, indexed by y. A wrong y does not throw.
	std::span<Relaxed<T>> Column(int x) { return {&_cells[Index(x, 0)], static_cast<std::size_t>(_height)}; }
	std::span<const Relaxed<T>> Column(int x) const {
		return {&_cells[Index(x, 0)], static_cast<std::size_t>(_height)};
	}

	int Width() const { return _width; }

private:
	// The cells lie column by column, as in saved worlds.
	std::size_t Index(int x, int y) const {
		if (static_cast<unsigned>(x) >= static_cast<unsigned>(_width) ||
			static_cast<unsigned>(y) >= static_cast<unsigned>(_height))
			FailCell(x, y);
		return static_cast<std::size_t>(x) * static_cast<std::size_t>(_height) + static_cast<std::size_t>(y);
	}

	int _width = 0;
	int _height = 0;
	std::vector<Relaxed<T>, LargePageAllocator<Relaxed<T>>> _cells;
};

// All tiles of a world, in three layers. The centre of cell (x, y) is the point (x, y) of the world.
class WorldTilemap {
public:
	static constexpr int LAYER_LENGTH = 3;
	static constexpr int FLOOR_INDEX = 0;
	static constexpr int BLOCK_INDEX = 1;
	static constexpr int OBJECT_INDEX = 2;
	static constexpr int FLOOR_INDEX_BITS = 1;
	static constexpr int BLOCK_INDEX_BITS = 2;
	static constexpr int OBJECT_INDEX_BITS = 4;
	static constexpr int CHUNK_SIZE = 64;
	static constexpr int LONGEST_SIDE = 4096;

	struct WorldTilemapData {
		TileGrid<std::uint16_t> tileID; // 0 is an empty cell
		TileGrid<std::uint8_t> tileTextureID;
		TileGrid<std::int16_t> tileHealth;
	};

	WorldTilemap(int width, int height);

	// Throws unless a world can have this size: whole chunks, and not too many.
	static void CheckSize(int width, int height);

	bool WithinBounds(int x, int y) const { return x >= 0 && x < width && y >= 0 && y < height; }
	WorldTilemapData &Layer(int layer) { return tilemapLayer.at(static_cast<std::size_t>(layer)); }
	const WorldTilemapData &Layer(int layer) const { return tilemapLayer.at(static_cast<std::size_t>(layer)); }

	// 0 for an empty cell, and outside of the map.
	std::uint16_t GetTileID(int x, int y, int layer) const {
		return WithinBounds(x, y) ? Layer(layer).tileID.At(x, y) : 0;
	}
	Vector2 GetObjectOffset(int x, int y) const { return tileObjectOffset.At(x, y).ToVector(); }

	const int width;
	const int height;
	std::array<WorldTilemapData, LAYER_LENGTH> tilemapLayer;
	TileGrid<ObjectTileOffset> tileObjectOffset;

	// Depths for drawing. Smaller ones are nearer to the camera. Objects and the tops of blocks have 1 to 18.
	const float floorDepthYMultiplier;
	const float floorDepthXMultiplier;
	const float floorDepthOffset = 20;
	const float highestFloorDepth; // the depth of cells without a floor
	const float blockBottomDepth = 19;
	const float tileDepthMultiplier;
};

} // namespace tolvaren
