#pragma once

#include "foundation/containers/UnsafeDictionary.h"
#include "model/tiles/TilePosition.h"

#include <vector>

namespace tolvaren {

class IDataContainer;

// A tile that is hit pops up and shrinks back within a few frames.
class TileHitEffects {
public:
	// How the size of the tile's picture changes.
	struct Pop {
		float size = 0;      // added to width and height
		float xSubtract = 0; // taken off the width again, for objects only
	};

	// Must not be called while the tiles are being drawn.
	void PlayTileHitEffect(int x, int y, int layer);
	// All 0 for a tile at rest.
	Pop GetPop(int x, int y, int layer) const {
		return _pops.IsEmpty() ? Pop{} : _pops.GetValueOrDefault({x, y, layer});
	}

	void ServerSendTileHitEffect(); // at the end of every step
	void ClientReadTileHitEffect(IDataContainer &message);
	void UpdateHitEffect(); // at the end of every frame

private:
	UnsafeDictionary<TilePosition, Pop> _pops;
	std::vector<TilePosition> _hitInThisStep; // filled only on a host
};

} // namespace tolvaren
