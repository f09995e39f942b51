#pragma once

#include "foundation/DateTime.h"
#include "foundation/Guid.h"
#include "foundation/Types.h"
#include "foundation/containers/OrderedSet.h"
#include "io/TagCompound.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

// What this device's player keeps through all worlds. The setters write it to "game.dat".
class Progress {
public:
	static constexpr const char *defaultTranslationType = "default_english";

	static inline Guid localGuid;                                             // of the player
	static inline std::string activeTranslationType = defaultTranslationType; // the language
	static inline std::array<std::shared_ptr<TagCompound>, 3> dailyQuestSaves;
	static inline std::int32_t currentAvalaibleRuneRewarded = 6; // credits for videos that earn runes, at most 6
	static inline DateTime lastUpdatedRuneReceivedNTP; // network time at which the wait for the next credit began

	static void LoadGameData();
	// Throws when the file cannot be written; the old one then stays.
	static void SaveGameData();
	// Neither waits for the disk nor throws. Saves quests and their reward in one write, so that a crash cannot make
	// them pay twice.
	static void SaveQuestProgress(std::int32_t runesEarned);

	// Values of other parts of the game, each under its own tag. Setting one neither waits for the disk nor throws.
	template<class T> static T GetDeserializeOtherGameData(std::string_view tag, std::type_identity_t<T> defaultValue) {
		T value;
		_gameDataOtherTag->TryGetDeserialize(tag, value, std::move(defaultValue));
		return value;
	}
	template<class T> static void SetOtherGameData(const std::string &tag, const T &value) {
		_gameDataOtherTag->SetSerialize(tag, value);
		SaveGameDataLater();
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

	// Gives a credit for every full four hours of the network's time since the wait began. After a credit, the wait
	// begins anew, and the time left over is lost.
	static void RefreshRewardedAdsNTP(DateTime now);
	// For a video watched to its end. Uses up a credit, if there is one.
	static void PayRewardedAd(std::int32_t runes);

	// Call this after the content is loaded.
	static void LoadPlayerCharacterStoreItems();
	// One for each character type, by id.
	static const std::vector<PlayerCharacterTypeStoreItem> &PlayerCharacterStoreItems();
	static bool CanSummonPlayerCharacter(std::int32_t storeIndex);
	// Buys a character. True also when the player has it already.
	static bool SummonPlayerCharacter(std::int32_t storeIndex);
	static bool IsUnlockedPlayerCharacter(std::string_view idName); // free ones do not count

	// The character that the player asks to be when entering a world.
	static std::uint16_t DefaultPlayerCharacterType() { return _defaultPlayerCharacterType; }
	static void SetDefaultPlayerCharacterType(std::uint16_t id);

	// For the host of a world: which characters this player has bought.
	static std::shared_ptr<TagCompound> CreateGameplayGameData();
	// The free characters and those in `unlockedTypes`.
	static std::vector<std::uint16_t> ParseAvalaiblePlayerCharacter(const OrderedSet<std::string> &unlockedTypes);

	static inline Event<std::int32_t> onElementalRunesChanged;
	static inline Event<std::string> onUnlockedPlayerCharacterType;
	static inline Event<std::uint16_t> onChoosedPlayerCharacterType;

private:
	static void FillGameData(TagCompound &tag);
	static void SaveGameDataLater();

	static inline std::int32_t _elementalRunes = 0;
	static inline std::uint16_t _defaultPlayerCharacterType = 0;
	static inline OrderedSet<std::string> _unlockedPlayerCharacterTypes;
	static inline std::shared_ptr<TagCompound> _gameDataOtherTag = std::make_shared<TagCompound>();
};

} // namespace tolvaren
