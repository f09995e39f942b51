/*
 * Holds the player's lasting values in static fields and saves them together as one compound in
 * one file. LoadGameData must come before any save, because each save writes all the fields and
 * would otherwise replace the stored values with defaults. Changes to runes and characters raise
 * their event and then write at once, which can throw, while quest progress goes through the late
 * writer. The list of store items is not saved; it is rebuilt from the content, and the summon
 * methods take positions in it.
 */
#include "model/device/Progress.h"

#include "engine/system/Files.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "io/ByteReader.h"
#include "io/FileUtility.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/DeviceFile.h"

#include <algorithm>
#include <limits>

namespace tolvaren {

namespace {

constexpr const char *gameFile = "game.dat";
constexpr const char *oldConfigFile = "config.txt";

constexpr std::int32_t mostRewardedCredits = 6;
constexpr TimeSpan runeRewardedAdsCooldown = TimeSpan::FromHours(4);

std::vector<Progress::PlayerCharacterTypeStoreItem> playerCharacterStoreItems;

// Throws std::out_of_range for a bad index. A negative one turns into a huge unsigned number and
// so throws as well.
const Progress::PlayerCharacterTypeStoreItem &StoreItemAt(std::int32_t storeIndex) {
	return playerCharacterStoreItems.at(static_cast<std::size_t>(storeIndex));
}

// Reads the player's id and the language from the file of the first versions.
std::shared_ptr<TagCompound> ReadOldConfigFile() {
	// With no old file either, the empty compound makes LoadGameData use its defaults, among them
	// a new id.
	if (!engine::Files::Exists(DeviceFile::Path(oldConfigFile)))
		return std::make_shared<TagCompound>();
	const std::vector<std::uint8_t> bytes = engine::Files::Read(DeviceFile::Path(oldConfigFile));
	ByteReader reader(bytes);
	const std::shared_ptr<TagCompound> whole = TagSerializerIO::ReadTagOrCreate(reader);
	auto tag = std::make_shared<TagCompound>();
	for (const char *kept : {"guid", "translation_type"})
		if (const TagValue *stored = whole->GetStored(kept))
			tag->SetStored(kept, *stored);
	return tag;
}

void LogFailedSave(const std::exception &error) {
	TolvarenDebug::LogWarning(Format("There was a problem saving game data, ex {0}", error.what()));
}

// Adds in 64 bits and then clamps, so that a large balance cannot wrap round to a negative one:
// 2147483000 + 1000 gives 2147483647.
std::int32_t SumOfRunes(std::int64_t a, std::int64_t b) {
	using Limits = std::numeric_limits<std::int32_t>;
	return static_cast<std::int32_t>(std::clamp<std::int64_t>(a + b, Limits::min(), Limits::max()));
}

// Takes a 64-bit count because a long absence can yield a large number. From 5 credits, adding 3
// gives 6; from 0, adding -1 leaves 0.
void AddRewardedCredits(std::int64_t count) {
	std::int32_t &credits = Progress::currentAvalaibleRuneRewarded;
	credits = static_cast<std::int32_t>(std::clamp<std::int64_t>(credits + count, 0, mostRewardedCredits));
}

} // namespace

void Progress::LoadGameData() {
	const std::shared_ptr<TagCompound> stored = DeviceFile::Read(gameFile);
	const std::shared_ptr<TagCompound> tag = stored ? stored : ReadOldConfigFile();

	std::string missing;
	// Gives the default for an absent key and notes the key's name for the damage check below. T
	// is deduced from `value` alone, so the default may be of any type that converts to it.
	const auto read = [&]<class T>(const char *key, T &value, std::type_identity_t<T> defaultValue = {}) {
		if (!tag->TryGetDeserialize(key, value, std::move(defaultValue)))
			missing += std::string(" ") + key;
	};
	read("guid", localGuid, Guid::New());
	read("translation_type", activeTranslationType, defaultTranslationType);
	read("elemental_runes", _elementalRunes);
	read("default_player_character_type", _defaultPlayerCharacterType);
	read("unlocked_player_characters", _unlockedPlayerCharacterTypes);
	read("game_data_other_tag", _gameDataOtherTag);
	read("current_avalaible_rune_rewarded", currentAvalaibleRuneRewarded, mostRewardedCredits);
	// This read only notes whether the key is there. ReadDate then reads the value again, because
	// it also copes with numbers that are no valid date.
	std::int64_t date = 0;
	read("last_updated_rune_received_ntp", date);
	lastUpdatedRuneReceivedNTP = DeviceFile::ReadDate(*tag, "last_updated_rune_received_ntp");
	// The accessors for other game data use this pointer without a check, so it must not stay
	// null.
	if (!_gameDataOtherTag)
		_gameDataOtherTag = std::make_shared<TagCompound>();

	// Slots beyond the end of the stored list become null here, and FillGameData turns them into
	// empty compounds before the next write.
	TagArray<std::shared_ptr<TagCompound>> saves;
	read("daily_quest_save", saves);
	for (std::size_t i = 0; i < dailyQuestSaves.size(); i++)
		dailyQuestSaves[i] = saves && i < saves->size() ? (*saves)[i] : nullptr;

	// Every version has written all of these keys, so a file without one is damaged.
	if (stored && !missing.empty())
		FileUtility::KeepDamaged(gameFile, "It lacks" + missing);
	// Writing at once makes a newly created id permanent. It also creates the new file after a
	// start from the old one, so that the next start reads the new one.
	SaveGameData();
}

// Also changes dailyQuestSaves itself: null slots get an empty compound, so that the saved list
// has an entry for each slot.
void Progress::FillGameData(TagCompound &tag) {
	for (std::shared_ptr<TagCompound> &quest : dailyQuestSaves)
		if (!quest)
			quest = std::make_shared<TagCompound>();

	tag.SetSerialize("guid", localGuid);
	tag.SetSerialize("translation_type", activeTranslationType);
	tag.SetSerialize("elemental_runes", _elementalRunes);
	tag.SetSerialize("default_player_character_type", _defaultPlayerCharacterType);
	tag.SetSerialize("unlocked_player_characters", _unlockedPlayerCharacterTypes);
	tag.SetSerialize("daily_quest_save",
		std::make_shared<std::vector<std::shared_ptr<TagCompound>>>(dailyQuestSaves.begin(), dailyQuestSaves.end()));
	tag.SetSerialize("game_data_other_tag", _gameDataOtherTag);
	tag.SetSerialize("current_avalaible_rune_rewarded", currentAvalaibleRuneRewarded);
	tag.SetSerialize("last_updated_rune_received_ntp", lastUpdatedRuneReceivedNTP.Data());
}

void Progress::SaveGameData() {
	TagCompound tag;
	FillGameData(tag);
	try {
		DeviceFile::Write(gameFile, tag);
	} catch (const std::exception &error) {
		LogFailedSave(error);
		throw;
	}
}

void Progress::SaveGameDataLater() {
	TagCompound tag;
	FillGameData(tag);
	// The worker receives finished bytes and never touches the static fields, so the main thread
	// may go on changing them.
	DeviceFile::WriteLater(gameFile, tag, LogFailedSave);
}

void Progress::SaveQuestProgress(std::int32_t runesEarned) {
	if (runesEarned > 0) {
		// The runes are added before the save below, so the same write holds both them and the
		// quests. With no runes earned, the write still happens, for the quests' progress.
		_elementalRunes = SumOfRunes(_elementalRunes, runesEarned);
		onElementalRunesChanged.Raise(_elementalRunes);
	}
	SaveGameDataLater();
}

bool Progress::PlayerCharacterTypeStoreItem::Unlocked() const {
	return cost == 0 || IsUnlockedPlayerCharacter(PlayerCharacterTypeContent::GetPlayerCharacterType(id).idName);
}

void Progress::SetElementalRunes(std::int32_t value) {
	_elementalRunes = value;
	onElementalRunesChanged.Raise(value);
	SaveGameData();
}

void Progress::AddElementalRunes(std::int32_t value) {
	SetElementalRunes(SumOfRunes(_elementalRunes, value));
}

void Progress::RefreshRewardedAdsNTP(DateTime now) {
	// With no date stored yet, this call only starts the wait and gives no credit.
	if (lastUpdatedRuneReceivedNTP != DateTime()) {
		const TimeSpan elapsed = now - lastUpdatedRuneReceivedNTP;
		TolvarenDebug::Log(
			Format("Rune cooldown : {0} : {1}", elapsed.TotalSeconds(), runeRewardedAdsCooldown.TotalSeconds()));
		// Also returns when `now` lies before the stored date, since the elapsed time is then
		// negative.
		if (elapsed <= runeRewardedAdsCooldown)
			return;
		// Whole division: 9 hours give 2 credits, and the ninth hour is lost when the wait starts
		// again at `now`.
		AddRewardedCredits(elapsed.ticks / runeRewardedAdsCooldown.ticks);
	}
	lastUpdatedRuneReceivedNTP = now;
	SaveGameData();
}

void Progress::PayRewardedAd(std::int32_t runes) {
	// Must come before the runes are added, because AddElementalRunes saves. One write then holds
	// both the used credit and the reward.
	AddRewardedCredits(-1);
	AddElementalRunes(runes);
}

const std::vector<Progress::PlayerCharacterTypeStoreItem> &Progress::PlayerCharacterStoreItems() {
	return playerCharacterStoreItems;
}

void Progress::LoadPlayerCharacterStoreItems() {
	playerCharacterStoreItems.clear();
	for (const PlayerCharacterType *type : PlayerCharacterTypeContent::All())
		playerCharacterStoreItems.push_back({type->id, type->AddToStore()});
	// The saved id may name a character that the content no longer has. Needs LoadGameData to have
	// run, and takes ids to be positions in the list.
	if (_defaultPlayerCharacterType >= playerCharacterStoreItems.size())
		_defaultPlayerCharacterType = 0;
}

bool Progress::CanSummonPlayerCharacter(std::int32_t storeIndex) {
	const PlayerCharacterTypeStoreItem &item = StoreItemAt(storeIndex);
	return !item.Unlocked() && _elementalRunes >= item.cost;
}

bool Progress::SummonPlayerCharacter(std::int32_t storeIndex) {
	const PlayerCharacterTypeStoreItem &item = StoreItemAt(storeIndex);
	if (item.Unlocked())
		return true;
	if (_elementalRunes < item.cost)
		return false;
	// Saves character and price in one write, so that nobody gets a free character by ending the game in between.
	const std::string &idName = PlayerCharacterTypeContent::GetPlayerCharacterType(item.id).idName;
	_unlockedPlayerCharacterTypes.Add(idName);
	// Listeners run before the price is taken off, so they see the character as unlocked but still
	// the old number of runes.
	onUnlockedPlayerCharacterType.Raise(idName);
	SetElementalRunes(_elementalRunes - item.cost);
	return true;
}

bool Progress::IsUnlockedPlayerCharacter(std::string_view idName) {
	return _unlockedPlayerCharacterTypes.Contains(idName);
}

void Progress::SetDefaultPlayerCharacterType(std::uint16_t id) {
	_defaultPlayerCharacterType = id;
	onChoosedPlayerCharacterType.Raise(id);
	SaveGameData();
}

std::shared_ptr<TagCompound> Progress::CreateGameplayGameData() {
	auto tag = std::make_shared<TagCompound>();
	// This key differs from the one used in the game file, so the two compounds are not
	// interchangeable.
	tag->SetSerialize("unlocked_player_character_types", _unlockedPlayerCharacterTypes);
	return tag;
}

// Looks only at the given set, not at this device's own purchases, so it also works for another
// player's data. The ids come in store order, and there are none until the store items are loaded.
std::vector<std::uint16_t> Progress::ParseAvalaiblePlayerCharacter(const OrderedSet<std::string> &unlockedTypes) {
	std::vector<std::uint16_t> ids;
	for (const PlayerCharacterTypeStoreItem &item : playerCharacterStoreItems)
		if (item.cost == 0 ||
			unlockedTypes.Contains(PlayerCharacterTypeContent::GetPlayerCharacterType(item.id).idName))
			ids.push_back(item.id);
	return ids;
}

} // namespace tolvaren
