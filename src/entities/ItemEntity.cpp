/*
 * Takes an item stack on the ground through spawning, messages and saves. SpawnBody looks up the
 * item and keeps it in _item, which Draw and GetPicture use without a null test, so the body has
 * to be made before the first drawing.
 */
#include "entities/ItemEntity.h"

#include "io/IDataContainer.h"
#include "io/TagCompound.h"
#include "model/Content.h"
#include "model/items/ItemContent.h"
#include "physics/ActorBody.h"

namespace tolvaren {

namespace {

const Content<ItemEntity> itemEntity{"ItemEntity", 1, "item"};

} // namespace

PickupBody &ItemEntity::SpawnBody() {
	_item = &itemInfo.GetItem();
	return PickupBody::SpawnForItem(*this, position);
}

// The console can spawn an entity without a stack.
void ItemEntity::PostSpawn() {
	if (!itemInfo.IsValid())
		Destroy();
}

void ItemEntity::Draw(SpriteBatch &batch) {
	if (_item->texture)
		PickupEntity::Draw(batch);
}

PickupEntity::Picture ItemEntity::GetPicture() const {
	constexpr float lying = 0.7f; // scale on the ground
	// The last value grows with the height of the picture: 0 for a height of 1, 0.25 for a height
	// of 2.
	return {_item->texture, _item->uiTextureIndex, _item->uiDrawSize * lying, (_item->uiDrawSize.y - 1) * 0.25f};
}

void ItemEntity::OnServerSpawnWriteMessage(IDataContainer &message) {
	message.Write(itemInfo);
}

void ItemEntity::OnPreClientSpawn(IDataContainer &message) {
	itemInfo = message.Read<ItemInfo>();
}

void ItemEntity::OnSavingEntity(TagCompound &data) {
	data.SetSerialize("item_info", itemInfo);
	PickupEntity::OnSavingEntity(data);
}

void ItemEntity::OnReadingSaveEntity(const TagCompound &data) {
	itemInfo = data.GetDeserialize<ItemInfo>("item_info");
	// A saved id may have no content now. Such a stack is destroyed, as is an invalid one, and the
	// base class still reads its data.
	if (!itemInfo.IsValid() || !ItemContent::Exists(itemInfo.data.id))
		Destroy();
	PickupEntity::OnReadingSaveEntity(data);
}

} // namespace tolvaren
