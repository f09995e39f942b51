#pragma once

#include "foundation/Types.h"

#include <memory>

namespace tolvaren {

class SpriteBatch;
class World;

// Shows developers a path or a hitbox: shapes stay until the next Clear.
class WorldDebug {
public:
	static inline bool enableDebug = true;

	explicit WorldDebug(World &world);
	~WorldDebug();

	void DrawCircle(Color32 color, Vector2 position, float radius);
	void DrawRect(Color32 color, Vector2 position, Vector2 size);

	// ---- For the world

	void OnWorldSceneInitialize();
	void Clear();  // at the start of a step, after the callbacks of ThreadRequests
	void Update(); // in every frame

private:
	void Draw(const char *picture, Color32 color, Vector2 position, Vector2 size);

	World &_world;
	std::unique_ptr<SpriteBatch> _debugBatch; // none without a camera
};

} // namespace tolvaren
