#pragma once

#include "audio/SoundType.h"
#include "foundation/DateTime.h"
#include "foundation/Guid.h"
#include "foundation/MinMax.h"
#include "foundation/OrderedSet.h"
#include "foundation/Types.h"
#include "io/TagCompound.h"

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class AudioClip;
class Font;
class Material;
class Mixer;
class Shader;
class Texture;
enum class Filter;
struct MixerGroup;
} // namespace engine

namespace tolvaren {

class BatchTextureAtlas;
class ContentLoader;
class ContentType;
class LootTableMaster;
class RecipeMaster;
class ResourceInitializerMaster;
class SoundGroup;
class Tile;
class TileContent;

// What the game has one of, for as long as it runs: the content, the resources it draws and plays,
// and the progress that belongs to this device. Its functions are spread over several files:
// start-up in Assets.cpp, then AssetsResources.cpp and AssetsDevice.cpp.
//
// Main thread only, but the content is read from any thread once it is loaded.
class Assets {
public:
	// ---- Fixed values

	static constexpr std::int32_t versionId = 2;        // of saved worlds
	static constexpr std::int32_t networkVersionId = 4; // host and guests need the same
	static constexpr int pixelScaleSize = 16;           // pixels of a cell in nearly all pictures of content

	static constexpr const char *soundAssetPath = "Audio/Sounds/";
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

	// Runs one stage of loading, each in a frame of its own; false after the last. The caller does
	// not run a stage again that threw.
	static bool LoadAssetManager();
	// When the game ends.
	static void FreeOtherResources();

	// Loads all content anew from these classes: those of the game, or the few of a test.
	static void LoadContent(const std::vector<const ContentType *> &types);
	// In the order in which they load: floors, blocks, objects, then the other kinds.
	static const std::vector<std::unique_ptr<ContentLoader>> &LoaderList();
	// A kind of tile; throws when there is none.
	static const Tile &GetTile(std::int32_t id, std::int32_t layer);
	static TileContent &GetTileContent(std::int32_t layer);

	// ---- Resources, all kept for good

	// Throws when there is no such picture. The first load decides the filter.
	static engine::Texture &LoadTexture(const std::string &path, engine::Filter filterMode);
	// The picture cut into cells, with the given shader or the default one.
	static const BatchTextureAtlas &LoadTextureAtlas(
		const std::string &path, int cellSize, engine::Shader *shader = nullptr);
	// The same cells as they are drawn into the map of what stops light. None for an atlas that the
	// function above did not make.
	static const BatchTextureAtlas *LoadCopyLightObstacle(const BatchTextureAtlas &atlas);
	// None when there is no such clip.
	static engine::AudioClip *GetAudioClip(const std::string &id);
	// A name twice throws.
	static SoundGroup &CreateSoundGroup(const std::string &id);
	// Or none.
	static const SoundGroup *GetSoundGroup(std::string_view id);
	static engine::MixerGroup &GetAudioMixerGroup(SoundType type);

	static inline engine::Shader *defaultShader = nullptr;
	static inline engine::Shader *lowShader = nullptr;
	static inline engine::Shader *unlitShader = nullptr;
	static inline engine::Shader *defaultWaterShader = nullptr;
	static inline engine::Shader *defaultObstacleShader = nullptr;
	static inline engine::Shader *defaultLightShader = nullptr;
	static inline const BatchTextureAtlas *defaultShadowTexture = nullptr;
	static inline const BatchTextureAtlas *squareTexture = nullptr;
	static inline const BatchTextureAtlas *litSquareTexture = nullptr;
	static inline const BatchTextureAtlas *defaultLightTexture = nullptr;
	static inline const BatchTextureAtlas *defaultButtonTexture = nullptr;
	static inline const BatchTextureAtlas *defaultButtonYellowTexture = nullptr;
	static inline const BatchTextureAtlas *defaultButtonRedTexture = nullptr;
	static inline const BatchTextureAtlas *defaultButtonGreenTexture = nullptr;
	static inline engine::Font *defaultFont = nullptr;
	static inline engine::Mixer *audioMixer = nullptr;

	// ---- Texts

	// Whether a world may not be called that: some systems have no such files.
	static bool IsIllegalName(std::string_view fileName);
	// Letters and digits, for instance as the seed of a new world.
	static std::string GetRandomString(int length);
};

} // namespace tolvaren
