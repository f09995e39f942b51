/*
 * Starts rain through the event queue of a Play and follows what it does to warmth, guests, saves
 * and particles. The helpers find the rain as world event 0, and the forest's ambient temperature
 * shows whether it has an effect: 17.5 with rain, 28 without.
 */
#include "content/particles/RainOvertimeParticle.h"
#include "content/worldgen/RainWorldEvent.h"
#include "model/world/BiomeContent.h"
#include "model/world/WorldEventContent.h"
#include "world/WorldBiome.h"
#include "world/WorldEventManager.h"
#include "world/view/WorldParticle.h"

#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// The returned event is still queued, so a test can set its values before the next step. The cast
// to a reference throws if event 0 is of another type.
RainWorldEvent &StartRain(Play &play, float seconds) {
	auto &rain = dynamic_cast<RainWorldEvent &>(*play.GetWorld().Events().ServerQueueCreateWorldEvent(0));
	rain.duration = seconds;
	return rain;
}

// Null when no rain is running, so it also serves as a condition.
RainWorldEvent *RunningRain(const Play &play) {
	return dynamic_cast<RainWorldEvent *>(play.GetWorld().Events().TryGetWorldEvent(0));
}

float ForestWarmth(const Play &play) {
	return play.GetWorld().Biomes().GetAmbientTemperature(BiomeContent::GetID("forest"));
}

} // namespace

TEST_CASE("Rain: cools the world while it lasts, also for a guest and after a load") {
	Play play({.mode = hosting});
	StartRain(play, 3);
	// This guest joins a second into the rain and has to learn of it from what a newcomer is sent.
	const Play::Guest &late = play.Seconds(1).SeatGuest();
	CHECK(ForestWarmth(play) == 17.5f);

	play.ReplayAsGuest(late);
	CHECK(ForestWarmth(play) == 17.5f);
	play.ReplayAsGuest();
	CHECK(ForestWarmth(play) == 17.5f);
	play.Seconds(3);
	CHECK(RunningRain(play)); // only the host ends the rain

	play.SaveAndLoad();
	REQUIRE(RunningRain(play));
	// Of the 3 seconds the host has played 1, which leaves 2. The 3 seconds played as a guest take
	// nothing off.
	CHECK(RunningRain(play)->duration == doctest::Approx(2).epsilon(0.05));
	CHECK(ForestWarmth(play) == 17.5f);
	CHECK(play.Until([&] { return !RunningRain(play); }, 2.5f));
	CHECK(ForestWarmth(play) == 28);
	play.ReplayAsGuest();
	CHECK(ForestWarmth(play) == 28);
}

TEST_CASE("Rain: a second one merges into the first, and guests hear the thunder") {
	Play play({.mode = hosting});
	RainWorldEvent &first = StartRain(play, 100);
	first.strength = 0;
	first.thunderChance = 1;
	// 4.9 and 0.2 seconds make 5.1, so the one message must fall close to the fifth second.
	play.Seconds(4.9f);
	CHECK(play.FirstGuest().Received(ClientActions::SyncWorldEvent).empty());
	play.Seconds(0.2f);
	CHECK(play.FirstGuest().Received(ClientActions::SyncWorldEvent).size() == 1);

	StartRain(play, 300).rotation = -60;
	play.Steps().ReplayAsGuest();
	// The running rain takes over the new duration: 300, not the sum of both.
	CHECK(RunningRain(play)->duration == doctest::Approx(300).epsilon(0.001));
	CHECK(RunningRain(play)->rotation == -60);
	CHECK(ForestWarmth(play) == 17.5f);
}

TEST_CASE("Rain: comes by itself about once an hour, for several minutes") {
	Play play;
	World &world = play.GetWorld();
	int rains = 0;
	// Twenty spans of 200000 steps. The limits below allow 9 to 35 rains, about 0.45 to 1.75 a
	// span.
	for (int step = 0; step < 20 * 200000; step++) {
		// Calls the event's own hook and then lets queued events in, without stepping the rest of
		// the world.
		WorldEventContent::All()[0]->OnActiveWorldMasterFixedUpdate(world);
		world.Events().AddWorldEvents();
		if (!RunningRain(play))
			continue;
		rains++;
		CHECK(RunningRain(play)->duration > 200);
		CHECK(RunningRain(play)->duration <= 1400);
		// Removal is queued too, and the next call carries it out. A rain left running would be
		// counted again in the following step.
		world.Events().ServerRemoveWorldEvent(0);
		world.Events().RemoveWorldEvents();
	}
	CHECK(rains > 8);
	CHECK(rains < 36);
}

TEST_CASE("Rain: is a blizzard in the snow") {
	Play play({.floor = "snow"});
	StartRain(play, 100);
	const WorldParticle &particles = play.Steps(3).GetWorld().Particles();
	// After three steps the particle may be active or still waiting in the queue, so whichever
	// list has something is used.
	const auto &all = particles.ActiveParticles().empty() ? particles.QueuedParticles() : particles.ActiveParticles();
	REQUIRE(all.size() == 1);
	CHECK(dynamic_cast<const RainOvertimeParticle &>(*all[0]).particleSpriteOffset == 4);
}

TEST_CASE("Rain: one that was saved without its values is over") {
	RainWorldEvent rain;
	// Without saved values duration and strength become 0, while the thunder chance is 300.
	rain.ReadWorldEventSave(nullptr);
	CHECK(rain.duration == 0);
	CHECK(rain.strength == 0);
	CHECK(rain.thunderChance == 300);
}
