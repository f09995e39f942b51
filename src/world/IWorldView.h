#pragma once

namespace tolvaren {

class SpriteBatch;

// The HUD, as a world sees it. The rules never ask it anything, and a world runs without one.
class IWorldView {
public:
	// Players, entities and lighting are set up; the components follow.
	virtual void OnWorldSceneInitialize() = 0;
	// In every frame: what it shows among the things of the world, and later all that moves on the screen.
	virtual void DrawMarks(SpriteBatch &batch) = 0;
	virtual void Update() = 0;
	// The last call.
	virtual void Close() = 0;

protected:
	~IWorldView() = default;
};

} // namespace tolvaren
