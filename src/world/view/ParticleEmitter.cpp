/*
 * Provides the steps that emitters share: a subclass makes an item, turns and shrinks it in each
 * frame, and then puts it into the sprite batch. An item takes its random values from the ranges
 * in look once, at its start, and from then on carries its own state. The picture must be loaded
 * before anything is drawn, because DrawItem passes on the texture pointer that is set there.
 */
#include "world/view/ParticleEmitter.h"

#include "model/Assets.h"
#include "render/BatchRectangle.h"
#include "render/PictureAssets.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldTime.h"

#include <cmath>

namespace tolvaren {

void ParticleEmitter::OnLoadPhaseOne() {
	texture = &PictureAssets::LoadTextureAtlas(
		Assets::particleAssetResourceDirectory + std::string(_picture), Assets::pixelScaleSize);
}

TolvarenRandom &ParticleEmitter::Random() {
	return World::Main().UnsyncedRandom();
}

float ParticleEmitter::DeltaTime() {
	return World::MainTime().effectDeltaTime;
}

ParticleEmitter::Item ParticleEmitter::NewItem(Vector2 direction) const {
	TolvarenRandom &random = Random();
	// Picks this item's own limit first, then width and height separately below it, so sizes vary
	// and items are not quite square. With a size of 1 and a limit of 0.4, both sides lie between
	// 1 and 1.4.
	const float mostAdded = random.NextFloat(look.randomSize);
	const Color low = look.colors.min, high = look.colors.max;
	return {
		.textureId = random.NextByte(look.cells),
		.color = Color{random.NextFloat(low.r, high.r), random.NextFloat(low.g, high.g),
			random.NextFloat(low.b, high.b), random.NextFloat(low.a, high.a)},
		.position = position + direction * random.NextFloat(look.distance),
		.velocity = direction * random.NextFloat(look.speed),
		.size = {look.size + random.NextFloat(mostAdded), look.size + random.NextFloat(mostAdded)},
		.spin = random.NextFloat(look.spin),
		.shrinkDelay = random.NextFloat(look.shrinkDelay),
	};
}

void ParticleEmitter::Spin(Item &item, float seconds) const {
	if (item.spin == 0)
		return;
	item.rotation += item.spin * seconds;
	// The brake works against the present direction: a spin of -90 with a brake of 30 is -87 after
	// 0.1 seconds.
	item.spin -= std::copysign(look.spinBrake * seconds, item.spin);
	if (std::abs(item.spin) < look.spinThreshold)
		item.spin = 0;
}

void ParticleEmitter::Shrink(Item &item, float seconds) const {
	if (item.shrinkDelay > 0) {
		item.shrinkDelay -= seconds;
		return;
	}
	item.size -= Vector2{look.shrinkSpeed, look.shrinkSpeed} * seconds;
	// Both sides become zero together, because IsVisible compares the whole size with zero and
	// would still accept an item with one side left.
	if (item.size.x <= 0 || item.size.y <= 0)
		item.size = {};
}

void ParticleEmitter::DrawItem(SpriteBatch &batch, const Item &item) const {
	BatchRectangle rectangle(item.position.x, item.position.y, item.size.x, item.size.y);
	rectangle.Rotate(item.rotation, item.position.x, item.position.y);
	batch.SetColor32(item.color);
	batch.CenterSet(texture, item.textureId, rectangle, GetDepth(item));
}

float ParticleEmitter::GetDepth(const Item &item) const {
	return World::Main().GetDepth(item.position.y - item.size.y * 0.5f);
}

} // namespace tolvaren
