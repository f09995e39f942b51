/*
 * Plays clips of known loudness and compares the mixed samples with values worked out by hand.
 * Some tests let time pass with Frames and ask whether a source still plays; others call Listen,
 * which updates the voices and mixes a short piece. Volume changes are spread over time, so a test
 * often listens once to let them settle and measures the next piece. The fixture's clip is shared
 * by its sources unless a test assigns another.
 */
#include "engine/Resources.h"
#include "engine/draw/Camera.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/MixerVoices.h"
#include "tests/engine/Headless.h"

#include <doctest/doctest.h>

#include <array>
#include <cmath>
#include <deque>

using namespace engine;

namespace {

// A clip of constant loudness, a tenth of a second long, and sources that play it.
struct SoundTest : Headless {
	AudioSource &NewSource(Vector2 position = {}) {
		AudioSource &source = Object().Add<AudioSource>();
		source.Object().SetPosition(position);
		source.clip = &clip;
		return source;
	}
	void MoveCamera(Vector2 position) {
		if (!Camera::Main())
			Object("camera").Add<Camera>();
		// The camera's depth of -10 does not count as distance: a source at the same x and y is
		// heard in full.
		Camera::Main()->Object().SetPosition({position, -10});
	}
	// Plays a hundredth of a second. Returns the mix at its end, left and right.
	std::array<float, 2> Listen() {
		// Ten frames of two channels make 20 samples, and at 1000 frames a second last 0.01
		// seconds. The last pair is returned because a change of volume has gone furthest there.
		std::array<float, 20> samples{};
		MixerVoices::Update();
		MixerVoices::Mix(samples.data(), 10, 1000);
		return {samples[18], samples[19]};
	}

	// The sample 16384 is half of the 16-bit range, hence the 0.5 expected at full volume. A
	// hundred samples at 1000 a second last 0.1 seconds.
	AudioClip clip{std::vector<std::int16_t>(100, 16384), 1, 1000};
};

} // namespace

TEST_CASE_FIXTURE(SoundTest, "sound: without a sound card a clip ends in time, faster when it is higher") {
	AudioSource &plain = NewSource(), &high = NewSource(), &looping = NewSource();
	high.pitch = 2;
	looping.loop = true;
	for (AudioSource *source : {&plain, &high, &looping})
		source->Play();
	// At double pitch the 0.1 seconds pass in 0.05, so that clip is over after 0.06. The plain one
	// is restarted here, so it still plays at 0.12 in all and ends by 0.18.
	Frames(1, 0.06f);
	CHECK(plain.IsPlaying());
	CHECK_FALSE(high.IsPlaying());
	plain.Play(); // again from the start
	Frames(1, 0.06f);
	CHECK(plain.IsPlaying());
	Frames(1, 0.06f);
	CHECK_FALSE(plain.IsPlaying());
	CHECK(looping.IsPlaying());
	looping.Object().SetActive(false);
	CHECK_FALSE(looping.IsPlaying());
}

TEST_CASE_FIXTURE(SoundTest, "sound: groups and their master turn it down in decibels") {
	Mixer mixer({{"Master", "master_volume"}, {"Music", "music_volume"}});
	AudioSource &source = NewSource();
	source.group = mixer.FindGroup("Music");
	source.loop = true;
	source.Play();
	CHECK(Listen()[0] == doctest::Approx(0.5f));
	// A change of -6.0206 decibels halves the amplitude. Group and master multiply: 0.5 * 0.5 *
	// 0.5 = 0.125.
	CHECK(mixer.SetDb("master_volume", -6.0206f));
	CHECK(mixer.SetDb("music_volume", -6.0206f));
	CHECK(Listen()[0] == doctest::Approx(0.125f).epsilon(0.2)); // the volume changes gradually
	CHECK(Listen()[0] == doctest::Approx(0.125f));
	// Values are held at -80 at the lowest, and that counts as full silence, not as a very small
	// factor.
	mixer.SetDb("music_volume", -200);
	Listen();
	CHECK(Listen()[0] == 0);
	float db = 0;
	CHECK(mixer.GetDb("music_volume", db));
	CHECK(db == -80);
	CHECK_FALSE(mixer.GetDb("voice_volume", db));
	CHECK_FALSE(mixer.SetDb("voice_volume", 0));
	CHECK(mixer.FindGroup("Voice") == nullptr);
}

