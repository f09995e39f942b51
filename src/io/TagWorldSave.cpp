/*
 * Keeps all tiles of a world in one flat byte block and moves it, together with the compounds, to
 * and from a save. CountCells limits the size of the world, CellIndex checks the coordinates, and
 * TileStart and OffsetStart turn the index into byte positions, so reading and writing a cell
 * share one layout.
 */
#include "io/TagWorldSave.h"

#include "foundation/Format.h"
#include "foundation/containers/LargePages.h"
#include "io/ByteReader.h"
#include "io/Deflate.h"

namespace tolvaren {

void TagWorldSave::CreateTileData(std::int32_t width, std::int32_t height) {
	const std::size_t size = CountCells(width, height) * cellSize;
	// The order matters: reserve fixes the address without writing to the memory, the request for
	// large pages follows, and only assign touches the bytes, within the reserved capacity.
	_savedTilemapBuffer.reserve(size);
	PreferLargePages(_savedTilemapBuffer.data(), size);
	_savedTilemapBuffer.assign(size, 0);
	_width = width;
	_height = height;
}

void TagWorldSave::WriteTileData(std::int32_t x, std::int32_t y, const Cell &cell) {
	const std::size_t index = CellIndex(x, y);
	std::uint8_t *bytes = _savedTilemapBuffer.data();
	for (std::size_t layer = 0; layer < cell.layers.size(); layer++) {
		const Cell::Tile &tile = cell.layers[layer];
		// A record has 5 bytes: id in 0 and 1, texture in 2, health in 3 and 4. Health may lie at
		// an odd address, hence memcpy.
		std::uint8_t *record = bytes + TileStart(layer, index);
		std::memcpy(record, &tile.id, 2);
		record[2] = tile.textureId;
		std::memcpy(record + 3, &tile.health, 2);
	}
	bytes[OffsetStart(index)] = cell.offsetX;
	bytes[OffsetStart(index) + 1] = cell.offsetY;
}

TagWorldSave::Cell TagWorldSave::ReadTileData(std::int32_t x, std::int32_t y) const {
	const std::size_t index = CellIndex(x, y);
	const std::uint8_t *bytes = _savedTilemapBuffer.data();
	Cell cell;
	for (std::size_t layer = 0; layer < cell.layers.size(); layer++)
		cell.layers[layer] = ReadTile(bytes + TileStart(layer, index));
	cell.offsetX = bytes[OffsetStart(index)];
	cell.offsetY = bytes[OffsetStart(index) + 1];
	return cell;
}

void TagWorldSave::ReadReplaceAll(ByteReader &reader, bool addToHolder) {
	Compound header = TagSerializerIO::ReadTag(reader);
	Compound main = TagSerializerIO::ReadTag(reader);
	const auto width = header->GetDeserialize<std::int32_t>("world_width");
	const auto height = header->GetDeserialize<std::int32_t>("world_height");
	// Everything is read into locals first, so that input which fails a check leaves the current
	// tiles and size untouched.
	std::vector<std::uint8_t> tiles = reader.ReadArray<std::uint8_t>(CountCells(width, height) * cellSize);
	// Damage to a packed file can duplicate some bytes, which would shift all tiles after them.
	if (!reader.IsAtEnd())
		throw Error("There are bytes behind the tiles");
	ReplaceAll(std::move(header), std::move(main), addToHolder);
	_width = width;
	_height = height;
	_savedTilemapBuffer = std::move(tiles);
}

void TagWorldSave::WriteFile(std::ostream &file, const ByteWriter &compounds) const {
	const std::span<const std::uint8_t> parts[] = {compounds.bytes.ToArraySegment(), _savedTilemapBuffer};
	DeflateInParallel(file, parts);
}

std::uint64_t TagWorldSave::CountCells(std::int32_t width, std::int32_t height) {
	// The product is unsigned, so a negative side wraps without undefined behaviour and is then
	// rejected by the condition.
	const std::uint64_t cells = static_cast<std::uint64_t>(width) * static_cast<std::uint64_t>(height);
	if (width < 0 || height < 0 || cells > INT32_MAX)
		throw OutOfRangeError(Format("The world has an impossible size: {0} x {1}", width, height));
	return cells;
}

std::size_t TagWorldSave::CellIndex(std::int32_t x, std::int32_t y) const {
	if (x < 0 || x >= _width || y < 0 || y >= _height)
		throw OutOfRangeError(Format("The cell {0}, {1} lies outside of the saved world", x, y));
	// Cells of a column are neighbours: with a height of 20, cell 2, 5 has the index 2 * 20 + 5 =
	// 45.
	return static_cast<std::size_t>(x) * _height + y;
}

std::size_t TagWorldSave::TileStart(std::size_t layer, std::size_t cell) const {
	// In a world of 10 x 20, cell 45 of layer 1 starts at (200 + 45) * 5 = 1225.
	return (layer * _width * _height + cell) * worldTilemapBufferSize;
}

std::size_t TagWorldSave::OffsetStart(std::size_t cell) const {
	// Offsets begin where a fourth layer would: at 3000 for 10 x 20 cells, so those of cell 45 are
	// at 3090.
	return TileStart(3, 0) + cell * 2;
}

} // namespace tolvaren
