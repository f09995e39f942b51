/*
 * Checks the geometry beneath the sprite batches without drawing anything: how a BatchRectangle
 * moves its corners, and how a BatchTextureAtlas cuts a texture into texture coordinates.
 */
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "foundation/Errors.h"
#include "render/BatchRectangle.h"
#include "render/BatchTextureAtlas.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("BatchRectangle: corners keep their part of the picture wherever they go") {
	const auto check = [](const BatchRectangle &rectangle, Vector2 center, Vector2 bottomLeft, Vector2 topRight) {
		CHECK(rectangle.centerX == doctest::Approx(center.x));
		CHECK(rectangle.centerY == doctest::Approx(center.y));
		CHECK(rectangle.bottomLeftX == doctest::Approx(bottomLeft.x));
		CHECK(rectangle.bottomLeftY == doctest::Approx(bottomLeft.y));
		CHECK(rectangle.topRightX == doctest::Approx(topRight.x));
		CHECK(rectangle.topRightY == doctest::Approx(topRight.y));
	};
	// Centre (2, 1) and size 2 x 4: x runs from 1 to 3, y from -1 to 3.
	const BatchRectangle start(2, 1, 2, 4);
	check(start, {2, 1}, {1, -1}, {3, 3});
	CHECK(start.topLeftX == 1);
	CHECK(start.topLeftY == 3);
	CHECK(start.bottomRightX == 3);
	CHECK(start.bottomRightY == -1);

	BatchRectangle moved = start;
	moved.Translate(10, 20);
	check(moved, {12, 21}, {11, 19}, {13, 23});
	moved = start;
	// Mirroring swaps the sides but not the names: the bottom left corner goes from x = 1 to -1
	// and now lies to the right of the top right one at -3.
	moved.ReflectX(0);
	check(moved, {-2, 1}, {-1, -1}, {-3, 3});
	moved = start;
	// Counterclockwise about the centre: the bottom left corner, at (-1, -2) from it, turns to (2,
	// -1) and lands on (4, 0).
	moved.Rotate(90, 2, 1);
	check(moved, {2, 1}, {4, 0}, {0, 2});
}

TEST_CASE("BatchTextureAtlas: cells count from the top left and span the whole picture") {
	const auto slice = [](int width, int height, int cellSize) {
		engine::Texture texture("", width, height, std::vector<Color32>(width * height), engine::Filter::Point);
		engine::Material material(nullptr, &texture);
		return BatchTextureAtlas(material, cellSize).uvCoord;
	};
	const std::vector<RectF> cells = slice(64, 32, 16);
	// 64 / 16 = 4 columns and 32 / 16 = 2 rows. Texture coordinates grow upward, so the first row
	// starts at 0.5.
	REQUIRE(cells.size() == 8);
	CHECK(cells[0] == RectF{0, 0.5f, 0.25f, 0.5f});
	CHECK(cells[3] == RectF{0.75f, 0.5f, 0.25f, 0.5f});
	CHECK(cells[4] == RectF{0, 0, 0.25f, 0.5f});
	// 40 / 16 leaves two whole cells each way, and these are stretched over the full picture: 0.5
	// each, not 0.4.
	CHECK(slice(40, 40, 16) ==
		std::vector<RectF>{{0, 0.5f, 0.5f, 0.5f}, {0.5f, 0.5f, 0.5f, 0.5f}, {0, 0, 0.5f, 0.5f}, {0.5f, 0, 0.5f, 0.5f}});
	// Narrower than one cell: no columns, hence an empty list and no error.
	CHECK(slice(8, 40, 16).empty());
	CHECK_THROWS_WITH_AS(slice(64, 32, 0), "Cannot slice textures!", Error);
	engine::Material without(nullptr, nullptr);
	CHECK_THROWS_WITH_AS(BatchTextureAtlas(without, 16), "Cannot slice textures!", Error);
}
