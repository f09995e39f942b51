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
class ConsentScreen;
class ContentLoader;
class ContentType;
class SoundGroup;
class Tile;
class TileContent;

// What the game has one of, for as long as it runs: the content, the resources it draws and plays,
// and the progress that belongs to this device. Its functions are spread over several files:
// start-up in Assets.cpp, then AssetsResources.cpp, AssetsDevice.cpp and AssetsProgress.cpp.
//
// Main thread only, but the content is read from any thread once it is loaded.
class Assets {
public:
	// ---- Fixed values

	static constexpr std::int32_t versionId = 2;        // of saved worlds
	static constexpr std::int32_t networkVersionId = 4; // host and guests need the same
	static constexpr int pixelScaleSize = 16;           // pixels of a cell in nearly all pictures of content

	static constexpr const char *defaultTranslationType = "default_english";

	// What a daily quest pays, by how hard it is.
	static constexpr MinMax<std::int32_t> tierOneDailyQuestReward{15, 21};
	static constexpr MinMax<std::int32_t> tierTwoDailyQuestReward{21, 26};
	static constexpr MinMax<std::int32_t> tierThreeDailyQuestReward{26, 31};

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
	// The same cells as they are drawn into the map of what stops light.
	static const BatchTextureAtlas &LoadCopyLightObstacle(const BatchTextureAtlas &atlas);
	// None when there is no such clip.
	static engine::AudioClip *GetAudioClip(const std::string &id);
	// A name twice throws.
	static SoundGroup &CreateSoundGroup(const std::string &id);
	// Or none.
	static const SoundGroup *GetSoundGroup(std::string_view id);
	static engine::MixerGroup &GetAudioMixerGroup(SoundType type);
	// Makes the mixer, before the first sound.
	static void LoadAudioMixer();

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

	// ---- Consent, kept in "agreement.dat"

	// Asked once a frame before anything is loaded: true when the player has agreed to both policies
	// and told an age. Until then it says what the screen has to show.
	static bool ComplyWithRegulation(ConsentScreen &screen);
	static void AgreeGamePolicyClick() { _complyWithGamePrivacy = true; }
	static void AgreeVensaPolicyClick(const ConsentScreen &screen);

	static std::int32_t UserAge() { return _userAge; }

	// ---- The progress of this device, kept in "game.dat", which every change writes anew

	static inline Guid localGuid;                                             // of this player, in all worlds
	static inline std::string activeTranslationType = defaultTranslationType; // the language
	static inline std::array<std::shared_ptr<TagCompound>, 3> dailyQuestSaves;
	static inline std::int32_t currentAvalaibleRuneRewarded = 6; // advertisements that still pay
	static inline DateTime lastUpdatedRuneReceivedNTP;           // since when the next one is earned

	static void LoadGameData();
	// Throws when the file cannot be written; the old one is then still there.
	static void SaveGameData();

	// Small values of other parts of the game, each under its own tag.
	template<class T> static T GetDeserializeOtherGameData(std::string_view tag, std::type_identity_t<T> defaultValue) {
		T value;
		_gameDataOtherTag->TryGetDeserialize(tag, value, std::move(defaultValue));
		return value;
	}
	template<class T> static void SetOtherGameData(const std::string &tag, const T &value) {
		_gameDataOtherTag->SetSerialize(tag, value);
		SaveGameData();
	}

	// ---- Runes, and the characters that they buy

	struct PlayerCharacterTypeStoreItem {
		std::uint16_t id = 0; // of the character type
		std::int32_t cost = 0;

		bool Unlocked() const; // bought, or free
	};

	static std::int32_t ElementalRunes() { return _elementalRunes; }
	static void SetElementalRunes(std::int32_t value);
	static void AddElementalRunes(std::int32_t value);

	// One for each character type, by id.
	static const std::vector<PlayerCharacterTypeStoreItem> &PlayerCharacterStoreItems();
	static bool CanSummonPlayerCharacter(std::int32_t storeIndex);
	// Buys it. False when there are too few runes; true also when the player has it already.
	static bool SummonPlayerCharacter(std::int32_t storeIndex);
	static bool IsUnlockedPlayerCharacter(std::string_view idName); // bought: free ones do not count
	static void SetUnlockPlayerCharacter(const std::string &idName);

	// With which the player enters worlds.
	static std::uint16_t DefaultPlayerCharacterType() { return _defaultPlayerCharacterType; }
	static void SetDefaultPlayerCharacterType(std::uint16_t id);

	// What a guest tells the host of its progress, and which characters that lets it play.
	static std::shared_ptr<TagCompound> CreateGameplayGameData();
	static std::vector<std::uint16_t> ParseAvalaiblePlayerCharacter(const OrderedSet<std::string> &unlockedTypes);

	static inline Event<std::int32_t> onElementalRunesChanged;
	static inline Event<std::string> onUnlockedPlayerCharacterType;
	static inline Event<std::uint16_t> onChoosedPlayerCharacterType;

	// ---- The time of the network, which nobody can turn back

	struct ReceivedTime {
		DateTime utc;      // the smallest one until a server has answered
		DateTime onDevice; // what the device's own clock showed then
	};

	// Asks a server, on a worker. An older question that is still open ends without effect.
	static void RequestNTPCurrentUTC();
	// Any thread.
	static ReceivedTime GetReceivedTime();

private:
	static void LoadDefaultAssets();
	static void ForgetSounds();
	static void LoadTranslations();
	static void LoadPlayerCharacterStoreItems();
	static void ThreadRequestNTPCurrentUTC();
	static void StopNTPRequest();

	static inline std::int32_t _userAge = 0;
	static inline bool _complyWithGamePrivacy = false;
	static inline bool _complyWithVensaPrivacy = false;

	static inline std::int32_t _elementalRunes = 0;
	static inline std::uint16_t _defaultPlayerCharacterType = 0;
	static inline OrderedSet<std::string> _unlockedPlayerCharacterTypes;
	static inline std::shared_ptr<TagCompound> _gameDataOtherTag = std::make_shared<TagCompound>();
};

} // namespace tolvaren