TEST_CASE_FIXTURE(SoundTest, "sound: it fades with the distance to the camera and comes from its side") {
	AudioSource &source = NewSource({100, 50});
	source.spatialBlend = 1;
	source.loop = true;
	source.Play();
	CHECK(Listen()[0] == 0); // without a camera, sounds in the world are silent
	struct Case {
		Vector2 camera;
		float left, right;
	};
	// The expected values fit a straight fall from full volume at distance 5 to none at 30: 17.5
	// leaves half, 10 leaves 0.8, thus 0.4. In the last case the source lies left of the camera,
	// so the right side is weaker. A camera at NAN must give silence and not spoil the mix.
	for (const Case &place : {Case{{100, 50}, 0.5f, 0.5f}, {{100, 46}, 0.5f, 0.5f}, {{100, 32.5f}, 0.25f, 0.25f},
			 {{130, 50}, 0, 0}, {{NAN, 50}, 0, 0}, {{110, 50}, 0.4f, 0.4f * (1 - std::sqrt(0.5f))}}) {
		CAPTURE(place.camera.x);
		CAPTURE(place.camera.y);
		MoveCamera(place.camera);
		Listen();
		const std::array<float, 2> heard = Listen();
		CHECK(heard[0] == doctest::Approx(place.left));
		CHECK(heard[1] == doctest::Approx(place.right));
	}
}

TEST_CASE_FIXTURE(SoundTest, "sound: of too many voices the loudest are heard and all end in time") {
	std::vector<AudioSource *> sources;
	// One per source: with a shared clip these sources would together be only as loud as one.
	std::deque<AudioClip> clips;
	for (int i = 0; i < MixerVoices::mostHeard + 60; i++) {
		sources.push_back(&NewSource());
		sources.back()->clip = &clips.emplace_back(std::vector<std::int16_t>(100, 16384), 1, 1000);
		// The quiet sources start first, so choosing voices by age would give a smaller sum. A
		// loud one adds 0.5 * 0.002 = 0.001.
		sources.back()->volume = i < 60 ? 0.0001f : 0.002f;
		sources.back()->Play();
	}
	CHECK(Listen()[0] == doctest::Approx(MixerVoices::mostHeard * 0.001f));
	// Together with the first call this makes 0.11 seconds, longer than the clips. Voices that
	// were not heard must have moved on as well.
	for (int i = 0; i < 10; i++)
		Listen();
	for (const AudioSource *source : sources)
		CHECK_FALSE(source->IsPlaying());
	CHECK(Listen()[0] == 0);
}

TEST_CASE_FIXTURE(SoundTest, "sound: copies of a clip that begin together are as loud as the loudest of them") {
	// The loudest is neither first nor last, so the result cannot come from the order of starting.
	for (const float volume : {0.5f, 1.f, 0.25f}) {
		AudioSource &source = NewSource();
		source.volume = volume;
		source.Play();
	}
	CHECK(Listen()[0] == doctest::Approx(0.5f));
	NewSource().Play(); // a later copy adds its full volume, but the mixer turns down the sum, which is 1
	CHECK(Listen()[0] == doctest::Approx(0.87).epsilon(0.03));
}

TEST_CASE_FIXTURE(SoundTest, "sound: what is far too loud is turned down as a whole, and comes back afterwards") {
	std::vector<AudioSource *> sources;
	for (int i = 0; i < 10; i++) {
		sources.push_back(&NewSource());
		sources.back()->loop = true;
		sources.back()->Play();
	}
	// Looping copies do add up here: ten times 0.5 is 5, which is turned down to 0.87.
	CHECK(Listen()[0] == doctest::Approx(0.87).epsilon(0.01));
	for (int i = 1; i < 10; i++)
		sources[i]->Stop();
	Listen();
	// The mix recovers slowly. Right after the other nine stop, the last source is still turned
	// down, and only later is it back at exactly 0.5.
	CHECK(Listen()[0] < 0.2f);
	for (int i = 0; i < 60; i++)
		Listen();
	CHECK(Listen()[0] == 0.5f);
}

TEST_CASE_FIXTURE(SoundTest, "sound: music is decoded whole, without a gap at the end of its loop") {
	AudioSource &source = NewSource();
	source.clip = Resources::LoadClip("Audio/Sounds/aud_rain");
	REQUIRE(source.clip);
	source.Play();
	Frames(1);
	// The exact length shows that no padding of the encoded file was kept, which would be heard as
	// a gap in a loop.
	CHECK(source.clip->Length() == 20);
	Frames(1, 19.9f);
	CHECK(source.IsPlaying());
	Frames(1, 0.1f);
	CHECK_FALSE(source.IsPlaying());
}
