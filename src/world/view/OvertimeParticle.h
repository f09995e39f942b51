#pragma once

#include "world/view/ParticleEmitter.h"

#include <vector>

namespace tolvaren {

// A stream: it emits a few items at its start, and again and again for a while. Beyond poolSize items, a new one
// replaces the oldest.
class OvertimeParticle : public ParticleEmitter {
public:
	struct Values {
		std::string_view picture;
		float lifetime;
		float itemLifetime;
		float emitTime;
		int poolSize;
		MinMax<float> emitDelay;
		MinMax<std::int32_t> emitAmount; // the maximum is exclusive
		ParticleLook look;
		bool pulls = false; // items close in on the emitter
	};

	explicit OvertimeParticle(const Values &values);

	float particleItemLifetime; // visible items age twice as fast
	float particleEmitTime;     // seconds left in which it emits items
	MinMax<float> particleEmitDelay;

	void OnSpawn() override;
	void Draw(SpriteBatch &batch) override;

protected:
	virtual Item EmitItem() const;

private:
	void EmitParticle();
	void Move(Item &item, float seconds) const;

	const int _poolSize;
	const MinMax<std::int32_t> _emitAmount;
	const bool _pulls;
	std::vector<Item> _pool;
	int _currentPoolTarget = 0;
	float _runtimeEmitDelay = 0;
};

} // namespace tolvaren
