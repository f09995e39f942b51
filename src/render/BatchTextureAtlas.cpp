#include "render/BatchTextureAtlas.h"

#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "foundation/Errors.h"

namespace tolvaren {

BatchTextureAtlas::BatchTextureAtlas(engine::Material &material, int cellSize)
	: material(material), cellSize(cellSize) {
	if (!material.mainTexture || cellSize < 1)
		throw Error("Cannot slice textures!");
	material.SetFloat("_CellSize", static_cast<float>(cellSize));

	// Where a side is no multiple of the cell size, the cells are larger, to span the whole picture.
	const int columns = material.mainTexture->width / cellSize;
	const int rows = material.mainTexture->height / cellSize;
	textureCount = columns * rows;
	if (textureCount == 0)
		return;
	xWidth = 1.f / static_cast<float>(columns);
	yWidth = 1.f / static_cast<float>(rows);
	// A pixel whose middle lies right on the edge of a quad must not show the neighbouring cell.
	const Vector2 inset = Vector2{xWidth, yWidth} / (64 * static_cast<float>(cellSize));
	uvCoord.reserve(textureCount);
	uvCorners.reserve(textureCount);
	for (int row = rows - 1; row >= 0; row--)
		for (int column = 0; column < columns; column++) {
			const RectF cell{static_cast<float>(column) * xWidth, static_cast<float>(row) * yWidth, xWidth, yWidth};
			const Vector2 min = cell.Min() + inset, max = cell.Max() - inset;
			uvCoord.push_back(cell);
			uvCorners.push_back({min, {min.x, max.y}, max, {max.x, min.y}});
		}
}

} // namespace tolvaren
