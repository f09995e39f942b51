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
// Any thread may read the content once it is loaded, and call IsIllegalName.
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

	// Runs the next stage of loading. Call this once a frame until it gives false, but not after it has thrown.
	static bool LoadAssetManager();
	// Call this when the game ends. Also finishes writing files.
	static void FreeOtherResources();

	// Loads all content anew from `types`: the game's classes, or the few of a test.
	static void LoadContent(const std::vector<const ContentType *> &types);
	static bool HasGameContent();
	// In the order in which they load.
	static const std::vector<std::unique_ptr<ContentLoader>> &LoaderList();
	// Throws when there is no such tile.
	static const Tile &GetTile(std::int32_t id, std::int32_t layer);
	static TileContent &GetTileContent(std::int32_t layer);

	// ---- Texts

	// True for "CON" and the like, but only in capitals, and for names with a dot or any of <>:"/\|?*
	static bool IsIllegalName(std::string_view fileName);
	// Letters and digits.
	static std::string GetRandomString(int length);

private:
	static void LoadTranslations();
};

} // namespace tolvaren
