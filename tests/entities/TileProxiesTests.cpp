/*
 * Checks the colliders that stand in for tiles. Solid ones exist near bodies, hitboxes are made
 * when a query asks for them, and the line and circle casts look for blocks along a way. The tests
 * place tiles in a world, step it and then query the physics or the entities.
 */
#include "engine/physics/BoxCollider.h"
#include "entities/WorldEntity.h"
#include "foundation/Layer.h"
#include "model/tiles/TileCollider.h"
#include "player/PlayerCharacter.h"
#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("tile proxies: a block stops a body while it stands, and is solid only where bodies are") {
	Play play;
	const auto isSolid = [] { return engine::Physics::OverlapCircle({66, 64}, 0.1f, Layer::tileLayerMask) != nullptr; };
	play.Place("stone", {66, 64}).Walk({1, 0}).Seconds(2);
	CHECK(play.Player().GetPosition().x == doctest::Approx(65.4).epsilon(0.001));
	CHECK(isSolid());

	// The test case runs anew from its top for each subcase, and the last check holds for both:
	// the collider goes with the block, and also when the block stays but the body leaves.
	SUBCASE("it breaks") {
		// The player is still walking, so it moves on without a new order once the block is gone.
		CHECK(play.Place("air", {66, 64}).Seconds(1).Player().GetPosition().x > 66);
	}
	SUBCASE("the body leaves") {
		play.Teleport({40, 64}).Steps(2);
	}
	CHECK_FALSE(isSolid());
}

TEST_CASE("tile proxies: the border keeps bodies on the map") {
	Play play({.width = 64});
	// Starts in a corner cell and walks outwards for two seconds; the border must hold the player
	// within half a unit.
	for (const auto &[corner, direction] : {std::pair<Vector2, Vector2>{{0, 0}, {-1, -1}}, {{63, 63}, {1, 1}}})
		CHECK(Distance(play.Teleport(corner).Walk(direction).Seconds(2).Player().GetPosition(), corner) < 0.5f);
}

TEST_CASE("tile proxies: hitboxes answer for the layers that are asked for, and last one step") {
	Play play({.floor = "grass"});
	play.Place("stone", {70, 70});
	// Turns the layer number of each hitbox found into one bit, so that the result can be compared
	// with the layer masks. An argument of -1 has all bits set and asks for all layers.
	const auto layersAt = [&](int x, int layerBits) {
		WorldEntity::Colliders found;
		play.GetWorld().Entities().OverlapTileHitboxCircleAll(found, x, 70, layerBits, 1, Vector2(x, 70), 0.05f);
		int layers = 0;
		for (const engine::BoxCollider *box : found)
			layers |= 1 << box->Object().Require<TileHitbox>().tilePosition.layer;
		return layers;
	};
	CHECK(layersAt(70, -1) == (WorldTilemap::FLOOR_INDEX_BITS | WorldTilemap::BLOCK_INDEX_BITS));
	CHECK(layersAt(70, WorldTilemap::BLOCK_INDEX_BITS) == WorldTilemap::BLOCK_INDEX_BITS);
	CHECK(layersAt(71, WorldTilemap::BLOCK_INDEX_BITS) == 0);
	// The queries above left hitboxes behind, and one step removes them.
	play.Steps();
	CHECK_FALSE(engine::Physics::OverlapCircle({70, 70}, 3, Layer::tileHitboxLayerMask));
}

TEST_CASE("tile proxies: every line ends, and meets the block on its way") {
	const struct {
		Vector2 from, to;
		Vector2Int block;
		bool meets;
	} lines[] = {
		{{109, 133.75f}, {132.5f, 124.5f}, {120, 129}, true}, // ends on a corner of four cells
		{{109, 133.75f}, {132.5f, 124.5f}, {120, 133}, false},
		{{10.5f, 10}, {10.5f, 30}, {10, 20}, true}, // along an edge
		{{30, 40}, {10, 40}, {20, 40}, true},
		{{50, 50}, {50, 50}, {51, 50}, false},
		{{-20, 60}, {1e9f, 60}, {100, 60}, true},
	};
	Play play({.width = 192});
	WorldEntity &entities = play.GetWorld().Entities();
	// The block is taken away again after its line, so that a later line cannot meet it by
	// accident.
	for (const auto &line : lines) {
		CAPTURE(line.block.x);
		play.Place("stone", line.block).Steps();
		CHECK(static_cast<bool>(entities.DDATileColliderLinecast(line.from, line.to, 0)) == line.meets);
		play.Place("air", line.block);
	}
	// The block at 81 begins at 80.5, half a unit from the way along 80. A circle of radius 0.4
	// passes it and one of 0.6 touches it.
	play.Place("stone", {20, 81}).Steps();
	CHECK_FALSE(entities.DDATileColliderCircleCast({10, 80}, {30, 80}, 1, 0.4f));
	CHECK(entities.DDATileColliderCircleCast({10, 80}, {30, 80}, 1, 0.6f));
}
