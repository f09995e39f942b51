#pragma once

#include "engine/base/Handle.h"
#include "foundation/Types.h"
#include "foundation/containers/UnsafeDictionary.h"
#include "model/tiles/Tile.h"

#include <memory>
#include <string>

namespace engine {
class Camera;
}

namespace tolvaren {

class LightRenderer;
class World;

// Draws the light of the sky, of tiles and of things that move. Draws nothing without a camera.
class WorldLighting {
public:
	explicit WorldLighting(World &world);
	~WorldLighting();

	// Adds a light that shines for timeDelay, in place of the one under the same key. Whoever carries a light calls
	// this in every frame, with the length of the frame.
	void EmitDynamicLight(const std::string &key, const BatchRectangle &rect, const BatchTextureAtlas *lightSprite,
		int textureId, Color color, float timeDelay);
	// False while the worker collects the tiles for a picture of the light.
	bool IsIdle() const;

	// ---- For the world

	void OnWorldSceneInitialize();
	// Called in every frame, after all calls of EmitDynamicLight. Rethrows an exception of the worker.
	void Update();
	// Called while World::Main still returns this world, because the worker calls it.
	void Close();

private:
	struct DynamicLight {
		TileLight light;
		float timeLeft = 0;
	};

	void AgeDynamicLights();
	void Render();

	World &_world;
	UnsafeDictionary<std::string, DynamicLight> _dynamicLights;
	engine::Handle<engine::Camera> _lightCamera;
	std::unique_ptr<LightRenderer> _renderer;
	float _runtimeRenderDelay = 0;
};

} // namespace tolvaren
