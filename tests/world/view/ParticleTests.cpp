/*
 * Checks particles by the quads they submit: how many there are, where they are, in which colour
 * and for how long. ParticlePlay spawns an emitter by its key at the middle, where the player
 * starts; some tests then change its fields before they let time run.
 */
#include "tests/world/view/Watching.h"

#include "content/particles/HeldItemParticle.h"
#include "content/particles/RainOvertimeParticle.h"
#include "foundation/Utility.h"
#include "model/actors/CallerWorld.h"
#include "world/view/WorldParticle.h"

#include <doctest/doctest.h>

#include <algorithm>

using namespace tolvaren;

namespace {

struct ParticlePlay : Play {
	static constexpr Vector2 middle{64, 64};

	ParticlePlay() : Play(Watched()) {}

	template<class T = Particle> std::shared_ptr<T> Emit(std::string_view key) {
		return GetWorld().Particles().SpawnParticle<T>(ParticleContent::GetID(key), middle);
	}
	static std::vector<DrawnQuad> Items() { return DrawnQuads("particle"); }
};

} // namespace

TEST_CASE_FIXTURE(ParticlePlay, "particles: every kind shows at once, leaves the game's random alone and ends") {
	// An entry with id 0 counts here, but the loop leaves it out.
	REQUIRE(ParticleContent::All().size() == 26);
	for (const Particle *kind : ParticleContent::All()) {
		if (kind->id == 0)
			continue;
		CAPTURE(kind->idName);
		const std::vector<std::int32_t> random = GetWorld().Random().GetState();
		const auto emitter = Emit<ParticleEmitter>(kind->idName);
		emitter->lifetime = 0.1f;
		// The pause holds the lifetime: after ten paused steps the items are still there, while
		// seven steps without it end them.
		GetWorld().isPaused = true;
		Steps(10);
		CHECK(Items().size() >= 2);
		CHECK(GetWorld().Random().GetState() == random);
		GetWorld().isPaused = false;
		Steps(7);
		CHECK(Items().empty());
		// The world has let go of the emitter; the pointer in this test is the last.
		CHECK(emitter.use_count() == 1);
	}
}

TEST_CASE_FIXTURE(
	ParticlePlay, "particles: a burst takes the colours and the velocity that it is given, and shrinks away") {
	const Color32 green{0, 200, 0, 255};
	GetWorld().Particles().SpawnBurst(ParticleContent::GetID("tile_breaked_emmision"), middle, MinMax(green), {20, 0});
	Steps(10);
	CHECK(Items().size() >= 3);
	CHECK(Items().size() <= 5);
	for (const DrawnQuad &chip : Items()) {
		CHECK(chip.color == green);
		CHECK(Distance(chip.center, {68, 64}) < 0.5f);
	}
	Seconds(2.1f);
	CHECK(Items().empty());
}

TEST_CASE_FIXTURE(ParticlePlay, "particles: a ring leaves evenly to all sides") {
	Emit("circle_smash_emmision");
	Steps(20);
	const std::vector<DrawnQuad> ring = Items();
	REQUIRE(ring.size() >= 15);
	// With 15 items the directions are 24 degrees apart, in the order of the quads from 0 degrees
	// on.
	for (std::size_t i = 0; i < ring.size(); i++)
		CHECK(Distance((ring[i].center - middle).Normalized(), Utility::GetDirection(360.f * i / ring.size())) < 0.01f);
}

TEST_CASE_FIXTURE(ParticlePlay, "particles: a stream emits until it runs dry, and its items live half their lifetime") {
	const auto stream = Emit<OvertimeParticle>("default_overtime");
	stream->particleEmitDelay = {0.29f, 0.29f};
	stream->particleItemLifetime = 2;
	Seconds(0.5f);
	// Three items come at the start and three after 0.29 seconds. A lifetime of 2 lets them live
	// for 1 second, so after 1.1 seconds the second three are left, and after 1.4 none.
	CHECK(Items().size() == 6);
	stream->particleEmitTime = 0;
	Seconds(0.6f);
	CHECK(Items().size() == 3);
	Seconds(0.3f);
	CHECK(Items().empty());
}

TEST_CASE_FIXTURE(
	ParticlePlay, "particles: gathering power closes in on its user, and stops when he holds nothing in use") {
	const auto stream = Emit<HeldItemParticle>("item_wind_overtime");
	stream->Follow(Caller());
	Teleport({70, 64}).Seconds(0.4f);
	CHECK(stream->position == Vector2{70, 64});
	// He holds nothing in use, so the stream has run dry, but the items it had emitted still close
	// in on him.
	CHECK(stream->particleEmitTime <= 0);
	CHECK(Items().size() >= 3);
	CHECK(Items().size() <= 4);
	for (const DrawnQuad &streak : Items())
		CHECK(Distance(streak.center, {70, 64}) < 2);
}

TEST_CASE_FIXTURE(ParticlePlay, "particles: wind gathers for as long as a throw is charged") {
	Give("ancient_basher").Steps().Press({66, 64}).Seconds(0.9f);
	const auto active = GetWorld().Particles().ActiveParticles();
	REQUIRE(active.size() == 1);
	// Holding this pointer keeps the emitter readable after the release.
	const auto stream = std::dynamic_pointer_cast<HeldItemParticle>(active[0]);
	CHECK(stream->particleEmitTime > 0);
	CHECK(Items().size() > 8);
	Release().Steps(3);
	CHECK(stream->particleEmitTime <= 0);
}

TEST_CASE_FIXTURE(ParticlePlay, "particles: rain starts above the window and falls in front of all, as snow if told") {
	const auto rain = Emit<RainOvertimeParticle>("rain_overtime");
	rain->particleSpriteOffset = 4;
	Steps();
	for (const DrawnQuad &drop : Items())
		CHECK(drop.center.y > 64 + WorldCamera::halfHeight - 0.5f);
	Seconds(3);
	const std::vector<DrawnQuad> drops = Items();
	CHECK(drops.size() > 200);
	CHECK(drops.size() <= 250);
	// A depth below 0 lies in front. The cells count from the bottom, so below 0.25 is the lowest
	// quarter of the texture, where the offset of 4 leads.
	CHECK(std::ranges::all_of(drops, [](const DrawnQuad &drop) { return drop.depth < 0 && drop.cell.y < 0.25f; }));
	CHECK(std::ranges::count_if(drops, [](const DrawnQuad &drop) { return std::abs(drop.center.y - 64) < 6; }) > 50);
}
