#pragma once

#include "world/view/ParticleEmitter.h"

#include <vector>

namespace tolvaren {

// A burst: debris, blood, a gust of wind. All its items come at the start, fly apart and shrink away.
class EmmisionParticle : public ParticleEmitter {
public:
	struct Values {
		std::string_view picture;
		MinMax<std::int32_t> count; // the maximum is exclusive
		ParticleLook look;
		bool facesVelocity = false;
		bool isRing = false; // items fly off evenly in all directions
	};

	explicit EmmisionParticle(const Values &values);

	Vector2 emmisionStartVelocity; // added to the velocity of every item

	void OnSpawn() override;
	void Draw(SpriteBatch &batch) override;

private:
	void Move(Item &item, float seconds) const;

	const MinMax<std::int32_t> _count;
	const bool _facesVelocity;
	const bool _isRing;
	std::vector<Item> _items;
};

} // namespace tolvaren
