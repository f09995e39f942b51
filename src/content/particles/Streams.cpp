// The particles that go on emitting for a while.
#include "content/particles/HeldItemParticle.h"
#include "content/particles/RainOvertimeParticle.h"
#include "model/Content.h"

namespace tolvaren {

namespace {

// Streaks that rush in from all sides, while something gathers its power.
constexpr OvertimeParticle::Values Gathering(std::string_view picture, float emitTime, float lifetime) {
	// Only picture and times vary between the streams that use this. A streak lives for 1.5, so
	// the lifetime has to be at least emitTime + 1.5 if the last one is to finish.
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

// The default row spells out its own look, with one cell and a slow spread, while the other two
// rows share Gathering. For those, 1 of emission and 1.5 for a streak add up to the 2.5 passed.
const Content<OvertimeParticle> streams[] = {
	{"DefaultOvertimeParticle", 6, "default_overtime",
		{.picture = "s_sprite_emmision_particle",
			.lifetime = 15,
			.itemLifetime = 5,
			.emitTime = 10,
			.poolSize = 30,
			.emitDelay = {1, 1.5f},
			.emitAmount = {3, 4},
			.look = {.cells = {0, 0},
				.randomSize = 0.25f,
				.shrinkDelay = {1, 2},
				.shrinkSpeed = 0.5f,
				.spin = {30, 60},
				.spinBrake = 1,
				.distance = {0, 0.25f},
				.speed = {1, 2},
				.brake = 1,
				.colors = {{255, 76, 76, 255}, {255, 128, 76, 255}}}}},
	{"DesertRogueTeleportingOvertimeParticle", 7, "desert_rogue_teleporting_overtime",
		Gathering("s_desert_rogue_particle_atlas", 1, 2.5f)},
	{"DarkWindInnerOvertimeParticle", 22, "dark_wind_inner_overtime", Gathering("s_dark_wind_particle_atlas", 1, 2.5f)},
};

// The emission time of 3 is an upper bound here, because HeldItemParticle sets it to zero when the
// charge ends or the held stack changes.
const Content<HeldItemParticle> heldItemStreams[] = {
	{"NaturaRicheOvertimeParticle", 24, "natura_riche_overtime",
		Gathering("s_gaiani_nature_s_blessing_particle_atlas", 3, 6)},
	{"ItemWindOvertimeParticle", 25, "item_wind_overtime", Gathering("s_wind_particle_atlas", 3, 6)},
};

// It emits for its whole lifetime of 100; prolonging the rain therefore means keeping both times
// in step.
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
