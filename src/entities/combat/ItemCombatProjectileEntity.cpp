/*
 * Sends the item stacks behind a projectile to the guests, each followed by whatever its item
 * adds. Every override runs its base class first, so a ranged projectile's message holds the base
 * data, then the weapon, then the stack that flies, and is read back in that order.
 */
#include "entities/combat/ItemCombatProjectileEntity.h"

#include "io/IDataContainer.h"
#include "model/items/ItemContent.h"

namespace tolvaren {

namespace {

// Null for an item that adds nothing, whose stack is then sent alone.
const IEntitySyncronizerItem *SyncronizerOf(const ItemInfo &stack) {
	return dynamic_cast<const IEntitySyncronizerItem *>(&ItemContent::GetItem(stack.data.id));
}

} // namespace

void ItemCombatProjectileEntity::WriteStack(const ItemInfo &stack, IDataContainer &message) const {
	message.Write(stack);
	if (const IEntitySyncronizerItem *item = SyncronizerOf(stack))
		item->OnServerSpawnWriteItemMessage(*this, message);
}

void ItemCombatProjectileEntity::ReadStack(ItemInfo &stack, IDataContainer &message) {
	// The stack must be read first, because its id decides which item reads the rest.
	message.ReadInto(stack);
	if (const IEntitySyncronizerItem *item = SyncronizerOf(stack))
		item->OnPreClientSpawnReadItemMessage(*this, message);
}

void ItemCombatProjectileEntity::OnServerSpawnWriteMessage(IDataContainer &message) {
	CombatProjectileEntity::OnServerSpawnWriteMessage(message);
	WriteStack(callerItemInfoProjectile, message);
}

void ItemCombatProjectileEntity::OnPreClientSpawn(IDataContainer &message) {
	CombatProjectileEntity::OnPreClientSpawn(message);
	ReadStack(callerItemInfoProjectile, message);
}

void ItemCombatProjectileRangedEntity::OnServerSpawnWriteMessage(IDataContainer &message) {
	ItemCombatProjectileEntity::OnServerSpawnWriteMessage(message);
	WriteStack(callerItemInfoRangedProjectile, message);
}

void ItemCombatProjectileRangedEntity::OnPreClientSpawn(IDataContainer &message) {
	ItemCombatProjectileEntity::OnPreClientSpawn(message);
	ReadStack(callerItemInfoRangedProjectile, message);
}

} // namespace tolvaren
