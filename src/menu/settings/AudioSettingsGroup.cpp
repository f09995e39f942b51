/*
 * Connects five volume sliders to the stored settings in both directions: SetupGroup passes slider
 * changes to the setters, and UpdateGraphics loads the stored values into the sliders. The setters
 * are wrapped by WhenChosen, so that loading through OnChangeToThis does not write the values
 * back.
 */
#include "menu/settings/AudioSettingsGroup.h"

#include "model/device/Settings.h"
#include "ui/SliderUI.h"

namespace tolvaren {

void AudioSettingsGroup::SetupGroup() {
	SettingsGroup::SetupGroup();
	masterSlider->onChanged.Add(WhenChosen<float>(Settings::SetAudioMasterVolume));
	musicSlider->onChanged.Add(WhenChosen<float>(Settings::SetAudioMusicVolume));
	ambienceSlider->onChanged.Add(WhenChosen<float>(Settings::SetAudioAmbienceVolume));
	soundSlider->onChanged.Add(WhenChosen<float>(Settings::SetAudioSoundVolume));
	uiSlider->onChanged.Add(WhenChosen<float>(Settings::SetAudioUIVolume));
}

void AudioSettingsGroup::UpdateGraphics() {
	masterSlider->SetValue(Settings::AudioMasterVolume());
	musicSlider->SetValue(Settings::AudioMusicVolume());
	ambienceSlider->SetValue(Settings::AudioAmbienceVolume());
	soundSlider->SetValue(Settings::AudioSoundVolume());
	uiSlider->SetValue(Settings::AudioUIVolume());
}

} // namespace tolvaren
