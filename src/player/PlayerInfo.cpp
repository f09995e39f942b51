/*
 * Converts a player's record to and from two forms, and makes the record of a new player. The tag
 * serializer stores named values and keeps recipes by key, while WriteData and ToInfo use a plain
 * sequence without names and keep recipes by id. A new field therefore has to be added to both
 * pairs, and in the sequence at the same place on both sides. IsAsCreated compares a record with a
 * fresh default one.
 */
#include "player/PlayerInfo.h"

#include "io/Counted.h"
#include "io/TagCompound.h"
#include "model/items/RecipeMaster.h"

#include <algorithm>
#include <tuple>

namespace tolvaren {

namespace {

// An update of the game may change the ids of recipes, so saves keep the keys.
TagArray<std::string> RecipeKeys(const std::vector<std::int32_t> &ids) {
	auto keys = std::make_shared<std::vector<std::string>>();
	for (const std::int32_t id : ids)
		keys->push_back(RecipeMaster::GetRecipe(id).registerKey);
	return keys;
}

// A key that no recipe has any more is dropped, so the result may be shorter than the saved list.
// A missing list is an error, but an empty one is fine.
std::vector<std::int32_t> RecipeIds(const TagArray<std::string> &keys) {
	if (!keys)
		throw Error("A saved player has no learned recipes");
	std::vector<std::int32_t> ids;
	for (const std::string &key : *keys)
		if (const std::optional<std::int32_t> id = RecipeMaster::GetRecipeId(key))
			ids.push_back(*id);
	return ids;
}

struct PlayerInfoTagSerializer : TagValueSerializer<PlayerInfo, std::shared_ptr<TagCompound>> {
	std::shared_ptr<TagCompound> Serialize(const PlayerInfo &info) const override {
		auto tag = std::make_shared<TagCompound>();
		tag->SetSerialize("guid", info.guid);
		tag->SetSerialize("inventory_items", info.inventoryItems);
		// The tag's name speaks of ids, but its values are the keys as strings.
		tag->SetSerialize("learned_recipe_ids", RecipeKeys(info.learnedRecipeIds));
		tag->SetSerialize("picked_item_ids", info.pickedItemIds);
		tag->SetSerialize("helmet_item", info.helmetItem);
		tag->SetSerialize("chestplate_item", info.chestplateItem);
		tag->SetSerialize("accesories_item_count", static_cast<std::int32_t>(info.accesoriesItems.size()));
		tag->SetSerialize("accesories_items", info.accesoriesItems);
		tag->SetSerialize("powerup_item", info.powerupItem);
		tag->SetSerialize("health", info.health);
		tag->SetSerialize("residual_respawn_delay", info.residualRespawnDelay);
		tag->SetSerialize("hunger_point", info.hungerPoint);
		tag->SetSerialize("thirst_point", info.thirstPoint);
		tag->SetSerialize("temperature", info.temperature);
		tag->SetSerialize("experience_value", info.experienceValue);
		tag->SetSerialize("effects", TagList<EffectSave>(info.effects.begin(), info.effects.end()));
		tag->SetSerialize("player_character_type", info.playerCharacterType);
		tag->SetSerialize("player_character_change_cooldown", info.playerCharacterChangeCooldown);
		tag->SetSerialize("global_player_character_type_data", info.globalPlayerCharacterTypeData);
		tag->SetSerialize("mana", info.mana);
		return tag;
	}

