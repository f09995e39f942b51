/*
 * Keeps the player's consent and progress in two files on the device, and loads the texts in the
 * chosen language. Both files share one form, a scrambled compound behind its length, and a
 * missing or damaged file reads as null. LoadGameData fills the static members of Assets, and
 * SaveGameData writes them back as a whole. LoadTranslations comes after LoadGameData, as it needs
 * the language from there.
 */
#include "content/Assets.h"

#include "content/ConsentScreen.h"
#include "content/TranslationContainer.h"
#include "engine/App.h"
#include "engine/Files.h"
#include "engine/Resources.h"
#include "foundation/TolvarenDebug.h"
#include "io/ByteReader.h"
#include "io/DataContainer.h"
#include "io/FileUtility.h"
#include "io/TranslationJSON.h"

namespace tolvaren {

namespace {

constexpr const char *gameFile = "game.dat";
constexpr const char *agreementFile = "agreement.dat";
// Read when game.dat is missing or damaged, and not written here.
constexpr const char *oldConfigFile = "config.txt";

// Keeps the two files from being read at a glance; it is no secret.
constexpr std::uint8_t configEncryptionKey = 0x5A;

// ComplyWithRegulation runs once a frame. Without this flag it would read the file each time and
// put the stored answers over those just clicked.
bool hasReadAgreement = false;

std::string DevicePath(const char *file) {
	return engine::App::DataFolder() + "/" + file;
}

// Both files: a byte count, then one scrambled compound.
void WriteDeviceFile(const char *file, const TagCompound &tag) {
	DataContainer container(512);
	TagSerializerIO::WriteTag(container, tag);
	container.Encrypt(configEncryptionKey);
	// A view into container and no copy, so container has to stay unchanged until WriteBytes has
	// taken the bytes.
	const std::span<const std::uint8_t> scrambled = container.ToArraySegment();
	// The 4 extra bytes hold the count: 300 scrambled bytes make a file of 304.
	DataContainer whole(static_cast<std::int32_t>(scrambled.size()) + 4);
	whole.WriteInt(static_cast<std::int32_t>(scrambled.size()));
	whole.WriteBytes(scrambled);
	engine::Files::Replace(DevicePath(file), {whole.ToArraySegment().begin(), whole.ToArraySegment().end()});
}

// None when there is no such file. A damaged one counts as missing too, but is kept beside.
std::shared_ptr<TagCompound> ReadDeviceFile(const char *file) {
	if (!engine::Files::Exists(DevicePath(file)))
		return nullptr;
	// Any exception in here, from opening the file to parsing it, counts as damage. The file is
	// put aside before the return because LoadGameData soon writes a new one under the same name.
	try {
		DataContainer whole(engine::Files::Read(DevicePath(file)));
		whole.SeekBegin();
		const std::int32_t count = whole.ReadInt();
		DataContainer container(whole.ReadBytes(count)); // older versions left more bytes behind these
		container.Decrypt(configEncryptionKey, count);
		container.SeekBegin();
		return TagSerializerIO::ReadTag(container);
	} catch (const std::exception &error) {
		FileUtility::KeepDamaged(file, error.what());
		return nullptr;
	}
}

// The first versions kept only the player's id and the language, in the file form of a compound.
std::shared_ptr<TagCompound> ReadOldConfigFile() {
	// An empty compound instead of null lets LoadGameData go on and give each field its default.
	if (!engine::Files::Exists(DevicePath(oldConfigFile)))
		return std::make_shared<TagCompound>();
	const std::vector<std::uint8_t> bytes = engine::Files::Read(DevicePath(oldConfigFile));
	ByteReader reader(bytes);
	const std::shared_ptr<TagCompound> whole = TagSerializerIO::ReadTagOrCreate(reader);
	auto tag = std::make_shared<TagCompound>();
	for (const char *kept : {"guid", "translation_type"})
		if (const TagValue *stored = whole->GetStored(kept))
			tag->SetStored(kept, *stored);
	return tag;
}

// A number outside the range of dates becomes the default date, so one bad value does not stop the
// whole load.
DateTime ReadDate(std::int64_t data) {
	try {
		return DateTime::FromData(data);
	} catch (const OutOfRangeError &) {
		return {};
	}
}

} // namespace

// On a new device the first calls show the game policy. After that click the second policy
// appears, and its last argument stays false while the age is 0. If the player enters 14 and
// agrees, the next call finds all three answers, writes them and returns true.
bool Assets::ComplyWithRegulation(ConsentScreen &screen) {
	if (!hasReadAgreement) {
		hasReadAgreement = true;
		if (const std::shared_ptr<TagCompound> tag = ReadDeviceFile(agreementFile)) {
			tag->TryGetDeserialize("agree_game_privacy", _complyWithGamePrivacy);
			tag->TryGetDeserialize("agree_vensa_privacy", _complyWithVensaPrivacy);
			tag->TryGetDeserialize("age", _userAge);
			TolvarenDebug::Log(Format("Read Game : {0}, Read Vensa : {1}, Age : {2}", _complyWithGamePrivacy,
				_complyWithVensaPrivacy, _userAge));
		}
	}
	if (_complyWithGamePrivacy && _complyWithVensaPrivacy && _userAge != 0) {
		TagCompound tag;
		tag.SetSerialize("agree_game_privacy", true);
		tag.SetSerialize("agree_vensa_privacy", true);
		tag.SetSerialize("age", _userAge);
		WriteDeviceFile(agreementFile, tag);
		return true;
	}
	if (!_complyWithGamePrivacy)
		screen.ShowGamePolicy();
	else
		screen.ShowVensaPolicy(ToText(screen.GetAge()), screen.GetAge() >= 1);
	return false;
}

void Assets::AgreeVensaPolicyClick(const ConsentScreen &screen) {
	// An age of 0 means that none was told, so agreeing without one changes nothing.
	if (screen.GetAge() < 1)
		return;
	_userAge = static_cast<std::int32_t>(screen.GetAge());
	_complyWithVensaPrivacy = true;
}

void Assets::LoadGameData() {
	std::shared_ptr<TagCompound> tag = ReadDeviceFile(gameFile);
	if (!tag)
		tag = ReadOldConfigFile();

	// What is missing, or of another type, begins as on a new device.
	tag->TryGetDeserialize("guid", localGuid, Guid::New());
	tag->TryGetDeserialize("translation_type", activeTranslationType, defaultTranslationType);
	tag->TryGetDeserialize("elemental_runes", _elementalRunes);
	tag->TryGetDeserialize("default_player_character_type", _defaultPlayerCharacterType);
	tag->TryGetDeserialize("unlocked_player_characters", _unlockedPlayerCharacterTypes);
	tag->TryGetDeserialize("game_data_other_tag", _gameDataOtherTag);
	tag->TryGetDeserialize("current_avalaible_rune_rewarded", currentAvalaibleRuneRewarded, 6);
	std::int64_t lastUpdated;
	tag->TryGetDeserialize("last_updated_rune_received_ntp", lastUpdated);
	lastUpdatedRuneReceivedNTP = ReadDate(lastUpdated);
	// The accessors for other game data use this pointer without a check, so it must not stay
	// null.
	if (!_gameDataOtherTag)
		_gameDataOtherTag = std::make_shared<TagCompound>();

	TagArray<std::shared_ptr<TagCompound>> saves;
	tag->TryGetDeserialize("daily_quest_save", saves);
	// The saved list may be absent or of another length. With two entries, the third quest becomes
	// null here, and SaveGameData then gives it an empty compound.
	for (std::size_t i = 0; i < dailyQuestSaves.size(); i++)
		dailyQuestSaves[i] = saves && i < saves->size() ? (*saves)[i] : nullptr;

	// Saves at once so that a newly made guid, or values taken from the old file, are in game.dat
	// from the first start on.
	SaveGameData();
}

void Assets::SaveGameData() {
	// Fills the gaps in the shared array itself, so no quest is null after a save.
	for (std::shared_ptr<TagCompound> &quest : dailyQuestSaves)
		if (!quest)
			quest = std::make_shared<TagCompound>();

	// The file is built anew from these lines. A new field needs one here and one in LoadGameData
	// under the same tag, or its value is lost at the next start.
	TagCompound tag;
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
	// The error is logged and passed on, while the members keep their new values although the file
	// lacks them.
	try {
		WriteDeviceFile(gameFile, tag);
	} catch (const std::exception &error) {
		TolvarenDebug::LogWarning(Format("There was a problem saving game data, ex {0}", error.what()));
		throw;
	}
}

void Assets::LoadTranslations() {
	const auto load = [](const std::string &language) {
		const std::optional<std::string> text = engine::Resources::LoadText("Translations/" + language);
		// The result is empty both when there is no such file and when its JSON gives no
		// translations.
		return text ? Json::Read<TranslationJSON>(*text) : std::nullopt;
	};
	TranslationContainer::Initialize();
	const std::optional<TranslationJSON> standard = load(defaultTranslationType);
	if (!standard)
		throw Error("The texts of the game are missing!");
	standard->ForEachTranslation(TranslationContainer::AddDefaultTranslation);

	std::optional<TranslationJSON> active;
	if (activeTranslationType != defaultTranslationType)
		active = load(activeTranslationType);
	// A language that cannot be loaded falls back to the default in memory; game.dat keeps the old
	// choice until the next save.
	if (active)
		active->ForEachTranslation(TranslationContainer::AddTranslation);
	else
		activeTranslationType = defaultTranslationType; // whose texts step in anyway
}

} // namespace tolvaren
