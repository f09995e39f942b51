/*
 * Checks what the tile layers become on the screen, mostly by the submitted quads and, for the
 * seams, by rendered pixels. The tests place tiles or write ids straight into a layer, run a step
 * and compare number, place, size, depth and opacity. DrawnQuads shows the last frame, so a step
 * has to come between a change and a look at it.
 */
#include "tests/world/view/Watching.h"

#include "model/Assets.h"
#include "model/tiles/TileContent.h"
#include "render/BatchTextureAtlas.h"
#include "world/view/TileDrawing.h"
#include "world/view/TileHitEffects.h"
#include "world/view/WorldDebug.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("tile drawing: forty by twenty floors around the camera, and none outside of the map") {
	Play play(Watched());
	CHECK(DrawnQuads("s_dirt_floor").size() == 40 * 20);
	play.Teleport({0, 0}).Steps(2); // the camera stops at (11.5, 6.25)
	const Vector2Int cell = play.GetWorld().GetMainCameraIndexPosition();
	// From the camera's cell the drawing takes 20 columns to the left and 19 to the right. Cut off
	// at 0 that leaves cell.x + 20 columns, and with cell.y = 6 the rows 0 to 15. The test asks
	// for cell.x because 11.5 lies between two cells.
	CHECK(DrawnQuads("s_dirt_floor").size() == (cell.x + 20) * 16);
}

TEST_CASE("tile drawing: a block has a front only where none stands below it, and shadows on its free sides") {
	Play play(Watched());
	play.Place("stone", {66, 65}).Place("stone", {66, 64}).Steps();
	const std::vector<DrawnQuad> quads = DrawnQuads("s_stone_block");
	REQUIRE(quads.size() == 6);
	// The lower block comes first with the shadows 0 and 1, its front and its top, then the upper
	// one with a shadow and its top, but no front.
	const DrawnQuad &front = quads[2], &lower = quads[3], &upper = quads[5];
	for (const int shadow : {0, 1, 4})
		CHECK(quads[shadow].color == Color32{0, 0, 0, 100});
	CHECK(front.center == Vector2{66, 63.625f});
	CHECK(front.color == Color32{255, 255, 255, 255});
	// A smaller depth is nearer to the camera, so the lower block covers the upper one, and the
	// front lies behind both.
	CHECK(lower.depth < upper.depth);
	CHECK(upper.depth < front.depth);
}

TEST_CASE("tile drawing: a tree grows thin while a player or a creature is behind it") {
	Play play(Watched());
	play.Place("forest_tree", {70, 64}).Steps();
	const DrawnQuad tree = DrawnQuads("s_forest_tree_object").at(0);
	const auto opacityWith = [&](Vector2 fromTree) {
		play.Teleport(tree.center + fromTree).Steps(2);
		return DrawnQuads("s_forest_tree_object").at(0).color.a;
	};
	CHECK(opacityWith({0, 0.4f}) < 128);
	CHECK(opacityWith({0, -0.48f}) < 128); // just behind the trunk
	for (const Vector2 inSight : {Vector2{0, -1.5f}, {0, 2}, {-2, 0.4f}, {6, 0.4f}})
		CHECK(opacityWith(inSight) == 255);
	// The player goes back to where he left the tree at 255, so it is the zombie that thins it.
	play.Spawn("elf_zombie", tree.center + Vector2{0, 0.4f});
	CHECK(opacityWith({6, 0.4f}) < 128);
}

TEST_CASE("tile drawing: every tile is drawn whatever its texture id, which may come from a damaged file") {
	Play play(Watched());
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++) {
		WorldTilemap::WorldTilemapData &cells = play.GetWorld().Tilemap().Layer(layer);
		const auto fill = [&cells](std::uint16_t tile) {
			for (int textureId = 0; textureId < 256; textureId++) {
				// The ids fill a square of 16 by 16 from (56, 56), inside the drawn area: 37 goes
				// to (61, 58). Writing straight into the layer keeps the world from working out
				// the texture ids from the neighbours.
				cells.tileID.At(56 + textureId % 16, 56 + textureId / 16) = tile;
				cells.tileTextureID.At(56 + textureId % 16, 56 + textureId / 16) = static_cast<std::uint8_t>(textureId);
			}
		};
		for (const auto &content : Assets::GetTileContent(layer).GetContentEnumerator()) {
			const auto &tile = static_cast<const Tile &>(*content);
			if (!tile.texture || tile.idName == "atomic_dense_air")
				continue; // never seen
			CAPTURE(tile.idName);
			fill(tile.id);
			play.Steps();
			CHECK(DrawnQuads(tile.texture->material.mainTexture->path).size() >= 256);
		}
		fill(0);
	}
}

