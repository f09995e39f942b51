#pragma once

#include "entities/combat/ProjectileEntity.h"

// What recurs in the rows of projectiles, be they of items, of creatures or of bosses.
namespace tolvaren::projectile {

// Sizes of bodies and casts.
inline constexpr Vector2 dart{0.75f, 0.25f};
inline constexpr Vector2 lump{0.45f, 0.45f};

// What is left of one.
inline constexpr std::string_view splinters = "destroy_arrow_emmision";
inline constexpr std::string_view drops = "destroyed_projectile_emmision";
inline constexpr Color32 stoneGrey{180, 180, 180, 255};

inline constexpr ProjectileLight ember{{153, 102, 102, 255}, {8, 8}};
inline constexpr ProjectilePierce everybody{.count = -1, .kills = false};

// A strike on the ground: one gust that hits all around it.
inline ProjectileValues Blow() {
	return {.look = {.spawnParticle = "circle_smash_wind_emmision"},
		.cast = ProjectileCast{.radius = 2, .time = 0},
		.killDelay = 0.5f,
		.pierce = everybody};
}

} // namespace tolvaren::projectile
