/*
 * Takes a saved player through both of its formats, tags and bytes, and compares what comes back
 * with what went in. CreatePlayer sets up a small catalogue and a player who also has an
 * accessory, an effect and skill data, and CheckSame does the comparing. The tag test edits the
 * tags in between, to tell values that may be missing from those that may not.
 */
#include "player/PlayerInfo.h"

#include "io/DataContainer.h"
#include "io/TagCompound.h"
#include "model/items/RecipeMaster.h"

#include "tests/io/Bytes.h"
#include "tests/model/TestCatalogue.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

namespace {

const PrivateContent<Item> firstTools[] = {{"Sword", 6, "wooden_sword"}, {"Shovel", 7, "wooden_shovel"},
	{"Pickaxe", 8, "wooden_pickaxe"}, {"Hammer", 9, "wooden_hammer"}};

PlayerInfo CreatePlayer() {
	LoadTestCatalogue({&firstTools[0], &firstTools[1], &firstTools[2], &firstTools[3]});
	// Recipes are numbered in the order they are registered, so glass is 0 and clock is 1. Both
	// have to exist before CreateDefault, which gives the player the default recipes, here only
	// clock.
	Recipe("glass").AddItem("wood", 1).SetResult("glass", 1).Register();
	Recipe("clock").AddItem("wood", 1).SetDefaultRecipe(true).SetResult("clock", 1).Register();

	PlayerInfo info = PlayerInfo::CreateDefault(Guid::New());
	info.pickedItemIds = {1, 4};
	info.accesoriesItems[3] = {"clock", 1};
	info.effects.push_back({7, 2.5f, 5, {CallerWorldType::PlayerByGuid, info.guid, nullptr, false}, nullptr, nullptr});
	info.globalPlayerCharacterTypeData->SetSerialize("warrior.skill_cooldowns", std::vector{1.5f});
	return info;
}

void CheckSame(const PlayerInfo &info, const PlayerInfo &same) {
	CHECK(info.guid == same.guid);
	CHECK(info.inventoryItems == same.inventoryItems);
	CHECK(info.learnedRecipeIds == same.learnedRecipeIds);
	CHECK(info.pickedItemIds == same.pickedItemIds);
	CHECK(info.accesoriesItems == same.accesoriesItems);
	CHECK(info.temperature == same.temperature);
	CHECK(info.mana == same.mana);
	CHECK(info.playerCharacterType == same.playerCharacterType);
	// Stops here if the effect was lost, since the next lines index into the list.
	REQUIRE(same.effects.size() == 1);
	CHECK(same.effects[0].effectId == 7);
	CHECK(same.effects[0].effectStartDuration == 5);
	CHECK(same.effects[0].effectCurrentCaller.guid == info.guid);
	CHECK(same.globalPlayerCharacterTypeData->GetDeserialize<std::vector<float>>("warrior.skill_cooldowns") ==
		std::vector{1.5f});
}

} // namespace

TEST_CASE("saved players: a new one has four tools, and knows what everybody knows") {
	const PlayerInfo info = CreatePlayer();
	CHECK(info.inventoryItems.size() == 40);
	// Slots 0 to 3 hold the items 6 to 9, one of each; slot 4 is the first empty one.
	for (int slot = 0; slot < 5; slot++)
		CHECK(info.inventoryItems[slot] == (slot < 4 ? ItemInfo(ItemData(6 + slot), 1) : ItemInfo::empty));
	CHECK(info.learnedRecipeIds == std::vector{1});
	CHECK(info.health == 100);
	CHECK_FALSE(info.playerCharacterType.has_value());
}

TEST_CASE("saved players: as tags") {
	PlayerInfo info = CreatePlayer();
	auto tag = TagSerializerIO::Serialize(info).Get<std::shared_ptr<TagCompound>>();
	CHECK_FALSE(tag->ContainsTag("player_character_type"));
	CHECK(tag->GetDeserialize<std::int32_t>("accesories_item_count") == 4);
	CheckSame(info, TagSerializerIO::Deserialize<PlayerInfo>(tag));

	info.playerCharacterType = 3;
	tag = TagSerializerIO::Serialize(info).Get<std::shared_ptr<TagCompound>>();
	// After an update, recipes may have other ids or be gone.
	tag->SetSerialize("learned_recipe_ids", std::vector<std::string>{"gone", "clock", "glass"});
	tag->Remove("mana");
	// Names are matched against the present recipes in the order saved: gone is dropped, clock
	// gives 1 and glass 0. The removed mana is read as 0.
	info.learnedRecipeIds = {1, 0};
	info.mana = 0;
	CheckSame(info, TagSerializerIO::Deserialize<PlayerInfo>(tag));

	// Unlike mana, these two have no fallback, so loading must fail.
	for (const char *needed : {"learned_recipe_ids", "effects"}) {
		const auto damaged = TagSerializerIO::Serialize(info).Get<std::shared_ptr<TagCompound>>();
		damaged->Remove(needed);
		CHECK_THROWS(TagSerializerIO::Deserialize<PlayerInfo>(damaged));
	}
}

TEST_CASE("saved players: as bytes") {
	PlayerInfo info = CreatePlayer();
	info.playerCharacterType = 3;
	DataContainer bytes;
	info.WriteData(bytes);
	const std::int32_t length = bytes.GetPosition();
	bytes.SeekBegin();
	CheckSame(info, PlayerInfo::ToInfo(bytes));
	// Reading has to stop exactly where writing did, or whatever follows the player in a stream
	// would be read from the wrong place.
	CHECK(bytes.GetPosition() == length);

	PlayerInfo nobody;
	nobody.inventoryItems.resize(PlayerInfo::inventorySize);
	DataContainer few;
	nobody.WriteData(few);
	// In bytes: the GUID (16) and 53 values of 4; the empty compound; the missing hero (1), the cool-down for changing
	// heroes (4) and the mana (4).
	CHECK(few.GetPosition() == 228 + 1 + 9);
}
