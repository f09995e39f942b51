/*
 * Starts the game in stages and holds all loaded content. LoadAssetManager runs one stage per
 * call: libraries, then saved progress with texts, sounds and pictures, then LoadContent, and
 * finally the quests and the network time. LoadContent replaces the file's single LoadedContent
 * and takes all loaders through each phase together, since later phases rely on what earlier ones
 * set up. The getters read that same object and throw while there is none.
 */
#include "model/Assets.h"

#include "audio/SoundAssets.h"
#include "engine/App.h"
#include "engine/Resources.h"
#include "engine/system/Providers.h"
#include "foundation/Format.h"
#include "foundation/TolvarenRandom.h"
#include "io/TranslationJSON.h"
#include "model/ContentId.h"
#include "model/ResourceInitializerMaster.h"
#include "model/TranslationContainer.h"
#include "model/actors/EffectContent.h"
#include "model/actors/EntityContent.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/DailyQuests.h"
#include "model/device/DeviceFile.h"
#include "model/device/NetworkTime.h"
#include "model/device/Progress.h"
#include "model/items/ItemContent.h"
#include "model/items/ItemOptionContent.h"
#include "model/items/LootTableMaster.h"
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
#include "render/PictureAssets.h"

#include <enet/enet.h>

#include <algorithm>
#include <random>

namespace tolvaren {

namespace {

int loadedAssetIndex = 0; // the stage to run next
Subscription refreshOnNetworkTime;

struct LoadedContent {
	ResourceInitializerMaster resourceInitializers;
	std::vector<std::unique_ptr<ContentLoader>> loaders;
	// Indexed by layer: 0 for floors, 1 for blocks, 2 for objects. The objects belong to
	// `loaders`.
	std::array<TileContent *, 3> tileContents{};
	std::unique_ptr<LootTableMaster> lootTables;
	std::unique_ptr<RecipeMaster> recipes;
	// Stays false until LoadContent reaches its end, so a load that throws halfway does not count
	// as the game's content.
	bool isWholeGame = false; // the game's own content, loaded to the end

