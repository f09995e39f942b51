/*
 * Emits items in batches from a pool of fixed size. OnSpawn sizes the pool and emits the first
 * batch at once; Draw emits another when the random delay has run out, until particleEmitTime is
 * used up. Items already out go on moving until they expire or the emitter's own lifetime ends.
 */
#include "world/view/OvertimeParticle.h"

#include "foundation/Ease.h"
#include "foundation/Utility.h"

#include <algorithm>

namespace tolvaren {

namespace {

constexpr float pullPerSecond = 5; // an item's speed, as a multiple of its distance to the emitter

} // namespace

OvertimeParticle::OvertimeParticle(const Values &values)
	: ParticleEmitter(values.picture, values.lifetime, values.look), particleItemLifetime(values.itemLifetime),
	  particleEmitTime(values.emitTime), particleEmitDelay(values.emitDelay), _poolSize(values.poolSize),
	  _emitAmount(values.emitAmount), _pulls(values.pulls) {}

void OvertimeParticle::OnSpawn() {
	_pool.resize(_poolSize);
	EmitParticle();
}

void OvertimeParticle::Draw(SpriteBatch &batch) {
	const float seconds = DeltaTime();
	lifetime -= seconds;
	particleEmitTime -= seconds;
	_runtimeEmitDelay -= seconds;
	if (_runtimeEmitDelay <= 0 && particleEmitTime > 0)
		EmitParticle();
	if (lifetime <= 0)
		Destroy();

	for (Item &item : _pool) {
		item.lifetime -= seconds;
		if (item.lifetime <= 0)
			continue;
		Move(item, seconds);
		if (!item.IsVisible())
			continue;
		// With an item lifetime of 2, an item that stays visible is gone after about one second.
		item.lifetime -= seconds; // visible items age twice as fast; the lifetimes in the tables allow for it
		DrawItem(batch, item);
	}
}

void OvertimeParticle::EmitParticle() {
	for (int left = Random().NextInt(_emitAmount); left > 0; left--) {
		Item &slot = _pool[_currentPoolTarget];
		slot = EmitItem();
		slot.lifetime = particleItemLifetime;
		// The pool is a ring: with a size of 4, slot 3 is followed by slot 0. After a full round
		// new items replace the oldest, even those still alive. Needs a _poolSize above 0.
		_currentPoolTarget = (_currentPoolTarget + 1) % _poolSize;
	}
	_runtimeEmitDelay = Random().NextFloat(particleEmitDelay);
}

OvertimeParticle::Item OvertimeParticle::EmitItem() const {
	return NewItem(Random().NextNormVec2());
}

void OvertimeParticle::Move(Item &item, float seconds) const {
	if (_pulls) {
		item.rotation = Utility::GetAngle(item.position, position);
		item.position = Ease(item.position, position, pullPerSecond, seconds);
	} else {
		Spin(item, seconds);
		item.position += item.velocity * seconds;
		// Speed 1 with brake 4 over 0.5 seconds gives max(1 - 2, 0) = 0. Without the limit the
		// item would turn round and fly backwards.
		item.velocity = item.velocity.Normalized() * std::max(item.velocity.Length() - look.brake * seconds, 0.f);
	}
	Shrink(item, seconds);
}

} // namespace tolvaren