	PlayerInfo Deserialize(const std::shared_ptr<TagCompound> &tag) const override {
		PlayerInfo info;
		// The type to read is deduced from the field, so changing a field's type also changes what
		// is asked of the tag.
		const auto read = [&]<class T>(const char *key, T &value) { value = tag->GetDeserialize<T>(key); };
		read("guid", info.guid);
		read("inventory_items", info.inventoryItems);
		// Brings the list to exactly 40 slots: a shorter one is filled up with default items, and
		// a longer one loses its end. WriteData relies on there being at least that many.
		info.inventoryItems.resize(PlayerInfo::inventorySize);
		info.learnedRecipeIds = RecipeIds(tag->GetDeserialize<TagArray<std::string>>("learned_recipe_ids"));
		read("picked_item_ids", info.pickedItemIds);
		read("helmet_item", info.helmetItem);
		read("chestplate_item", info.chestplateItem);
		read("accesories_items", info.accesoriesItems);
		read("powerup_item", info.powerupItem);
		read("health", info.health);
		read("residual_respawn_delay", info.residualRespawnDelay);
		read("hunger_point", info.hungerPoint);
		read("thirst_point", info.thirstPoint);
		read("temperature", info.temperature);
		read("experience_value", info.experienceValue);
		// Effects are saved as a TagList, while the field is a vector, so the type is named here
		// and not deduced by read.
		info.effects = tag->GetDeserialize<TagList<EffectSave>>("effects");
		read("player_character_type", info.playerCharacterType);
		read("player_character_change_cooldown", info.playerCharacterChangeCooldown);
		read("global_player_character_type_data", info.globalPlayerCharacterTypeData);
		read("mana", info.mana);
		return info;
	}
};
const PlayerInfoTagSerializer playerInfoTagSerializer;

} // namespace

// Starts with an empty compound and not a null pointer, because WriteData dereferences it.
PlayerInfo::PlayerInfo() : globalPlayerCharacterTypeData(std::make_shared<TagCompound>()) {}

PlayerInfo PlayerInfo::CreateDefault(const Guid &guid) {
	PlayerInfo info;
	info.guid = guid;
	info.inventoryItems = {{"wooden_sword", 1}, {"wooden_shovel", 1}, {"wooden_pickaxe", 1}, {"wooden_hammer", 1}};
	// The four tools take the first slots, and the other 36 hold default items.
	info.inventoryItems.resize(inventorySize);
	info.learnedRecipeIds = RecipeMaster::GetDefaultRecipe();
	info.accesoriesItems.resize(4);
	info.health = 100;
	info.hungerPoint = 100;
	info.thirstPoint = 100;
	info.temperature = 27;
	info.mana = 20;
	return info;
}

// The default is made with this record's own guid, so the identity plays no part in the result.
bool PlayerInfo::IsAsCreated() const {
	const PlayerInfo created = CreateDefault(guid);
	// CreateDefault leaves pickedItemIds empty, but spawning adds the first tools.
	const auto isThereFromTheStart = [&created](std::uint16_t itemId) {
		// Only membership counts, so the order of the picked ids and repeated ids make no
		// difference, and an empty list passes as well.
		return std::ranges::any_of(
			created.inventoryItems, [itemId](const ItemInfo &stack) { return stack.data.id == itemId; });
	};
	// The tie holds references, so nothing is copied, and one list of fields serves both records.
	// A new field must be named here, or a change to it goes unnoticed: with 99 health in place of
	// 100 the record no longer counts as created.
	const auto rest = [](const PlayerInfo &info) {
		return std::tie(info.inventoryItems, info.helmetItem, info.chestplateItem, info.accesoriesItems,
			info.powerupItem, info.health, info.residualRespawnDelay, info.hungerPoint, info.thirstPoint,
			info.experienceValue, info.mana, info.playerCharacterChangeCooldown);
	};
	return effects.empty() && std::ranges::all_of(pickedItemIds, isThereFromTheStart) && rest(*this) == rest(created);
}

// Writes values without names, so ToInfo must read the same types in the same order. Recipes go as
// ids here, which means that both sides have to number them alike.
void PlayerInfo::WriteData(IDataContainer &container) const {
	container.Write(guid);
	// The slots have no count in front, because the reader also expects exactly inventorySize of
	// them. With fewer items, at() throws.
	for (std::size_t slot = 0; slot < inventorySize; slot++)
		container.Write(inventoryItems.at(slot));
	WriteCounted(container, learnedRecipeIds);
	WriteCounted(container, pickedItemIds);
	container.Write(helmetItem, chestplateItem);
	WriteCounted(container, accesoriesItems);
	container.Write(powerupItem, health, residualRespawnDelay, hungerPoint, thirstPoint, temperature, experienceValue);
	container.Write(static_cast<std::int32_t>(effects.size()));
	for (const EffectSave &effect : effects)
		effect.WriteContainer(container);
	TagSerializerIO::WriteTag(container, *globalPlayerCharacterTypeData);
	// The flag tells the reader whether a type follows. Without it, the cool-down after it would
	// be read from the wrong place.
	container.Write(playerCharacterType.has_value());
	if (playerCharacterType)
		container.Write(*playerCharacterType);
	container.Write(playerCharacterChangeCooldown, mana);
}

PlayerInfo PlayerInfo::ToInfo(IDataContainer &container) {
	PlayerInfo info;
	container.ReadInto(info.guid);
	// The slots are appended, which works because a new PlayerInfo starts with an empty inventory.
	for (int slot = 0; slot < inventorySize; slot++)
		info.inventoryItems.push_back(container.Read<ItemInfo>());
	info.learnedRecipeIds = ReadCounted<std::int32_t>(container);
	info.pickedItemIds = ReadCounted<std::uint16_t>(container);
	container.ReadInto(info.helmetItem, info.chestplateItem);
	info.accesoriesItems = ReadCounted<ItemInfo>(container);
	container.ReadInto(info.powerupItem, info.health, info.residualRespawnDelay, info.hungerPoint, info.thirstPoint,
		info.temperature, info.experienceValue);
	// The count is read once, when the loop begins, and each round then takes one effect from the
	// container.
	for (std::int32_t left = container.ReadCount(); left > 0; left--)
		info.effects.push_back(EffectSave::CreateFromContainer(container));
	info.globalPlayerCharacterTypeData = TagSerializerIO::ReadTag(container);
	if (container.ReadBool())
		info.playerCharacterType = container.ReadUShort();
	container.ReadInto(info.playerCharacterChangeCooldown, info.mana);
	return info;
}

} // namespace tolvaren
