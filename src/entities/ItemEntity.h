#pragma once

#include "entities/PickupEntity.h"
#include "model/items/ItemInfo.h"

namespace tolvaren {

// A stack on the ground. What does not fit into a player's bag stays on the ground.
class ItemEntity : public PickupEntity {
public:
	ItemInfo itemInfo;

	void PostSpawn() override;
	void Draw(SpriteBatch &batch) override;
	void OnServerSpawnWriteMessage(IDataContainer &message) override;
	void OnPreClientSpawn(IDataContainer &message) override;
	void OnSavingEntity(TagCompound &data) override;
	void OnReadingSaveEntity(const TagCompound &data) override;

private:
	PickupBody &SpawnBody() override;
	Picture GetPicture() const override;

	const Item *_item = nullptr; // stays set when the stack is taken
};

} // namespace tolvaren
