/*
 * Collects stacks from the ground for a player and reports what was gained. In a step, PickItem
 * first takes the stacks at the player's middle, then pulls those in a wider circle closer until a
 * later step can take them. The two Trigger methods give the feedback and pass it on to guests.
 */
#include "player/inventory/ItemPickup.h"

#include "audio/SoundAssets.h"
#include "engine/physics/Physics.h"
#include "entities/ItemEntity.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "foundation/Layer.h"
#include "model/items/Item.h"
#include "physics/ActorPart.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/InventorySync.h"
#include "player/inventory/ItemSlots.h"
#include "player/inventory/PlayerInventory.h"
#include "render/FloatingTextMeshRenderer.h"
#include "world/World.h"
#include "world/view/WorldSoundPlayer.h"

#include <algorithm>

namespace tolvaren {

namespace {

constexpr float itemPickRadius = 0.05f;
constexpr float itemMagnetRadius = 1;

} // namespace

// Both searches share `_found`, so `visit` must not start another one: that would change the list
// during the loop.
template<class Visit> void ItemPickup::ForEachStackWithin(float radius, Visit &&visit) {
	engine::Physics::OverlapCircle(_inventory.player.GetPosition(), radius, Layer::itemLayerMask, _found);
	for (const engine::BoxCollider *collider : _found)
		if (ItemEntity *entity = ActorPart::OwnerOf<ItemEntity>(*collider); entity && !entity->isCollected)
			visit(*entity);
}

void ItemPickup::PickItem() {
	ForEachStackWithin(itemPickRadius, [this](ItemEntity &entity) {
		// A delay that is still running prevents only the taking; the second search may already
		// attract the stack.
		if (entity.ignoreDelay <= 0)
			Take(entity);
	});
	ForEachStackWithin(itemMagnetRadius, [this](ItemEntity &entity) {
		if (_inventory.Slots().HasRoomFor(entity.itemInfo.data))
			entity.MagnetTowards(_inventory.player.GetPosition());
	});
}

void ItemPickup::Take(ItemEntity &entity) const {
	ItemInfo taken = entity.itemInfo;
	// What did not fit stays on the ground: if 20 of 30 fit, the entity keeps 10 and `taken`
	// becomes 20. If none fit, there is no sound and no message.
	entity.itemInfo.count = static_cast<std::int16_t>(_inventory.ReturnAddItem(taken, true, true));
	taken.count -= entity.itemInfo.count;
	if (entity.itemInfo.count == 0) {
		entity.itemInfo.Clear();
		entity.Kill();
	}
	if (taken.count > 0)
		TriggerOnPicked(taken);
}

// If more of the same item comes soon after, shows the sum.
void ItemPickup::TriggerOnAdd(ItemData data, std::int32_t count, bool shouldNotify) {
	// Announced before the checks, because the player may be local on a guest and not on the host.
	_inventory.Messages().Announce(InventorySyncMessage::AddItem, data, count, shouldNotify);
	if (!shouldNotify || count < 1 || count > 1'000'000 || !_inventory.player.IsLocal())
		return;
	WorldEntity &entities = _inventory.world.Entities();
	const std::string key = Format("i-{0}", data.id);
	// The key is the same for the same item, so 5 followed soon by 3 shows 8x instead of two
	// texts.
	const int total = count + entities.GetFloatingTextCountHelper(key);
	entities.PlayFloatingText({.startPosition = {_inventory.player.GetInterpolatedPosition() + Vector2(0, 0.5f), 0},
		.text = Format("{0} {1}x", data.GetItem().GetDisplayName(), total),
		.key = key,
		.countHelper = total,
		.yDistance = 0.5f,
		.positionSpeed = 90,
		.sizeBase = 0.375f,
		.sizePingPong = 0.025f,
		.sizeSpeed = 0.05f,
		.startAtBaseSize = false,
		.colorLerpChangeDelay = 10,
		.fadeDelay = 1,
		.fadeSpeed = 8,
		.duration = 1.45f});
}

void ItemPickup::TriggerOnPicked(ItemInfo info) const {
	const PlayerCharacter &player = _inventory.player;
	_inventory.world.Sound().Play(
		Format("p-id-{0}", player.id), SoundAssets::GetSoundGroup("item_pick"), player.GetPosition());
	_inventory.Messages().Announce(InventorySyncMessage::PickItem, info);
}

} // namespace tolvaren
