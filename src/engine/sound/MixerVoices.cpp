#include "engine/sound/MixerVoices.h"

#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <future>
#include <mutex>
#include <utility>
#include <vector>

namespace engine {

// Loudness on the left and right.
using Gains = std::array<float, 2>;

// A clip that plays. It may outlive its source, to fade out.
struct Voice {
	std::shared_future<AudioClip::SoundPointer> decoded;
	AudioSource *source; // none once stopped; only the main thread reads it
	std::atomic<bool> hasEnded = false;

	// voicesLock guards the fields below.
	AudioClip::SoundPointer sound;
	std::uint64_t place = 0; // in the clip, in frames x 2^32
	float pitch = 1;
	bool loops = false;
	bool isStopped = false; // fades out in the next piece of sound, and ends
	bool isHeard = false;   // one of the loudest
	bool hasBegun = false;
	float share = 1; // see ShareLoudness
	Gains goal{};
	Gains gains{}; // at the end of the last piece of sound

	std::uint64_t End() const { return static_cast<std::uint64_t>(sound->frames) << 32; }
	float Loudness() const { return std::max(goal[0], goal[1]); }

	// Does nothing until the sound is decoded, which for music is some time after Start.
	void TakeSound() {
		if (sound || decoded.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
			return;
		sound = decoded.get();
		if (sound->frames == 0)
			hasEnded = true;
	}

	void Wrap() {
		if (place < End())
			return;
		if (loops)
			place %= End();
		else
			hasEnded = true;
	}

	template<int channels> void Add(float *out, int frames, std::uint64_t step, const Gains &wanted);
};

namespace {

constexpr float fullUntil = 5;
constexpr float silentFrom = 30;

std::mutex voicesLock;
std::vector<std::shared_ptr<Voice>> voices; // changed by the main thread alone, under the lock
std::vector<Voice *> heardVoices;           // reused, to save allocations
float limiterGain = 1;                      // guarded by the lock

// How loud the source is at the main camera. Left and right are heard as from 10 units in front of the scene's plane,
// so that a sound moves softly from side to side.
Gains GainsAtCamera(const AudioSource &source) {
	const float volume = std::clamp(source.volume, 0.f, 1.f) * (source.group ? source.group->Gain() : 1);
	const float blend = std::clamp(source.spatialBlend, 0.f, 1.f);
	if (!(volume > 0)) // also for NaN
		return {};
	if (!(blend > 0))
		return {volume, volume};
	float nearness = 0, side = 0;
	if (const Camera *camera = Camera::Main()) {
		const Vector2 way = source.Object().Position().Plane() - camera->Object().Position().Plane();
		if (!std::isfinite(way.SquaredLength())) // a NaN would spoil the whole mix
			return {};
		nearness = std::clamp((silentFrom - way.Length()) / (silentFrom - fullUntil), 0.f, 1.f);
		side = blend * way.x / std::sqrt(way.SquaredLength() + 100);
	}
	const float loudness = volume * (1 - blend + blend * nearness);
	return {loudness * std::min(1.f, 1 - side), loudness * std::min(1.f, 1 + side)};
}

// At pitch 0, Voice::Add would divide by zero.
float SafePitch(float pitch) {
	return pitch > 0.01f ? std::min(pitch, 10.f) : 0.01f;
}

std::uint64_t ToPlace(double frames) {
	return static_cast<std::uint64_t>(frames * 4294967296.0);
}

// When voices begin the same clip at the same time, their sum is made as loud as the loudest: a blow that hits a crowd
// would otherwise be a bang. Loops are left out: one that plays on alone would stay quiet.
void ShareLoudness() {
	for (Voice *voice : heardVoices) {
		if (voice->hasBegun || voice->loops || !voice->sound)
			continue;
		float loudest = 0, sum = 0;
		for (const Voice *other : heardVoices)
			if (!other->hasBegun && !other->loops && other->sound == voice->sound) {
				loudest = std::max(loudest, other->Loudness());
				sum += other->Loudness();
			}
		voice->share = loudest / sum;
	}
}

// Turns everything down while it is too loud, and slowly up again.
void Limit(float *samples, int frames, int rate) {
	constexpr float ceiling = 0.9f;
	constexpr float recoveryPerSecond = 1.5f;
	float peak = ceiling;
	for (int i = 0; i < frames * 2; i++)
		peak = std::max(peak, std::abs(samples[i]));
	const float from = limiterGain;
	limiterGain =
		std::min(ceiling / peak, from + recoveryPerSecond * static_cast<float>(frames) / static_cast<float>(rate));
	if (from == 1 && limiterGain == 1)
		return;
	// The gain falls within a millisecond, but rises over the whole piece.
	const auto ramp = static_cast<float>(limiterGain < from ? std::clamp(rate / 1000, 1, frames) : frames);
	for (int i = 0; i < frames * 2; i++)
		samples[i] *= from + (limiterGain - from) * std::min(static_cast<float>(i / 2 + 1) / ramp, 1.f);
}

// Keeps samples within 1: the sound card would cut off louder ones, which crackles.
float Soften(float sample) {
	constexpr float knee = 0.7f;
	const float beyond = std::abs(sample) - knee;
	if (beyond <= 0)
		return sample;
	return std::copysign(knee + (1 - knee) * std::tanh(beyond / (1 - knee)), sample);
}

} // namespace

template<int channels> void Voice::Add(float *out, int frames, std::uint64_t step, const Gains &wanted) {
	constexpr float toFloat = 1 / 32768.f;
	const float leftStep = (wanted[0] - gains[0]) * toFloat / static_cast<float>(frames);
	const float rightStep = (wanted[1] - gains[1]) * toFloat / static_cast<float>(frames);
	float left = gains[0] * toFloat, right = gains[1] * toFloat;
	const std::int16_t *samples = sound->samples.data();
	while (frames > 0 && !hasEnded) {
		// A run never passes the clip's end, so that the inner loop need not check for it.
		const std::uint64_t fitting = (End() - 1 - place) / step + 1;
		const int run = static_cast<int>(std::min<std::uint64_t>(fitting, static_cast<std::uint64_t>(frames)));
		std::uint64_t at = place;
		for (int i = 0; i < run; i++) {
			const std::int16_t *sample = samples + (at >> 32) * channels;
			const float share = static_cast<float>(static_cast<std::int32_t>((at >> 8) & 0xffffff)) / 16777216.f;
			const float first = sample[0] + share * static_cast<float>(sample[channels] - sample[0]);
			const float second =
				channels == 1 ? first : sample[1] + share * static_cast<float>(sample[channels + 1] - sample[1]);
			out[0] += first * left;
			out[1] += second * right;
			left += leftStep;
			right += rightStep;
			out += 2;
			at += step;
		}
		place = at;
		frames -= run;
		Wrap();
	}
}

void MixerVoices::Start(AudioSource &source) {
	Stop(source);
	if (!source.clip)
		return;
	auto voice = std::make_shared<Voice>();
	voice->decoded = source.clip->GetSound();
	voice->source = &source;
	voice->pitch = SafePitch(source.pitch);
	voice->loops = source.loop;
	voice->goal = GainsAtCamera(source);
	voice->TakeSound();
	source._voice = voice;
	const std::lock_guard guard(voicesLock);
	voices.push_back(std::move(voice));
}

void MixerVoices::Stop(AudioSource &source) {
	if (!source._voice)
		return;
	source._voice->source = nullptr;
	const std::lock_guard guard(voicesLock);
	source._voice->isStopped = true;
	if (!source._voice->sound)
		source._voice->hasEnded = true; // nothing to fade out
	source._voice = nullptr;
}

bool MixerVoices::IsRunning(const Voice &voice) {
	return !voice.hasEnded;
}

void MixerVoices::Update(bool wait) {
	// Changes are collected without the lock, because the sound card's thread waits for it.
	struct Change {
		Voice *voice;
		Gains goal;
	};
	static std::vector<Change> changes;
	changes.clear();
	for (const std::shared_ptr<Voice> &voice : voices)
		if (voice->source && !voice->hasEnded)
			changes.push_back({voice.get(), GainsAtCamera(*voice->source)});

	if (wait)
		for (const Change &change : changes)
			if (!change.voice->source->loop)
				change.voice->decoded.wait();

	const std::lock_guard guard(voicesLock);
	for (const std::shared_ptr<Voice> &voice : voices)
		voice->TakeSound();
	for (const Change &change : changes) {
		change.voice->goal = change.goal;
		change.voice->pitch = SafePitch(change.voice->source->pitch);
		change.voice->loops = change.voice->source->loop;
	}
	std::erase_if(voices, [](const std::shared_ptr<Voice> &voice) { return voice->sound && voice->hasEnded; });
}

void MixerVoices::Advance(float seconds) {
	const std::lock_guard guard(voicesLock);
	for (const std::shared_ptr<Voice> &voice : voices) {
		if (voice->isStopped)
			voice->hasEnded = true;
		if (voice->hasEnded || !voice->sound)
			continue;
		voice->place += ToPlace(double{seconds} * voice->pitch * voice->sound->rate);
		voice->Wrap();
	}
}

void MixerVoices::Mix(float *samples, int frames, int rate) {
	std::fill_n(samples, frames * 2, 0.f);
	const std::lock_guard guard(voicesLock);
	heardVoices.clear();
	for (const std::shared_ptr<Voice> &voice : voices) {
		voice->isHeard = !voice->hasEnded && !voice->isStopped && voice->Loudness() > 0;
		if (voice->isHeard)
			heardVoices.push_back(voice.get());
	}
	if (heardVoices.size() > mostHeard) {
		const auto surplus = heardVoices.begin() + mostHeard;
		std::nth_element(heardVoices.begin(), surplus, heardVoices.end(),
			[](const Voice *a, const Voice *b) { return a->Loudness() > b->Loudness(); });
		std::for_each(surplus, heardVoices.end(), [](Voice *voice) { voice->isHeard = false; });
	}

	ShareLoudness();
	for (const std::shared_ptr<Voice> &voice : voices) {
		if (voice->hasEnded || !voice->sound)
			continue;
		const float share = voice->isHeard ? voice->share : 0;
		const Gains wanted = {voice->goal[0] * share, voice->goal[1] * share};
		if (!std::exchange(voice->hasBegun, true))
			voice->gains = wanted;
		const std::uint64_t step = ToPlace(double{voice->pitch} * voice->sound->rate / rate);
		if (wanted == Gains{} && voice->gains == Gains{}) {
			voice->place += step * static_cast<std::uint64_t>(frames);
			voice->Wrap();
		} else {
			if (voice->sound->channels == 1)
				voice->Add<1>(samples, frames, step, wanted);
			else
				voice->Add<2>(samples, frames, step, wanted);
			voice->gains = wanted;
		}
		if (voice->isStopped)
			voice->hasEnded = true;
	}
	Limit(samples, frames, rate);
	for (int i = 0; i < frames * 2; i++)
		samples[i] = Soften(samples[i]);
}

void MixerVoices::Clear() {
	for (const std::shared_ptr<Voice> &voice : voices)
		voice->decoded.wait(); // no decoding may still run when the program ends
	const std::lock_guard guard(voicesLock);
	for (const std::shared_ptr<Voice> &voice : voices)
		voice->hasEnded = true;
	voices.clear();
	limiterGain = 1;
}

} // namespace engine
