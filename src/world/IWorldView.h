#pragma once

namespace tolvaren {

class SpriteBatch;

// The HUD, as a world sees it. The rules never ask it anything, and a world runs without one.
class IWorldView {
public:
	// Called after entities, events and lighting are set up, and before the components are.
	virtual void OnWorldSceneInitialize() = 0;
	// In every frame: first DrawMarks, for what lies in the world (only with a camera), then Update, for the screen.
	virtual void DrawMarks(SpriteBatch &batch) = 0;
	virtual void Update() = 0;
	// The last call, when the world closes.
	virtual void Close() = 0;

protected:
	~IWorldView() = default;
};

} // namespace tolvaren
