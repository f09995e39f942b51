/*
 * Groups the item ids by tag after the base class has finished its second phase, so tags that were
 * added during that phase count too. A tag without items gives a shared empty list.
 */
#include "model/items/ItemContent.h"

namespace tolvaren {

const std::vector<std::uint16_t> &ItemContent::GetPhaseTwoTaggedItems(std::string_view tag) {
	static const std::vector<std::uint16_t> none;
	const std::vector<std::uint16_t> *tagged = Instance()._itemAssetsPhaseTwoTagged.Find(tag);
	return tagged ? *tagged : none;
}

void ItemContent::LoadPhaseTwo() {
	ContentLoader::LoadPhaseTwo();
	for (const Item *item : All())
		for (const std::string &tag : item->tag) {
			if (!_itemAssetsPhaseTwoTagged.ContainsKey(tag))
				_itemAssetsPhaseTwoTagged.Add(tag, {});
			_itemAssetsPhaseTwoTagged.At(tag).push_back(item->id);
		}
}

} // namespace tolvaren
