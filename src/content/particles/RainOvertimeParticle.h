#pragma once

#include "world/view/OvertimeParticle.h"

namespace tolvaren {

// Rain around the local player. RainWorldEvent moves it along, and prolongs its life.
class RainOvertimeParticle : public OvertimeParticle {
public:
	using OvertimeParticle::OvertimeParticle;

	float particleRotation = -80;          // direction in which the drops fall
	std::uint8_t particleSpriteOffset = 0; // 4 turns the drops into snow

	void OnLoadPhaseOne() override;

private:
	Item EmitItem() const override;
	float GetDepth(const Item &) const override { return -7.5f; }
};

} // namespace tolvaren
