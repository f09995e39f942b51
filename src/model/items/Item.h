#pragma once

#include "foundation/Types.h"
#include "model/AssetContent.h"
#include "model/items/ItemAnimatorSettings.h"
#include "model/items/ItemInfo.h"

namespace tolvaren {

class BatchTextureAtlas;
class IInventoryStats;
class ItemAnimator;
class RecipeMaster;
class SoundGroup;
struct CallerWorld;

// A use of a stack, in one of the item's modes (see ItemOption).
struct ItemUse {
	const CallerWorld &caller;
	const ItemInfo &info;
	std::int32_t optionSettings = 0;
};

// One kind of item. Stacks (see ItemInfo) refer to it by its id. Never changes after loading.
//
// How the host uses an item: ServerPreUseLogic gives the type of the use, and ServerCanUseLogic may refuse it. A hold
// calls ServerHoldUseLogic in every step until that gives true or the player lets go. Unless the hold is cancelled,
// ServerUseLogic then does the work. If that gives true, the sound plays, a consumable is used up and the cool-down
// starts. A cancelled hold starts the cool-down, too. On guests, the Client functions are called with the host's
// results.
class Item : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Items";

	enum class ItemAnimationStyle : std::int32_t { None, Swing, Eat, Squish, Forward };
	enum class UseType : std::uint8_t { None, Default, Hold };

	std::uint16_t itemOptionId = 0;
	const BatchTextureAtlas *texture = nullptr;
	std::int32_t uiTextureIndex = 0;
	Vector2 uiDrawSize{1, 1};
	bool removeOnUse = false; // each use takes removeAmount items
	std::int16_t removeAmount = 0;
	float cooldown = 0.1f;
	std::int16_t maxStack = 999;
	bool allowBatchCrafting = true; // false: ServerModifyCraft is called for each craft, not once for all
	const SoundGroup *onUseSound = nullptr;
	bool showItemDefaultDescription = false; // the description tells the cool-down, and whether a use removes the item
	ItemAnimationStyle itemAnimationStyle = ItemAnimationStyle::None;
	ItemAnimatorSettings itemAnimatorSettings;
	float callerFlipLockTime = 0.4f; // seconds after a use in which walking does not turn the user

	std::string GetDisplayName() const override { return AssetContent::GetDisplayName(); }
	std::vector<DescriptionItem> GetDisplayDescription() const override;
	// These describe a stack. The lines of GetDisplayPreDescription stand above the item's translated text.
	virtual std::string GetDisplayName(const ItemInfo &info, const CallerWorld &caller) const;
	virtual std::vector<DescriptionItem> GetDisplayPreDescription(
		const ItemInfo &info, const CallerWorld &caller) const;
	virtual std::vector<DescriptionItem> GetDisplayDescription(const ItemInfo &info, const CallerWorld &caller) const;

	// Called before the item is drawn in the hand. False: it is not drawn.
	virtual bool Draw(const ItemUse &, ItemAnimator &) const { return true; }
	virtual std::uint8_t GetItemDrawTextureId(const ItemUse &) const { return 0; }

	virtual UseType ServerPreUseLogic(const ItemUse &) const { return UseType::None; }
	virtual bool ServerCanUseLogic(const ItemUse &, UseType) const { return true; }
	virtual bool ServerHoldUseLogic(const ItemUse &) const { return false; }
	virtual void ServerCancelHoldLogic(const ItemUse &, std::uint8_t /*inventorySlot*/) const {}
	virtual bool ServerUseLogic(const ItemUse &, UseType) const { return true; }
	virtual void ServerPostUseLogic(const ItemUse &, UseType, std::uint8_t /*inventorySlot*/, bool /*result*/) const {}

	virtual void ClientPreUseLogic(const ItemUse &, UseType) const {}
	virtual void ClientHoldUseLogic(const ItemUse &, bool /*serverResult*/) const {}
	virtual void ClientUseLogic(const ItemUse &, UseType, bool /*serverResult*/) const {}
	virtual void ClientPostUseLogic(const ItemUse &, UseType, std::uint8_t /*inventorySlot*/, bool /*result*/) const {}
	virtual void ClientCancelHoldLogic(const ItemUse &, std::uint8_t /*inventorySlot*/) const {}

	// Whether this step of a hold rebuilds the user's stats. Every rebuild during a hold calls ModifyStatsOnHoldUse.
	virtual bool IsModifyStatsOnHoldUse(const ItemUse &) const { return false; }
	virtual void ModifyStatsOnHoldUse(const ItemUse &, IInventoryStats &) const {}

	// Called once, after RecipeResourceInitializer has registered its recipes.
	virtual void AddRecipe(RecipeMaster &) {}
	// May change what a player gets for crafting this.
	virtual void ServerModifyCraft(const CallerWorld &, ItemData & /*data*/, std::int32_t & /*count*/) const {}

	// The item's mode that is chosen on this device.
	virtual std::int32_t GetItemOptionSettingsId() const;

protected:
	// Loads the texture named after the item's key. `cellSize` is in pixels.
	void LoadPicture(int cellSize = 16);
};

} // namespace tolvaren