	template<class Loader> Loader &Add() {
		auto loader = std::make_unique<Loader>();
		// Taken before the pointer is moved away. It stays valid when the vector grows, because
		// only the pointers move, not the loaders.
		Loader &added = *loader;
		loaders.push_back(std::move(loader));
		return added;
	}
	void ForAll(void (ContentLoader::*phase)()) {
		for (const std::unique_ptr<ContentLoader> &loader : loaders)
			(loader.get()->*phase)();
	}
};

std::unique_ptr<LoadedContent> loadedContent;

} // namespace

// The index advances only after a stage has finished. The last stage returns without advancing, so
// a call after the false would run it again and listen a second time.
bool Assets::LoadAssetManager() {
	switch (loadedAssetIndex) {
	case 0:
		enet_initialize();
		engine::Providers::analytics->Start();
		engine::App::SetRunInBackground(true);
		break;
	case 1:
		// Has to come before LoadTranslations, which reads the active language from Progress.
		Progress::LoadGameData();
		LoadTranslations();
		SoundAssets::LoadAudioMixer();
		PictureAssets::LoadDefaultPictures();
		break;
	case 2:
		LoadContent(TypeCatalogue::All());
		break;
	default:
		DailyQuests::LoadQuestContent();
		// Listens before the request goes out, so that the answer cannot arrive unheard.
		refreshOnNetworkTime = NetworkTime::onReceivedCurrentUTC.Listen([](DateTime now) {
			Progress::RefreshRewardedAdsNTP(now);
			DailyQuests::RefreshDailyQuestOnRequestedNTP();
		});
		NetworkTime::RequestNTPCurrentUTC();
		return false;
	}
	loadedAssetIndex++;
	return true;
}

void Assets::FreeOtherResources() {
	NetworkTime::StopNTPRequest();
	DeviceFile::AwaitWrites();
	// The counterpart of enet_initialize in the first stage.
	enet_deinitialize();
}

void Assets::LoadContent(const ContentTypes &types) {
	// Drops the old content first. Sounds and the spawn data of tiles are kept outside
	// LoadedContent, so they have to be cleared separately or they would mix with the new ones.
	loadedContent.reset();
	SoundAssets::ForgetSounds();
	TileContent::ClearTileRandomSpawnData();
	SoundAssets::mustFindSounds = true;
	PictureAssets::standIn = nullptr; // so that a misspelt name throws
	// Set before it is filled, so that code called during the phases can already reach the content
	// through LoaderList and GetTile.
	loadedContent = std::make_unique<LoadedContent>();
	LoadedContent &content = *loadedContent;

	content.resourceInitializers.FindInitializer(types);
	content.resourceInitializers.OnPreContentLoad();

	// A braced list is evaluated from left to right, so these three are added, and thus loaded, in
	// the order of their layers.
	content.tileContents = {&content.Add<FloorContent>(), &content.Add<BlockContent>(), &content.Add<ObjectContent>()};
	content.Add<BiomeContent>();
	content.Add<EntityContent>();
	content.Add<ItemOptionContent>();
	content.Add<ItemContent>();
	content.Add<EffectContent>();
	content.Add<GlobalTileContent>();
	content.Add<WorldComponentContent>();
	content.Add<WorldGenerationContent>();
	content.Add<WorldEventContent>();
	content.Add<ParticleContent>();
	content.Add<PlayerCharacterTypeContent>();

	content.resourceInitializers.OnPreContentIdSetupLoad();
	for (const std::unique_ptr<ContentLoader> &loader : content.loaders)
		loader->AssetIdSetup(types);
	const bool isWholeGame = types == TypeCatalogue::All();
	// Looks up ids by key, so each loader must have done its AssetIdSetup. It runs before the
	// phases, so that they can already use the ids.
	ContentKey::FindAll(isWholeGame);
	// Has to exist before phase one, in which content registers its loot tables.
	content.lootTables = std::make_unique<LootTableMaster>();
	content.ForAll(&ContentLoader::PreLoadSetup);

	content.resourceInitializers.OnPreContentLoadPhaseOneLoad();
	content.ForAll(&ContentLoader::LoadPhaseOne);

	content.resourceInitializers.OnPreContentLoadPhaseTwoLoad();
	content.ForAll(&ContentLoader::LoadPhaseTwo);

	// Some recipes take any item with a given tag, and tags are known from here on.
	content.recipes = std::make_unique<RecipeMaster>();
	content.resourceInitializers.OnPreRecipeLoad(*content.recipes);
	content.recipes->LoadOnItemContent();

	content.resourceInitializers.OnPrePostLoad();
	content.ForAll(&ContentLoader::PostLoadAssets);

	Progress::LoadPlayerCharacterStoreItems();
	content.isWholeGame = isWholeGame;
	SoundAssets::mustFindSounds = false;
	if (isWholeGame)
		PictureAssets::standIn = &PictureAssets::LoadTexture("UI/Menu/s_menu_background_0", engine::Filter::Point);
}

bool Assets::HasGameContent() {
	return loadedContent && loadedContent->isWholeGame;
}

const std::vector<std::unique_ptr<ContentLoader>> &Assets::LoaderList() {
	if (!loadedContent)
		throw Error("No content was loaded yet!");
	return loadedContent->loaders;
}

TileContent &Assets::GetTileContent(std::int32_t layer) {
	if (!loadedContent)
		throw Error("No content was loaded yet!");
	// The cast turns a negative layer into a huge number, so one comparison covers both ends: -1
	// and 3 both throw.
	if (static_cast<std::size_t>(layer) >= loadedContent->tileContents.size())
		throw OutOfRangeError("There is no tile layer " + std::to_string(layer));
	return *loadedContent->tileContents[layer];
}

const Tile &Assets::GetTile(std::int32_t id, std::int32_t layer) {
	return GetTileContent(layer).GetTile(id);
}

// Compares the whole name with the list: "COM1" is illegal, "COM10" is not. An empty name is not
// illegal here.
bool Assets::IsIllegalName(std::string_view fileName) {
	constexpr std::array illegalStrings = {"CON", "PRN", "AUX", "NUL", "COM1", "COM2", "COM3", "COM4", "COM5", "COM6",
		"COM7", "COM8", "COM9", "LPT1", "LPT2", "LPT3", "LPT4", "LPT5", "LPT6", "LPT7", "LPT8", "LPT9"};
	return fileName.find_first_of("<>:\"/\\|?*.") != std::string_view::npos ||
		std::ranges::find(illegalStrings, fileName) != illegalStrings.end();
}

// Each call seeds its own generator from random_device, so calls share no state. A length of 0 or
// less gives an empty text.
std::string Assets::GetRandomString(int length) {
	constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
	TolvarenRandom random(static_cast<std::int32_t>(std::random_device()()));
	std::string text;
	for (int i = 0; i < length; i++)
		text += letters[random.NextInt(0, static_cast<int>(letters.size()))];
	return text;
}

void Assets::LoadTranslations() {
	const auto load = [](const std::string &language) {
		// A missing file and a text that gives no TranslationJSON both end as none, so the callers
		// treat them alike.
		const std::optional<std::string> text = engine::Resources::LoadText("Translations/" + language);
		return text ? Json::Read<TranslationJSON>(*text) : std::nullopt;
	};
	TranslationContainer::Initialize();
	const std::optional<TranslationJSON> standard = load(Progress::defaultTranslationType);
	// The default texts are required, so loading stops here without them. A missing active
	// language only falls back to the default.
	if (!standard)
		throw Error(Format("The texts of the game are missing: Translations/{0}", Progress::defaultTranslationType));
	standard->ForEachTranslation(TranslationContainer::AddDefaultTranslation);

	std::optional<TranslationJSON> active;
	// The default language is already loaded and is not read twice; `active` then stays empty, and
	// the last branch changes nothing.
	if (Progress::activeTranslationType != Progress::defaultTranslationType)
		active = load(Progress::activeTranslationType);
	if (active)
		active->ForEachTranslation(TranslationContainer::AddTranslation);
	else
		Progress::activeTranslationType = Progress::defaultTranslationType; // also when the chosen language has no file
}

} // namespace tolvaren
