#pragma once

#include "foundation/Countdown.h"
#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "io/TagWorldSave.h"

namespace tolvaren {

class World;

// The document of a world: how the world comes out of it, how it is brought up to date, and when. What the document
// holds and nobody reads stays in it.
//
// Its block of tiles is a second copy of the map, which changes only in Save. So a worker can write it to the file
// while the play goes on, and a save costs the main thread no more than the cells that have changed.
class WorldSaving {
public:
	explicit WorldSaving(World &world) : _world(world) {}

	TagWorldSave document;

	void Load(ByteReader &reader);
	// Mends the tiles, the clock and what components know of cells. Throws if it would still not load.
	void Fix(ByteReader &reader);
	void Migrate(ByteReader &reader);
	// Not while the last one is being written.
	void Save();

	// A new world gets its block with its first save, and a guest never: until then nothing has to be marked.
	bool HasTileBlock() const { return document.Width() > 0; }
	void MarkCell(int x, int y) {
		if (HasTileBlock())
			_changedCells.Add({x, y});
	}

	// Every frame: saves after each minute of play, and when H is pressed.
	void AutoSave();

private:
	enum class UnknownTiles { Fail, Remove };

	void ReadWorld(ByteReader &reader, UnknownTiles unknownTiles);
	void ReadTiles(UnknownTiles unknownTiles);
	void ReadManagers();
	void PlaceHeader();
	void SaveTiles();
	void SaveCell(int x, int y);
	void StartQuickSave();
	void Tell(const char *progress) const;

	World &_world;
	OrderedSet<Vector2Int> _changedCells;
	Countdown _nextSave{60};
	bool _isSaving = false;
};

} // namespace tolvaren
