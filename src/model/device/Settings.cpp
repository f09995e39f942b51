/*
 * Keeps the player's settings within their ranges, passes volumes on to the audio mixer and stores
 * everything as JSON. Each setter applies its value and asks for a save; InternalUpdate then
 * counts down a delay and writes the file when it has run out. ReadSettings sends the stored
 * values through the same setters, so an edited file obeys the same limits. A file that could not
 * be read is left alone until there is something to save, and is then copied before it is
 * replaced.
 */
#include "model/device/Settings.h"

#include "audio/SoundAssets.h"
#include "engine/Clock.h"
#include "engine/sound/Mixer.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "io/FileUtility.h"

#include <algorithm>
#include <limits>

namespace tolvaren {

// The settings file, with the default values.
struct Settings::SettingsValue {
	int graphicsLightQuality = 2;
	int graphicsLightUpdateRate = 60;
	float audioMasterVolume = 0;
	float audioMusicVolume = 0;
	float audioAmbienceVolume = 0;
	float audioSoundVolume = 0;
	float audioUIVolume = 0;
	float adaptiveUIPositionScale = 1;
	bool enableSecondaryDashButton = false;
	bool secondaryDashButtonRight = false;

	// The names are the keys in the file. Changing one would leave the value that a player has
	// stored under the old key unread.
	void Members(JsonMembers &members) {
		members.Add("graphicsLightQuality", graphicsLightQuality);
		members.Add("graphicsLightUpdateRate", graphicsLightUpdateRate);
		members.Add("audioMasterVolume", audioMasterVolume);
		members.Add("audioMusicVolume", audioMusicVolume);
		members.Add("audioAmbienceVolume", audioAmbienceVolume);
		members.Add("audioSoundVolume", audioSoundVolume);
		members.Add("audioUIVolume", audioUIVolume);
		members.Add("adaptiveUIPositionScale", adaptiveUIPositionScale);
		members.Add("enableSecondaryDashButton", enableSecondaryDashButton);
		members.Add("secondaryDashButtonRight", secondaryDashButtonRight);
	}
};

void Settings::SetGraphicsLightQuality(int quality) {
	// Values outside the range move to its nearest end, so 7 becomes 2.
	_graphicsLightQuality = std::clamp(quality, 0, 2);
	SetNeedSaving();
}

void Settings::SetGraphicsLightUpdateRate(int rate) {
	_graphicsLightUpdateRate = std::clamp(rate, 15, 60);
	SetNeedSaving();
}

float Settings::GetVolume(const char *parameter) {
	// Without a mixer the result is 0 dB, the top of the range that SetVolume allows.
	float db = 0;
	if (SoundAssets::audioMixer)
		SoundAssets::audioMixer->GetDb(parameter, db);
	return db;
}

void Settings::SetVolume(const char *parameter, float db) {
	// The level is handed to the mixer and not kept in a field here, so the mixer must exist
	// before ReadSettings passes on the stored volumes. A level of +6 dB is set as 0.
	if (SoundAssets::audioMixer)
		SoundAssets::audioMixer->SetDb(parameter, std::clamp(db, -80.f, 0.f));
	SetNeedSaving();
}

void Settings::SetAdaptiveUIPositionScale(float scale) {
	_adaptiveUIPositionScale = std::clamp(scale, 0.f, 1.f);
	SetNeedSaving();
	// Listeners get the clamped scale, so 1.5 reaches them as 1.
	onAdaptiveUIPositionScaleChange.Raise(_adaptiveUIPositionScale);
}

void Settings::SetEnableSecondaryDashButton(bool enable) {
	_enableSecondaryDashButton = enable;
	SetNeedSaving();
}

void Settings::SetSecondaryDashButtonRight(bool right) {
	_secondaryDashButtonRight = right;
	SetNeedSaving();
}

void Settings::ReadSettings() {
	SettingsValue value;
	_isFileUnread = false;
	try {
		// If reading throws, the assignment does not happen and `value` keeps the defaults.
		value = FileUtility::PersistentJsonRead<SettingsValue>(settingsFilePath).value_or(value);
	} catch (const std::exception &error) {
		_isFileUnread = true;
		TolvarenDebug::LogWarning(Format("There was a problem reading the settings, ex {0}", error.what()));
	}
	SetGraphicsLightQuality(value.graphicsLightQuality);
	SetGraphicsLightUpdateRate(value.graphicsLightUpdateRate);
	SetAudioMasterVolume(value.audioMasterVolume);
	SetAudioMusicVolume(value.audioMusicVolume);
	SetAudioAmbienceVolume(value.audioAmbienceVolume);
	SetAudioSoundVolume(value.audioSoundVolume);
	SetAudioUIVolume(value.audioUIVolume);
	SetAdaptiveUIPositionScale(value.adaptiveUIPositionScale);
	SetEnableSecondaryDashButton(value.enableSecondaryDashButton);
	SetSecondaryDashButtonRight(value.secondaryDashButtonRight);
	// The setters above have asked for a save, and setting the delay to 0 withdraws that request.
	if (_isFileUnread)
		_runtimeSavingDelay = 0; // the file stays as it is until the player changes something
	else
		WriteSettings(); // adds missing values, and corrects those out of range
}

void Settings::WriteSettings() {
	// Comes before the attempt, so that the handler below can set another delay when writing
	// fails.
	_runtimeSavingDelay = 0;
	try {
		// If making the copy throws, the flag stays set and the unread file is not overwritten.
		// The next attempt starts with the copy again.
		if (_isFileUnread && FileUtility::Exists(settingsFilePath))
			FileUtility::KeepDamaged(settingsFilePath, "It could not be read when the game started");
		_isFileUnread = false;
		FileUtility::PersistentJsonWrite(settingsFilePath,
			SettingsValue{
				.graphicsLightQuality = _graphicsLightQuality,
				.graphicsLightUpdateRate = _graphicsLightUpdateRate,
				.audioMasterVolume = AudioMasterVolume(),
				.audioMusicVolume = AudioMusicVolume(),
				.audioAmbienceVolume = AudioAmbienceVolume(),
				.audioSoundVolume = AudioSoundVolume(),
				.audioUIVolume = AudioUIVolume(),
				.adaptiveUIPositionScale = _adaptiveUIPositionScale,
				.enableSecondaryDashButton = _enableSecondaryDashButton,
				.secondaryDashButtonRight = _secondaryDashButtonRight,
			});
	} catch (const std::exception &error) {
		// Infinity less any frame time is still infinity, so InternalUpdate never reaches the end
		// of this delay and does not try a failing disk every frame.
		_runtimeSavingDelay = std::numeric_limits<float>::infinity(); // retried after the next change, or at the end
		TolvarenDebug::LogWarning(Format("There was a problem saving the settings, ex {0}", error.what()));
	}
}

void Settings::InternalUpdate() {
	if (!NeedSaving())
		return;
	_runtimeSavingDelay -= engine::Clock::UnscaledDelta();
	// The first check asks whether a save is pending, this one whether its delay ended in this
	// frame. With 0.01 seconds left and a frame of 0.016, the file is written now.
	if (!NeedSaving())
		WriteSettings();
}

} // namespace tolvaren
