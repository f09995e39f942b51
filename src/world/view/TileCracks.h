#pragma once

#include "foundation/Types.h"
#include "model/tiles/WorldTilemap.h"

#include <array>
#include <vector>

namespace tolvaren {

class BatchTextureAtlas;
class SpriteBatch;
class Tile;

// Shows how far a tile is from breaking: its picture is drawn once more, and gives the cracks their shape.
class TileCracks {
public:
	// On the main thread.
	void Load();
	// Over the picture of a tile that has lost health, and as opaque as that. A tree cracks only at its foot.
	void Draw(SpriteBatch &batch, const Tile &tile, int layer, int health, int textureId, Vector2 center, float depth,
		Vector2 size, std::uint8_t alpha) const;

private:
	std::array<std::vector<const BatchTextureAtlas *>, WorldTilemap::LAYER_LENGTH> _shapes; // by the ids of the tiles
};

} // namespace tolvaren
