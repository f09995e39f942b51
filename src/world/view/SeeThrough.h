#pragma once

#include "foundation/Types.h"

#include <vector>

namespace tolvaren {

class World;

// Lets a tree or a bush grow thin while a player or a creature stands behind it, so that nobody is lost from sight.
// It follows from where they stand alone, and so changes as smoothly as they walk.
class SeeThrough {
public:
	// Notes who is near the camera. The main thread does this before the tiles are drawn.
	void Gather(const World &world);
	// Of a square picture of that size which stands on that point; 1 while it hides nobody.
	float Opacity(Vector2 foot, float size) const;

private:
	std::vector<Vector2> _figures; // their middles
};

} // namespace tolvaren
