#pragma once

#include "foundation/containers/UnsafeDictionary.h"
#include "model/ContentLoader.h"
#include "model/items/Item.h"

namespace tolvaren {

// All kinds of items, by id, by key and by tag.
class ItemContent : public ContentTable<ItemContent, Item> {
public:
	ItemContent() : ContentTable("item") {}

	static const Item &GetItem(std::int32_t id) { return At(id); }
	static const Item &GetItem(std::string_view idName) { return At(idName); }

	// The ids of all items with that tag, as of the end of OnLoadPhaseTwo; none for an unknown tag.
	static const std::vector<std::uint16_t> &GetPhaseTwoTaggedItems(std::string_view tag);

	// Raised after this device's player has crafted an item, with the item's key and the number of pieces.
	static inline Event<const std::string &, std::int32_t> craftItemListener;

	void LoadPhaseTwo() override;

private:
	UnsafeDictionary<std::string, std::vector<std::uint16_t>> _itemAssetsPhaseTwoTagged;
};

} // namespace tolvaren
