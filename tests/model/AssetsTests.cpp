/*
 * Checks what the game keeps on the device, and how it finds content, pictures and sounds. The
 * tests of device files write through Progress, Consent or DeviceFile, spoil or swap the file in
 * the data folder, and load again, to see that values come back and that a damaged file is kept.
 * Progress is static, so a value in memory proves nothing until LoadGameData has read it from the
 * file. Later tests cover buying heroes, caching of cut pictures and rules for names.
 */
#include "model/Assets.h"

#include "audio/SoundGroup.h"
#include "engine/App.h"
#include "engine/draw/Material.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/system/Files.h"
#include "io/ByteReader.h"
#include "model/Content.h"
#include "model/actors/EntityContent.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/ConsentScreen.h"
#include "render/BatchTextureAtlas.h"

#include "audio/SoundAssets.h"
#include "model/device/Consent.h"
#include "model/device/DeviceFile.h"
#include "model/device/Progress.h"
#include "render/PictureAssets.h"
#include "tests/io/Bytes.h"

#include <doctest/doctest.h>

#include <csignal>
#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

using namespace tolvaren;
using engine::Files;

namespace {

std::string InData(const std::string &file) {
	return engine::App::DataFolder() + "/" + file;
}

// Remembers only the screen shown last, and answers with whatever age the test has set.
struct TestConsentScreen : ConsentScreen {
	std::string shown;
	float age = 0;

	void ShowGamePolicy() override { shown = "game"; }
	void ShowVensaPolicy(const std::string &ageText, bool canAgree) override {
		shown = "vensa " + ageText + (canAgree ? " can agree" : "");
	}
	float GetAge() const override { return age; }
};

struct Hero : PlayerCharacterType {
	struct Values {
		std::int32_t cost;
	};
	explicit Hero(const Values &values) : _cost(values.cost) {}
	std::int32_t AddToStore() const override { return _cost; }

private:
	std::int32_t _cost;
};

// The heroes are static because Assets gets pointers to them, which would otherwise dangle after
// the return. They cost 0, 100 and 200 runes.
void LoadHeroes() {
	static const PrivateContent<Hero> heroes[] = {
		{"Free", 0, "hero0", {0}}, {"Cheap", 1, "hero1", {100}}, {"Dear", 2, "hero2", {200}}};
	Assets::LoadContent({&heroes[0], &heroes[1], &heroes[2]});
}

} // namespace

TEST_CASE("device files: progress comes back, and a new device begins with the defaults") {
	// Without the file, the load has to act as on a new device: make an id and take the defaults.
	Files::Delete(InData("game.dat"));
	Progress::LoadGameData();
	const Guid guid = Progress::localGuid;
	CHECK_FALSE(guid.IsEmpty());
	CHECK(Progress::ElementalRunes() == 0);
	CHECK(Progress::currentAvalaibleRuneRewarded == 6);
	CHECK(Progress::GetDeserializeOtherGameData<std::uint16_t>("step", 4) == 4);

	// Progress stores quests as tags, without reading them.
	Progress::dailyQuestSaves[1]->SetSerialize("quest_type", "kill_entity");
	Progress::SetOtherGameData("step", std::uint16_t{9});
	Progress::AddElementalRunes(30);
	// Clears the values in memory, so that what is checked below can only come from the file.
	Progress::localGuid = {};
	Progress::dailyQuestSaves = {};
	Progress::LoadGameData();
	CHECK(Progress::localGuid == guid);
	CHECK(Progress::ElementalRunes() == 30);
	CHECK(Progress::GetDeserializeOtherGameData<std::uint16_t>("step", 4) == 9);
	CHECK(Progress::dailyQuestSaves[1]->GetDeserialize<std::string>("quest_type") == "kill_entity");
	// A slot without a quest comes back as an empty tag, not as null.
	CHECK(Progress::dailyQuestSaves[2]->Count() == 0);
}

TEST_CASE("device files: a damaged one is kept beside and does not stop the game") {
	for (const Bytes &damaged : {Bytes{}, Bytes{1, 2, 3}, Bytes{255, 255, 255, 255, 1}, Bytes{255, 255, 255, 127, 1},
			 Bytes{2, 0, 0, 0, 7, 7}}) {
		// Removed in each round, so that the copy compared below is the one from this round.
		Files::Delete(InData("game.dat.damaged"));
		Files::Replace(InData("game.dat"), damaged);
		Progress::LoadGameData();
		CHECK(Files::Read(InData("game.dat.damaged")) == damaged);
		CHECK_FALSE(Progress::localGuid.IsEmpty());
		// The second load must find the id that the first one made, which shows that it was saved
		// at once.
		const Guid guid = Progress::localGuid;
		Progress::LoadGameData();
		CHECK(Progress::localGuid == guid);
	}
	Files::Delete(InData("game.dat.damaged"));
}

