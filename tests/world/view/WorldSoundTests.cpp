/*
 * Runs the sound rules of the world inside a whole game and reads the outcome from the audio
 * sources, not only from return values. The first two tests call the sound player directly, while
 * the boss test lets game steps drive the music. Time passes only through the steps that each test
 * asks for.
 */
#include "tests/Play.h"
#include "tests/world/StandInBoss.h"
#include "tests/world/view/Listening.h"

#include "audio/SoundAssets.h"
#include "audio/SoundGroup.h"
#include "audio/SoundSources.h"
#include "world/WorldBoss.h"
#include "world/view/WorldSoundPlayer.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("world sound: far sounds are dropped, a key sounds once, and full sources free themselves") {
	Play play;
	WorldSoundPlayer &sound = play.GetWorld().Sound();
	const std::string hit = "aud_hit_0";
	const Vector2 near{64, 64}, far{94.5f, 64};
	CHECK(!sound.Play(hit, far, SoundType::Sound, 1));
	CHECK(!sound.Play(nullptr, near));
	CHECK(sound.Play("key", hit, near, SoundType::Sound, 1));
	// A sounding key is moved rather than started again, even to a place where a new sound was
	// just refused.
	CHECK(sound.Play("key", hit, far, SoundType::Sound, 1));
	REQUIRE(SourcesOf(hit).size() == 1);
	CHECK(SourcesOf(hit)[0]->Object().Position().x == far.x);

	// With 0 as the last argument the far place is accepted, so this loop ends only once no source
	// is left.
	while (sound.Play(hit, far, SoundType::Sound, 0)) {
	}
	CHECK(SourcesOf(hit).size() == SoundSources::maxAudioSources);
	CHECK(sound.Play("key", hit, near, SoundType::Sound, 1));
	CHECK(!sound.Play("another key", hit, near, SoundType::Sound, 1));
	// Sources come back only as their sounds end, so the second key has to wait.
	play.Seconds(1);
	CHECK(sound.Play("another key", hit, near, SoundType::Sound, 1));
}

TEST_CASE("world sound: a step sounds like the floor below the feet") {
	Play play;
	play.Place("stone", {64, 63}, WorldTilemap::FLOOR_INDEX).GetWorld().Sound().PlayStepSound({64, 63.9f}, -0.45f);
	// A step may use any sound of the group, so the sources of all its ids are added up.
	std::size_t steps = 0;
	for (const std::string &id : SoundAssets::GetSoundGroup("rock_step")->soundIds)
		steps += SourcesOf(id).size();
	CHECK(steps == 1);
	CHECK_NOTHROW(play.GetWorld().Sound().PlayStepSound({-5, 900}, 0));
}

TEST_CASE("boss: its music plays while it steps, holds in a pause and fades when it is gone") {
	Play play;
	WorldBoss &bosses = play.GetWorld().Boss();
	auto boss = std::make_shared<StandInBoss>();
	bosses.RegisterBoss(*boss);
	CHECK(bosses.ActiveBossCount() == 1);
	for (int i = 0; i < 60; i++) {
		bosses.TickListenBoss(boss);
		play.Steps();
	}
	CHECK(VolumeOf(StandInBoss::music) == 1);
	CHECK(!bosses.CurrentListenedTickBoss());

	// The boss is announced once more and then destroyed before a step runs, so a pointer that was
	// kept would show here.
	bosses.TickListenBoss(boss);
	bosses.UnRegisterBoss(*boss);
	boss.reset();
	CHECK(bosses.ActiveBossCount() == 0);
	CHECK(!bosses.CurrentListenedTickBoss());
	// Three seconds would be enough for the whole fade, which shows that a pause holds it.
	play.GetWorld().isPaused = true;
	play.Seconds(3);
	CHECK(VolumeOf(StandInBoss::music) == 1);
	play.GetWorld().isPaused = false;
	play.Seconds(2.1f);
	CHECK(VolumeOf(StandInBoss::music) == 0);
}
