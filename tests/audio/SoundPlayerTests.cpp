/*
 * The cases run sounds on a headless engine and check which sources are busy, how loud they are
 * and how many children the pool has made. The fixture sets up a player and points the static
 * SoundAssets::audioMixer at its own mixer for the length of one case. Most checks follow one
 * path: start a sound, let time pass in steps, then count and inspect the sources through Playing.
 */
#include "audio/SoundPlayer.h"

#include "audio/SoundAssets.h"
#include "audio/SoundGroup.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"
#include "foundation/Errors.h"
#include "tests/engine/Headless.h"

#include <algorithm>

using namespace tolvaren;

namespace {

constexpr const char *click = "aud_ui_click_0"; // lasts less than half a second

// Update stands in for the program, which calls InternalUpdate in every frame.
struct SoundPlayerTest : Headless {
	SoundPlayerTest() {
		player.Setup();
		SoundAssets::audioMixer = &mixer;
	}
	// The destructor body runs before the members are destroyed, so the static pointer leaves this
	// mixer while it still exists.
	~SoundPlayerTest() { SoundAssets::audioMixer = before; }

	void Update(int count, float dt = 0.1f) {
		for (int i = 0; i < count; i++) {
			Frames(1, dt);
			player.InternalUpdate();
		}
	}
	std::vector<SceneAudioSource *> Playing() {
		std::vector<SceneAudioSource *> playing;
		for (int i = 0; i < player.Object().ChildCount(); i++)
			if (SceneAudioSource &source = player.Object().Child(i).Require<SceneAudioSource>(); !source.IsDead())
				playing.push_back(&source);
		return playing;
	}

	engine::Mixer mixer{{{"Master", ""}, {"Music", ""}, {"UI", ""}}};
	// Initialised before the constructor body runs, and so still holds the mixer that was set
	// before this fixture.
	engine::Mixer *before = SoundAssets::audioMixer;
	SoundPlayer &player = Object("sounds").Add<SoundPlayer>();
};

} // namespace

TEST_CASE_FIXTURE(SoundPlayerTest, "SoundPlayer: 50 sounds play at once, and each makes room when it ends") {
	// An unknown name must not take up a source, or the last play of the loop below would fail.
	CHECK_FALSE(SoundPlayer::Play("aud_nothing", SoundType::UI));
	for (int i = 0; i < SoundSources::maxAudioSources; i++)
		CHECK(SoundPlayer::Play(click, SoundType::UI));
	CHECK_FALSE(SoundPlayer::Play(click, SoundType::UI));
	REQUIRE(Playing().size() == SoundSources::maxAudioSources);
	CHECK(Playing()[0]->group == mixer.FindGroup("UI"));
	// Five steps of 0.1 s make 0.5 s, longer than the click lasts.
	Update(5);
	CHECK(Playing().empty());
	CHECK(SoundPlayer::Play(click, SoundType::UI));
	// The count has not grown, so the new click took over a finished source.
	CHECK(player.Object().ChildCount() == SoundSources::maxAudioSources);
}

TEST_CASE_FIXTURE(SoundPlayerTest, "SoundSources: loops of a group fade in while they are asked for, and take turns") {
	engine::AudioClip day(std::vector<std::int16_t>(100), 1, 1000), night(std::vector<std::int16_t>(100), 1, 1000);
	// Shares the player's object as parent, so that Playing sees these sources too.
	SoundSources sources({"", SoundSources::BuildAudioSource}, &player.Object());
	const auto update = [&](int frames) {
		for (int i = 0; i < frames; i++)
			sources.Update(0.1f);
	};
	sources.CreateMultipleAudioGroup("music", SoundType::Music);
	sources.CreateMultipleAudioGroup("music", SoundType::UI); // only logs a warning: the name is taken
	CHECK_THROWS_AS(sources.PlayOnMultipleGroup("other", &day, 1), KeyNotFoundError);
	// Without a clip the unknown group does not matter, and nothing is thrown.
	sources.PlayOnMultipleGroup("other", nullptr, 1);

	// Each request lasts 0.25 s and is renewed every 0.1 s, so it does not run out. The 12 steps
	// make 1.2 s, enough for the whole fade of 1 s.
	for (int i = 0; i < 12; i++) {
		sources.PlayOnMultipleGroup("music", &day, 0.25f);
		update(1);
	}
	REQUIRE(Playing().size() == 1);
	SceneAudioSource &first = *Playing()[0];
	CHECK(first.clip == &day);
	CHECK(first.group == mixer.FindGroup("Music"));
	CHECK(first.loop);
	CHECK(first.volume == 1);

	for (int i = 0; i < 6; i++) {
		sources.PlayOnMultipleGroup("music", &night, 0.25f);
		update(1);
	}
	REQUIRE(Playing().size() == 2);
	CHECK(first.volume == doctest::Approx(0.6)); // 0.2 s at full volume, then 0.4 s of a fade that takes 1 s
	CHECK(Playing()[1]->clip == &night);
	// Six steps of 0.1 s, rising by 1 per second.
	CHECK(Playing()[1]->volume == doctest::Approx(0.6));
	update(12);
	CHECK(Playing().empty());

	// An old source is reused, and starts silent.
	sources.PlayOnMultipleGroup("music", &night, 1);
	REQUIRE(Playing().size() == 1);
	CHECK(Playing()[0]->volume == 0);
	// The player and these sources have maxAudioSources children each, and the two loops add one
	// each. The last play added none.
	CHECK(player.Object().ChildCount() == 2 * SoundSources::maxAudioSources + 2);
}

TEST_CASE_FIXTURE(SoundPlayerTest, "SoundPlayer: it stays when the scene changes, and a second one goes") {
	engine::Scenes::Register(
		"with sounds", [](engine::SceneObject &root) { root.AddChild("more").Add<SoundPlayer>(); });
	SoundPlayer::Play(click, SoundType::UI);
	engine::Scenes::Load("with sounds");
	// A short step, so that the click is still playing after the change of scene.
	Update(1, 0.01f);
	CHECK(engine::Scenes::Find("more") == nullptr);
	CHECK(Playing().size() == 1);
	CHECK(SoundPlayer::Play(click, SoundType::UI));
}

TEST_CASE("SoundPlayer: before the start-up made one, the game is silent") {
	Headless engine;
	CHECK_FALSE(SoundPlayer::Play(click, SoundType::UI));
}

TEST_CASE("SoundGroup: each play takes one of its clips by chance") {
	SoundGroup group;
	group.AddSound("aud_hit", 2, 4);
	group.AddSound("aud_step", 3, 3);
	group.AddSound("aud_bump", 0, 1);
	// The second number is exclusive: 2 to 4 gives _2 and _3, and 3 to 3 gives nothing.
	CHECK(group.soundIds == std::vector<std::string>{"aud_hit_2", "aud_hit_3", "aud_bump_0"});
	std::vector<int> counts(3);
	for (int i = 0; i < 300; i++)
		counts[std::ranges::find(group.soundIds, group.GetRandomizedId()) - group.soundIds.begin()]++;
	// About 100 draws of each clip are expected, so 50 leaves ample room for chance.
	CHECK(std::ranges::min(counts) > 50);
	CHECK_THROWS_AS(SoundGroup().GetRandomizedId(), Error);
}
