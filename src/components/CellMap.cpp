/*
 * Turns cells and chunk coordinates into indices of the chunk grid, once Attach has supplied its
 * size.
 */
#include "components/CellMap.h"

#include "world/ActiveChunks.h"
#include "world/World.h"

namespace tolvaren {

void CellChunks::Attach(const World &world) {
	_world = &world;
	_columns = world.GetWorldChunkWidth();
	_rows = world.GetWorldChunkHeight();
}

bool CellChunks::IsInside(TilePosition cell) const {
	return IsInside(Vector2Int{cell.x, cell.y}) && cell.layer >= 0 && cell.layer < WorldTilemap::LAYER_LENGTH;
}

int CellChunks::IndexOfChunk(int x, int y) const {
	// Counts column by column: with 3 rows, chunk 2, 1 has index 2 * 3 + 1 = 7.
	return x >= 0 && x < _columns && y >= 0 && y < _rows ? x * _rows + y : noChunk;
}

int CellChunks::IndexOfCell(int x, int y) const {
	// Negative values are refused before the division, which would round -1 to chunk 0.
	return x < 0 || y < 0 ? noChunk : IndexOfChunk(x / WorldTilemap::CHUNK_SIZE, y / WorldTilemap::CHUNK_SIZE);
}

const OrderedSet<Vector2Int> &CellChunks::ChunksInPlay() const {
	return _world->Chunks().All();
}

} // namespace tolvaren
