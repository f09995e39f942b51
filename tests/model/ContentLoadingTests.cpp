/*
 * Loads small catalogues of made-up content, then the game's own, and checks what the loaders
 * call, find and refuse. Descriptors go by address to Assets::LoadContent, and the lookups that
 * follow are static, so a test sees the catalogue of the latest load. The recording types append
 * to one shared list, which the first test compares with a computed order. Later tests cover ids
 * and keys, namespaces, loading errors, tags and spawn data. The last one needs a Headless engine
 * before it loads the real game and counts quests and recipes.
 */
#include "engine/sound/Mixer.h"
#include "foundation/TolvarenRandom.h"
#include "foundation/Utility.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/ResourceInitializer.h"
#include "model/TranslationContainer.h"
#include "model/actors/EffectContent.h"
#include "model/actors/EntityContent.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/items/ItemContent.h"
#include "model/items/ItemOptionContent.h"
#include "model/items/RecipeMaster.h"
#include "model/tiles/BlockContent.h"
#include "model/tiles/FloorContent.h"
#include "model/tiles/GlobalTileContent.h"
#include "model/tiles/ObjectContent.h"
#include "model/world/BiomeContent.h"
#include "model/world/ParticleContent.h"
#include "model/world/WorldComponentContent.h"
#include "model/world/WorldEventContent.h"
#include "model/world/WorldGenerationContent.h"
#include "render/BatchTextureAtlas.h"

#include "audio/SoundAssets.h"
#include "render/PictureAssets.h"
#include "tests/engine/Headless.h"
#include "tests/model/GameContent.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Content and the initializer write into the same list, so it shows their order relative to each
// other: "before one" from the initializer, then "one Block" from a content.
std::vector<std::string> loadingCalls;

// Content of any kind that writes down which of its hooks are called.
template<class Kind> struct Noted : Kind {
	// All kinds get the same key here, which is no clash because keys need to be unique within a
	// kind alone.
	Noted() { this->idName = "noted"; }
	void PreLoadSetup() override { Note("pre"); }
	void OnLoadPhaseOne() override {
		this->AddTag("made");
		Note("one");
	}
	void OnLoadPhaseTwo() override { Note("two"); }
	void OnPostLoadAssets() override { Note("post"); }

	void Note(const std::string &phase) { loadingCalls.push_back(phase + " " + std::string(this->Type().Name())); }
};

struct NotedItem : Noted<Item> {
	void AddRecipe(RecipeMaster &) override { Note("recipe"); }
};

struct NotedInitializer : ResourceInitializer {
	void InitializerIdSetup() override { idName = "noted"; }
	void OnPreContentLoad() override { loadingCalls.push_back("start"); }
	void OnPreContentIdSetupLoad() override { loadingCalls.push_back("before id"); }
	void OnPreContentLoadPhaseOneLoad() override { loadingCalls.push_back("before one"); }
	void OnPreContentLoadPhaseTwoLoad() override { loadingCalls.push_back("before two"); }
	void OnPreRecipeLoad(RecipeMaster &) override { loadingCalls.push_back("before recipe"); }
	void OnPrePostLoad() override { loadingCalls.push_back("before post"); }
};

// The arguments are the class name, the id and the key. The namespace comes from the kind: Item0
// appears in an error text below as Tolvaren.Content.Items.Item0.
const PrivateContent<Item> item0{"Item0", 0, "item0"};
const PrivateContent<Item> item1{"Item1", 1, "item1"};
const PrivateContent<Item> item2{"Item2", 2, "item2"};

} // namespace

