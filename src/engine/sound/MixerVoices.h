#pragma once

namespace engine {

class AudioSource;
struct Voice;

// All that sounds at the moment. The main thread says once a frame how loud each voice is to be; the
// sound card's thread mixes them and lets the loudness follow. For the engine alone.
class MixerVoices {
public:
	// Of more voices the loudest are heard, and the others run on silently.
	static constexpr int mostHeard = 128;

	static void Start(AudioSource &source); // its clip, from the beginning
	static void Stop(AudioSource &source);
	static bool IsRunning(const Voice &voice);

	// Reads places, volumes and settings of all that plays, and forgets what has ended. Music that is still
	// being decoded begins later. So that it ends on time this can wait for it, though never for a loop, which has no
	// end.
	static void Update(bool wait = false);
	// Lets the time of all clips run without a sound.
	static void Advance(float seconds);
	// The next piece of sound: two floats a frame, left and right. Any thread.
	static void Mix(float *samples, int frames, int rate);
	// Ends everything.
	static void Clear();
};

} // namespace engine