TEST_CASE("device files: no flipped bit costs a player's id without a copy of it") {
	Progress::LoadGameData();
	Progress::SetElementalRunes(77);
	const Guid guid = Progress::localGuid;
	const Bytes good = Files::Read(InData("game.dat"));
	// Flips one bit in a fresh copy of the good file, so the damages do not add up. Returns the
	// damaged bytes for comparison with the copy that the load sets aside.
	const auto damage = [&](std::size_t index, std::uint8_t bit) {
		Bytes damaged = good;
		damaged[index] ^= bit;
		Files::Replace(InData("game.dat"), damaged);
		Progress::LoadGameData();
		CHECK(Progress::localGuid != guid);
		return damaged;
	};
	const Bytes endsEarly = damage(4, 0x40);
	const Bytes misspeltId = damage(6, 1);
	// Only the name of the id was spoilt, so the other values are still read from that file.
	CHECK(Progress::ElementalRunes() == 77);
	CHECK(Files::Read(InData("game.dat.damaged")) == endsEarly);
	// The second damaged file gets a name of its own and does not overwrite the first.
	CHECK(Files::Read(InData("game.dat.damaged2")) == misspeltId);
}

TEST_CASE("device files: one that lacks a value is kept beside") {
	Progress::LoadGameData();
	const std::shared_ptr<TagCompound> whole = DeviceFile::Read("game.dat");
	// Writes the file once for each entry with just that entry left out, so a value that the load
	// could miss without a word would be found here.
	for (const TagCompound::Entry &lost : *whole) {
		CAPTURE(lost.tag);
		TagCompound rest;
		for (const TagCompound::Entry &entry : *whole)
			if (entry.tag != lost.tag)
				rest.SetStored(entry.tag, entry.value);
		DeviceFile::Write("game.dat", rest);
		const Bytes damaged = Files::Read(InData("game.dat"));
		Progress::LoadGameData();
		REQUIRE(Files::Exists(InData("game.dat.damaged")));
		CHECK(Files::Read(InData("game.dat.damaged")) == damaged);
		// Frees the name, so the next round's copy gets it again.
		Files::Delete(InData("game.dat.damaged"));
	}
	// The last load in the loop has replaced the incomplete file with a whole one, so this load
	// has nothing to set aside.
	Progress::LoadGameData();
	CHECK_FALSE(Files::Exists(InData("game.dat.damaged")));
}

TEST_CASE("device files: a data folder that drops out costs one write, and stops nobody") {
	Progress::LoadGameData();
	const std::string folder = engine::App::DataFolder();
	const char *variable = engine::App::Info().dataVariable.c_str();
	setenv(variable, InData("game.dat").c_str(), 1); // a file instead of a folder
	CHECK_NOTHROW(Progress::SaveQuestProgress(5));
	// The failing write has to be over before the folder is back. Otherwise it could still succeed
	// there, and the test would prove nothing.
	DeviceFile::AwaitWrites();
	setenv(variable, folder.c_str(), 1);
	Progress::SaveQuestProgress(5);
	Progress::LoadGameData();
	// Both times 5 runes were added: the first 5 stayed in memory when their write failed, and
	// went to the file with the second.
	CHECK(Progress::ElementalRunes() == 10);
}

TEST_CASE("device files: progress that cannot be read is neither lost nor begun anew") {
	Progress::LoadGameData();
	const std::string path = InData("game.dat"), elsewhere = path + ".moved";
	std::filesystem::rename(path, elsewhere);
	std::filesystem::create_symlink(path, path); // a link to itself, so it cannot be read
	// An unreadable file is not a damaged one. Starting anew here would replace progress that may
	// be readable again later, so the load throws and leaves the path as it is.
	CHECK_THROWS(Progress::LoadGameData());
	CHECK(std::filesystem::is_symlink(path));
	// Puts the real file back in place of the link.
	std::filesystem::rename(elsewhere, path);
}

