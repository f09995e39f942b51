#include "content/particles/RainOvertimeParticle.h"

#include "engine/draw/Camera.h"
#include "foundation/Utility.h"
#include "model/Assets.h"
#include "render/PictureAssets.h"
#include "world/World.h"

namespace tolvaren {

namespace {

constexpr float rainSpawnOffset = 7.5f; // how far outside of the view drops may start
constexpr float rainSpread = 10;        // to either side

} // namespace

void RainOvertimeParticle::OnLoadPhaseOne() {
	// The cheapest lighting is enough: a drop falls too quickly to show more.
	texture = &PictureAssets::LoadTextureAtlas(std::string(_picture), Assets::pixelScaleSize, PictureAssets::lowShader);
}

RainOvertimeParticle::Item RainOvertimeParticle::EmitItem() const {
	TolvarenRandom &random = Random();
	const float rotation = particleRotation + random.NextFloat(-rainSpread, rainSpread);
	Item drop = NewItem(Utility::GetDirection(rotation));
	drop.rotation = rotation;
	drop.textureId += particleSpriteOffset;
	if (const engine::Camera *camera = World::Main().camera) {
		const float halfHeight = camera->orthographicSize;
		const float aspect = static_cast<float>(camera->PixelWidth()) / static_cast<float>(camera->PixelHeight());
		const float reach = halfHeight * aspect + rainSpawnOffset;
		drop.position += {random.NextFloat(-reach, reach), halfHeight + random.NextFloat(rainSpawnOffset)};
	}
	return drop;
}

} // namespace tolvaren
