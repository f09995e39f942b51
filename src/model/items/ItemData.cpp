/*
 * Links an item's id to its key, its Item and its stored forms.
 */
#include "model/items/ItemData.h"

#include "io/TagSerializers.h"
#include "model/items/ItemContent.h"

namespace tolvaren {

namespace {

const RecordTagSerializer itemDataTagSerializer{TagField{"id", &ItemData::id}};

} // namespace

ItemData ItemData::Create(std::string_view idName) {
	return ItemData(ItemContent::GetID(idName));
}

const Item &ItemData::GetItem() const {
	return ItemContent::GetItem(id);
}

void ItemData::WriteData(IDataContainer &container) const {
	container.WriteUShort(id);
}

void ItemData::ReadData(IDataContainer &container) {
	// Looking the item up makes an unknown id throw here, before it is stored, and not at a later
	// use.
	id = ItemContent::GetItem(container.ReadUShort()).id;
}

} // namespace tolvaren