TEST_CASE("content: every kind goes through its phases in order") {
	const PrivateContentClass<Noted<FloorTile>> floor{"Tolvaren.Content.Floors.Floor"};
	const PrivateContentClass<Noted<BlockTile>> block{"Tolvaren.Content.Blocks.Block"};
	const PrivateContentClass<Noted<ObjectTile>> object{"Tolvaren.Content.Objects.Object"};
	const PrivateContentClass<Noted<Biome>> biome{"Tolvaren.Content.Biomes.Biome"};
	const PrivateContentClass<Noted<Entity>> entity{"Tolvaren.Content.Entities.Entity"};
	const PrivateContentClass<Noted<ItemOption>> option{"Tolvaren.Content.ItemOptions.Option"};
	const PrivateContentClass<NotedItem> item{"Tolvaren.Content.Items.Item"};
	const PrivateContentClass<Noted<Effect>> effect{"Tolvaren.Content.Effects.Effect"};
	const PrivateContentClass<Noted<GlobalTile>> globalTile{"Tolvaren.Content.GlobalTiles.GlobalTile"};
	const PrivateContentClass<Noted<WorldComponent>> component{"Tolvaren.Content.WorldComponents.Component"};
	const PrivateContentClass<Noted<WorldGeneration>> generation{"Tolvaren.Content.WorldGenerations.Generation"};
	const PrivateContentClass<Noted<WorldEvent>> event{"Tolvaren.Content.WorldEvents.Event"};
	const PrivateContentClass<Noted<Particle>> particle{"Tolvaren.Content.Particles.Particle"};
	const PrivateContentClass<Noted<PlayerCharacterType>> character{"Tolvaren.Content.PlayerCharacterTypes.Character"};
	const PrivateContentClass<NotedInitializer> initializer{"Tolvaren.Loader.ResourceInitializers.Initializer"};
	// The order here is the order in which the loaders run within a phase. The last test relies on
	// the same order, where index 6 of the loader list is the item loader.
	const ContentTypes kinds = {&floor, &block, &object, &biome, &entity, &option, &item, &effect, &globalTile,
		&component, &generation, &event, &particle, &character};

	std::vector<std::string> expected = {"start"};
	// "id" yields just its "before" entry, "pre" has no "before" entry and leaves out the world
	// component, and "recipe" names the item alone. With 14 kinds that makes 1 for "start", 5
	// "before" entries, 13 for "pre", 14 each for "one", "two" and "post", and 1 for "recipe": 62
	// in all.
	for (const std::string phase : {"id", "pre", "one", "two", "recipe", "post"}) {
		if (phase != "pre")
			expected.push_back("before " + phase);
		for (const ContentType *kind : kinds)
			if (phase == "recipe" ? kind == &item : phase != "id" && (phase != "pre" || kind != &component))
				expected.push_back(phase + " " + std::string(kind->Name()));
	}

	loadingCalls.clear();
	ContentTypes catalogue = {&initializer};
	catalogue.insert(catalogue.end(), kinds.rbegin(), kinds.rend()); // its order makes no difference
	Assets::LoadContent(catalogue);
	CHECK(loadingCalls == expected);
	CHECK(Assets::LoaderList().size() == kinds.size());
	CHECK(Assets::GetTile(0, 1).Type().Name() == "Block");

	CHECK(WorldComponentContent::GetWorldComponent(0).CreateNewInstance()->Type().Name() == "Component");
	CHECK(WorldEventContent::CreateWorldEvent(0)->idName == "noted");
	CHECK(ParticleContent::GetParticle("noted").CreateNewInstance({1, 2})->position == Vector2{1, 2});
}

TEST_CASE("content: definitions are found by id and key") {
	Assets::LoadContent({&item1, &item0});
	CHECK(ItemContent::GetItem(1).idName == "item1");
	CHECK(&ItemContent::GetItem("item1") == &ItemContent::GetItem(1));
	CHECK(ItemContent::GetItem(1).GetDisplayName() == "tolvaren:item.item1");

	std::uint16_t id = 5;
	CHECK(ItemContent::TryGetID("item1", id));
	CHECK(id == 1);
	// A failed lookup writes 0 instead of leaving the old value, here 1. As 0 is also the id of
	// item0, callers must look at the returned bool to tell a miss from a hit.
	CHECK_FALSE(ItemContent::TryGetID("nothing", id));
	CHECK(id == 0);

	// Saves and messages may contain unknown ids.
	for (const std::int32_t unknown : {-1, 2, 65535})
		CHECK_THROWS_AS(ItemContent::GetItem(unknown), OutOfRangeError);
	// Layer 3 does not exist, as the layers are 0 to 2. Layer 0 does, but this catalogue holds
	// items alone, so it has no tile with id 0.
	CHECK_THROWS_AS(Assets::GetTile(0, 3), OutOfRangeError);
	CHECK_THROWS_AS(Assets::GetTile(0, 0), OutOfRangeError);
	CHECK_THROWS_AS(Assets::GetTileContent(0).GetTile("grass"), KeyNotFoundError);
}

TEST_CASE("content: a loader takes the classes of its namespace and kind alone") {
	// Below derives from Item but lies one namespace deeper, and Stranger lies in the namespace of
	// the items but is a biome. Namespace and kind must both fit, so item0 is all that gets
	// loaded.
	const PrivateContentClass<NotedItem> below{"Tolvaren.Content.Items.Abstracts.Below"};
	const PrivateContentClass<Noted<Biome>> stranger{"Tolvaren.Content.Items.Stranger"};
	Assets::LoadContent({&below, &stranger, &item0});
	CHECK(ItemContent::All().size() == 1);
	CHECK(BiomeContent::All().empty());
}

TEST_CASE("content: a gap in the ids or a misspelt key stops the loading") {
	struct Bell : Item {
		void OnLoadPhaseOne() override { onUseSound = SoundAssets::GetSoundGroup("ding"); }
	};
	// Id 1 follows item0 without a gap, so it is the unknown sound, looked up in phase one, that
	// stops this load. The check after it has ids 0 and 2, and there the gap is the cause.
	const PrivateContent<Bell> bell{"Bell", 1, "bell"};
	CHECK_THROWS_WITH(Assets::LoadContent({&item0, &bell}), "There is no sound with the key ding");
	CHECK_THROWS_WITH(
		Assets::LoadContent({&item0, &item2}), "Error loading id, asset id 1 is null! The next free item id is 1.");
	Assets::LoadContent({&item0});
	CHECK_THROWS_WITH(ItemContent::GetID("nothing"), "There is no item with the key nothing");

	// Constructing a ContentId with an unknown key does not fail by itself. The key is checked
	// when the game's content is loaded, so the error comes from LoadGameContent.
	static const ContentId<ItemContent> misspelt{"wodo"};
	CHECK_THROWS_WITH(LoadGameContent(), "There is no item with the key wodo");
}

