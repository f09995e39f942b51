#pragma once

#include "foundation/containers/UnsafeDictionary.h"
#include "model/ContentLoader.h"
#include "model/items/Item.h"

namespace tolvaren {

class ItemContent : public ContentTable<ItemContent, Item> {
public:
	ItemContent() : ContentTable("item") {}

	static const Item &GetItem(std::int32_t id) { return At(id); }
	static const Item &GetItem(std::string_view idName) { return At(idName); }

	// The ids of the items that had the tag at the end of OnLoadPhaseTwo.
	static const std::vector<std::uint16_t> &GetPhaseTwoTaggedItems(std::string_view tag);

	// Raised after this device's player has crafted an item, with the item's key and the number of pieces.
	static inline Event<const std::string &, std::int32_t> craftItemListener;

	void LoadPhaseTwo() override;

private:
	UnsafeDictionary<std::string, std::vector<std::uint16_t>> _itemAssetsPhaseTwoTagged;
};

} // namespace tolvaren
