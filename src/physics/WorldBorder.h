#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

namespace tolvaren {

// One of the four walls around the map. They stop the bodies that tiles stop.
class WorldBorder : public engine::Component {
public:
	static void SpawnAround(int width, int height);

private:
	static void Spawn(Vector2 center, Vector2 size);
};

} // namespace tolvaren
