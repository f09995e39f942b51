#pragma once

#include "foundation/Format.h"
#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"
#include "io/IDataContainer.h"
#include "model/tiles/TilePosition.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace tolvaren {

class World;

// Base of every CellMap: finds the chunk of a cell.
class CellChunks {
public:
	// Call this first, once the world has its size.
	void Attach(const World &world);

	bool IsInside(Vector2Int cell) const { return IndexOfCell(cell.x, cell.y) != noChunk; }
	bool IsInside(TilePosition cell) const;
	// For cells from saves and messages: Check and ReadChecked throw outside of the world.
	template<class Cell> void Check(Cell cell) const {
		if (!IsInside(cell))
			throw OutOfRangeError(Format("Cell {0}, {1} lies outside of the world", cell.x, cell.y));
	}
	template<class Cell> Cell ReadChecked(IDataContainer &message) const {
		const auto cell = message.Read<Cell>();
		Check(cell);
		return cell;
	}

protected:
	static constexpr int noChunk = -1;

	int ChunkCount() const { return _columns * _rows; }
	int IndexOfChunk(int x, int y) const; // like IndexOfCell, gives noChunk outside of the world
	int IndexOfCell(int x, int y) const;
	const OrderedSet<Vector2Int> &ChunksInPlay() const;

private:
	const World *_world = nullptr;
	int _columns = 0, _rows = 0;
};