TEST_CASE("content: two classes never share an id or a key") {
	const PrivateContent<Item> nameless{"Nameless", 0, ""};
	const PrivateContent<Item> clash{"Clash", 0, "other"};
	const PrivateContent<Item> twice{"Double", 1, "item0"};
	// Item1 stands after the clash in the catalogue, yet its id counts as taken, so the message
	// offers 2 and not 1.
	CHECK_THROWS_WITH(Assets::LoadContent({&item0, &clash, &item1}),
		"Cannot set Tolvaren.Content.Items.Clash id to 0, because its not empty : Tolvaren.Content.Items.Item0. "
		"The next free item id is 2.");
	CHECK_THROWS_AS(Assets::LoadContent({&item0, &twice}), DuplicateKeyError);
	CHECK_THROWS_AS(Assets::LoadContent({&nameless}), KeyNotFoundError);
}

TEST_CASE("content: items are found by their tags, creatures and tiles by their spawning rules") {
	// The lookup holds tags added up to the end of phase two, so "wood" and "burning" are found.
	// "late" is added in the post phase, which is too late for it.
	struct Wood : Item {
		void PreLoadSetup() override { AddTag("wood"); }
		void OnLoadPhaseTwo() override { AddTag("burning"); }
		void OnPostLoadAssets() override { AddTag("late"); }
	};
	struct Mummy : Entity {
		void OnLoadPhaseOne() override {
			const auto spawn = [](int, int) {};
			EntityContent::AddEntitySpawnData({.spawnName = "single_mummy", .onSpawnAction = spawn});
			CHECK_THROWS(EntityContent::AddEntitySpawnData({.spawnName = "single_mummy", .onSpawnAction = spawn}));
			TileContent::RegisterTileRandomSpawnData({.spawnName = "scrap", .onSpawnMethod = spawn});
		}
	};
	const PrivateContent<Wood> wood{"Wood", 0, "wood"};
	const PrivateContent<Mummy> mummy{"Mummy", 0, "mummy"};
	// The second pass shows that a load starts with empty spawn lists. If "single_mummy" were
	// still there from the first pass, registering it again would throw, and "scrap" is expected
	// just once below.
	for (int again = 0; again < 2; again++)
		Assets::LoadContent({&wood, &mummy});

	CHECK(ItemContent::GetPhaseTwoTaggedItems("wood") == std::vector<std::uint16_t>{0});
	CHECK(ItemContent::GetPhaseTwoTaggedItems("burning").size() == 1);
	CHECK(ItemContent::GetPhaseTwoTaggedItems("late").empty());
	CHECK(EntityContent::GetEntitySpawnData("single_mummy").conditions.spawnOnNight);
	CHECK(EntityContent::GetRandomEntitySpawnData(TolvarenRandom::instanceRandom).spawnName == "single_mummy");
	CHECK(TileContent::GetTileRandomSpawnData().size() == 1);

	CHECK_THROWS_AS(EntityContent::RegisterDailyQuest({"mumy", {1, 2}, {1, 2}}), KeyNotFoundError);
	CHECK_THROWS_AS(Assets::GetTileContent(0).RegisterDailyQuest({"gras", {1, 2}, {1, 2}}), KeyNotFoundError);
}

TEST_CASE("content: the game starts without window and sound card") {
	// The engine has to exist before the content is loaded, and it lives until the end of the
	// test.
	Headless engine;
	LoadGameContent();
	CHECK_FALSE(Assets::LoadAssetManager());
	CHECK(Assets::LoaderList()[6]->keyName == "item");
	CHECK(PictureAssets::defaultShadowTexture->textureCount > 0);
	CHECK(SoundAssets::GetAudioMixerGroup(SoundType::Ambience).name == "Ambience");
	CHECK_THROWS(SoundAssets::GetAudioMixerGroup(static_cast<SoundType>(4)));
	CHECK(TranslationContainer::GetTranslation("tolvaren:item.workbench") == "Workbench");
	std::size_t quests = EntityContent::GetDailyKillEntityQuestData().size();
	for (int layer = 0; layer < 3; layer++)
		quests += Assets::GetTileContent(layer).GetDailyTileQuestData().size();
	CHECK_MESSAGE(quests == 67, "A daily quest got lost? If you have added or removed one, write the new number here.");
	CHECK_MESSAGE(RecipeMaster::Count() == 130,
		"A recipe got lost? If you have added or removed one, write the new number here.");
	// Three kinds need no name.
	for (const std::unique_ptr<ContentLoader> &loader : Assets::LoaderList())
		if (loader->keyName != "particle" && loader->keyName != "worldComponent" &&
			loader->keyName != "worldGeneration")
			for (const std::unique_ptr<AssetContent> &content : loader->GetContentEnumerator())
				CHECK_MESSAGE(content->name.HasTranslation(), content->name.GetTranslation());
}
