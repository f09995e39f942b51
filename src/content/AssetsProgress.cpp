/*
 * Keeps the player's lasting progress, which is the rune count, the unlocked characters and the
 * default character, and asks a time server for the current time. The setters store the new value,
 * raise its event and then save the game data, so listeners run before the save.
 * LoadPlayerCharacterStoreItems has to fill the store list before a store index means anything.
 * For the time, RequestNTPCurrentUTC opens a question, a worker thread answers it and
 * GetReceivedTime reads the answer, with one lock around what they share.
 */
#include "content/Assets.h"

#include "content/PlayerCharacterTypeContent.h"
#include "foundation/FixedThreadRunner.h"
#include "foundation/TolvarenDebug.h"
#include "net/NtpManager.h"

#include <algorithm>
#include <limits>
#include <mutex>
#include <utility>

namespace tolvaren {

namespace {

std::vector<Assets::PlayerCharacterTypeStoreItem> playerCharacterStoreItems;

// Throws std::out_of_range for an index outside the list; a negative one turns into a huge
// unsigned number and is refused too.
const Assets::PlayerCharacterTypeStoreItem &StoreItemAt(std::int32_t storeIndex) {
	return playerCharacterStoreItems.at(static_cast<std::size_t>(storeIndex));
}

// The question to the time server. At most one is open; a newer one makes the worker ask again.
struct TimeRequest {
	std::mutex lock; // guards the rest but the thread, which belongs to the main thread
	int newest = 0;
	bool isOpen = false;
	Assets::ReceivedTime received;
	std::unique_ptr<FixedThreadRunner> thread;
} timeRequest;

} // namespace

bool Assets::PlayerCharacterTypeStoreItem::Unlocked() const {
	return cost == 0 || IsUnlockedPlayerCharacter(PlayerCharacterTypeContent::GetPlayerCharacterType(id).idName);
}

void Assets::SetElementalRunes(std::int32_t value) {
	_elementalRunes = value;
	onElementalRunesChanged.Raise(value);
	SaveGameData();
}

// Adds in 64 bits and clamps, so the sum cannot wrap: 2147483000 + 1000 gives 2147483647. A
// negative value takes runes away.
void Assets::AddElementalRunes(std::int32_t value) {
	using Limits = std::numeric_limits<std::int32_t>;
	SetElementalRunes(static_cast<std::int32_t>(
		std::clamp<std::int64_t>(std::int64_t{_elementalRunes} + value, Limits::min(), Limits::max())));
}

const std::vector<Assets::PlayerCharacterTypeStoreItem> &Assets::PlayerCharacterStoreItems() {
	return playerCharacterStoreItems;
}

void Assets::LoadPlayerCharacterStoreItems() {
	playerCharacterStoreItems.clear();
	for (const PlayerCharacterType *type : PlayerCharacterTypeContent::All())
		playerCharacterStoreItems.push_back({type->id, type->AddToStore()});
}

bool Assets::CanSummonPlayerCharacter(std::int32_t storeIndex) {
	const PlayerCharacterTypeStoreItem &item = StoreItemAt(storeIndex);
	return !item.Unlocked() && _elementalRunes >= item.cost;
}

// True also for a character that is already unlocked, and then nothing is paid. Otherwise 30 runes
// and a cost of 20 leave 10. The save is the one inside SetElementalRunes, so the character has to
// be added before that call.
bool Assets::SummonPlayerCharacter(std::int32_t storeIndex) {
	const PlayerCharacterTypeStoreItem &item = StoreItemAt(storeIndex);
	if (item.Unlocked())
		return true;
	if (_elementalRunes < item.cost)
		return false;
	// Saved once, so that nobody gets a character for nothing by ending the game in between.
	const std::string &idName = PlayerCharacterTypeContent::GetPlayerCharacterType(item.id).idName;
	_unlockedPlayerCharacterTypes.Add(idName);
	onUnlockedPlayerCharacterType.Raise(idName);
	SetElementalRunes(_elementalRunes - item.cost);
	return true;
}

bool Assets::IsUnlockedPlayerCharacter(std::string_view idName) {
	return _unlockedPlayerCharacterTypes.Contains(idName);
}

void Assets::SetUnlockPlayerCharacter(const std::string &idName) {
	_unlockedPlayerCharacterTypes.Add(idName);
	onUnlockedPlayerCharacterType.Raise(idName);
	SaveGameData();
}

void Assets::SetDefaultPlayerCharacterType(std::uint16_t id) {
	_defaultPlayerCharacterType = id;
	onChoosedPlayerCharacterType.Raise(id);
	SaveGameData();
}

std::shared_ptr<TagCompound> Assets::CreateGameplayGameData() {
	auto tag = std::make_shared<TagCompound>();
	tag->SetSerialize("unlocked_player_character_types", _unlockedPlayerCharacterTypes);
	return tag;
}

std::vector<std::uint16_t> Assets::ParseAvalaiblePlayerCharacter(const OrderedSet<std::string> &unlockedTypes) {
	std::vector<std::uint16_t> ids;
	for (const PlayerCharacterTypeStoreItem &item : playerCharacterStoreItems)
		if (item.cost == 0 ||
			unlockedTypes.Contains(PlayerCharacterTypeContent::GetPlayerCharacterType(item.id).idName))
			ids.push_back(item.id);
	return ids;
}

// While a question is open, raising the number is enough: a worker that started with number 1
// finds 2 when it comes back and asks again. Only a call that finds none open starts the thread.
void Assets::RequestNTPCurrentUTC() {
	{
		const std::lock_guard guard(timeRequest.lock);
		timeRequest.newest++;
		if (std::exchange(timeRequest.isOpen, true))
			return;
	}
	if (!timeRequest.thread)
		timeRequest.thread =
			std::make_unique<FixedThreadRunner>(ThreadRequestNTPCurrentUTC, engine::ThreadPriority::Lowest);
	timeRequest.thread->Wait(); // it has answered the last question, and ends in this moment
	timeRequest.thread->Run();
}

void Assets::ThreadRequestNTPCurrentUTC() {
	while (true) {
		timeRequest.lock.lock();
		// Copied under the lock, which is released before the query so that the main thread need
		// not wait for the network.
		const int number = timeRequest.newest;
		timeRequest.lock.unlock();

		const DateTime utc = NtpManager::GetCurrentUTC();

		{
			const std::lock_guard guard(timeRequest.lock);
			// The guard is released by continue before the loop locks again. Comparing and closing
			// under one lock loses no request: it either changes the number in time or finds the
			// question closed and runs the thread.
			if (number != timeRequest.newest)
				continue;
			timeRequest.isOpen = false;
			// An empty DateTime counts as no answer, and the earlier one is kept.
			if (utc != DateTime())
				timeRequest.received = {utc, DateTime::Now()};
		}
		if (utc != DateTime())
			TolvarenDebug::Log(Format("Received NTP Time {0}", utc.ToText("dd/MM/yyyy HH:mm:ss")));
		return;
	}
}

Assets::ReceivedTime Assets::GetReceivedTime() {
	const std::lock_guard guard(timeRequest.lock);
	return timeRequest.received;
}

void Assets::StopNTPRequest() {
	timeRequest.thread.reset();
}

} // namespace tolvaren
