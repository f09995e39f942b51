#include "world/view/LightRenderer.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"
#include "foundation/TolvarenDebug.h"
#include "model/device/Settings.h"
#include "model/tiles/BlockContent.h"
#include "model/tiles/FloorContent.h"
#include "model/tiles/ObjectContent.h"
#include "render/BatchTextureAtlas.h"
#include "world/World.h"
#include "world/view/CellWindow.h"
#include "world/view/TileDrawing.h"
#include "world/view/WorldCamera.h"

#include <algorithm>

namespace tolvaren {

namespace {

constexpr float lightOffsetSize = 4; // tiles lit above and below the window
// Half the size of the area whose tiles are collected. It is larger than the view: lights shine in from outside, and
// the camera may move before the light is drawn.
constexpr Vector2Int lightingHalfCheckSize{30, 20};
// How far the camera may move from the middle of that area. Bosses shake it by up to 5 tiles; beyond 6, light from
// torches above or below the view would be missing.
constexpr float farthestMove = 6;
constexpr float blockObstacleScale = 1.2f; // so that no light passes between blocks that touch at a corner

constexpr const char *obstacleGlobal = "_WorldLightObstacleTex";
constexpr const char *lightingGlobal = "_WorldLightingTex";
constexpr const char *ambientGlobal = "_WorldLightAmbient";

} // namespace

LightRenderer::LightRenderer(const World &world, engine::Camera &lightCamera)
	: _world(world), _lightCamera(lightCamera), _obstacleBatch(20, 200, 0, 5, lightCamera, layer),
	  _lightBatch(20, 200, 1, 5, lightCamera, layer),
	  _worker([this] { CollectTiles(); }, engine::ThreadPriority::Lowest) {
	lightCamera.cullingMask = 1u << layer;
	StartWorker();
	_worker.Wait();
}

LightRenderer::~LightRenderer() {
	// So that what is drawn next is fully bright.
	engine::Renderer::SetGlobal(obstacleGlobal, nullptr);
	engine::Renderer::SetGlobal(lightingGlobal, nullptr);
	engine::Renderer::SetGlobal(ambientGlobal, 1.f);
	if (_lightCamera)
		_lightCamera->target = nullptr;
}

bool LightRenderer::CoversView() const {
	return Distance(CenterOf(_center), _world.cameraPosition.Plane()) <= farthestMove;
}

LightRenderer::Sizes LightRenderer::WantedSizes() const {
	const int quality = Settings::GraphicsLightQuality();
	const int resolution = quality == 2 ? 128 : 64;
	const engine::Camera &camera = *_world.camera;
	// The limit of 8:1 suffices for even the flattest window, because the texture also shows lightOffsetSize above and
	// below it.
	const int width = std::clamp(camera.PixelWidth() * resolution / camera.PixelHeight(), 1, 8 * resolution);
	return {{width, resolution}, quality == 0 ? 2 : 3};
}

void LightRenderer::FitTextures() {
	if (IsFitting())
		return;
	_sizes = WantedSizes();
	const auto [width, height] = _sizes.light;
	_lightingTexture = std::make_unique<engine::RenderTexture>(width, height);
	// Finer than the light texture, in place of multisampling.
	_obstacleTexture =
		std::make_unique<engine::RenderTexture>(width * _sizes.obstacleFactor, height * _sizes.obstacleFactor);
}

void LightRenderer::Render(float ambient) {
	if (_error)
		std::rethrow_exception(_error);
	FitTextures();
	PlaceCamera();
	RenderPass(_obstacleBatch, *_obstacleTexture, engine::white, obstacleGlobal);
	RenderPass(_lightBatch, *_lightingTexture, {ambient, ambient, ambient}, lightingGlobal);
	engine::Renderer::SetGlobal(ambientGlobal, ambient);
	StartWorker();
}

void LightRenderer::PlaceCamera() {
	engine::Camera &camera = *_lightCamera;
	camera.target = _lightingTexture.get();
	camera.orthographicSize = _world.camera->orthographicSize + lightOffsetSize;
	const Vector2 center = WorldCamera::SnapToPixels(camera, _world.cameraPosition.Plane());
	camera.Object().SetPosition({center, WorldCamera::depth});

	const float aspect = static_cast<float>(_sizes.light.x) / static_cast<float>(_sizes.light.y);
	engine::Renderer::SetGlobal("_WorldLightPosX", center.x);
	engine::Renderer::SetGlobal("_WorldLightPosY", center.y);
	engine::Renderer::SetGlobal("_WorldLightBoundingX", camera.orthographicSize * aspect);
	engine::Renderer::SetGlobal("_WorldLightBoundingY", camera.orthographicSize);
}

void LightRenderer::RenderPass(
	SpriteBatch &batch, engine::RenderTexture &target, Color background, const char *global) {
	_lightCamera->target = &target;
	_lightCamera->background = background;
	batch.UpdateMeshes();
	batch.Render();
	_lightCamera->RenderNow();
	batch.Clear();
	engine::Renderer::SetGlobal(global, &target);
}

void LightRenderer::StartWorker() {
	_center = World::GetWorldPositionIndex(_world.cameraPosition.Plane());
	_worker.Run();
}

void LightRenderer::AddLight(const TileLight &light, bool castsShadows) {
	const float flag = castsShadows ? 1 : 0;
	_lightBatch.SetUserData(0, flag, flag);
	_lightBatch.SetColor32(light.color);
	_lightBatch.CenterSet(light.texture, light.textureId, light.rectangle, 0);
}

// ---- On the worker, while steps may change the cells

void LightRenderer::CollectTiles() {
	try {
		CellWindow(_world, _center, lightingHalfCheckSize).ForEachCell([this](int x, int y) { CollectCell(x, y); });
	} catch (const std::exception &error) {
		const std::string text = std::string("Error Updating Light : ") + error.what();
		TolvarenDebug::Log(text);
		_error = std::make_exception_ptr(Error(text));
	}
}

void LightRenderer::CollectCell(int x, int y) {
	const auto idOn = [&](int index) { return _world.GetTileIDUnchecked(x, y, index); };
	const auto textureOn = [&](int index) { return _world.GetTileTextureIDUnchecked(x, y, index); };
	const FloorTile &floor = FloorContent::GetFloorTile(idOn(WorldTilemap::FLOOR_INDEX));
	const BlockTile &block = BlockContent::GetBlockTile(idOn(WorldTilemap::BLOCK_INDEX));
	const ObjectTile &object = ObjectContent::GetObjectTile(idOn(WorldTilemap::OBJECT_INDEX));

	const Vector2 center = CenterOf({x, y});
	constexpr float size = TileDrawing::tileSize;
	if (floor.IsStoppingLight(x, y))
		AddObstacle(floor, textureOn(WorldTilemap::FLOOR_INDEX), center, size, floor.lightObstacleColor);
	if (block.IsStoppingLight(x, y))
		AddObstacle(block, textureOn(WorldTilemap::BLOCK_INDEX), center, size * blockObstacleScale, engine::black);
	if (object.IsStoppingLight(x, y))
		AddObstacle(object, textureOn(WorldTilemap::OBJECT_INDEX), object.GetDrawPosition(x, y), object.drawSize,
			object.lightObstacleColor);

	if (floor.IsEmitLight(x, y))
		AddLight(floor.GetEmitLightSettings(x, y));
	if (block.IsEmitLight(x, y))
		AddLight(block.GetEmitLightSettings(x, y));
	if (object.IsEmitLight(x, y))
		AddLight(object.GetEmitLightSettings(x, y), block.id == 0); // on top of a block, nothing stops its light
}

void LightRenderer::AddObstacle(const Tile &tile, int textureId, Vector2 center, float size, Color color) {
	const BatchTextureAtlas *shape = tile.lightObstacleTexture;
	if (!shape)
		return;
	_obstacleBatch.SetColor32(color);
	_obstacleBatch.CenterSet(shape, shape->CellOrFirst(textureId), center.x, center.y, 0, size, size);
}

} // namespace tolvaren
