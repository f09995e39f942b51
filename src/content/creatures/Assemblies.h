#pragma once

#include "ai/ItemDrawerControllerEntityAI.h"
#include "ai/LevitatingAttackingCombatControllerAI.h"
#include "ai/MovingCombatDrawerCombatAI.h"
#include "ai/RockGolemCombatControllerAI.h"
#include "ai/TargetedMovingCombatControllerEntityAI.h"

#include <functional>

namespace tolvaren {
class Entity;
}

// The lists of controllers that creatures have, for the `ai` of their rows. Each begins with a hostile targeter and
// a mover. Messages name a controller by its place, so no order here changes without the network version.
namespace tolvaren::assembly {

using Assembly = std::function<void(CombatEntity &)>;

// Most pictures begin with a standing cell and four of walking.
inline constexpr Figure biped{.moving = {1, 4}};
// Of those that hover.
inline constexpr Gait drifting{.isInstantVelocity = false, .playStepSound = false};

// It hurts by its touch alone.
struct WalkerParts {
	Attack touch;
	Gait gait = {};
	Figure figure = biped;
};
Assembly Walker(WalkerParts parts);

// A walker that also rolls.
struct RollerParts {
	Attack touch;
	Roll roll;
};
Assembly Roller(RollerParts parts);

// It floats through walls, and notices only players who come near.
struct GhostParts {
	Attack touch;
	float sight = 0;
};
Assembly Ghost(GhostParts parts);

// A walker that also strikes the ground around itself.
struct BlasterParts {
	Attack touch;
	Gait gait = {};
	AttackCycle cycle;
};
Assembly Blaster(BlasterParts parts);

// A walking plant that scatters what it grows.
struct SprouterParts {
	Attack touch;
	AttackCycle cycle;
};
Assembly Sprouter(SprouterParts parts);

// It shoots from afar, or with a leap from very near; only few hurt by touch.
struct RangerParts {
	std::optional<Attack> touch = {};
	Gait gait = {};
	AttackCycle cycle;
	Shooting shooting = {};
	std::optional<Leap> leap = {};
	std::optional<HeldWeapon> weapon = {};
	Figure figure = biped;
};
Assembly Ranger(RangerParts parts);

// It throws balls with its staff. One that summons is an ice mage, the other a cultist.
struct MageParts {
	AttackCycle cycle;
	std::string_view ball;
	void (*onSummon)(Entity &) = nullptr;
	std::uint8_t staffFrame = 0;
	Figure figure;
};
Assembly Mage(MageParts parts);

} // namespace tolvaren::assembly
