/*
 * Checks how settings are read, corrected, kept when damaged and saved after a delay. Settings is
 * static and works on one file in the data folder, so every case begins with a SettingsFile, which
 * deletes that file and puts in a mixer of its own. The cases then write a file or block its path,
 * call ReadSettings, and look at both the values and what is on the disk.
 */
#include "model/device/Settings.h"

#include "audio/SoundAssets.h"
#include "engine/sound/Mixer.h"
#include "engine/system/Files.h"
#include "tests/engine/Headless.h"

#include <filesystem>

using namespace tolvaren;
using engine::Files;

namespace {

struct SettingsFile : Headless {
	SettingsFile() {
		Files::Delete(path);
		SoundAssets::audioMixer = &mixer;
	}
	~SettingsFile() {
		// The mixer is a member of this object, so the shared pointer has to leave it before the
		// members are destroyed.
		SoundAssets::audioMixer = mixerBefore;
		Files::Delete(path + ".damaged");
	}

	void Write(const std::string &text) { Files::Replace(path, {text.begin(), text.end()}); }
	std::string Read() {
		const std::vector<std::uint8_t> bytes = Files::Read(path);
		return {bytes.begin(), bytes.end()};
	}
	bool Holds(const std::string &text) { return Read().find(text) != std::string::npos; }

	const std::string path = engine::App::DataFolder() + "/" + Settings::settingsFilePath;
	// Member initialisers run before the constructor's body, so this still catches the old
	// pointer.
	engine::Mixer *mixerBefore = SoundAssets::audioMixer;
	engine::Mixer mixer{{{"Master", "master_volume"}, {"Music", "music_volume"}, {"Ambience", "ambience_volume"},
		{"Sound", "sound_volume"}, {"UI", "ui_volume"}}};
};

// Compared character by character, so the order of the keys, the number format and the final line
// break all count.
constexpr const char *defaults = R"({
  "graphicsLightQuality": 2,
  "graphicsLightUpdateRate": 60,
  "audioMasterVolume": 0.0,
  "audioMusicVolume": 0.0,
  "audioAmbienceVolume": 0.0,
  "audioSoundVolume": 0.0,
  "audioUIVolume": 0.0,
  "adaptiveUIPositionScale": 1.0,
  "enableSecondaryDashButton": false,
  "secondaryDashButtonRight": false
}
)";

} // namespace

TEST_CASE("settings: a new device gets the defaults") {
	SettingsFile file;
	// Moved away from the default, so that the 2 below proves that reading without a file resets
	// the value.
	Settings::SetGraphicsLightQuality(0);
	Settings::ReadSettings();
	CHECK(Settings::GraphicsLightQuality() == 2);
	CHECK(file.Read() == defaults);
}

TEST_CASE("settings: values out of range come back into it, and missing ones take their default") {
	SettingsFile file;
	// Covers values beyond either end, missing keys and an unknown key: quality 7 becomes 2,
	// update rate 5 becomes 15, and music volume -100 becomes -80. The corrected values are also
	// written back.
	file.Write(R"({"graphicsLightQuality": 7, "graphicsLightUpdateRate": 5, "audioMusicVolume": -100,
		"audioUIVolume": 3, "adaptiveUIPositionScale": -1, "secondaryDashButtonRight": true, "new": {}})");
	Settings::ReadSettings();
	CHECK(Settings::GraphicsLightQuality() == 2);
	CHECK(Settings::GraphicsLightUpdateRate() == 15);
	CHECK(Settings::AudioMusicVolume() == -80);
	CHECK(Settings::AudioUIVolume() == 0);
	CHECK(Settings::AudioSoundVolume() == 0);
	CHECK(Settings::AdaptiveUIPositionScale() == 0);
	CHECK(Settings::SecondaryDashButtonRight());
	CHECK(file.Holds("\"graphicsLightUpdateRate\": 15"));
}

TEST_CASE("settings: a damaged file is kept beside and does not stop the game") {
	// The texts are an empty file, one cut short, JSON that is not an object, and a value of the
	// wrong type.
	for (const std::string damaged : {"", "{", "[]", "{\"audioMusicVolume\": \"loud\"}"}) {
		SettingsFile file;
		file.Write(damaged);
		Settings::ReadSettings();
		CHECK(file.Read() == defaults);
		CHECK(Files::Read(file.path + ".damaged") == std::vector<std::uint8_t>(damaged.begin(), damaged.end()));
	}
}

TEST_CASE("settings: without a file that can be read and written the game goes on, and tries again in the end") {
	SettingsFile file;
	// A folder at the path of the file blocks reading as well as writing.
	Files::MakeFolder(file.path);
	CHECK_NOTHROW(Settings::ReadSettings());
	CHECK(Settings::GraphicsLightQuality() == 2);
	Settings::SetAudioMusicVolume(-10);
	// One frame as long as the whole delay makes the save due at once. It fails on the folder, so
	// the change must stay marked as unsaved.
	file.Frames(1, Settings::savingDelay);
	Settings::InternalUpdate();
	CHECK(Settings::NeedSaving());
	Files::Delete(file.path);
	Settings::WriteSettings();
	CHECK_FALSE(Settings::NeedSaving());
	CHECK(file.Holds("\"audioMusicVolume\": -10.0"));
}

TEST_CASE("settings: a file that cannot be read is never lost") {
	SettingsFile file;
	const std::string elsewhere = file.path + ".moved";
	file.Write(R"({"audioMusicVolume": -30})");
	std::filesystem::rename(file.path, elsewhere);
	std::filesystem::create_symlink(file.path, file.path); // a link to itself, so it cannot be read
	Settings::ReadSettings();
	// Saving the defaults now would replace something that was never read, so nothing may be
	// pending.
	CHECK_FALSE(Settings::NeedSaving());
	CHECK(std::filesystem::is_symlink(file.path));

	std::filesystem::rename(elsewhere, file.path);
	Settings::SetAudioUIVolume(-10);
	Settings::WriteSettings();
	CHECK(file.Holds("\"audioUIVolume\": -10.0"));
	// These 25 bytes are the text written at the start: the file that was not read has been set
	// aside by the save.
	CHECK(Files::Read(file.path + ".damaged").size() == 25);
}

TEST_CASE("settings: a change is written once, ten seconds after the last one") {
	SettingsFile file;
	Settings::ReadSettings();
	const auto pass = [&](int seconds) {
		for (int i = 0; i < seconds * 10; i++) {
			file.Frames(1, 0.1f);
			Settings::InternalUpdate();
		}
	};
	Settings::SetAudioMusicVolume(-10);
	pass(5);
	Settings::SetAudioMusicVolume(-20);
	pass(9);
	// 14 seconds have passed since the first change but only 9 since the last, so nothing is
	// written yet. Two more seconds pass the limit.
	CHECK(file.Read() == defaults);
	pass(2);
	CHECK(file.Holds("\"audioMusicVolume\": -20.0"));
	CHECK_FALSE(Settings::NeedSaving());
}
