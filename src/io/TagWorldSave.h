#pragma once

#include "io/TagCompoundHolder.h"

#include <array>
#include <cstring>
#include <iosfwd>

namespace tolvaren {

// The document of a world: the two compounds, and behind them the block of all tiles. The world copies the cells that
// have changed into the block when it is saved.
//
// A save has two steps: SerializeAll and Write, into memory, on the thread that changes the world; then WriteFile with
// those bytes, on a worker.
class TagWorldSave : public TagCompoundHolder {
public:
	struct Cell {
		struct Tile {
			std::uint16_t id = 0;
			std::uint8_t textureId = 0;
			std::int16_t health = 0;

			bool operator==(const Tile &) const = default;
		};

		std::array<Tile, 3> layers; // floor, block, object
		std::uint8_t offsetX = 0;   // of the object, see ObjectTileOffset
		std::uint8_t offsetY = 0;

		bool operator==(const Cell &) const = default;
	};

	// How many bytes a tile takes, and a whole cell.
	static constexpr std::int32_t worldTilemapBufferSize = 5;
	static constexpr std::int32_t cellSize = 3 * worldTilemapBufferSize + 2;

	// For a new world.
	void CreateTileData(std::int32_t width, std::int32_t height);

	// A cell outside of the block throws.
	void WriteTileData(std::int32_t x, std::int32_t y, const Cell &cell);
	Cell ReadTileData(std::int32_t x, std::int32_t y) const;
	// These call take(y, tile) or take(y, offsetX, offsetY) for every cell of column x.
	template<class Take> void ReadTileColumn(std::int32_t layer, std::int32_t x, Take &&take) const {
		const std::uint8_t *record = &_savedTilemapBuffer.at(TileStart(layer, CellIndex(x, 0)));
		for (std::int32_t y = 0, end = _height; y < end; y++, record += worldTilemapBufferSize)
			take(y, ReadTile(record));
	}
	template<class Take> void ReadOffsetColumn(std::int32_t x, Take &&take) const {
		const std::uint8_t *record = &_savedTilemapBuffer[OffsetStart(CellIndex(x, 0))];
		for (std::int32_t y = 0, end = _height; y < end; y++, record += 2)
			take(y, record[0], record[1]);
	}

	const std::vector<std::uint8_t> &GetTileData() const { return _savedTilemapBuffer; }
	std::int32_t Width() const { return _width; }
	std::int32_t Height() const { return _height; }

	void ReadReplaceAll(ByteReader &reader, bool addToHolder) override;

	// Packs the written compounds and the block into one raw DEFLATE stream.
	void WriteFile(std::ostream &file, const ByteWriter &compounds) const;

private:
	static Cell::Tile ReadTile(const std::uint8_t *record) {
		Cell::Tile tile{.textureId = record[2]};
		std::memcpy(&tile.id, record, 2);
		std::memcpy(&tile.health, record + 3, 2);
		return tile;
	}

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
