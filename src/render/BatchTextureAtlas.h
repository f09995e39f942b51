#pragma once

#include "foundation/Types.h"

#include <array>
#include <vector>

namespace engine {
class Material;
}

namespace tolvaren {

// A material whose picture is cut into equal cells, numbered row by row from the top left. Never changes, so that all
// threads may draw from it.
class BatchTextureAtlas {
public:
	// `cellSize` is in pixels.
	BatchTextureAtlas(engine::Material &material, int cellSize);
	BatchTextureAtlas(const BatchTextureAtlas &) = delete;
	BatchTextureAtlas &operator=(const BatchTextureAtlas &) = delete;

	engine::Material &material;
	const int cellSize;
	std::vector<RectF> uvCoord; // of each cell; (0, 0) is the picture's bottom left
	// The corners of each cell, clockwise from the bottom left, each moved slightly inwards.
	std::vector<std::array<Vector2, 4>> uvCorners;
	int textureCount = 0;
	float xWidth = 0; // one cell's share of the picture's width
	float yWidth = 0;

	// For ids from a file or from a host, which may be wrong.
	int CellOrFirst(int textureId) const { return textureId >= 0 && textureId < textureCount ? textureId : 0; }
};

} // namespace tolvaren
