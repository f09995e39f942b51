#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

class ContentLoader;
class ContentType;
class Tile;
class TileContent;

// The content of the game, and the start-up that loads it together with texts (TranslationContainer), pictures
// (PictureAssets), sounds (SoundAssets) and this device's Progress.
//
// Main thread only, but any thread may read the content once it is loaded, and call IsIllegalName.
class Assets {
public:
	// ---- Fixed values

	static constexpr std::int32_t versionId = 2;        // of saved worlds
	static constexpr std::int32_t networkVersionId = 4; // host and guests need the same
	static constexpr int pixelScaleSize = 16;           // pixels along each side of a cell in most pictures

	static constexpr const char *itemAssetResourceDirectory = "Content/Items/";
	static constexpr const char *itemChildAssetResourceDirectory = "Content/Items/Childs/";
	static constexpr const char *floorTileResourceDirectory = "Content/Tile/Floors/";
	static constexpr const char *blockTileResourceDirectory = "Content/Tile/Blocks/";
	static constexpr const char *objectTileResourceDirectory = "Content/Tile/Objects/";
	static constexpr const char *effectDisplayAssetResourceDirectory = "Content/Effects/Display/";
	static constexpr const char *entityAssetResourceDirectory = "Content/Entities/";
	static constexpr const char *entityChildAssetResourceDirectory = "Content/Entities/Childs/";
	static constexpr const char *playerCharacterTypeResourceDirectory = "Content/PlayerCharacterTypes/";
	static constexpr const char *playerCharacterTypeChildResourceDirectory = "Content/PlayerCharacterTypes/Childs/";
	static constexpr const char *particleAssetResourceDirectory = "Content/Particles/";

	// ---- Start-up

	// Runs the next stage of loading: call it once a frame until it gives false, and not again after it has
	// thrown.
	static bool LoadAssetManager();
	// Call this when the game ends: it stops asking for the time, finishes writing files and closes the network.
	static void FreeOtherResources();

	// Loads all content anew from these classes: those of the game, or the few of a test.
	static void LoadContent(const std::vector<const ContentType *> &types);
	static bool HasGameContent();
	// The loaders of all kinds, in the order in which they load: floors, blocks, objects, then the other kinds.
	static const std::vector<std::unique_ptr<ContentLoader>> &LoaderList();
	// The tile with that id on that layer; throws when there is none.
	static const Tile &GetTile(std::int32_t id, std::int32_t layer);
	static TileContent &GetTileContent(std::int32_t layer);

	// ---- Texts

	// Whether a world must not have this name: "CON" and the like, or one with a dot or with a character that some
	// systems forbid in file names.
	static bool IsIllegalName(std::string_view fileName);
	// Random letters and digits, for instance as the seed of a new world.
	static std::string GetRandomString(int length);

private:
	static void LoadTranslations();
};

} // namespace tolvaren