TEST_CASE("tile drawing: what goes wrong on either thread comes out, and the worker is free again") {
	Play play(Watched());
	TileDrawing &drawing = play.GetWorld().Drawing();
	CHECK_THROWS_WITH(drawing.DrawBeside([] { throw Error("broken"); }), "broken");
	auto &cell = play.GetWorld().Tilemap().Layer(WorldTilemap::OBJECT_INDEX).tileID.At(64, 64);
	cell = 9999;
	// The work handed over here does nothing, so the fault comes from drawing the unknown tile.
	CHECK_THROWS(drawing.DrawBeside([] {}));
	cell = 0;
	CHECK_NOTHROW(drawing.DrawBeside([] {}));
}

TEST_CASE("tile drawing: an object that is hit pops up and settles, also for guests") {
	Play play(Watched({.mode = hosting}));
	play.Place("wooden_torch", {66, 64}).Steps();
	const DrawnQuad calm = DrawnQuads("s_wooden_torch_object").at(0);
	const auto checkPop = [&calm] {
		const DrawnQuad hit = DrawnQuads("s_wooden_torch_object").at(0);
		// Taller by 1 with the centre up by 0.5: the foot stays where it is.
		CHECK(hit.size == calm.size + Vector2{-0.5f, 1});
		CHECK(hit.center == calm.center + Vector2{0, 0.5f});
	};
	play.GetWorld().HitEffects().PlayTileHitEffect(66, 64, WorldTilemap::OBJECT_INDEX);
	play.GetWorld().HitEffects().PlayTileHitEffect(60, 60, WorldTilemap::FLOOR_INDEX);
	play.Steps();
	checkPop();
	// The hit on the floor is not sent.
	CHECK(play.FirstGuest().Received(ClientActions::TileHitEffect).size() == 1);

	play.ReplayAsGuest();
	CHECK(play.GetWorld().HitEffects().GetPop(66, 64, WorldTilemap::OBJECT_INDEX).size > 0);
	play.Steps(5);
	CHECK(play.GetWorld().HitEffects().GetPop(66, 64, WorldTilemap::OBJECT_INDEX).size == 0);
}

TEST_CASE("tile drawing: no seam shows in a field of snow, whatever the window and the place") {
	Play play({.floor = "snow", .offscreen = true});
	play.SetHour(12);
	for (const Vector2Int window : {Vector2Int{384, 216}, {401, 227}, {300, 300}, {700, 130}, {432, 324}})
		for (int walked = 0; walked < 6; walked++) {
			CAPTURE(window.x);
			CAPTURE(walked);
			engine::Screen::SetSize(window.x, window.y);
			play.Teleport({64 + walked * 0.25f, 64 + walked * 0.17f}).Steps(2);
			// Dark pixels are faults: a gap between tiles, or the edge of a neighbouring cell of the texture.
			const Painted frame;
			const Vector2 player = play.GetWorld().cameraPosition.Plane();
			int dirty = 0;
			for (int y = 0; y < frame.height; y++)
				for (int x = 0; x < frame.width; x++) {
					const Color32 pixel = frame.pixels[y * frame.width + x];
					const Vector2 place = play.GetWorld().camera->ScreenToWorld(Vector2(x, y));
					// The player's own picture may be dark, so the 1.5 cells around him do not
					// count.
					dirty += pixel.r < 150 && Distance(place, player) > 1.5f;
				}
			CHECK(dirty == 0);
		}
}

TEST_CASE("debug overlay: shapes stay until the next step that is not paused") {
	Play play(Watched());
	play.GetWorld().Debug().DrawCircle({255, 0, 0, 255}, {60, 62}, 0.5f);
	play.GetWorld().Debug().DrawRect({0, 255, 0, 255}, {61, 62}, {2, 3});
	play.GetWorld().isPaused = true;
	play.Steps(3);
	// A radius of 0.5 gives a width of 1.
	CHECK(DrawnQuads("circle_debug").at(0).size == Vector2{1, 1});
	CHECK(DrawnQuads("square_debug").at(0).size == Vector2{2, 3});
	play.GetWorld().isPaused = false;
	play.Steps();
	CHECK(DrawnQuads("_debug").empty());
}
