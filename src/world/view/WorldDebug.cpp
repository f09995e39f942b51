/*
 * Collects coloured shapes in a batch of its own and renders that batch again in every frame, so a
 * shape drawn once stays visible until Clear. Without a camera there is no batch, and all calls do
 * nothing.
 */
#include "world/view/WorldDebug.h"

#include "render/PictureAssets.h"
#include "render/SpriteBatch.h"
#include "world/World.h"

namespace tolvaren {

WorldDebug::WorldDebug(World &world) : _world(world) {}

WorldDebug::~WorldDebug() = default;

void WorldDebug::OnWorldSceneInitialize() {
	if (!_world.camera)
		return;
	_debugBatch = std::make_unique<SpriteBatch>(5, 100, 0, 5, *_world.camera, 0);
	_debugBatch->order = 2;
}

void WorldDebug::DrawCircle(Color32 color, Vector2 position, float radius) {
	// The picture is stretched to the diameter, so a radius of 0.5 covers one unit.
	Draw("s_white_circle_debug", color, position, {2 * radius, 2 * radius});
}

void WorldDebug::DrawRect(Color32 color, Vector2 position, Vector2 size) {
	Draw("s_white_square_debug", color, position, size);
}

void WorldDebug::Draw(const char *picture, Color32 color, Vector2 position, Vector2 size) {
	if (!_debugBatch || !enableDebug)
		return;
	constexpr float depth = -8;
	const BatchTextureAtlas &atlas = PictureAssets::LoadTextureAtlas(picture, 512, PictureAssets::unlitShader);
	_debugBatch->SetColor32(color);
	_debugBatch->CenterSet(&atlas, 0, position.x, position.y, depth, size.x, size.y);
}

void WorldDebug::Clear() {
	// Does not ask for enableDebug, so shapes from before it was switched off do not return when
	// it is on again.
	if (_debugBatch)
		_debugBatch->Clear();
}

void WorldDebug::Update() {
	if (!_debugBatch || !enableDebug)
		return;
	_debugBatch->UpdateMeshes();
	_debugBatch->Render();
}

} // namespace tolvaren
