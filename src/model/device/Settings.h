#pragma once

#include "foundation/Types.h"

namespace tolvaren {

// What the player has set on this device. Every setter brings the value into its range and applies it at once; the file
// is written ten seconds after the last change.
class Settings {
public:
	static constexpr const char *settingsFilePath = "settings.json";
	static constexpr float savingDelay = 10;

	// From 0 to 2.
	static int GraphicsLightQuality() { return _graphicsLightQuality; }
	static void SetGraphicsLightQuality(int quality);
	// How many times a second the light is drawn at most, from 15 to 60.
	static int GraphicsLightUpdateRate() { return _graphicsLightUpdateRate; }
	static void SetGraphicsLightUpdateRate(int rate);

	// In decibels, from -80 to 0.
	static float AudioMasterVolume() { return GetVolume("master_volume"); }
	static float AudioMusicVolume() { return GetVolume("music_volume"); }
	static float AudioAmbienceVolume() { return GetVolume("ambience_volume"); }
	static float AudioSoundVolume() { return GetVolume("sound_volume"); }
	static float AudioUIVolume() { return GetVolume("ui_volume"); }
	static void SetAudioMasterVolume(float db) { SetVolume("master_volume", db); }
	static void SetAudioMusicVolume(float db) { SetVolume("music_volume", db); }
	static void SetAudioAmbienceVolume(float db) { SetVolume("ambience_volume", db); }
	static void SetAudioSoundVolume(float db) { SetVolume("sound_volume", db); }
	static void SetAudioUIVolume(float db) { SetVolume("ui_volume", db); }

	// 1 puts the widgets of the four corners into the corners of the window, 0 into those of its 16:9 middle. Without
	// effect in a narrower window.
	static float AdaptiveUIPositionScale() { return _adaptiveUIPositionScale; }
	static void SetAdaptiveUIPositionScale(float scale);
	static inline Event<float> onAdaptiveUIPositionScaleChange;

	static bool EnableSecondaryDashButton() { return _enableSecondaryDashButton; }
	static void SetEnableSecondaryDashButton(bool enable);
	static bool SecondaryDashButtonRight() { return _secondaryDashButtonRight; }
	static void SetSecondaryDashButtonRight(bool right);

	// Call this once, when the game starts. Missing values get their defaults, and so do all values if the file is
	// damaged or cannot be read. A damaged file is kept as a copy.
	static void ReadSettings();
	// A failure is only logged; the write is tried again after the next change or at the end of the game.
	static void WriteSettings();

	// Call this each frame.
	static void InternalUpdate();
	static bool NeedSaving() { return _runtimeSavingDelay > 0; }

private:
	struct SettingsValue;

	static float GetVolume(const char *parameter);
	static void SetVolume(const char *parameter, float db);
	static void SetNeedSaving() { _runtimeSavingDelay = savingDelay; }

	static inline int _graphicsLightQuality = 2;
	static inline int _graphicsLightUpdateRate = 60;
	static inline float _adaptiveUIPositionScale = 1;
	static inline bool _enableSecondaryDashButton = false;
	static inline bool _secondaryDashButtonRight = false;
	static inline float _runtimeSavingDelay = 0; // 0: nothing waits to be written
	static inline bool _isFileUnread = false;    // the file exists, but could not be read
};

} // namespace tolvaren
