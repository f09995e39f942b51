/*
 * Defines the game's particles as tables of constant values. Small constexpr functions fill in
 * what a family of effects shares, so that a row names only its picture and the numbers that
 * differ. The type given to Content decides the behaviour: single bursts, timed streams, streams
 * bound to a held item, and rain. Across the tables of this file the numbers 0 to 25 are each used
 * once, so a new row needs a number that is still free.
 */
#include "content/particles/HeldItemParticle.h"
#include "content/particles/RainOvertimeParticle.h"
#include "model/Content.h"
#include "world/view/EmmisionParticle.h"

namespace tolvaren {

namespace {

using Burst = EmmisionParticle::Values;

// Both ends are 0, which leaves one cell to pick; the blood bursts of players and bosses pass {0,
// 4} instead.
constexpr MinMax<std::uint8_t> firstCellOnly{0, 0};
// The two ends differ only in green, 76 against 128, so red and blue stay put.
constexpr MinMax<Color32> emberColors{{255, 76, 76, 255}, {255, 128, 76, 255}};
// Here too only green varies, from 26 to 76.
constexpr MinMax<Color32> bloodColors{{255, 26, 26, 255}, {255, 76, 26, 255}};
constexpr MinMax<Color32> ownColors{{255, 255, 255, 255}};

// Shared by the default burst and the default stream: a change here alters both.
constexpr ParticleLook sparks{.cells = firstCellOnly,
	.randomSize = 0.25f,
	.shrinkDelay = {1, 2},
	.shrinkSpeed = 0.5f,
	.spin = {30, 60},
	.spinBrake = 1,
	.distance = {0, 0.25f},
	.speed = {1, 2},
	.brake = 1,
	.colors = emberColors};

// ---- Bursts

// Drops that tumble away and shrink.
constexpr Burst Splash(MinMax<std::int32_t> count, MinMax<float> speed, MinMax<float> shrinkDelay,
	MinMax<std::uint8_t> cells, float spin = 60, MinMax<Color32> colors = bloodColors) {
	// The spin is mirrored around zero, so drops turn either way: the default of 60 gives -60 to
	// 60, and the 120 of the boss blood gives -120 to 120.
	return {"s_blood_emmision_particle", count,
		{.cells = cells,
			.randomSize = 0.25f,
			.shrinkDelay = shrinkDelay,
			.shrinkSpeed = 0.5f,
			.spin = {-spin, spin},
			.spinBrake = 1,
			.spinThreshold = 2.5f,
			.distance = {0, 0.25f},
			.speed = speed,
			.brake = 1,
			.colors = colors}};
}

// Works on its own copy, so the burst that was passed in keeps its flag.
constexpr Burst AsRing(Burst burst) {
	burst.isRing = true;
	return burst;
}

// Pieces that a projectile leaves at its end.
constexpr Burst Splinters(std::string_view picture, MinMax<Color32> colors) {
	// Count, size and motion are fixed; a caller chooses only the picture and the colours.
	return {picture, {2, 5},
		{.size = 0.75f,
			.randomSize = 0.25f,
			.shrinkDelay = {0.5f, 1},
			.shrinkSpeed = 1,
			.spin = {-60, 60},
			.spinBrake = 2.5f,
			.spinThreshold = 2.5f,
			.distance = {0, 0.25f},
			.speed = {0.5f, 1},
			.brake = 1,
			.colors = colors}};
}

// Streaks that shoot out to all sides.
constexpr Burst Gust(std::string_view picture, MinMax<std::int32_t> count = {10, 15}, MinMax<float> speed = {15, 20},
	MinMax<float> shrinkDelay = {0.5f, 1}) {
	// The last value, true, is given by position after picture, count and look, so it relies on
	// the order that Values expects.
	return {picture, count,
		{.randomSize = 0.5f,
			.shrinkDelay = shrinkDelay,
			.shrinkSpeed = 0.5f,
			.distance = {0, 0.15f},
			.speed = speed,
			.brake = 1},
		true};
}

// Needs no values, as it uses the base Particle type directly.
const Content<Particle> noParticle{"NoneParticle", 0, "none"};

// Rows that give Gust only a picture take its defaults: 10 to 15 streaks at a speed of 15 to 20,
// with a shrink delay of 0.5 to 1. A change of those defaults therefore reaches all these rows at
// once, but not the two that pass their own numbers.
const Content<EmmisionParticle> bursts[] = {
	{"DefaultEmmisionParticle", 1, "sprite_emmision", {"s_sprite_emmision_particle", {2, 5}, sparks}},
	{"TileEmmisionParticle", 4, "tile_breaked_emmision",
		{"s_tile_breaked_emmision_particle", {3, 6},
			{.randomSize = 0.25f,
				.shrinkDelay = {0.5f, 1},
				.shrinkSpeed = 1,
				.spin = {-60, 60},
				.spinBrake = 1,
				.distance = {0, 0.25f},
				.speed = {0.5f, 1},
				.brake = 1}}},

	{"DestroyedArrowEmmisionParticle", 2, "destroy_arrow_emmision",
		Splinters("s_destroyed_arrow_emmision_particle", emberColors)},
	{"DestroyedProjectileEmmisionParticle", 23, "destroyed_projectile_emmision",
		Splinters("s_destroyed_projectile_emmision_particle", ownColors)},

	{"EntityKillParticle", 3, "entity_kill_particle", Splash({2, 5}, {1, 2}, {1, 2}, firstCellOnly)},
	{"PlayerBloodEmmisionParticle", 5, "player_blood_emmision", Splash({12, 18}, {3, 6}, {1, 2}, {0, 4})},
	{"BossBloodEmmisionParticle", 10, "boss_blood_emmision", Splash({30, 35}, {3.5f, 5}, {2, 3}, {0, 4}, 120)},
	{"CircleSmashEmmisionParticle", 12, "circle_smash_emmision",
		AsRing(Splash({15, 20}, {1, 2}, {0.5f, 0.75f}, firstCellOnly, 60, ownColors))},

	{"BossAwakeEmmisionParticle", 8, "boss_awake",
		Gust("s_boss_awake_emmision_particle", {20, 30}, {10, 15}, {0.25f, 0.5f})},
	{"CircleSmashWindEmmisionParticle", 13, "circle_smash_wind_emmision",
		Gust("s_wind_particle_atlas", {6, 11}, {6.5f, 9.5f}, {0.25f, 0.5f})},
	{"DesertRogueTeleportedEmmisionParticle", 9, "desert_rogue_teleported_emmision",
		Gust("s_desert_rogue_particle_atlas")},
	{"PlayerCharacterChangeWindEmmisionParticle", 14, "player_character_change_wind_emmision",
		Gust("s_wind_particle_atlas")},
	{"CrimzaEmpowerEmmisionParticle", 15, "crimza_empower_emmision", Gust("s_crimza_empower_particle_atlas")},
	{"GaianiNature_s_BlessingEmmisionParticle", 16, "gaiani_nature_s_blessing_emmision",
		Gust("s_gaiani_nature_s_blessing_particle_atlas")},
	{"RockyfazStoneGuardianEmmisionParticle", 17, "rockyfaz_stone_guardian_emmision",
		Gust("s_rockyfaz_stone_guardian_particle_atlas")},
	{"ElemenzoWildFireEmmisionParticle", 18, "elemenzo_wild_fire_emmision",
		Gust("s_elemenzo_wild_fire_particle_atlas")},
	{"SkyzarWindVigorEmmisionParticle", 19, "skyzar_wind_vigor_emmision", Gust("s_skyzar_wind_vigor_particle_atlas")},
	{"AtlantiaAqua_s_CallingEmmision", 20, "atlantia_aqua_s_calling_emmision",
		Gust("s_atlantia_aqua_s_calling_particle_atlas")},
	{"DarkWindEmmisionParticle", 21, "dark_wind_emmision", Gust("s_dark_wind_particle_atlas")},
};

// ---- Streams

// Streaks that rush in from all sides.
constexpr OvertimeParticle::Values Gathering(std::string_view picture, float emitTime, float lifetime) {
	// The streaks start 5 to 5.5 away and are pulled in. The lifetimes passed leave room for the
	// last streak: 1 + 1.5 = 2.5 fits exactly, and 3 + 1.5 = 4.5 fits within 6. Keep this when
	// either time changes.
	return {.picture = picture,
		.lifetime = lifetime,
		.itemLifetime = 1.5f,
		.emitTime = emitTime,
		.poolSize = 60,
		.emitDelay = {0.1f, 0.15f},
		.emitAmount = {3, 5},
		.look = {.randomSize = 0.25f, .shrinkDelay = {0.15f, 0.3f}, .shrinkSpeed = 2.5f, .distance = {5, 5.5f}},
		.pulls = true};
}

// The default stream keeps the same balance: 10 of emission plus 5 for the last item make its
// lifetime of 15.
const Content<OvertimeParticle> streams[] = {
	{"DefaultOvertimeParticle", 6, "default_overtime",
		{.picture = "s_sprite_emmision_particle",
			.lifetime = 15,
			.itemLifetime = 5,
			.emitTime = 10,
			.poolSize = 30,
			.emitDelay = {1, 1.5f},
			.emitAmount = {3, 4},
			.look = sparks}},
	{"DesertRogueTeleportingOvertimeParticle", 7, "desert_rogue_teleporting_overtime",
		Gathering("s_desert_rogue_particle_atlas", 1, 2.5f)},
	{"DarkWindInnerOvertimeParticle", 22, "dark_wind_inner_overtime", Gathering("s_dark_wind_particle_atlas", 1, 2.5f)},
};

// These rows need the HeldItemParticle type, since its Draw moves the stream with the user and can
// end the emission before the time of 3 is over.
const Content<HeldItemParticle> heldItemStreams[] = {
	{"NaturaRicheOvertimeParticle", 24, "natura_riche_overtime",
		Gathering("s_gaiani_nature_s_blessing_particle_atlas", 3, 6)},
	{"ItemWindOvertimeParticle", 25, "item_wind_overtime", Gathering("s_wind_particle_atlas", 3, 6)},
};

// Emission time and lifetime are equal, so no part of its life is set aside for the last drops.
const Content<RainOvertimeParticle> rainStream{"RainOvertimeParticle", 11, "rain_overtime",
	{.picture = "Content/WorldEvent/s_rain_particle_atlas",
		.lifetime = 100,
		.itemLifetime = 4.5f,
		.emitTime = 100,
		.poolSize = 250,
		.emitDelay = {0.085f, 0.1f},
		.emitAmount = {10, 20},
		.look = {.shrinkDelay = {2, 2}, .shrinkSpeed = 2.5f, .speed = {15, 20}}}};

} // namespace

} // namespace tolvaren
