/*
 * Tests how tiles choose their picture and where they stand. Floors and blocks turn a mask of
 * their neighbours into a shape number, and a block derives the shape of its front from that of
 * its top. The object test places a block halfway through, so the checks after it depend on that
 * order.
 */
#include "model/tiles/BlockTile.h"
#include "model/tiles/FloorTile.h"
#include "model/tiles/TileCollider.h"

#include "tests/model/TestCatalogue.h"
#include "tests/model/TestWorld.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

TEST_CASE("tiles: floors and blocks join their neighbours") {
	const Named<BlockTile> block(5, "wall");
	const Named<FloorTile> floor(5, "ground");
	// A corner of the mask counts only if both sides next to it are set.
	for (const auto &[mask, shape] : {std::pair(0, 0), {165, 0}, {2, 23}, {3, 23}, {16, 1}, {66, 15}, {90, 26},
			 {91, 35}, {127, 10}, {251, 18}, {254, 19}}) {
		// Sides are the bits 2, 8, 16 and 64. Mask 90 has all four and gives 26; 91 adds the
		// corner 1 and gives 35. In 3 that corner has only one of its sides, so the shape stays
		// 23, as for 2.
		CHECK(block.GetBitmapOutput(static_cast<std::uint8_t>(mask), 0, 0) == shape);
		CHECK(floor.GetBitmapOutput(static_cast<std::uint8_t>(mask), 0, 0) == shape);
	}
	for (const auto &[top, front] : {std::pair(0, 48), {23, 48}, {1, 49}, {20, 49}, {2, 50}, {46, 50}, {3, 51},
			 {22, 51}, {7, 0}, {13, 0}, {48, 0}, {52, 0}, {64, 0}, {255, 0}})
		CHECK(block.GetBottomBitmapOutput(static_cast<std::uint8_t>(top)) == front);
}

TEST_CASE("tiles: surrounded ones differ, and keep their look") {
	const Named<BlockTile> block(5, "wall");
	const Named<FloorTile> floor(5, "ground");
	TestWorld world;
	std::map<int, int> blocks, floors;
	for (int i = 0; i < 6000; i++) {
		blocks[block.GetBitmapOutput(255, 4, 54)]++; // the cell held another tile before
		floors[floor.GetBitmapOutput(255, 5, 7)]++;  // the same tile, but with a free side before
	}
	CHECK(blocks.size() == 5);
	CHECK(floors.size() == 5);
	// Five shapes share the 6000 draws. A block takes 13 in one of five, 1200 times, but a floor
	// in one of three, 2000 times.
	CHECK(blocks[13] == doctest::Approx(1200).epsilon(0.1));
	CHECK(floors[13] == doctest::Approx(2000).epsilon(0.1));
	CHECK(block.GetBitmapOutput(255, 5, 54) == 54);
}

TEST_CASE("tiles: objects stand where their offset and the ground put them") {
	TestWorld world;
	world.tilemap.tileObjectOffset.At(1, 2) = {192, 64};
	Named<ObjectTile> tree(3, "tree");
	tree.drawSize = 2;
	const auto isAt = [](Vector2 position, float x, float y) { return position == Vector2(x, y); };
	// A block raises the tree's picture and hitbox, but not its collider.
	CHECK(isAt(tree.GetDrawPosition(1, 2), 1.0625f, 2.0625f));
	CHECK(isAt(tree.GetHitboxPosition(1, 2), 1.0625f, 1.5625f));
	CHECK(isAt(tree.GetColliderPosition(1, 2), 1.0625f, 2.0625f));
	world.tilemap.tilemapLayer[WorldTilemap::BLOCK_INDEX].tileID.At(1, 2) = 1;
	// The block lifts picture and hitbox by 0.375: from 2.0625 to 2.4375, and from 1.5625 to
	// 1.9375.
	CHECK(isAt(tree.GetDrawPosition(1, 2), 1.0625f, 2.4375f));
	CHECK(isAt(tree.GetHitboxPosition(1, 2), 1.0625f, 1.9375f));
	CHECK(isAt(tree.GetColliderPosition(1, 2), 1.0625f, 2.0625f));

	// On a block the tree has no collider: the block has one.
	engine::SceneObject proxy("Tile");
	auto &collider = proxy.Add<TileCollider>();
	CHECK(tree.ModifyCollider(0, 0, collider));
	CHECK(proxy.ActiveSelf());
	CHECK_FALSE(tree.ModifyCollider(1, 2, collider));
	CHECK_FALSE(proxy.ActiveSelf());

	CHECK(tree.GetBitmapOutput(0, 3, 9) == 9);
	CHECK(tree.GetBitmapOutput(0, 0, 9) == 0);
	tree.randomTextureId = {1, 4};
	// The upper end of the range is excluded, so 1, 2 and 3 may come out.
	for (int i = 0; i < 100; i++) {
		const int texture = tree.GetBitmapOutput(0, 0, 9);
		CHECK((texture >= 1 && texture < 4));
	}
}
