#pragma once

#include "engine/draw/Texture.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class AudioClip;
class Font;
class Mixer;

// Files below resources/ beside the program, and what `Add` puts under a path. Paths have no file ending. All but texts
// are loaded once and kept. For a missing or broken file the result is null; a sound that turns out broken when it is
// decoded is silent.
struct Resources {
	static Texture *LoadTexture(const std::string &path, Filter filter); // the first call for a path sets its filter
	static AudioClip *LoadClip(const std::string &path);
	static Mixer *LoadMixer(const std::string &path);
	static Font *LoadFont(const std::string &path);
	static std::optional<std::string> LoadText(const std::string &path);

	static void Add(const std::string &path, std::unique_ptr<Mixer> mixer);

	static std::vector<std::string> MissingPaths(); // all that could not be loaded
	static std::vector<std::string> PicturePaths(); // all that are loaded
	// Adds the path to MissingPaths, and logs the reason once.
	static void ReportMissing(const std::string &path, const std::string &reason);
	static std::string Folder(); // with a trailing "/"
};

} // namespace engine