// The values that a component stores for single cells, such as the slots of chests. They are grouped by chunk, so that
// a step can skip the chunks far from players, and a guest can be sent only those that it loads. Loops visit the values
// in a fixed order (see SlotTable). Cells may be added and removed during a loop, but adding a cell invalidates
// references to values.
template<class T, class Cell = TilePosition> class CellMap : public CellChunks {
public:
	using Chunk = UnsafeDictionary<Cell, T>;
	using Saved = UnsafeDictionary<Cell, T>;

	// For types that IDataContainer does not know.
	using Writer = std::function<void(IDataContainer &, const T &)>;
	using Reader = std::function<T(IDataContainer &, Cell)>;

	// Also none for a cell outside of the world.
	T *Find(Cell cell) {
		Chunk *chunk = ChunkAt(IndexOfCell(cell.x, cell.y));
		return chunk ? chunk->Find(cell) : nullptr;
	}
	const T *Find(Cell cell) const { return const_cast<CellMap *>(this)->Find(cell); }
	std::optional<T> TryGet(Cell cell) const {
		const T *value = Find(cell);
		return value ? std::optional(*value) : std::nullopt;
	}
	bool Contains(Cell cell) const { return Find(cell) != nullptr; }
	T &At(Cell cell) {
		if (T *value = Find(cell))
			return *value;
		throw KeyNotFoundError(Format("Cell {0}, {1} has no entry", cell.x, cell.y));
	}
	const T &At(Cell cell) const { return const_cast<CellMap *>(this)->At(cell); }

	// If the cell has a value, Set replaces it, and AddNew throws. Both throw outside of the world.
	T &Set(Cell cell, T value) { return EnsureChunk(cell).Add(cell, std::move(value)); }
	T &AddNew(Cell cell, T value) { return EnsureChunk(cell).AddNew(cell, std::move(value)); }
	bool Remove(Cell cell) {
		Chunk *chunk = ChunkAt(IndexOfCell(cell.x, cell.y));
		return chunk && chunk->Remove(cell);
	}

	// The chunks for which FindChunk does not give null. Some may be empty.
	const std::vector<Chunk *> &Chunks() const { return _added; }
	Chunk *FindChunk(int x, int y) const { return ChunkAt(IndexOfChunk(x, y)); }

	template<class Visit> void ForEach(Visit visit) const {
		for (std::size_t i = 0; i < _added.size(); i++)
			for (const auto &[cell, value] : *_added[i])
				visit(Cell(cell), value);
	}
	template<class Visit> void ForActiveChunks(Visit visit) {
		ForEachActiveChunk([&](Chunk &chunk) {
			for (auto &[cell, value] : chunk)
				visit(Cell(cell), value);
		});
	}
	template<class Visit> void ForEachActiveChunk(Visit visit) {
		for (const Vector2Int active : ChunksInPlay())
			if (Chunk *chunk = FindChunk(active.x, active.y))
				visit(*chunk);
	}

	std::int32_t Count() const {
		std::int32_t count = 0;
		for (const Chunk *chunk : _added)
			count += chunk->Count();
		return count;
	}

	// ---- Saves hold one plain map

	template<class Conversion = std::identity> auto Convert(Conversion convert = {}) const {
		UnsafeDictionary<Cell, std::decay_t<std::invoke_result_t<Conversion, const T &>>> saved(Count());
		ForEach([&](Cell cell, const T &value) { saved.Add(cell, std::invoke(convert, value)); });
		return saved;
	}
	void AddAll(const Saved &saved) {
		for (const auto &[cell, value] : saved)
			AddNew(cell, value);
	}

	// ---- Messages hold entries: their count, then each cell and its value. x and y count chunks, not cells.

	void WriteChunk(int x, int y, IDataContainer &message, const Writer &write = WriteValue) const {
		const bool exists = FindChunk(x, y);
		message.Write(exists);
		if (exists)
			WriteEntries(x, y, message, write);
	}
	bool ReadChunk(int x, int y, IDataContainer &message, const Reader &read = ReadValue) {
		if (!message.ReadBool())
			return false;
		EnsureChunk(IndexOfChunk(x, y));
		ReadEntries(message, read);
		return true;
	}

	void WriteEntries(int x, int y, IDataContainer &message, const Writer &write = WriteValue) const {
		const Chunk *chunk = FindChunk(x, y);
		message.WriteInt(chunk ? chunk->Count() : 0);
		if (chunk)
			WriteCells(*chunk, message, write);
	}
	void WriteEntries(IDataContainer &message, const Writer &write = WriteValue) const {
		message.WriteInt(Count());
		for (const Chunk *chunk : _added)
			WriteCells(*chunk, message, write);
	}
	void ReadEntries(IDataContainer &message, const Reader &read = ReadValue) {
		for (std::int32_t left = message.ReadCount(); left > 0; left--) {
			const auto cell = ReadChecked<Cell>(message);
			Set(cell, read(message, cell));
		}
	}

private:
	static void WriteValue(IDataContainer &message, const T &value) { message.Write(value); }
	static T ReadValue(IDataContainer &message, Cell) { return message.Read<T>(); }

	static void WriteCells(const Chunk &chunk, IDataContainer &message, const Writer &write) {
		for (const auto &[cell, value] : chunk) {
			message.Write(cell);
			write(message, value);
		}
	}

	Chunk *ChunkAt(int index) const {
		return static_cast<std::size_t>(index) < _grid.size() ? _grid[index].get() : nullptr;
	}
	Chunk &EnsureChunk(Cell cell) {
		Check(cell);
		return EnsureChunk(IndexOfCell(cell.x, cell.y));
	}
	Chunk &EnsureChunk(int index) {
		_grid.resize(ChunkCount());
		std::unique_ptr<Chunk> &chunk = _grid.at(index);
		if (!chunk) {
			chunk = std::make_unique<Chunk>();
			_added.push_back(chunk.get());
		}
		return *chunk;
	}

	std::vector<std::unique_ptr<Chunk>> _grid;
	std::vector<Chunk *> _added;
};

// For OnFixing: drops the saved values of cells that have lost their tile.
template<class Saved, class Test> Saved KeepCells(Saved saved, Test hasItsTile) {
	for (const auto &entry : saved)
		if (const auto cell = entry.key; !hasItsTile(cell))
			saved.Remove(cell);
	return saved;
}

} // namespace tolvaren
