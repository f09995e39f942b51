#pragma once

#include "engine/base/Handle.h"
#include "foundation/Vector2Int.h"
#include "foundation/threads/FixedThreadRunner.h"
#include "render/SpriteBatch.h"

#include <exception>
#include <memory>

namespace engine {
class RenderTexture;
}

namespace tolvaren {

class Tile;
class World;
struct TileLight;

// Draws the light around the camera into a small texture, which all lit shaders read. First it draws what stops light,
// into a texture of its own, then the ambient and the lights, most of them weakened by what stands in their way.
//
// A worker collects the tiles for the next picture while the last one is shown. Both batches are the worker's while
// it runs, and the main thread's otherwise.
class LightRenderer {
public:
	static constexpr int layer = 17;

	LightRenderer(const World &world, engine::Camera &lightCamera);
	~LightRenderer();

	bool IsIdle() const { return !_worker.IsRunning(); }
	// Whether the textures suit the window and the quality setting.
	bool IsFitting() const { return _lightingTexture && _sizes == WantedSizes(); }
	// Whether the worker has looked at all tiles that light the view. False after a jump of the camera.
	bool CoversView() const;

	// Call these two only while IsIdle. The worker adds the lights of tiles.
	void AddLight(const TileLight &light, bool castsShadows = true);
	// Rethrows an exception of the worker.
	void Render(float ambient);

private:
	struct Sizes {
		Vector2Int light;       // in texels
		int obstacleFactor = 0; // the obstacle texture is that many times finer

		bool operator==(const Sizes &) const = default;
	};

	Sizes WantedSizes() const;
	void FitTextures();
	void PlaceCamera();
	void RenderPass(SpriteBatch &batch, engine::RenderTexture &target, Color background, const char *global);
	void StartWorker();

	void CollectTiles();
	void CollectCell(int x, int y);
	void AddObstacle(const Tile &tile, int textureId, Vector2 center, float size, Color color);

	const World &_world;
	engine::Handle<engine::Camera> _lightCamera;
	Sizes _sizes;
	std::unique_ptr<engine::RenderTexture> _obstacleTexture;
	std::unique_ptr<engine::RenderTexture> _lightingTexture;

	Vector2Int _center; // of the cells that the worker looks at
	SpriteBatch _obstacleBatch;
	SpriteBatch _lightBatch;
	std::exception_ptr _error;
	FixedThreadRunner _worker; // last, so that it stops first
};

} // namespace tolvaren
