/*
 * Builds the texts that describe an item or a stack, and finds the item's chosen mode and its
 * texture. The description without arguments goes through the one for stacks, as a single piece
 * with the empty caller. That one puts the lines of GetDisplayPreDescription first, so a subclass
 * can change those lines alone.
 */
#include "model/items/Item.h"

#include "model/Assets.h"
#include "model/TranslationContainer.h"
#include "model/actors/Actor.h"
#include "model/actors/CallerWorld.h"
#include "model/items/IInventory.h"
#include "model/items/IInventoryStats.h"
#include "model/items/IItemUser.h"
#include "model/items/ItemOptionContent.h"
#include "model/items/RecipeMaster.h"
#include "render/PictureAssets.h"

namespace tolvaren {

std::vector<DescriptionItem> Item::GetDisplayDescription() const {
	return GetDisplayDescription(ItemInfo(ItemData(id), 1), CallerWorld::empty);
}

std::string Item::GetDisplayName(const ItemInfo &info, const CallerWorld &) const {
	// Only a single piece of an item that cannot stack goes without a count; one piece of a
	// stackable item still shows "x1".
	if (info.count == 1 && maxStack == 1)
		return name.GetTranslation();
	return Format("{0} x{1}", name.GetTranslation(), info.count);
}

std::vector<DescriptionItem> Item::GetDisplayPreDescription(const ItemInfo &, const CallerWorld &caller) const {
	std::vector<DescriptionItem> lines;
	const auto add = [&](const char *key, std::vector<FormatArgument> arguments) {
		lines.push_back({key, TranslationContainer::GetTranslation("tolvaren:item#variable." + std::string(key)),
			std::move(arguments)});
	};
	if (showItemDefaultDescription) {
		if (removeOnUse && removeAmount >= 1)
			add("consumable", {});
		// An owner that is no item user, or no owner at all, gives null here, and the cool-down is
		// then shown unscaled.
		auto *user = dynamic_cast<IItemUser *>(caller.TryGetOwner());
		const float multiplier = user ? user->GetInventory().GetInventoryStats().itemCooldownMultiplier : 1;
		add("cooldown", {ToText(cooldown * multiplier, 3)});
	}
	if (RecipeMaster::ItemIsMaterial(id))
		add("material", {});
	return lines;
}

std::vector<DescriptionItem> Item::GetDisplayDescription(const ItemInfo &info, const CallerWorld &caller) const {
	std::vector<DescriptionItem> lines = GetDisplayPreDescription(info, caller);
	if (const std::string &text = description.GetTranslation(); !text.empty()) {
		// The spacing is added only together with a text, so an item without one does not end in a
		// blank line.
		lines.push_back({"description_spacing", ""});
		lines.push_back({"description", text});
	}
	return lines;
}

std::int32_t Item::GetItemOptionSettingsId() const {
	return ItemOptionContent::GetItemOptionSettings(itemOptionId);
}

void Item::LoadPicture(int cellSize) {
	texture =
		&PictureAssets::LoadTextureAtlas(Assets::itemAssetResourceDirectory + ("s_" + idName + "_item"), cellSize);
}

} // namespace tolvaren
