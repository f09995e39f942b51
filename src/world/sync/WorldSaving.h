#pragma once

#include "foundation/Countdown.h"
#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "io/TagWorldSave.h"

namespace tolvaren {

class World;

// Reads a world from its document, and keeps the document up to date. Entries that nobody reads stay in it.
//
// The document's block of tiles is a second copy of the map, and only Save changes it during play. So a worker can
// write it to the file while the game goes on.
class WorldSaving {
public:
	explicit WorldSaving(World &world) : _world(world) {}

	TagWorldSave document;

	void Load(ByteReader &reader);
	// Throws if the repaired world would still not load.
	void Fix(ByteReader &reader);
	void Migrate(ByteReader &reader);
	// Not to be called while the last save is being written.
	void Save();

	// False before a new world's first save, and always on a guest.
	bool HasTileBlock() const { return document.Width() > 0; }
	void MarkCell(int x, int y) {
		if (HasTileBlock())
			_changedCells.Add({x, y});
	}

	// Called in every frame. Saves after each minute of play, and when H is pressed.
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
