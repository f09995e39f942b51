#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

namespace tolvaren {

// One of the four slabs around the map that keep all bodies inside. They end with the scene.
class WorldBorder : public engine::Component {
public:
	// The sides of the map are counted in tiles.
	static void SpawnAround(int width, int height);

private:
	static void Spawn(Vector2 center, Vector2 size);
};

} // namespace tolvaren
