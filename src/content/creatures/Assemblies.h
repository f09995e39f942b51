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

// Lists of controllers, for the field `ai` in the table of creatures. Messages name a controller by its place in the
// list, so another order needs a new network version.
namespace tolvaren::assembly {

using Assembly = std::function<void(CombatEntity &)>;

// Cell 0 of the picture shows the creature standing, and cells 1 to 4 walking.
inline constexpr Figure biped{.moving = {1, 4}};
// For creatures that hover.
inline constexpr Gait drifting{.isInstantVelocity = false, .playStepSound = false};

// Walks to its target, and hurts only by touch.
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

// Floats through walls, and hunts only players who come near. Its table row needs `passesTiles`, too.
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

// A walking plant that spawns projectiles around itself.
struct SprouterParts {
	Attack touch;
	AttackCycle cycle;
};
Assembly Sprouter(SprouterParts parts);

// Shoots, leaps at its target, or does both.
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

// Throws balls with its staff. With onSummon it is an ice mage, without it a cultist who teleports.
struct MageParts {
	AttackCycle cycle;
	std::string_view ball;
	void (*onSummon)(Entity &) = nullptr;
	std::uint8_t staffFrame = 0;
	Figure figure;
};
Assembly Mage(MageParts parts);

} // namespace tolvaren::assembly
