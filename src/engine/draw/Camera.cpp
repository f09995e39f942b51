/*
 * Keeps a list of the existing cameras and converts between the pixels of a camera's target and
 * positions in the world. Constructor and destructor maintain the list, so its order is that of
 * creation, and Main and Active filter it anew at each call. Both conversions scale by the height
 * of the view alone, which makes them inverses of each other.
 */
#include "engine/draw/Camera.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Screen.h"

namespace engine {

namespace {

// Never destroyed, so that it outlives all cameras.
auto &allCameras = *new std::vector<Camera *>;

bool IsActive(const Camera &camera) {
	return !camera.IsDestroyed() && camera.Object().ActiveInHierarchy();
}

} // namespace

Camera::Camera() {
	allCameras.push_back(this);
}

Camera::~Camera() {
	std::erase(allCameras, this);
	Renderer::Forget(*this);
}

Camera *Camera::Main() {
	for (Camera *camera : allCameras)
		if (!camera->target && !camera->onDemand && IsActive(*camera))
			return camera;
	return nullptr;
}

std::vector<Camera *> Camera::Active() {
	std::vector<Camera *> active;
	for (Camera *camera : allCameras)
		if (IsActive(*camera))
			active.push_back(camera);
	return active;
}

int Camera::PixelWidth() const {
	return target ? target->width : Screen::Width();
}

int Camera::PixelHeight() const {
	return target ? target->height : Screen::Height();
}

Vector2 Camera::ScreenToWorld(Vector2 pixel) const {
	const Vector2 middle{PixelWidth() / 2.f, PixelHeight() / 2.f};
	// With a height of 1080 pixels and an orthographicSize of 6.75, one pixel spans 13.5 / 1080 =
	// 0.0125 units.
	return Object().Position().Plane() + (pixel - middle) * (2 * orthographicSize / PixelHeight());
}

Vector2 Camera::WorldToScreen(Vector2 position) const {
	const Vector2 middle{PixelWidth() / 2.f, PixelHeight() / 2.f};
	return middle + (position - Object().Position().Plane()) * (PixelHeight() / (2 * orthographicSize));
}

void Camera::RenderNow() {
	Renderer::Render(*this);
}

} // namespace engine
