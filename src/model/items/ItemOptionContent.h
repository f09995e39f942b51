/*
 * Gives access to the item options by id or key. The references are mutable because the chosen
 * mode is kept in the option itself.
 */
#pragma once

#include "model/ContentLoader.h"
#include "model/items/ItemOption.h"

namespace tolvaren {

class ItemOptionContent : public ContentTable<ItemOptionContent, ItemOption> {
public:
	ItemOptionContent() : ContentTable("itemOption") {}

	static ItemOption &GetItemOption(std::int32_t id) { return At(id); }
	static ItemOption &GetItemOption(std::string_view idName) { return At(idName); }
	// The mode that is chosen on this device.
	static std::int32_t GetItemOptionSettings(std::int32_t id) { return At(id).GetOptionSettings(); }
};

} // namespace tolvaren
