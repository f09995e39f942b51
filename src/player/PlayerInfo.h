#pragma once

#include "entities/combat/EffectSave.h"
#include "foundation/Guid.h"
#include "model/items/ItemInfo.h"

#include <optional>
#include <vector>

namespace tolvaren {

// What a world keeps of a player who leaves and comes back. Guests receive it for each player in the world.
struct PlayerInfo {
	static constexpr int inventorySize = 40;

	Guid guid;
	std::vector<ItemInfo> inventoryItems; // one for each slot
	std::vector<std::int32_t> learnedRecipeIds;
	std::vector<std::uint16_t> pickedItemIds; // all that have ever been in the bag
	ItemInfo helmetItem;
	ItemInfo chestplateItem;
	std::vector<ItemInfo> accesoriesItems;
	ItemInfo powerupItem;

	std::int32_t health = 0;
	float residualRespawnDelay = 0; // until a dead player respawns
	std::int32_t hungerPoint = 0;
	std::int32_t thirstPoint = 0;
	float temperature = 0;
	std::int32_t experienceValue = 0;
	std::int32_t mana = 0;
	std::vector<EffectSave> effects;

	std::optional<std::uint16_t> playerCharacterType;
	float playerCharacterChangeCooldown = 0;
	std::shared_ptr<TagCompound> globalPlayerCharacterTypeData; // the cool-downs of all heroes' skills

	PlayerInfo();

	// For a player who is new to the world.
	static PlayerInfo CreateDefault(const Guid &guid);
	// Whether it is still as CreateDefault makes it, apart from hero, recipes, temperature and cool-downs of skills.
	bool IsAsCreated() const;

	void WriteData(IDataContainer &container) const;
	static PlayerInfo ToInfo(IDataContainer &container);
};

} // namespace tolvaren
