/*
 * Keeps textures, clips, mixers and fonts in one store, keyed by path, and hands out plain
 * pointers to what the store owns. Kinds that come from files are looked up in their map first;
 * only a miss builds the file name and makes the resource. Mixers come from no file and must be
 * added before they are asked for, while texts are read anew on each call. Failures end in
 * ReportMissing and an empty result.
 */
#include "engine/Resources.h"

#include "engine/base/Log.h"
#include "engine/draw/Font.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"
#include "engine/system/Files.h"

#include <SDL.h>
#include <stb/stb_image.h>

#include <cstring>
#include <fstream>
#include <map>
#include <set>
#include <stdexcept>

namespace engine {

namespace {

struct ResourceStore {
	std::map<std::string, std::unique_ptr<Texture>> textures;
	std::map<std::string, std::unique_ptr<AudioClip>> clips;
	std::map<std::string, std::unique_ptr<Mixer>> mixers;
	std::map<std::string, std::unique_ptr<Font>> fonts;
	// One set for all kinds: a path that failed as a texture is not logged again when it fails as
	// a clip.
	std::set<std::string> missing;
};

// Never destroyed, so that it outlives all pointers to its resources.
ResourceStore &Store() {
	static ResourceStore &store = *new ResourceStore;
	return store;
}

std::string ResourceFile(const std::string &path, const char *ending) {
	return Resources::Folder() + path + ending;
}

template<class T> T *FindResource(const std::map<std::string, std::unique_ptr<T>> &entries, const std::string &path) {
	const auto entry = entries.find(path);
	return entry == entries.end() ? nullptr : entry->second.get();
}

// A failure is not kept: the next call tries again.
template<class T, class Make>
T *LoadResource(
	std::map<std::string, std::unique_ptr<T>> &entries, const std::string &path, const char *ending, Make &&make) {
	if (T *known = FindResource(entries, path))
		return known;
	const std::string file = ResourceFile(path, ending);
	try {
		if (!Files::Exists(file))
			throw std::runtime_error("there is no file " + file);
		return (entries[path] = make(file)).get();
	} catch (const std::exception &error) {
		// An entry left without a resource would be listed by PicturePaths as loaded.
		entries.erase(path);
		Resources::ReportMissing(path, error.what());
		return nullptr;
	}
}

std::unique_ptr<Texture> ReadPicture(const std::string &path, const std::string &file, Filter filter) {
	const std::vector<std::uint8_t> bytes = Files::Read(file);
	int width = 0, height = 0, channels = 0;
	// The 4 asks for four channels whatever the file has, to match the four bytes of a Color32.
	// The pointer frees the buffer even if a later step throws.
	const std::unique_ptr<stbi_uc, void (*)(void *)> decoded(
		stbi_load_from_memory(bytes.data(), static_cast<int>(bytes.size()), &width, &height, &channels, 4),
		stbi_image_free);
	if (!decoded)
		throw std::runtime_error("broken picture, " + std::string(stbi_failure_reason()));
	// Widened before multiplying, so that the product is not bound to the range of int. A picture
	// of 16 by 8 gives 128 pixels, and 512 bytes to copy.
	std::vector<Color32> pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
	std::memcpy(static_cast<void *>(pixels.data()), decoded.get(), pixels.size() * sizeof(Color32));
	return std::make_unique<Texture>(path, width, height, std::move(pixels), filter);
}

// Only checks that the file is a sound, which is decoded when it is first needed.
std::unique_ptr<AudioClip> OpenClip(const std::string &file) {
	// A WAV file starts with RIFF, four bytes of size, then WAVE. If the file is shorter than 12
	// bytes, zeros remain at the end and the comparison fails.
	char start[12] = {};
	std::ifstream(file, std::ios::binary).read(start, sizeof start);
	if (std::memcmp(start, "RIFF", 4) != 0 || std::memcmp(start + 8, "WAVE", 4) != 0)
		throw std::runtime_error("broken sound, not a WAV file");
	return std::make_unique<AudioClip>(file);
}

} // namespace

Texture *Resources::LoadTexture(const std::string &path, Filter filter) {
	return LoadResource(
		Store().textures, path, ".png", [&](const std::string &file) { return ReadPicture(path, file, filter); });
}

AudioClip *Resources::LoadClip(const std::string &path) {
	return LoadResource(Store().clips, path, ".wav", OpenClip);
}

Mixer *Resources::LoadMixer(const std::string &path) {
	Mixer *known = FindResource(Store().mixers, path);
	if (!known)
		ReportMissing(path, "nothing was added under this path");
	return known;
}

Font *Resources::LoadFont(const std::string &path) {
	return LoadResource(
		Store().fonts, path, ".otf", [](const std::string &file) { return std::make_unique<Font>(file); });
}

std::optional<std::string> Resources::LoadText(const std::string &path) {
	const std::string file = ResourceFile(path, ".json");
	try {
		const std::vector<std::uint8_t> bytes = Files::Read(file);
		return std::string(bytes.begin(), bytes.end());
	} catch (const std::exception &error) {
		Resources::ReportMissing(path, error.what());
		return std::nullopt;
	}
}

void Resources::Add(const std::string &path, std::unique_ptr<Mixer> mixer) {
	// Replacing a mixer destroys the one before, which ends the pointers that LoadMixer gave out
	// for this path.
	Store().mixers[path] = std::move(mixer);
}

void Resources::ReportMissing(const std::string &path, const std::string &reason) {
	if (Store().missing.insert(path).second)
		Log::Warning("resource " + path + ": " + reason);
}

std::vector<std::string> Resources::MissingPaths() {
	// Paths are never taken out, so one that loads at a later try is still listed.
	return {Store().missing.begin(), Store().missing.end()};
}

std::vector<std::string> Resources::PicturePaths() {
	std::vector<std::string> paths;
	for (const auto &[path, texture] : Store().textures)
		paths.push_back(path);
	return paths;
}

std::string Resources::Folder() {
	static const std::string folder = [] {
		// SDL leaves this string to the caller and may return null, in which case the folder is
		// relative to the working directory. The text is copied before it is freed.
		char *program = SDL_GetBasePath(); // with its trailing separator
		const std::string result = std::string(program ? program : "./") + "resources/";
		SDL_free(program);
		return result;
	}();
	return folder;
}

} // namespace engine
