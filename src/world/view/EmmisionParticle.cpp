/*
 * Creates a random number of items at once, then moves, shrinks and draws them each frame until
 * the emitter's lifetime runs out. OnSpawn fills the list that Draw works on. It alone reads
 * emmisionStartVelocity, which must therefore be set before.
 */
#include "world/view/EmmisionParticle.h"

#include "foundation/Utility.h"

namespace tolvaren {

namespace {

constexpr float burstLifetime = 6; // by then all items have shrunk away

} // namespace

EmmisionParticle::EmmisionParticle(const Values &values)
	: ParticleEmitter(values.picture, burstLifetime, values.look), _count(values.count),
	  _facesVelocity(values.facesVelocity), _isRing(values.isRing) {}

void EmmisionParticle::OnSpawn() {
	const int count = Random().NextInt(_count);
	_items.reserve(count);
	for (int i = 0; i < count; i++) {
		// Four items get 0, 90, 180 and 270 degrees. A count of 0 skips the loop, and with it the
		// division.
		const float ringAngle = 360.f * static_cast<float>(i) / static_cast<float>(count);
		_items.push_back(NewItem(_isRing ? Utility::GetDirection(ringAngle) : Random().NextNormVec2()));
		_items.back().velocity += emmisionStartVelocity;
	}
}

void EmmisionParticle::Draw(SpriteBatch &batch) {
	const float seconds = DeltaTime();
	lifetime -= seconds;
	if (lifetime <= 0)
		Destroy();
	for (Item &item : _items) {
		Move(item, seconds);
		if (item.IsVisible())
			DrawItem(batch, item);
	}
}

void EmmisionParticle::Move(Item &item, float seconds) const {
	Spin(item, seconds);
	item.position += item.velocity * seconds;
	item.velocity -= item.velocity.Normalized() * (look.brake * seconds);
	Shrink(item, seconds);
	// Comes after Spin and the braking, so that the new direction of flight decides the rotation.
	if (_facesVelocity)
		item.rotation = Utility::GetAngle(item.velocity);
}

} // namespace tolvaren
