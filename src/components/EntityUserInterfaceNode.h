#pragma once

#include "foundation/Guid.h"
#include "model/Translation.h"
#include "model/items/ItemInfo.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

// What a creature has to say and to sell. Reading an offer from a save or a message throws if an item does not exist or
// its count is out of range.
namespace tolvaren {

class BatchTextureAtlas;
class IInventory;
class TagCompound;

// One answer of the player.
struct EntityInteractionItem {
	static constexpr std::int32_t anyDialog = -1; // the creature chooses the next dialog

	Translation answer;
	std::int32_t targetDialog = anyDialog;
	bool openShop = false;
};

// Something that the creature says, and the possible answers.
struct EntityInteractDialog {
	std::string type;
	Translation content;
	std::vector<EntityInteractionItem> interacts;
};

// A part of the price: an amount of one item, or of any items with a tag.
struct EntityTradeItemCost {
	ItemData itemData;
	std::int32_t count = 1;
	bool useTag = false;
	std::optional<std::string> tag = {};
	// Shown in place of the item's name and description, if both are set.
	std::optional<Translation> customTranslationName = {};
	std::optional<Translation> customTranslationDescription = {};

	// How many times the inventory can pay this part.
	std::int32_t GetMaxTradeCount(const IInventory &inventory) const;
	void Pay(std::int32_t times, IInventory &inventory) const;
	ItemInfo ShownStack() const;
};

// What one purchase gives.
struct EntityTradeItemResult {
	ItemData itemData;
	std::int32_t count = 1;

	ItemInfo Stack() const { return {itemData, static_cast<std::int16_t>(count)}; }
};

// How many purchases are left. Each `boughtCooldown` adds one, up to the maximum.
struct EntityTradeStock {
	std::int32_t currentAvalaibleBought = 100;
	std::int32_t maxAvalaibleBought = 100;
	float boughtCooldown = 360; // in world seconds
	double currentBoughtUpdatedTime = 0;

	// False if the stock is not full and stays as it is.
	bool Restock(double now);
};

// An offer.
struct EntityTradeItem {
	std::string type;
	EntityTradeStock stock;
	std::vector<EntityTradeItemCost> cost;
	EntityTradeItemResult result;

	// How many times the player can buy this at once; 0 or less: not at all.
	std::int32_t GetMaxTradeCount(const IInventory &inventory) const;
};

// All dialogs and offers of one creature. Messages use their indices, so the lists only grow.
struct EntityUserInterfaceNode {
	Guid guid;
	std::uint16_t entityMasterId = 0;                // id of the creature's kind
	std::shared_ptr<TagCompound> aditionalData = {}; // data that only this kind has, such as an elf's job
	std::vector<EntityInteractDialog> entityInteractions = {};
	std::vector<EntityTradeItem> entityTrades = {};
};

// A kind of creature that can be talked to. The functions are called on the kind's definition, not on a creature.
class IInteractableEntity {
public:
	struct Title {
		std::string name;
		const BatchTextureAtlas *portraits = nullptr;
		std::int32_t portrait = 0;
	};

	virtual Title MasterGetInterfaceTitle(const EntityUserInterfaceNode &node) const = 0;
	// The next dialog's index: a greeting if there is no `current` dialog, otherwise what follows an answer with
	// anyDialog.
	virtual std::int32_t ServerMasterChooseDialog(
		const EntityUserInterfaceNode &node, std::optional<std::int32_t> current) const = 0;
	virtual void ServerMasterOnOpenInteraction(EntityUserInterfaceNode &node) const = 0;

	// Throws if there is no such kind, or nobody can talk to it.
	static const IInteractableEntity &Of(const EntityUserInterfaceNode &node);

protected:
	~IInteractableEntity() = default;
};

} // namespace tolvaren