TEST_CASE("device files: the oldest versions left a player's id and language") {
	const Guid guid = Guid::New();
	TagCompound old;
	old.SetSerialize("guid", guid);
	old.SetSerialize("translation_type", "elvish");
	old.SetSerialize("elemental_runes", 99); // ignored
	ByteWriter writer;
	TagSerializerIO::WriteTag(writer, old);
	Files::Replace(InData("config.txt"), Written(writer.bytes));
	// The old file only counts while there is no game.dat.
	Files::Delete(InData("game.dat"));
	Progress::LoadGameData();
	// With the old file gone, the second load shows that the first one carried the id and the
	// language over into game.dat.
	Files::Delete(InData("config.txt"));
	Progress::LoadGameData();
	CHECK(Progress::localGuid == guid);
	CHECK(Progress::activeTranslationType == "elvish");
	CHECK(Progress::ElementalRunes() == 0);
	Progress::activeTranslationType = Progress::defaultTranslationType;
}

TEST_CASE("device files: progress survives being killed at any moment") {
	Progress::SetElementalRunes(0);
	Files::Delete(InData("game.dat.damaged"));
	int runes = 0;
	for (int kill = 0; kill < 20; kill++) {
		const Bytes before = Files::Read(InData("game.dat"));
		const pid_t player = fork();
		REQUIRE(player >= 0);
		// The child saves without end until it is killed. It goes on from the runes that the
		// parent loaded last, so the number grows from round to round.
		if (player == 0)
			while (true)
				Progress::AddElementalRunes(1);
		// Waits for the child's first write. Without it, an early kill could leave the number as
		// it was, and the check for more runes would fail.
		while (Files::Read(InData("game.dat")) == before)
			usleep(100);
		// Moves the kill to another moment in each round, from 0 to 19 * 700 = 13300 microseconds
		// after that write is seen.
		usleep(kill * 700);
		::kill(player, SIGKILL);
		// The child must be gone before the parent reads the file and writes to it.
		waitpid(player, nullptr, 0);
		Progress::LoadGameData();
		REQUIRE(Progress::ElementalRunes() > runes);
		runes = Progress::ElementalRunes();
	}
	CHECK_FALSE(Files::Exists(InData("game.dat.damaged")));
}

TEST_CASE("device files: the game asks for consent once") {
	Files::Delete(InData("agreement.dat"));
	TestConsentScreen screen;
	CHECK_FALSE(Consent::ComplyWithRegulation(screen));
	CHECK(screen.shown == "game");
	Consent::AgreeGamePolicyClick();
	// At half a year the player cannot agree. The click below must therefore change nothing, and
	// the same policy is asked for again.
	screen.age = 0.5f;
	CHECK_FALSE(Consent::ComplyWithRegulation(screen));
	CHECK(screen.shown == "vensa 0.5");
	Consent::AgreeVensaPolicyClick(screen);
	screen.age = 18;
	CHECK_FALSE(Consent::ComplyWithRegulation(screen));
	CHECK(screen.shown == "vensa 18 can agree");
	Consent::AgreeVensaPolicyClick(screen);
	CHECK(Consent::ComplyWithRegulation(screen));
	// The age given with the consent is kept, and the game can ask for it later.
	CHECK(Consent::UserAge() == 18);
	CHECK(Files::Exists(InData("agreement.dat")));
}

TEST_CASE("progress: runes buy characters") {
	LoadHeroes();
	Progress::SetElementalRunes(150);
	std::vector<std::string> events;
	const auto runes = Progress::onElementalRunesChanged.Add([&](int left) { events.push_back(std::to_string(left)); });
	// Notes the runes at the moment of the call. "hero1 at 150" shows that listeners hear of the
	// hero before the price is taken, and "50" follows as 150 - 100.
	const auto unlocked = Progress::onUnlockedPlayerCharacterType.Add(
		[&](const std::string &name) { events.push_back(name + " at " + std::to_string(Progress::ElementalRunes())); });
	CHECK(Progress::SummonPlayerCharacter(0)); // the first hero is free
	// This hero costs 200, more than the 150 at hand, and the refusal raises no event.
	CHECK_FALSE(Progress::SummonPlayerCharacter(2));
	CHECK(Progress::CanSummonPlayerCharacter(1));
	CHECK(Progress::SummonPlayerCharacter(1));
	CHECK(Progress::SummonPlayerCharacter(1)); // costs nothing: the hero is unlocked already
	CHECK(events == std::vector<std::string>{"hero1 at 150", "50"});
	Progress::onElementalRunesChanged.Remove(runes);
	Progress::onUnlockedPlayerCharacterType.Remove(unlocked);

	Progress::LoadGameData();
	CHECK(Progress::IsUnlockedPlayerCharacter("hero1"));
	// A free hero can be played without being entered among the unlocked ones.
	CHECK_FALSE(Progress::IsUnlockedPlayerCharacter("hero0"));

	// In a world, the bag offers the free heroes and those that the player has unlocked.
	const auto unlockedTypes =
		Progress::CreateGameplayGameData()->GetDeserialize<OrderedSet<std::string>>("unlocked_player_character_types");
	CHECK(Progress::ParseAvalaiblePlayerCharacter(unlockedTypes) == std::vector<std::uint16_t>{0, 1});
	// Without a single unlocked hero, the free one is still offered.
	CHECK(Progress::ParseAvalaiblePlayerCharacter({}) == std::vector<std::uint16_t>{0});
	CHECK(PlayerCharacterTypeContent::ClampCharacterType(1) == 1);
	// A number past the end becomes that of the last hero, here 2.
	CHECK(PlayerCharacterTypeContent::ClampCharacterType(9) == 2);
}

