/*
 * Writes small files into the resource folder and loads them by paths without an ending, to test
 * what is kept, what counts as missing and what is tried again. Files stay on disk after a test,
 * so one that needs a file to be absent deletes it first.
 */
#include "engine/Resources.h"

#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"
#include "engine/system/Files.h"

#include <doctest/doctest.h>
#include <stb/stb_image_write.h>

#include <algorithm>

using namespace engine;

namespace {

// Returns the path of the new resource, without the ending.
std::string PutResource(const std::string &name, const std::string &content) {
	// The folder may not exist yet. A file of the same name is replaced, and "picture.png" gives
	// "Tests/picture".
	Files::MakeFolder(Resources::Folder() + "Tests");
	Files::Replace(Resources::Folder() + "Tests/" + name, {content.begin(), content.end()});
	return "Tests/" + name.substr(0, name.find('.'));
}

bool IsMissing(const std::string &path) {
	const std::vector<std::string> missing = Resources::MissingPaths();
	return std::find(missing.begin(), missing.end(), path) != missing.end();
}

} // namespace

TEST_CASE("resources: pictures are read at once, without a window, and kept") {
	// The empty file is a placeholder that creates the folder, which the picture writer needs. The
	// last argument below, 8, is the bytes in a row: 2 pixels of 4.
	const std::string path = PutResource("picture.png", "");
	const Color32 pixels[] = {{255, 0, 0, 255}, {0, 255, 0, 128}};
	REQUIRE(stbi_write_png((Resources::Folder() + path + ".png").c_str(), 2, 1, 4, pixels, 8));
	Texture *texture = Resources::LoadTexture(path, Filter::Point);
	REQUIRE(texture);
	CHECK(texture->width == 2);
	CHECK(texture->height == 1);
	CHECK(texture->Pixels() == std::vector<Color32>{pixels[0], pixels[1]});
	// The path alone finds the kept texture: the second filter is ignored and the first one stays.
	CHECK(Resources::LoadTexture(path, Filter::Bilinear) == texture);
	CHECK(texture->filter == Filter::Point);
}

TEST_CASE("resources: what is missing or broken gives none and is remembered") {
	const std::string broken = PutResource("broken.png", "\x89PNG no picture");
	PutResource("broken.wav", "RIFF no sound");
	PutResource("broken.otf", "no font");
	CHECK(Resources::LoadTexture(broken, Filter::Point) == nullptr);
	CHECK(Resources::LoadClip(broken) == nullptr);
	CHECK(Resources::LoadFont(broken) == nullptr);
	// All three broken files share this path, so one remembered failure is enough for the check.
	CHECK(IsMissing(broken));
	CHECK(Resources::LoadMixer("Tests/no_mixer") == nullptr);
	CHECK(IsMissing("Tests/no_mixer"));
	CHECK_FALSE(Resources::LoadText("Tests/no_text"));

	// A sound file with a header but no data is found to be broken only when it is decoded.
	AudioClip *cut = Resources::LoadClip(PutResource("cut.wav", "RIFF1234WAVEfmt "));
	REQUIRE(cut);
	CHECK(cut->Length() == 0);
}

TEST_CASE("resources: a clip that was missing is found once it is there") {
	Files::Delete(Resources::Folder() + "Tests/late.wav");
	CHECK(Resources::LoadClip("Tests/late") == nullptr);
	PutResource("late.wav", "RIFF1234WAVEfmt ");
	// For clips a failure is not final: the same path is looked up again.
	CHECK(Resources::LoadClip("Tests/late") != nullptr);
}

TEST_CASE("resources: texts are read, and what code adds is found under its path") {
	CHECK(Resources::LoadText(PutResource("text.json", "{\"a\": 1}")) == "{\"a\": 1}");
	// Ownership passes to the resources, and no file is needed for this path.
	Resources::Add("Tests/mixer", std::make_unique<Mixer>(std::vector<MixerGroup>{{"Master", "master_volume"}}));
	REQUIRE(Resources::LoadMixer("Tests/mixer"));
	CHECK(Resources::LoadMixer("Tests/mixer")->FindGroup("Master"));
}
