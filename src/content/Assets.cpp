/*
 * Starts the game in stages and builds its content in phases. LoadAssetManager runs one stage per
 * call, and its third stage gives the full list of types to LoadContent. That replaces
 * loadedContent with new loaders and takes them together through ids, setup, two load phases and a
 * last pass, with the recipes made before the last. The lookups at the end read the same
 * loadedContent and throw while there is none.
 */
#include "content/Assets.h"

#include "content/BiomeContent.h"
#include "content/BlockContent.h"
#include "content/EffectContent.h"
#include "content/EntityContent.h"
#include "content/FloorContent.h"
#include "content/GlobalTileContent.h"
#include "content/ItemContent.h"
#include "content/ItemOptionContent.h"
#include "content/LootTableMaster.h"
#include "content/MissingContent.h"
#include "content/ObjectContent.h"
#include "content/ParticleContent.h"
#include "content/PlayerCharacterTypeContent.h"
#include "content/RecipeMaster.h"
#include "content/ResourceInitializerMaster.h"
#include "content/WorldComponentContent.h"
#include "content/WorldEventContent.h"
#include "content/WorldGenerationContent.h"
#include "engine/App.h"
#include "engine/Providers.h"

#include <enet/enet.h>

namespace tolvaren {

namespace {

int loadedAssetIndex = 0; // the stage to run next

// All that content loading makes.
struct LoadedContent {
	ResourceInitializerMaster resourceInitializers;
	std::vector<std::unique_ptr<ContentLoader>> loaders;
	// Borrowed from loaders, which owns them. The index is the tile layer: 0 for floors, 1 for
	// blocks, 2 for objects.
	std::array<TileContent *, 3> tileContents{};
	std::unique_ptr<LootTableMaster> lootTables;
	std::unique_ptr<RecipeMaster> recipes;

	template<class Loader> Loader &Add() {
		auto loader = std::make_unique<Loader>();
		// This reference stays valid as the vector grows, because growing moves the pointers and
		// not the loaders.
		Loader &added = *loader;
		loaders.push_back(std::move(loader));
		return added;
	}
	// One phase ends for all loaders before the next begins, so a phase may use what any loader
	// did in an earlier one.
	void ForAll(void (ContentLoader::*phase)()) {
		for (const std::unique_ptr<ContentLoader> &loader : loaders)
			(loader.get()->*phase)();
	}
};

std::unique_ptr<LoadedContent> loadedContent;

} // namespace

bool Assets::LoadAssetManager() {
	switch (loadedAssetIndex) {
	case 0:
		enet_initialize();
		engine::Providers::analytics->Start();
		engine::App::SetRunInBackground(true);
		break;
	case 1:
		// Has to come before LoadTranslations, which reads the language that this restores.
		LoadGameData();
		LoadTranslations();
		LoadDefaultAssets();
		break;
	case 2:
		LoadContent(TypeCatalogue::All());
		MissingContent::Log();
		break;
	default:
		// The index stays here, so a further call would send a new request.
		RequestNTPCurrentUTC();
		return false;
	}
	// A stage that throws does not get here, so the index still names it.
	loadedAssetIndex++;
	return true;
}

void Assets::FreeOtherResources() {
	StopNTPRequest();
	enet_deinitialize();
}

void Assets::LoadContent(const ContentTypes &types) {
	// Frees the old content before the new is built, which ends all references from GetTileContent
	// and LoaderList.
	loadedContent.reset();
	ForgetSounds();
	TileContent::ClearTileRandomSpawnData();
	const MissingContent::Loading missing;
	// Set before it is filled, so that code run by the phases can already reach the loaders
	// through Assets.
	loadedContent = std::make_unique<LoadedContent>();
	LoadedContent &content = *loadedContent;

	content.resourceInitializers.FindInitializer(types);
	content.resourceInitializers.OnPreContentLoad();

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
	// ForAll takes phases without arguments, and this one needs the types.
	for (const std::unique_ptr<ContentLoader> &loader : content.loaders)
		loader->AssetIdSetup(types);
	content.lootTables = std::make_unique<LootTableMaster>();
	content.ForAll(&ContentLoader::PreLoadSetup);

	content.resourceInitializers.OnPreContentLoadPhaseOneLoad();
	content.ForAll(&ContentLoader::LoadPhaseOne);

	content.resourceInitializers.OnPreContentLoadPhaseTwoLoad();
	content.ForAll(&ContentLoader::LoadPhaseTwo);

	// Recipes name items by their tags, which are known from here on.
	content.recipes = std::make_unique<RecipeMaster>();
	content.resourceInitializers.OnPreRecipeLoad(*content.recipes);
	content.recipes->LoadOnItemContent();

	content.resourceInitializers.OnPrePostLoad();
	content.ForAll(&ContentLoader::PostLoadAssets);

	LoadPlayerCharacterStoreItems();
}

const std::vector<std::unique_ptr<ContentLoader>> &Assets::LoaderList() {
	if (!loadedContent)
		throw Error("No content was loaded yet!");
	return loadedContent->loaders;
}

TileContent &Assets::GetTileContent(std::int32_t layer) {
	if (!loadedContent)
		throw Error("No content was loaded yet!");
	// The cast turns a negative layer into a huge number, so one comparison rejects both -1 and 3.
	if (static_cast<std::size_t>(layer) >= loadedContent->tileContents.size())
		throw OutOfRangeError("There is no tile layer " + std::to_string(layer));
	return *loadedContent->tileContents[layer];
}

const Tile &Assets::GetTile(std::int32_t id, std::int32_t layer) {
	return GetTileContent(layer).GetTile(id);
}

} // namespace tolvaren