TEST_CASE("progress: defeated creatures are remembered") {
	Assets::LoadContent({});
	// Progress and content are both loaded anew before the check, so the defeat has to outlast
	// them.
	EntityContent::RegisterDefeatedEntity("mummy");
	Progress::LoadGameData();
	Assets::LoadContent({});
	CHECK(EntityContent::IsDefeated("mummy"));
	CHECK_FALSE(EntityContent::IsDefeated("ent"));
}

TEST_CASE("resources: pictures are cut once for each shader and size") {
	engine::Shader *light = engine::Shader::Find("Tolvaren/light_sprite");
	REQUIRE(light);
	// LoadTextureAtlas uses this shader when none is given, so it has to be set before the first
	// call.
	PictureAssets::defaultShader = engine::Shader::Find("Tolvaren/lit_cutout");
	PictureAssets::defaultObstacleShader = engine::Shader::Find("Tolvaren/light_obstacle");
	const BatchTextureAtlas &atlas = PictureAssets::LoadTextureAtlas("UI/s_button", 18);
	CHECK(&PictureAssets::LoadTextureAtlas("UI/s_button", 18, PictureAssets::defaultShader) == &atlas);
	CHECK(&PictureAssets::LoadTextureAtlas("UI/s_button", 18, light) != &atlas);
	// Another size gives another cut, but the picture itself is loaded once and shared.
	CHECK(PictureAssets::LoadTextureAtlas("UI/s_button", 6).material.mainTexture == atlas.material.mainTexture);

	const BatchTextureAtlas &obstacle = PictureAssets::LoadCopyLightObstacle(atlas);
	CHECK(&obstacle == &PictureAssets::LoadCopyLightObstacle(atlas));
	CHECK(obstacle.material.shader == PictureAssets::defaultObstacleShader);
	CHECK(obstacle.material.mainTexture == atlas.material.mainTexture);
	CHECK(obstacle.textureCount == atlas.textureCount);

	// The second try must fail like the first, which it would not if the failed cut had been
	// remembered as a finished one.
	for (int again = 0; again < 2; again++)
		CHECK_THROWS_WITH(PictureAssets::LoadTextureAtlas("UI/s_button", 0), "Cannot slice textures!");
	CHECK_THROWS(PictureAssets::LoadTextureAtlas("UI/none", 16));
	PictureAssets::standIn = atlas.material.mainTexture;
	CHECK(PictureAssets::LoadTextureAtlas("UI/none", 18).material.mainTexture == PictureAssets::standIn);
	PictureAssets::standIn = nullptr;
}

TEST_CASE("resources: sound groups have unique names") {
	Assets::LoadContent({});
	SoundAssets::CreateSoundGroup("hit").AddSound("aud_hit", 0, 2);
	CHECK(SoundAssets::GetSoundGroup("hit")->soundIds == std::vector<std::string>{"aud_hit_0", "aud_hit_1"});
	CHECK_THROWS(SoundAssets::CreateSoundGroup("hit"));
	// An unknown name gives null here, while using a name twice throws.
	CHECK_FALSE(SoundAssets::GetSoundGroup("miss"));
	CHECK_FALSE(SoundAssets::GetAudioClip("aud_none"));
}

TEST_CASE("texts: names that no world may have") {
	// Case counts: "NUL" is refused and "nul" is not. Device names are compared whole, so "COM10"
	// and "NULL" pass.
	for (const char *illegal : {"a.b", "a/b", "a:b", "a\\b", "\"", "NUL", "COM9"})
		CHECK_MESSAGE(Assets::IsIllegalName(illegal), illegal);
	for (const char *legal : {"My World", "nul", "COM10", "NULL"})
		CHECK_FALSE_MESSAGE(Assets::IsIllegalName(legal), legal);
	CHECK(Assets::GetRandomString(12).size() == 12);
	CHECK(Assets::GetRandomString(12) != Assets::GetRandomString(12));
}
