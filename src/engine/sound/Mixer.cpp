#include "engine/sound/Mixer.h"

#include "engine/Frame.h"
#include "engine/base/Log.h"
#include "engine/sound/MixerVoices.h"

#include <SDL.h>

#include <atomic>
#include <cmath>
#include <stdexcept>

namespace engine {

namespace {

constexpr float silentDb = -80;

SDL_AudioDeviceID soundDevice = 0;
int soundRate = 0;
bool isDeviceLost = false;
std::atomic<unsigned> mixedPieces = 0; // counted by the device's thread

void MixForDevice(void *, Uint8 *bytes, int size) {
	MixerVoices::Mix(reinterpret_cast<float *>(bytes), size / static_cast<int>(2 * sizeof(float)), soundRate);
	mixedPieces++;
}

// Returns why it failed, or an empty text.
std::string OpenDevice() {
	if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
		return SDL_GetError();
	// Without a card, some systems would print long messages of their own.
	if (SDL_GetNumAudioDevices(0) == 0)
		return "there is no sound card";
	SDL_AudioSpec wanted{};
	wanted.freq = 44100;
	wanted.format = AUDIO_F32SYS;
	wanted.channels = 2;
	wanted.samples = 1024;
	wanted.callback = MixForDevice;
	SDL_AudioSpec got{};
	soundDevice = SDL_OpenAudioDevice(nullptr, 0, &wanted, &got, SDL_AUDIO_ALLOW_FREQUENCY_CHANGE);
	if (!soundDevice)
		return SDL_GetError();
	soundRate = got.freq;
	SDL_PauseAudioDevice(soundDevice, 0);
	// A lost device is reopened with the same driver: another driver could take the card from the sound server.
	SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
	return "";
}

void CloseDevice() {
	if (soundDevice)
		SDL_CloseAudioDevice(soundDevice);
	soundDevice = 0;
	if (SDL_WasInit(SDL_INIT_AUDIO))
		SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// Reopens a lost device, because a restarted sound server has forgotten it.
void RecoverDevice(float dt) {
	constexpr float secondsBetweenTries = 2;
	static float waited = 0;
	isDeviceLost |= soundDevice && SDL_GetAudioDeviceStatus(soundDevice) == SDL_AUDIO_STOPPED;
	waited = isDeviceLost ? waited + dt : 0;
	if (waited < secondsBetweenTries)
		return;
	waited = 0;
	CloseDevice();
	isDeviceLost = !OpenDevice().empty();
}

float ToGain(float db) {
	return db > silentDb ? std::pow(10.f, db / 20) : 0;
}

} // namespace

float MixerGroup::Gain() const {
	return ToGain(db) * (master ? master->Gain() : 1);
}

Mixer::Mixer(std::vector<MixerGroup> groups) {
	for (MixerGroup &group : groups) {
		_groups.push_back(std::make_unique<MixerGroup>(std::move(group)));
		if (_groups.size() > 1)
			_groups.back()->master = _groups.front().get();
	}
}

MixerGroup *Mixer::FindGroup(const std::string &name) {
	for (const std::unique_ptr<MixerGroup> &group : _groups)
		if (group->name == name)
			return group.get();
	return nullptr;
}

bool Mixer::SetDb(const std::string &parameter, float db) {
	for (const std::unique_ptr<MixerGroup> &group : _groups)
		if (group->parameter == parameter) {
			group->db = db > silentDb ? std::min(db, 0.f) : silentDb;
			return true;
		}
	return false;
}

bool Mixer::GetDb(const std::string &parameter, float &db) const {
	for (const std::unique_ptr<MixerGroup> &group : _groups)
		if (group->parameter == parameter) {
			db = group->db;
			return true;
		}
	return false;
}

void frame::OpenSound(AppMode mode) {
	if (mode != AppMode::Window)
		return;
	const std::string problem = OpenDevice();
	if (!problem.empty())
		Log::Warning("the program goes on without sound: " + problem);
}

void frame::CloseSound() {
	CloseDevice();
	isDeviceLost = false;
	MixerVoices::Clear();
}

void frame::UpdateSound(float dt) {
	RecoverDevice(dt);
	MixerVoices::Update(!soundDevice);
	// Sounds run on to their end even when no sound card asks for more.
	static unsigned lastPieces = 0;
	static float waited = 0;
	const unsigned pieces = mixedPieces;
	waited = pieces == lastPieces ? waited + dt : 0;
	lastPieces = pieces;
	if (!soundDevice || waited > 0.5f)
		MixerVoices::Advance(dt);
}

} // namespace engine
