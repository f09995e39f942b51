#pragma once

#include "entities/combat/ProjectileEntity.h"

// Values that the projectiles of items, creatures and bosses share.
namespace tolvaren::projectile {

// Sizes for a ProjectileBody or a ProjectileCast.
inline constexpr Vector2 dart{0.75f, 0.25f};
inline constexpr Vector2 lump{0.45f, 0.45f};

// Particles for the end of a projectile, and a colour for them.
inline constexpr std::string_view splinters = "destroy_arrow_emmision";
inline constexpr std::string_view drops = "destroyed_projectile_emmision";
inline constexpr Color32 stoneGrey{180, 180, 180, 255};

inline constexpr ProjectileLight ember{{153, 102, 102, 255}, {8, 8}};
inline constexpr ProjectilePierce everybody{.count = -1, .kills = false};

// A strike on the ground, or the explosion of a rocket.
inline ProjectileValues Blow() {
	return {.look = {.spawnParticle = "circle_smash_wind_emmision"},
		.cast = ProjectileCast{.radius = 2, .time = 0},
		.killDelay = 0.5f,
		.pierce = everybody};
}

} // namespace tolvaren::projectile
