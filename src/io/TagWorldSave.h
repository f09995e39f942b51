#pragma once

#include "io/TagCompoundHolder.h"

#include <array>
#include <iosfwd>

namespace tolvaren {

// The document of a world: the two compounds, and behind them the block of all tiles. The world
// copies each changed cell into the block at once, and holds changes back while a save is written.
//
// A save is handed over in two steps. Where the world's values change: SerializeAll and Write, into
// memory. On the save worker: WriteFile with those bytes.
class TagWorldSave : public TagCompoundHolder {
public:
	// What is kept of one cell.
	struct Cell {
		struct Tile {
			std::uint16_t id = 0;
			std::uint8_t textureId = 0;
			std::int16_t health = 0;

			bool operator==(const Tile &) const = default;
		};

		std::array<Tile, 3> layers; // floor, block, object
		std::uint8_t offsetX = 0;   // of the object
		std::uint8_t offsetY = 0;

		bool operator==(const Cell &) const = default;
	};

	// Bytes of a tile, and of a cell.
	static constexpr std::int32_t worldTilemapBufferSize = 5;
	static constexpr std::int32_t cellSize = 3 * worldTilemapBufferSize + 2;

	// An empty block, for a new world.
	void CreateTileData(std::int32_t width, std::int32_t height);

	// A cell outside of the block throws.
	void WriteTileData(std::int32_t x, std::int32_t y, const Cell &cell);
	Cell ReadTileData(std::int32_t x, std::int32_t y) const;

	const std::vector<std::uint8_t> &GetTileData() const { return _savedTilemapBuffer; }
	std::int32_t Width() const { return _width; }
	std::int32_t Height() const { return _height; }

	void ReadReplaceAll(ByteReader &reader, bool addToHolder) override;

	// Packs the written compounds and the block into one raw DEFLATE stream, on all cores.
	void WriteFile(std::ostream &file, const ByteWriter &compounds) const;

private:
	static std::uint64_t CountCells(std::int32_t width, std::int32_t height);
	std::size_t CellIndex(std::int32_t x, std::int32_t y) const;
	std::size_t TileStart(std::size_t layer, std::size_t cell) const;
	std::size_t OffsetStart(std::size_t cell) const;

	std::int32_t _width = 0;
	std::int32_t _height = 0;
	// Layer by layer and within a layer column by column: id, texture, health of each tile. Then
	// the offsets of all cells.
	std::vector<std::uint8_t> _savedTilemapBuffer;
};

} // namespace tolvaren
