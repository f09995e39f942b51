#include "render/BatchRectangle.h"
#include "render/BatchTextureAtlas.h"

#include "engine/Material.h"
#include "engine/Texture.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("atlases: cells count from the top left") {
	engine::Texture texture("", 64, 32, std::vector<Color32>(64 * 32), engine::Filter::Point);
	engine::Material material(nullptr, &texture);
	const BatchTextureAtlas atlas(material, 16);
	REQUIRE(atlas.textureCount == 8);
	const auto isCell = [&](int index, RectF expected) {
		const RectF &cell = atlas.uvCoord[index];
		return cell.x == expected.x && cell.y == expected.y && cell.width == expected.width &&
			cell.height == expected.height;
	};
	CHECK(isCell(0, {0, 0.5f, 0.25f, 0.5f}));
	CHECK(isCell(3, {0.75f, 0.5f, 0.25f, 0.5f}));
	CHECK(isCell(4, {0, 0, 0.25f, 0.5f}));

	CHECK(BatchTextureAtlas(material, 20).xWidth == 1.f / 3); // cells fill the picture
	CHECK(BatchTextureAtlas(material, 65).textureCount == 0);
	CHECK_THROWS_WITH(BatchTextureAtlas(material, 0), "Cannot slice textures!");
}

TEST_CASE("quads: corners keep their part of the picture") {
	const BatchRectangle quad(0, 0, 2, 4);
	CHECK(quad.bottomLeftX == -1);
	CHECK(quad.topRightY == 2);

	BatchRectangle turned = quad;
	turned.Rotate(90, 0, 0);
	CHECK(turned.bottomLeftX == doctest::Approx(2));
	CHECK(turned.bottomLeftY == doctest::Approx(-1));
	CHECK(turned.topRightX == doctest::Approx(-2));

	BatchRectangle mirrored(2, 0, 2, 2);
	mirrored.ReflectX(0);
	CHECK(mirrored.bottomLeftX == -1);
	CHECK(mirrored.bottomRightX == -3);
	CHECK(mirrored.centerX == -2);

	BatchRectangle carried(2, 0, 1, 1);
	carried.TranslateRotate(1.5707963f, 0, 0);
	CHECK(carried.centerY == doctest::Approx(2));
	CHECK(carried.bottomLeftX == doctest::Approx(-0.5));
	CHECK(carried.bottomLeftY == doctest::Approx(1.5));
}
