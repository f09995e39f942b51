#pragma once

#include "foundation/Vector2Int.h"
#include "world/view/SeeThrough.h"

#include <exception>
#include <functional>
#include <memory>

namespace tolvaren {

class FixedThreadRunner;
class SpriteBatch;
class World;

// Draws the floors, blocks and objects around the camera. That is most of a frame's quads, so a worker does it while
// the main thread draws everything else.
class TileDrawing {
public:
	// Half the size of the CellWindow that is drawn.
	static constexpr int renderHalfWidthSize = 20;
	static constexpr int renderHalfHeightSize = 10;
	// The size of floors, except water, and of the tops of blocks. They overlap a little.
	static constexpr float tileSize = 1.01f;

	explicit TileDrawing(World &world);
	~TileDrawing();

	void OnWorldSceneInitialize();
	// Draws the tiles while restOfFrame runs, which may change neither tiles nor what else decides their pictures, such
	// as hit effects, traps and villages. Afterwards the worker is idle, even if restOfFrame throws. Rethrows an
	// exception of the worker.
	void DrawBeside(const std::function<void()> &restOfFrame);
	void Close();

private:
	void DrawWorld();
	void DrawFloor(int x, int y);
	void DrawBlock(int x, int y);
	void DrawObject(int x, int y);

	World &_world;
	Vector2Int _center;
	SeeThrough _seeThrough;
	std::exception_ptr _error;
	std::unique_ptr<SpriteBatch> _batch;
	std::unique_ptr<FixedThreadRunner> _worker; // last, so that it stops first
};

} // namespace tolvaren
