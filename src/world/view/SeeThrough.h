#pragma once

#include "foundation/Types.h"

#include <vector>

namespace tolvaren {

class World;

// Lets an object, such as a tree, fade while a player or a creature stands behind it. The opacity depends only on where
// they stand, so it changes as smoothly as they walk.
class SeeThrough {
public:
	// Remembers who is near the camera. Call it before the worker draws the tiles.
	void Gather(const World &world);
	// For a square picture with sides of `size` that stands on the point `foot`.
	float Opacity(Vector2 foot, float size) const;

private:
	std::vector<Vector2> _figures; // their centres
};

} // namespace tolvaren
