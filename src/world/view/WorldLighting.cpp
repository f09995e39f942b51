#include "world/view/WorldLighting.h"

#include "engine/scene/Scenes.h"
#include "engine/system/Screen.h"
#include "model/device/Settings.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/LightRenderer.h"
#include "world/view/WorldCamera.h"

#include <cmath>

namespace tolvaren {

namespace {

// From 0 at midnight to 1 at noon.
float GetAmbient(double hour) {
	return (static_cast<float>(std::cos((hour * 15 + 180) * 0.017453292)) + 1) * 0.5f;
}

} // namespace

WorldLighting::WorldLighting(World &world) : _world(world) {}

WorldLighting::~WorldLighting() = default;

bool WorldLighting::IsIdle() const {
	return !_renderer || _renderer->IsIdle();
}

void WorldLighting::EmitDynamicLight(const std::string &key, const BatchRectangle &rect,
	const BatchTextureAtlas *lightSprite, int textureId, Color color, float timeDelay) {
	_dynamicLights.Add(key, {{lightSprite, static_cast<std::uint8_t>(textureId), color, rect}, timeDelay});
}

void WorldLighting::OnWorldSceneInitialize() {
	if (_world.camera)
		_lightCamera = engine::Scenes::Require(WorldCamera::lightCameraName).Require<engine::Camera>();
}

void WorldLighting::Close() {
	_lightCamera = nullptr;
	_renderer.reset();
}

void WorldLighting::Update() {
	if (!_world.isPaused)
		AgeDynamicLights();
	_runtimeRenderDelay -= _world.Time().internalDeltaTime;
	// A minimised window draws nothing. Its light stays due, and the worker idle, so that the first picture has light.
	if (!_lightCamera || engine::Screen::IsMinimised())
		return;
	// Made this late because only the first frame places the camera. Made anew after a jump of the camera, such as a
	// respawn, so that the first picture there has its light.
	if (!_renderer || !_renderer->CoversView())
		_renderer = std::make_unique<LightRenderer>(_world, *_lightCamera);

	// Frame times vary a little: without this, light that is due in every frame would often be a frame late.
	constexpr float grace = 0.001f;
	// A new window size or quality shows at once, also in a pause.
	if ((_runtimeRenderDelay < grace || !_renderer->IsFitting()) && IsIdle())
		Render();
}

void WorldLighting::AgeDynamicLights() {
	for (auto &[key, dynamic] : _dynamicLights)
		if (dynamic.timeLeft > 0)
			dynamic.timeLeft -= _world.Time().effectDeltaTime;
		else
			_dynamicLights.Remove(key);
}

void WorldLighting::Render() {
	for (const auto &[key, dynamic] : _dynamicLights)
		_renderer->AddLight(dynamic.light);
	_renderer->Render(GetAmbient(_world.Time().Hour()));
	_runtimeRenderDelay = 1.f / static_cast<float>(Settings::GraphicsLightUpdateRate());
}

} // namespace tolvaren
