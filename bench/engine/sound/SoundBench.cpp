/*
 * Times how long the mixer needs for one second of sound from a hundred looping voices that share
 * one clip of noise. The scene is built once after App::Start, and only the calls of Update and
 * Mix are timed, in pieces of 1024 samples for two channels.
 */
#include "bench/Bench.h"
#include "engine/App.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/MixerVoices.h"

#include <vector>

using namespace engine;

namespace {

// Mixes in the small pieces that a sound card asks for.
void BenchSound() {
	constexpr int rate = 44100, piece = 1024;
	App::Start(AppMode::Headless);
	Scenes::AddObject("camera").Add<Camera>();
	std::vector<std::int16_t> noise(rate * 2);
	std::uint32_t state = 1;
	for (std::int16_t &sample : noise)
		sample = static_cast<std::int16_t>((state = state * 1664525 + 1013904223) >> 18);
	AudioClip clip(std::move(noise), 1, rate);
	for (int i = 0; i < 100; i++) {
		AudioSource &source = Scenes::AddObject("source").Add<AudioSource>();
		source.Object().SetPosition({static_cast<float>(i % 10) - 5, static_cast<float>(i / 10) - 5});
		source.clip = &clip;
		// Pitches run from 0.9 to 1.098, so no two voices read the clip at the same speed.
		source.pitch = 0.9f + 0.002f * static_cast<float>(i);
		source.spatialBlend = 1;
		source.loop = true;
		source.Play();
	}

	std::vector<float> samples(2 * piece);
	const double ms = bench::BestOf(10, [&samples] {
		// Rounds up to whole pieces: 44 of them make 45056 samples per channel, slightly more than
		// a second.
		for (int mixed = 0; mixed < rate; mixed += piece) {
			MixerVoices::Update();
			MixerVoices::Mix(samples.data(), piece, rate);
		}
	});
	bench::Report("100 positional voices, a second of sound", ms, "2 % of its time", 20, 1);
	App::End();
}

const bench::Benchmark sound{"sound", BenchSound};

} // namespace
