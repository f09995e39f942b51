#pragma once

namespace engine {

class AudioSource;
struct Voice;

// All sounds that play. The main thread sets once a frame how loud each voice is to be; the sound card's thread mixes
// them and fades to that loudness. For the engine alone.
class MixerVoices {
public:
	// Up to this many voices are heard, the loudest; the others run on silently.
	static constexpr int mostHeard = 128;

	static void Start(AudioSource &source); // plays its clip from the beginning
	static void Stop(AudioSource &source);
	static bool IsRunning(const Voice &voice);

	// Reads place, volume and settings of all sources that play, and drops voices that have ended. Music that is still
	// being decoded begins later. With `wait` the call lasts until all sounds but loops are decoded, so that they end
	// on time.
	static void Update(bool wait = false);
	// Advances all clips by that many seconds without mixing them.
	static void Advance(float seconds);
	// Writes the next piece of sound: two samples per frame, left and right. Any thread.
	static void Mix(float *samples, int frames, int rate);
	// Ends all voices, and waits for clips that are still being decoded.
	static void Clear();
};

} // namespace engine
