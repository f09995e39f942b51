/*
 * Converts quests to and from compounds, and works out their titles, targets and age. The deed
 * decides which keys and which type text a quest uses, so reading settles the deed and the layer
 * before anything else. Targets are stored by name and looked up in the content on each use, so
 * the content must be loaded before quests are read.
 */
#include "model/device/QuestItem.h"

#include "io/TagCompound.h"
#include "model/Assets.h"
#include "model/TranslationContainer.h"
#include "model/actors/EntityContent.h"
#include "model/device/DeviceFile.h"
#include "model/device/NetworkTime.h"
#include "model/items/ItemContent.h"
#include "model/tiles/TileContent.h"

namespace tolvaren {

namespace {

// The defaults serve tile and item quests; kill quests replace all three names.
struct QuestKeys {
	const char *target;
	const char *amount = "amount";
	const char *currentAmount = "current_amount";
};

QuestKeys KeysOf(const QuestItem &quest) {
	if (quest.deed == QuestDeed::Kill)
		return {"entity_target_id_name", "kill_amount", "current_kill_amount"};
	return {quest.IsAboutTiles() ? "tile_id_name" : "item_id_name"};
}

// Looks up the tile content by layer, so the layer of a tile quest must be valid before this is
// called.
std::string QuestTypeOf(const QuestItem &quest) {
	if (quest.IsAboutTiles())
		return "tile_" + Assets::GetTileContent(quest.tileLayer).keyName;
	return quest.deed == QuestDeed::Kill ? "kill_entity" : "item";
}

const AssetContent *TryFindTarget(const QuestItem &quest) {
	std::uint16_t id;
	if (quest.deed == QuestDeed::Kill)
		return EntityContent::TryGetID(quest.targetIdName, id) ? &EntityContent::GetEntity(id) : nullptr;
	if (quest.deed == QuestDeed::Craft)
		return ItemContent::TryGetID(quest.targetIdName, id) ? &ItemContent::GetItem(id) : nullptr;
	const TileContent &tiles = Assets::GetTileContent(quest.tileLayer);
	return tiles.TryFindID(quest.targetIdName, id) ? &tiles.GetTile(id) : nullptr;
}

// Reads the deed and the layer.
bool TryReadKind(const TagCompound &tag, QuestItem &quest) {
	constexpr std::int32_t layerCount = 3;
	std::string questType;
	std::uint8_t type;
	tag.TryGetDeserialize("quest_type", questType);
	tag.TryGetDeserialize("type", type);
	if (questType.starts_with("tile_")) {
		// For tile quests the stored number is the deed itself, from 0 for Place to 2 for Harvest.
		quest.deed = static_cast<QuestDeed>(type);
		tag.TryGetDeserialize("tile_layer", quest.tileLayer);
		// The range check has to come before QuestTypeOf below, which uses the layer for a lookup.
		if (!quest.IsAboutTiles() || quest.tileLayer < 0 || quest.tileLayer >= layerCount)
			return false;
	} else if (questType == "item" && type == 0)
		quest.deed = QuestDeed::Craft;
	// Builds the type text again from what was read and accepts only an exact match. An "item"
	// with type 1 keeps the default deed Kill, whose text is "kill_entity", and is refused.
	return questType == QuestTypeOf(quest);
}

} // namespace

bool QuestItem::HasSameTarget(const QuestItem &other) const {
	// Placing and breaking the same tile on the same layer count as one target. Kill and Craft
	// match only their own deed, so a creature and an item that share a name stay apart.
	const bool isSameKind = IsAboutTiles() ? other.IsAboutTiles() && tileLayer == other.tileLayer : deed == other.deed;
	return isSameKind && targetIdName == other.targetIdName;
}

std::string QuestItem::Title() const {
	// Indexed by the deed, so the order must follow QuestDeed.
	constexpr const char *keys[] = {"tolvaren:quest.place_tile", "tolvaren:quest.break_tile",
		"tolvaren:quest.harvest_tile", "tolvaren:quest.kill_entity", "tolvaren:quest.craft_item"};
	const AssetContent *target = TryFindTarget(*this);
	// A target that the content does not know is shown by its stored name.
	return TranslationContainer::GetTranslationFormat(
		keys[static_cast<int>(deed)], amount, target ? target->GetDisplayName() : targetIdName);
}

bool QuestItem::CanTrash() const {
	const DateTime now = NetworkTime::GetReceivedTime().utc;
	const TimeSpan age = now - createdTime;
	// A quest made at 12:00 cannot be dropped when the last received time is 11:59:30, but can at
	// 11:58. The second case frees quests whose date lies ahead of the network's time, which would
	// otherwise stay for as long as that lead lasts and a day more.
	return now != DateTime() && (age > TimeSpan::FromDays(1) || age < -TimeSpan::FromMinutes(1));
}

void QuestItem::Save(TagCompound &tag) const {
	const QuestKeys keys = KeysOf(*this);
	tag.SetSerialize("quest_type", QuestTypeOf(*this));
	tag.SetSerialize("created_time", createdTime.Data());
	tag.SetSerialize("completed", completed);
	tag.SetSerialize("elemental_rune_reward", elementalRuneReward);
	if (IsAboutTiles())
		tag.SetSerialize("tile_layer", tileLayer);
	tag.SetSerialize(keys.target, targetIdName);
	tag.SetSerialize(keys.amount, amount);
	tag.SetSerialize(keys.currentAmount, currentAmount);
	// Kill quests get no "type". Craft quests store 0, the one value that TryReadKind accepts for
	// items.
	if (deed != QuestDeed::Kill)
		tag.SetSerialize("type", IsAboutTiles() ? static_cast<std::uint8_t>(deed) : std::uint8_t{0});
}

std::optional<QuestItem> QuestItem::Read(const TagCompound &tag) {
	QuestItem quest;
	if (!TryReadKind(tag, quest))
		return {};
	const QuestKeys keys = KeysOf(quest);
	quest.createdTime = DeviceFile::ReadDate(tag, "created_time");
	tag.TryGetDeserialize("completed", quest.completed);
	tag.TryGetDeserialize("elemental_rune_reward", quest.elementalRuneReward);
	tag.TryGetDeserialize(keys.target, quest.targetIdName);
	tag.TryGetDeserialize(keys.amount, quest.amount);
	tag.TryGetDeserialize(keys.currentAmount, quest.currentAmount);
	// Refuses quests whose target is gone from the content, so the slot counts as empty.
	return TryFindTarget(quest) ? std::optional(quest) : std::nullopt;
}

} // namespace tolvaren
