#pragma once

namespace engine {

class AudioSource;
struct Voice;

// All sounds that play. The main thread sets their loudness once a frame; the sound card's thread mixes them. For the
// engine alone.
class MixerVoices {
public:
	// Only the loudest are heard; the others run on silently.
	static constexpr int mostHeard = 128;

	static void Start(AudioSource &source);
	static void Stop(AudioSource &source);
	static bool IsRunning(const Voice &voice);

	// Reads the settings of all sources that play. With `wait` the call lasts until all sounds but loops are decoded,
	// so that they end on time.
	static void Update(bool wait = false);
	// Advances all clips without mixing them.
	static void Advance(float seconds);
	// Writes the next piece of sound: two samples per frame, left and right. Any thread.
	static void Mix(float *samples, int frames, int rate);
	// Also waits for clips that are still being decoded.
	static void Clear();
};

} // namespace engine
