/*
 * Checks the reading and writing of records as JSON, first as text in memory, then as files in the
 * data folder, then for the translations of the game. A record names its members once, in Members,
 * and both directions go through that method. Text that does not fit the record raises an Error,
 * whereas the file functions turn the same failure into an empty result.
 */
#include "engine/App.h"
#include "engine/system/Files.h"
#include "io/FileUtility.h"
#include "io/TranslationJSON.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// The order of the Add calls is the order in the written text. A member that the text lacks keeps
// the initial value given here.
struct Options {
	int quality = 2;
	float volume = -0.1f;
	bool isOn = false;

	void Members(JsonMembers &members) {
		members.Add("quality", quality);
		members.Add("volume", volume);
		members.Add("isOn", isOn);
	}
};

void PutFile(const char *name, std::string_view text) {
	engine::Files::Replace(engine::App::DataFolder() + "/" + name, {text.begin(), text.end()});
}

} // namespace

TEST_CASE("json: a record in its own order, missing and unknown members") {
	CHECK(Json::Write(Options{.quality = 1, .isOn = true}).starts_with("{\n  \"quality\": 1,\n  \"volume\": -0.1"));
	const auto options = Json::Read<Options>(R"({"unknown": [1], "isOn": true})");
	CHECK(options->isOn);
	CHECK(options->quality == 2);
	CHECK(Json::Read<Options>(Json::Write(Options{}))->volume == -0.1f);
	CHECK(!Json::Read<Options>("null"));
	// 4294967297 is 2^32 + 1 and would turn into 1 if it were cut to 32 bits; -1e300 is beyond the
	// range of a float.
	for (const char *broken : {"", "{", "[]", "3", R"({"quality": "high"})", R"({"isOn": 1})",
			 R"({"quality": 4294967297})", R"({"volume": -1e300})"})
		CHECK_THROWS_AS(Json::Read<Options>(broken), Error);
	CHECK_THROWS_AS(Json::Read<TranslationJSON>(R"({"translationItems": [3]})"), Error);
	// The nesting sits in a member the record does not know, so skipping a value needs a depth
	// limit as well. Without one, a recursive parser could run out of stack here.
	const std::string deep = std::string(200'000, '[') + std::string(200'000, ']');
	CHECK_THROWS_AS(Json::Read<Options>(R"({"a": )" + deep + R"(, "b": 1, "c": 2})"), Error);
}

TEST_CASE("json: a file that is missing or damaged gives none, and the damaged one is kept") {
	// This needs a data folder without options.json, so it has to come before the first PutFile.
	CHECK(!FileUtility::PersistentJsonRead<Options>("options.json"));
	PutFile("options.json", "{ a long text that is no JSON at all, much longer than the next content of the file ...");
	CHECK(!FileUtility::PersistentJsonRead<Options>("options.json"));
	CHECK(engine::Files::Read(engine::App::DataFolder() + "/options.json.damaged").at(2) == 'a');
	FileUtility::PersistentJsonWrite("options.json", Options{.quality = 1});
	CHECK(FileUtility::PersistentJsonRead<Options>("options.json")->quality == 1);
}

TEST_CASE("json: translations") {
	const auto file = Json::Read<TranslationJSON>(R"({
		"type": "english",
		"globalTranslations": {"tolvaren:play": "Play"},
		"translationItems": [
			{"translationNamespace": "tolvaren:item.", "translations": {"workbench": "Workbench", "axe": "Axe"}},
			{"translationNamespace": "tolvaren:tile."}
		]
	})");
	std::string texts;
	file->ForEachTranslation([&](const std::string &key, const std::string &text) { texts += key + "=" + text + ";"; });
	// Items come in the order of the file, not sorted, and the global texts last although the file
	// has them first. A key is the namespace and the name simply joined, and an item without
	// translations adds nothing.
	CHECK(texts == "tolvaren:item.workbench=Workbench;tolvaren:item.axe=Axe;tolvaren:play=Play;");
	CHECK(
		Json::Read<TranslationJSON>(Json::Write(*file))->translationItems[1].translationNamespace == "tolvaren:tile.");
	CHECK(Json::Read<TranslationJSON>(R"({"type": "english"})")->translationItems.empty());
}
