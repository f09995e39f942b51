/*
 * Fills a batch with the tiles around the camera on a worker while the caller's other work runs.
 * DrawBeside first stores the centre and the figures that objects fade for, then starts the
 * worker, waits for it, and only then updates and renders the meshes. The worker passes over the
 * same window three times: floors, blocks, objects. The batch, the centre, the figures and the
 * error are shared without a lock, so the main thread may touch them only before Run or after
 * Wait.
 */
#include "world/view/TileDrawing.h"

#include "foundation/threads/FixedThreadRunner.h"
#include "model/tiles/BlockContent.h"
#include "model/tiles/FloorContent.h"
#include "model/tiles/ObjectContent.h"
#include "render/BatchTextureAtlas.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/view/CellWindow.h"
#include "world/view/TileHitEffects.h"

#include <utility>

namespace tolvaren {

namespace {

constexpr Color32 tileShadowColor{0, 0, 0, 100};

void DrawTileQuad(
	SpriteBatch &batch, const BatchTextureAtlas *atlas, int textureId, Vector2 center, float depth, Vector2 size) {
	// Tiles may lack a picture or a shadow; a null atlas then draws nothing.
	if (atlas)
		batch.CenterSet(atlas, atlas->CellOrFirst(textureId), center.x, center.y, depth, size.x, size.y);
}

void DrawTileShadow(
	SpriteBatch &batch, const BatchTextureAtlas *atlas, int textureId, Vector2 center, float depth, Vector2 size) {
	batch.SetColor32(tileShadowColor);
	DrawTileQuad(batch, atlas, textureId, center, depth, size);
	// The batch keeps its colour, so the next quad would otherwise be as dark as the shadow.
	batch.ClearColor();
}

std::uint8_t AnimatedTextureId(const World &world, const Tile &tile, int x, int y, int layer) {
	std::uint8_t textureId = world.GetTileTextureIDUnchecked(x, y, layer);
	// The animation starts from the stored texture id and may replace it.
	if (tile.HasAnimation(x, y))
		tile.AnimationModifyDrawSettings(x, y, textureId);
	return textureId;
}

} // namespace

TileDrawing::TileDrawing(World &world) : _world(world) {}

// Defined here because the types behind the unique_ptr members are incomplete in the header.
TileDrawing::~TileDrawing() = default;

void TileDrawing::OnWorldSceneInitialize() {
	// Without a camera there is neither batch nor worker, and DrawBeside just runs restOfFrame.
	if (!_world.camera)
		return;
	_batch = std::make_unique<SpriteBatch>(20, 500, 0, 5, *_world.camera, 0);
	_worker = std::make_unique<FixedThreadRunner>([this] { DrawWorld(); }, engine::ThreadPriority::Normal);
}

void TileDrawing::Close() {
	// Ends the worker while the batch and the world that it reads still exist.
	_worker.reset();
}

void TileDrawing::DrawBeside(const std::function<void()> &restOfFrame) {
	if (!_worker)
		return restOfFrame();
	// The worker reads the centre and the figures, so both must be complete before Run.
	_center = World::GetWorldPositionIndex(_world.cameraPosition.Plane());
	_seeThrough.Gather(_world);
	_worker->Run();
	try {
		restOfFrame();
	} catch (...) {
		// The worker still reads the world and fills the batch, so the exception may leave only
		// once it has finished.
		_worker->Wait();
		throw;
	}
	_worker->Wait();
	// The exchange empties _error, so that one failure is not thrown again in the next frame.
	if (_error)
		std::rethrow_exception(std::exchange(_error, nullptr));
	_batch->UpdateMeshes();
	_batch->Render();
}

// ---- On the worker

void TileDrawing::DrawWorld() {
	// The exception is kept for DrawBeside, which throws it again on the main thread.
	try {
		_batch->Clear();
		const CellWindow window(_world, _center, {renderHalfWidthSize, renderHalfHeightSize});
		window.ForEachCell([this](int x, int y) { DrawFloor(x, y); });
		window.ForEachCell([this](int x, int y) { DrawBlock(x, y); });
		window.ForEachCell([this](int x, int y) { DrawObject(x, y); });
	} catch (const std::exception &) {
		_error = std::current_exception();
	}
}

void TileDrawing::DrawFloor(int x, int y) {
	constexpr int layer = WorldTilemap::FLOOR_INDEX;
	const FloorTile &tile = FloorContent::GetFloorTile(_world.GetTileIDUnchecked(x, y, layer));
	// Id 0 is ground without a floor. It skips the tile's own Draw, has one fixed depth and does
	// not pop when hit.
	const bool isBareGround = tile.id == 0;
	if (!isBareGround && !tile.Draw(x, y, *_batch))
		return;
	const Vector2 center = CenterOf({x, y});
	const float depth = isBareGround ? _world.Tilemap().highestFloorDepth : _world.GetFloorDepth(center.x, center.y);
	// A floor at rest measures 1.01; a fresh pop of 1 makes that 2.01.
	const float size = tileSize + (isBareGround ? 0 : _world.HitEffects().GetPop(x, y, layer).size);
	_batch->ClearColor();
	DrawTileQuad(*_batch, tile.texture, AnimatedTextureId(_world, tile, x, y, layer), center, depth, {size, size});
}

void TileDrawing::DrawBlock(int x, int y) {
	constexpr int layer = WorldTilemap::BLOCK_INDEX;
	const std::uint16_t id = _world.GetTileIDUnchecked(x, y, layer);
	if (id == 0)
		return;
	const BlockTile &tile = BlockContent::GetBlockTile(id);
	if (!tile.Draw(x, y, *_batch))
		return;
	const Vector2 center = CenterOf({x, y});
	const std::uint8_t top = _world.GetTileTextureIDUnchecked(x, y, layer);
	const float depth = _world.Tilemap().blockBottomDepth;
	// Without a shadow beside it, a hill that runs from north to south would be taken for darker ground.
	if (_world.GetTileID(x + 1, y, layer) == 0)
		DrawTileShadow(*_batch, tile.texture, top, center + Vector2{0.1875f, -0.375f}, depth, {1, 1});
	// The picture of the top decides which front is seen below it, and 0 means none. The shadow
	// lies 0.125 lower than the front, so a strip of that height shows beneath it.
	if (const std::uint8_t front = tile.GetBottomBitmapOutput(top)) {
		DrawTileShadow(*_batch, tile.texture, front, center - Vector2{0, 0.5f}, depth, {1, 1});
		DrawTileQuad(*_batch, tile.texture, front, center - Vector2{0, 0.375f}, depth, {1, 1});
	}
	const float size = tileSize + _world.HitEffects().GetPop(x, y, layer).size;
	_batch->ClearColor();
	// The top gets its depth from its row, while the front and the shadows share one depth for all
	// blocks.
	DrawTileQuad(*_batch, tile.texture, top, center, _world.GetDepth(center.y + BlockTile::yDepthOffset), {size, size});
}

void TileDrawing::DrawObject(int x, int y) {
	constexpr int layer = WorldTilemap::OBJECT_INDEX;
	const std::uint16_t id = _world.GetTileIDUnchecked(x, y, layer);
	if (id == 0)
		return;
	const ObjectTile &tile = ObjectContent::GetObjectTile(id);
	if (!tile.Draw(x, y, *_batch))
		return;
	const Vector2 center = tile.GetDrawPosition(x, y);
	// This one point places the shadow, sets the depth and decides who counts as standing behind
	// the object.
	const Vector2 foot{center.x, tile.GetYPositionForDepth(center.y)};
	const float depth = _world.GetDepth(foot.y);
	// The added depth keeps the shadow behind the object's own picture.
	DrawTileShadow(*_batch, tile.shadowTexture, 0, foot, depth + 0.001f, {tile.shadowSizeX, tile.shadowSizeY});

	const TileHitEffects::Pop pop = _world.HitEffects().GetPop(x, y, layer);
	const float height = tile.drawSize + pop.size;
	// Uses the size at rest, so that a hit does not change the fading. The thinnest opacity, 0.38,
	// gives an alpha of 96.
	_batch->SetColor32(255, 255, 255, static_cast<std::uint8_t>(255 * _seeThrough.Opacity(foot, tile.drawSize)));
	// The centre rises by half of the growth, so the lower edge stays in place. With a drawSize of
	// 2 and a fresh pop, the picture is 3 high, 1.5 wide and centred 0.5 higher.
	DrawTileQuad(*_batch, tile.texture, AnimatedTextureId(_world, tile, x, y, layer), center + Vector2{0, pop.size / 2},
		depth, {height - pop.xSubtract, height});
	_batch->ClearColor();
}

} // namespace tolvaren
