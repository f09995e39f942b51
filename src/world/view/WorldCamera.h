#pragma once

#include "engine/draw/Camera.h"
#include "foundation/Types.h"

namespace tolvaren {

class World;

// Follows the local player, shakes (see CameraShake.h), and never looks over the edge of the map.
class WorldCamera : public engine::Camera {
public:
	// From the middle of the window to its top. A very wide window shows less, so that it does not look beyond the
	// tiles that are drawn.
	static constexpr float halfHeight = 6.75f;
	static constexpr float largestHalfWidth = 19;
	static constexpr float depth = -10;
	static constexpr const char *lightCameraName = "go_light_camera";

	// Also adds the camera that draws the light.
	static WorldCamera &Build(engine::SceneObject &root);

	// Where the camera belongs in this frame, if it sees halfSize to each side.
	static Vector2 GetTarget(const World &world, Vector2 halfSize);
	// Rounds to whole pixels, so that edges do not crawl while the camera moves.
	static Vector2 SnapToPixels(const engine::Camera &camera, Vector2 position);

	// Call this in every frame, before World::Update.
	void Follow(const World &world);
};

} // namespace tolvaren
