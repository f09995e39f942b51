/*
 * Places the main camera in each frame. Follow first fits the zoom to the window, because keeping
 * the view inside the map needs the visible half size, and rounding to pixels needs the new
 * orthographicSize.
 */
#include "world/view/WorldCamera.h"

#include "engine/scene/SceneObject.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/view/CameraShake.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

// With a half size of 6.75 and 100 cells, the middle stays between 6.75 and 93.25, each less
// TILE_BORDER_OFFSET.
float KeepViewInside(float middle, float halfSize, int cells) {
	const float lowest = halfSize - World::TILE_BORDER_OFFSET;
	return middle < lowest ? lowest
						   : std::min(middle, static_cast<float>(cells) - halfSize - World::TILE_BORDER_OFFSET);
}

} // namespace

WorldCamera &WorldCamera::Build(engine::SceneObject &root) {
	WorldCamera &camera = root.AddChild("Main Camera").Add<WorldCamera>();
	camera.Object().SetPosition({0, 0, depth});
	camera.orthographicSize = halfHeight;
	camera.cullingMask = 1;
	// Only the main camera is returned; the one for the light is found later by its name.
	root.AddChild(lightCameraName).Add<engine::Camera>().onDemand = true;
	return camera;
}

Vector2 WorldCamera::GetTarget(const World &world, Vector2 halfSize) {
	const PlayerCharacter *player = world.Players().GetLocalPlayer();
	const Vector2 middleOfMap{static_cast<float>(world.Width() / 2), static_cast<float>(world.Height() / 2)};
	// The shake is added before the limits apply, so it cannot push the view over the edge either.
	const Vector2 target = (player ? player->GetInterpolatedPosition() : middleOfMap) + world.Shake().Offset();
	return {KeepViewInside(target.x, halfSize.x, world.Width()), KeepViewInside(target.y, halfSize.y, world.Height())};
}

void WorldCamera::Follow(const World &world) {
	const float aspect = static_cast<float>(PixelWidth()) / static_cast<float>(PixelHeight());
	// At 16:9 the half width is 12, so the full 6.75 stays. At 4:1 the limit gives 19 / 4 = 4.75.
	orthographicSize = std::min(halfHeight, largestHalfWidth / aspect);
	Object().SetPosition({SnapToPixels(*this, GetTarget(world, {orthographicSize * aspect, orthographicSize})), depth});
}

Vector2 WorldCamera::SnapToPixels(const engine::Camera &camera, Vector2 position) {
	// The size of one pixel in the world: 13.5 / 1080 = 0.0125 in a window 1080 pixels high.
	const float pixel = 2 * camera.orthographicSize / static_cast<float>(camera.PixelHeight());
	return Vector2{std::rint(position.x / pixel), std::rint(position.y / pixel)} * pixel;
}

} // namespace tolvaren
