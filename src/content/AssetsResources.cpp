/*
 * Loads and shares the game's resources: shaders, texture atlases, sounds and the audio mixer,
 * with two helpers for names. Atlases come from one cache that nothing here empties, so the
 * references and pointers to them stay valid. LoadDefaultAssets has to run before an atlas is
 * asked for without a shader and before LoadCopyLightObstacle, since both read shader fields that
 * it sets. Sound groups are made by CreateSoundGroup, found by GetSoundGroup and dropped together
 * by ForgetSounds.
 */
#include "content/Assets.h"

#include "audio/SoundGroup.h"
#include "content/MissingContent.h"
#include "engine/Material.h"
#include "engine/Mixer.h"
#include "engine/Resources.h"
#include "engine/Shader.h"
#include "foundation/TolvarenRandom.h"
#include "render/BatchTextureAtlas.h"

#include <algorithm>
#include <map>
#include <random>
#include <tuple>

namespace tolvaren {

namespace {

// The atlas is built from the material beside it, so the material has to be declared first:
// members are initialised in the order of their declaration.
struct CachedAtlas {
	engine::Material material;
	BatchTextureAtlas atlas;

	CachedAtlas(engine::Texture &texture, engine::Shader *shader, int cellSize)
		: material(shader, &texture), atlas(material, cellSize) {}
};

// By picture, shader and size of the cells.
std::map<std::tuple<engine::Texture *, engine::Shader *, int>, std::unique_ptr<CachedAtlas>> textureAtlasAssets;
UnsafeDictionary<std::string, std::unique_ptr<SoundGroup>> soundGroups;

// The key holds addresses, not paths, so two requests share an atlas only if they bring the same
// texture object.
const BatchTextureAtlas &FindOrMakeAtlas(engine::Texture &texture, engine::Shader *shader, int cellSize) {
	const std::tuple key(&texture, shader, cellSize);
	const auto found = textureAtlasAssets.find(key);
	if (found != textureAtlasAssets.end())
		return found->second->atlas;
	auto made = std::make_unique<CachedAtlas>(texture, shader, cellSize);
	return textureAtlasAssets.emplace(key, std::move(made)).first->second->atlas;
}

// The volumes that players set, each with its group of sounds.
std::unique_ptr<engine::Mixer> MakeMixer() {
	// GetAudioMixerGroup looks groups up by these names, so a name changed here has to change
	// there too.
	std::vector<engine::MixerGroup> groups;
	for (const auto &[name, parameter] : {std::pair{"Master", "master_volume"}, {"Music", "music_volume"},
			 {"Ambience", "ambience_volume"}, {"Sound", "sound_volume"}, {"UI", "ui_volume"}})
		groups.push_back({name, parameter});
	return std::make_unique<engine::Mixer>(std::move(groups));
}

} // namespace

// Further calls do nothing. The mixer is made in code and has to be added under its path before
// LoadMixer can find it there.
void Assets::LoadAudioMixer() {
	if (audioMixer)
		return;
	constexpr const char *mixerPath = "Audio/am_master";
	engine::Resources::Add(mixerPath, MakeMixer());
	audioMixer = engine::Resources::LoadMixer(mixerPath);
}

// The shaders come first because the atlases below use them. The white square is loaded twice with
// different shaders, which gives two atlases of one picture.
void Assets::LoadDefaultAssets() {
	LoadAudioMixer();
	defaultWaterShader = engine::Shader::Find("Tolvaren/water_lit_cutout");
	defaultShader = engine::Shader::Find("Tolvaren/lit_cutout");
	lowShader = engine::Shader::Find("Tolvaren/lit_cutout_low");
	unlitShader = engine::Shader::Find("Tolvaren/unlit_cutout");
	defaultObstacleShader = engine::Shader::Find("Tolvaren/light_obstacle");
	defaultLightShader = engine::Shader::Find("Tolvaren/light_sprite");

	defaultShadowTexture = &LoadTextureAtlas("Content/s_shadow", 16);
	squareTexture = &LoadTextureAtlas("s_white_square", 4, unlitShader);
	litSquareTexture = &LoadTextureAtlas("s_white_square", 4);
	defaultLightTexture = &LoadTextureAtlas("Content/Lighting/s_light_texture_256", 256, defaultLightShader);
	defaultButtonTexture = &LoadTextureAtlas("UI/s_button", 18);
	defaultButtonYellowTexture = &LoadTextureAtlas("UI/s_button_yellow", 18);
	defaultButtonRedTexture = &LoadTextureAtlas("UI/s_button_red", 18);
	defaultButtonGreenTexture = &LoadTextureAtlas("UI/s_button_green", 18);
	defaultFont = engine::Resources::LoadFont("Fonts/f_interface");
}

// Never gives back a null texture: a missing picture ends in an Error that names the path.
engine::Texture &Assets::LoadTexture(const std::string &path, engine::Filter filterMode) {
	if (engine::Texture *texture = engine::Resources::LoadTexture(path, filterMode))
		return *texture;
	throw Error("There is no picture " + path);
}

const BatchTextureAtlas &Assets::LoadTextureAtlas(const std::string &path, int cellSize, engine::Shader *shader) {
	return FindOrMakeAtlas(LoadTexture(path, engine::Filter::Point), shader ? shader : defaultShader, cellSize);
}

// The same picture and cell size under the obstacle shader, taken from the cache after the first
// call. The atlas must have a main texture, as the pointer is followed unchecked.
const BatchTextureAtlas &Assets::LoadCopyLightObstacle(const BatchTextureAtlas &atlas) {
	return FindOrMakeAtlas(*atlas.material.mainTexture, defaultObstacleShader, atlas.cellSize);
}

// An empty id means no sound and gives null without a lookup.
engine::AudioClip *Assets::GetAudioClip(const std::string &id) {
	return id.empty() ? nullptr : engine::Resources::LoadClip(soundAssetPath + id);
}

// The group lives on the heap, so the reference stays good while the dictionary grows, but not
// after ForgetSounds.
SoundGroup &Assets::CreateSoundGroup(const std::string &id) {
	return *soundGroups.AddNew(id, std::make_unique<SoundGroup>());
}

// An unknown id gives null, which callers have to expect. During content loading it is reported as
// well, and Report throws if missing content is not allowed.
const SoundGroup *Assets::GetSoundGroup(std::string_view id) {
	if (const std::unique_ptr<SoundGroup> *group = soundGroups.Find(id))
		return group->get();
	if (MissingContent::IsLoading()) // a misspelt name would be heard by nobody
		MissingContent::Report("sound " + std::string(id));
	return nullptr;
}

void Assets::ForgetSounds() {
	soundGroups = {};
}

engine::MixerGroup &Assets::GetAudioMixerGroup(SoundType type) {
	constexpr std::array names = {"Music", "Ambience", "Sound", "UI"};
	// The number of the sound type picks the name, so the enum and the list must keep the same
	// order. A value outside the list, or a call before LoadAudioMixer, ends in the Error below.
	const auto index = static_cast<std::size_t>(type);
	engine::MixerGroup *group = audioMixer && index < names.size() ? audioMixer->FindGroup(names[index]) : nullptr;
	if (!group)
		throw Error("Cannot find audio mixer group!");
	return *group;
}

// Windows forbids these characters in file names and reserves the listed words for devices. The
// dot is refused as well, so a name must come without an extension: "world.dat" is illegal and
// "world" is not.
bool Assets::IsIllegalName(std::string_view fileName) {
	constexpr std::array illegalStrings = {"CON", "PRN", "AUX", "NUL", "COM1", "COM2", "COM3", "COM4", "COM5", "COM6",
		"COM7", "COM8", "COM9", "LPT1", "LPT2", "LPT3", "LPT4", "LPT5", "LPT6", "LPT7", "LPT8", "LPT9"};
	return fileName.find_first_of("<>:\"/\\|?*.") != std::string_view::npos ||
		std::ranges::find(illegalStrings, fileName) != illegalStrings.end();
}

// Each call seeds its own generator. A length of zero or less gives an empty text.
std::string Assets::GetRandomString(int length) {
	constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
	TolvarenRandom random(static_cast<std::int32_t>(std::random_device()()));
	std::string text;
	for (int i = 0; i < length; i++)
		text += letters[random.NextInt(0, static_cast<int>(letters.size()))];
	return text;
}

} // namespace tolvaren
