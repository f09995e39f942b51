/*
 * Surrounds the map with four box colliders, each made from one template and then given its own
 * size.
 */
#include "physics/WorldBorder.h"

#include "engine/physics/BoxCollider.h"
#include "foundation/Layer.h"
#include "foundation/SceneTemplate.h"

namespace tolvaren {

namespace {

const SceneTemplate borderTemplate("WorldBorder", [](engine::SceneObject &root) {
	root.SetLayer(Layer::worldBorderLayer);
	root.Add<WorldBorder>();
	root.Add<engine::BoxCollider>();
});

} // namespace

void WorldBorder::SpawnAround(int width, int height) {
	constexpr float thickness = 5;
	const Vector2 map(static_cast<float>(width), static_cast<float>(height));
	// Tiles are centred on whole numbers, so the map begins at -0.5.
	const float low = -0.5f - thickness / 2;
	// For a width of 100 the right wall is centred on 102 and covers 99.5 to 104.5, just past the
	// last tile at 99. The extra thickness in the lengths makes the walls overlap at the corners.
	const Vector2 high = map + Vector2(1, 1) * (thickness / 2 - 0.5f);
	Spawn({map.x / 2, high.y}, {map.x + thickness, thickness});
	Spawn({low, map.y / 2}, {thickness, map.y + thickness});
	Spawn({map.x / 2, low}, {map.x + thickness, thickness});
	Spawn({high.x, map.y / 2}, {thickness, map.y + thickness});
}

void WorldBorder::Spawn(Vector2 center, Vector2 size) {
	SceneTemplate::Instantiate<engine::BoxCollider>("WorldBorder", {center, 0}).SetSize(size);
}

} // namespace tolvaren
