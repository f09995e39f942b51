/*
 * Turns random rolls into one frame of input for a player. Movement, button, pointer, hand slot,
 * skills and character type live in _controls, which survives from call to call, so a direction or
 * a held button lasts until a later roll changes it. Dashes, drags, crafting and talks bypass the
 * returned controls and call the game's functions at once. The rolls share one seeded generator,
 * so adding, removing or reordering a roll changes the rest of the run for that seed.
 */
#include "tests/chaos/RandomPlayer.h"

#include "components/ChestWorldComponent.h"
#include "components/EntityUserInterfaceWorldComponent.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/items/RecipeMaster.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerMovement.h"
#include "player/inventory/Crafting.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"
#include "world/World.h"

namespace tolvaren {

Controls RandomPlayer::Act(PlayerCharacter &player) {
	if (_random.NextBool(30))
		_controls.move = _random.NextBool(2) ? Vector2() : _random.NextNormVec2();
	// The pointer moves only when the button changes state, so a held button keeps its target even
	// while the player walks on.
	if (_random.NextBool(_controls.isPressing ? 25 : 5)) {
		_controls.isPressing = !_controls.isPressing;
		Aim(player);
	}
	if (_random.NextBool(60))
		_controls.inventorySlotId = _random.NextInt(SlotId::handCount);
	if (_random.NextBool(40))
		_controls.skills = _random.NextInt(4);
	if (_random.NextBool(200))
		_controls.playerCharacterType = _random.NextInt(std::ssize(PlayerCharacterTypeContent::All()));
	if (_random.NextBool(50))
		player.movement.ListenDash();
	if (_random.NextBool(8))
		Drag(player);
	if (_random.NextBool(40))
		Craft(player);
	// The talk functions work on the talk of the local player, so they make no sense for anybody
	// else.
	if (player.IsLocal() && _random.NextBool(4))
		Talk(player);
	return _controls;
}

// Later picks overwrite earlier ones: first a random point, then perhaps a neighbouring object,
// then perhaps a nearby fighter. Of several neighbouring objects the last in the list wins.
void RandomPlayer::Aim(const PlayerCharacter &player) {
	const Vector2 here = player.GetPosition();
	_controls.pointer = here + _random.NextNormVec2() * _random.NextFloat(_random.NextBool(3) ? 6 : 2);
	if (_random.NextBool(3))
		for (const Vector2Int way : {Vector2Int{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, -1}}) {
			const Vector2Int cell = player.GetPositionIndex() + way;
			if (player.world.GetTileID(cell.x, cell.y, WorldTilemap::OBJECT_INDEX) != 0)
				_controls.pointer = CenterOf(cell);
		}
	for (const auto &[id, entity] : player.world.Entities().All())
		if (Distance(entity->position, here) < 4 && dynamic_cast<CombatEntity *>(entity.get()) && _random.NextBool(2))
			_controls.pointer = entity->position;
}

// The default covers the rolls 2 and 3, so the bag is picked half of the time. Upper bounds are
// exclusive, hence the + 1 to include powerup.
std::int32_t RandomPlayer::AnySlot() {
	switch (_random.NextInt(4)) {
	case 0:
		return _random.NextInt(SlotId::helmet, SlotId::powerup + 1);
	case 1:
		return _random.NextInt(SlotId::none, SlotId::helmet);
	default:
		return _random.NextInt(SlotId::bagCount);
	}
}

// A drag spans several calls: one begins it, and a later one ends it at a new random slot. The
// other actions come first in the chain, so they also happen in the middle of a drag.
void RandomPlayer::Drag(PlayerCharacter &player) {
	SlotActions &slots = player.inventory.Actions();
	if (_random.NextBool(20))
		slots.SetOption({static_cast<InventoryBehaviourOption::Type>(_random.NextInt(3)), _random.NextInt(1, 20)});
	else if (_random.NextBool(20))
		player.inventory.DropDragItem();
	else if (_random.NextBool(3))
		slots.QuickAction(AnySlot());
	else if (slots.IsDragging())
		slots.EndDrag(AnySlot(), _controls.pointer);
	else
		slots.BeginDrag(AnySlot());
}

// Prefers recipes whose ingredients are all in the bag.
void RandomPlayer::Craft(PlayerCharacter &player) {
	const auto isThere = [&player](const auto &ingredient) { return ingredient->IsValid(player.inventory); };
	std::int32_t recipeId = 0;
	// Draws may repeat, so this can miss: with one craftable recipe among ten, ten draws all fail
	// about 35% of the time. The last recipe drawn is then asked for anyway, which also exercises
	// refusals.
	for (int tries = RecipeMaster::Count(); tries > 0; tries--) {
		recipeId = _random.NextInt(RecipeMaster::Count());
		if (std::ranges::all_of(RecipeMaster::GetRecipe(recipeId).items, isThere))
			break;
	}
	player.inventory.Recipes().AskToCraft(recipeId, _random.NextInt(1, 4));
}

// Also tries offers that the player cannot afford. Walking away ends the talk.
void RandomPlayer::Talk(PlayerCharacter &player) {
	auto &talks = player.world.GetComponent<EntityUserInterfaceWorldComponent>();
	const auto *talk = talks.GetLocalTalk();
	if (!talk)
		return;
	const auto anyOf = [this](const auto &list) { return _random.NextInt(static_cast<std::int32_t>(list.size())); };
	const EntityUserInterfaceNode &node = *talks.TryGetInterfaceNode(talk->guid);
	if (!talk->isTrading) {
		const std::size_t dialog = talk->activeInteractDialog; // comes from the host, so it may be out of range
		// An empty list must not reach anyOf, which would have no index to pick.
		if (dialog < node.entityInteractions.size() && !node.entityInteractions[dialog].interacts.empty())
			talks.AnswerLocal(anyOf(node.entityInteractions[dialog].interacts));
	} else if (!node.entityTrades.empty()) {
		const std::int32_t offer = anyOf(node.entityTrades);
		// Counted before the trade is asked for, while the inventory still holds the price. The
		// comparison adds 0 or 1, so an offer affordable five times still counts once.
		trades += node.entityTrades[offer].GetMaxTradeCount(player.inventory) > 0;
		talks.TradeLocal(offer, _random.NextInt(1, 4));
	}
}

} // namespace tolvaren
