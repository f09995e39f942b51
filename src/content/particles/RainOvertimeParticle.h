#pragma once

#include "world/view/OvertimeParticle.h"

namespace tolvaren {

// "rain_overtime": drops that start above the window, all across it, and fall in front of everything. The weather
// keeps it at the local player and alive.
class RainOvertimeParticle : public OvertimeParticle {
public:
	using OvertimeParticle::OvertimeParticle;

	float particleRotation = -80;          // in which they fall, in degrees
	std::uint8_t particleSpriteOffset = 0; // 4 turns them into snow

	void OnLoadPhaseOne() override;

private:
	Item EmitItem() const override;
	float GetDepth(const Item &) const override { return -7.5f; }
};

} // namespace tolvaren
