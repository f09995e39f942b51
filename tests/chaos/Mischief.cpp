/*
 * Disturbs a running world by chance, so that random players reach crafting, trade, fights and
 * events they would seldom reach alone. The constructor listens to the players present and to
 * those who spawn later. Each call of Act may change the time or the world events, then visits the
 * living players and sometimes revives a dead one. Visit hands out items, places tiles, sends
 * creatures and moves or kills the player, while counters record what came of it. The acts draw
 * from one seeded _random, so an added draw shifts the later ones.
 */
#include "tests/chaos/Mischief.h"

#include "components/EntityUserInterfaceWorldComponent.h"
#include "entities/WorldEntity.h"
#include "model/actors/EntityContent.h"
#include "model/items/ItemContent.h"
#include "model/items/RecipeMaster.h"
#include "model/items/RecipeParts.h"
#include "model/tiles/ObjectContent.h"
#include "model/world/WorldEventContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerHealth.h"
#include "player/PlayerMovement.h"
#include "player/PlayerSkills.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotId.h"
#include "villages/ElfEntity.h"
#include "world/World.h"
#include "world/WorldEventManager.h"
#include "world/WorldTime.h"

#include <algorithm>

namespace tolvaren {

namespace {

constexpr std::array<std::string_view, 3> summoningItems{"loaded_treasure", "mighty_crown", "ancient_offering"};

} // namespace

// _nextItem takes its start from _random, so _random has to be declared before it in the class.
Mischief::Mischief(World &world, std::int32_t seed)
	: _world(world), _random(seed), _nextItem(static_cast<std::size_t>(_random.NextInt())) {
	WorldPlayer &players = world.Players();
	for (const auto &player : players.GetPlayers())
		Watch(*player);
	// The loop above covers players who are already there; this covers later ones, and joins
	// counts only these.
	_playerSpawn = players.onPlayerSpawn.Listen([this, &players](std::int32_t id) {
		joins++;
		Watch(players.GetPlayer(id));
	});
}

void Mischief::Watch(PlayerCharacter &player) {
	const auto onItemUse = [this](std::int32_t, std::uint16_t item) {
		usedItems.insert(item);
		summons += std::ranges::count(summoningItems, ItemContent::GetItem(item).idName);
	};
	_heroes[player.id] = player.skills.ActiveCharacterType();
	// Kept by player id, so a player who spawns again under the same id replaces the earlier
	// entry.
	_watches[player.id] = {player.inventory.onItemUse.Listen(onItemUse),
		player.inventory.onCraftItem.Listen([this](auto...) { crafts++; }),
		player.onPlayerKilled.Listen([this](auto &) { deaths++; })};
}

void Mischief::Act() {
	if (_random.NextBool(1500))
		_world.Time().second += _random.NextInt(12 * 3600);
	if (_random.NextBool(1500))
		_world.Events().ServerQueueCreateWorldEvent(AnyOf(WorldEventContent::All())->id);
	// Picks from all events, not from the running ones, so it may name one that is not running.
	if (_random.NextBool(1500))
		_world.Events().ServerRemoveWorldEvent(AnyOf(WorldEventContent::All())->id);
	for (const auto &player : _world.Players().GetPlayers())
		if (!player->IsDead())
			Visit(*player);
		else if (_random.NextBool(150)) // soon, because a dead player tests nothing
			player->health.Respawn();
}

void Mischief::Visit(PlayerCharacter &player) {
	// Stores the present hero and compares it with the one of the last visit, so several changes
	// between two visits count once.
	if (const std::uint16_t hero = player.skills.ActiveCharacterType(); std::exchange(_heroes[player.id], hero) != hero)
		heroChanges++;
	if (_random.NextBool(25))
		HandNextItem(player);
	if (_random.NextBool(1000))
		HandSummoning(player);
	if (_random.NextBool(100))
		SupplyRecipe(player);
	if (_random.NextBool(20))
		SupplyOffers(player);
	if (_random.NextBool(250))
		PlaceBeside(player, WorldTilemap::OBJECT_INDEX, ObjectContent::GetID("wooden_chest"));
	if (_random.NextBool(250))
		SendCreature(Near(player, 6));
	if (_random.NextBool(300))
		SendElf(Near(player, 1));
	if (_random.NextBool(150))
		ThinOutCreatures(player);
	if (_random.NextBool(200))
		player.GainExperience(_random.NextInt(100));
	if (_random.NextBool(25))
		player.SetHealth(player.GetStats().maxHealth);
	// Puts the player either close to someone or far away. The one picked may be the same player.
	if (_random.NextBool(700))
		player.movement.SetPosition(Near(*AnyOf(_world.Players().GetPlayers()), _random.NextBool(2) ? 1 : 90));
	// Comes last, so that no other act of this visit follows the kill.
	if (_random.NextBool(3000))
		player.Kill(CallerWorld::empty);
}

Vector2 Mischief::Near(const PlayerCharacter &player, float distance) {
	// At the edge of the map, clamping can bring the place nearer than the distance asked for.
	return _world.ClampToMap(player.GetPosition() + _random.NextNormVec2() * distance);
}

// ---- Things

// Replaces an item, so that a full bag drops nothing on the ground.
void Mischief::Give(PlayerCharacter &player, ItemData item, std::int32_t count) {
	// Compares in 32 bits before narrowing: 12 wanted with a maxStack of 10 gives 10.
	const auto fitting = static_cast<std::int16_t>(std::min<std::int32_t>(count, item.GetItem().maxStack));
	// Starts at handCount, so the hand slots, and with them the items being tested, stay as they
	// are.
	player.inventory.SetItem(_random.NextInt(SlotId::handCount, SlotId::bagCount), {item, fitting});
}

void Mischief::HandNextItem(PlayerCharacter &player) {
	const std::vector<Item *> &items = ItemContent::All();
	// Goes through the items in turn from a random start, shared by all players. With 5 items, a
	// _nextItem of 7 gives index 4, and 8 wraps round to 1.
	const Item &item = *items[1 + _nextItem++ % (items.size() - 1)]; // the first stands for an empty slot
	const ItemInfo stack(ItemData(item.id), std::min<std::int16_t>(item.maxStack, 20));
	player.inventory.SetItem(player.inventory.GetActiveSlotIndex(), stack);
	Give(player, ItemData(items[_random.NextInt(1, static_cast<std::int32_t>(items.size()))]->id), 20);
}

void Mischief::HandSummoning(PlayerCharacter &player) {
	player.inventory.SetItem(player.inventory.GetActiveSlotIndex(), {AnyOf(summoningItems), 1});
}

void Mischief::SupplyRecipe(PlayerCharacter &player) {
	const Recipe &recipe = RecipeMaster::GetRecipe(_random.NextInt(RecipeMaster::Count()));
	// Gives twice the amount of each ingredient, up to a full stack. For a tagged one, any of the
	// items shown for it will do.
	for (const std::unique_ptr<IRecipeInfo> &ingredient : recipe.items)
		if (const auto *item = dynamic_cast<const ItemRecipeInfo *>(ingredient.get()))
			Give(player, ItemData(item->itemId), item->itemCount * 2);
		else if (const auto *tagged = dynamic_cast<const TagItemRecipeInfo *>(ingredient.get()))
			Give(player, ItemData(AnyOf(tagged->targetDisplays)), tagged->itemCount * 2);
	// The cast gives null for a recipe without a station tile, and then nothing is placed.
	if (const auto *station = dynamic_cast<const TileRecipeStationInfo *>(recipe.stationTile.get()))
		PlaceBeside(player, station->tileInfo.layer, station->tileInfo.id);
}

// Gives a player who talks to an elf the price of one of its offers. Also begins talks, because random taps seldom hit
// an elf.
void Mischief::SupplyOffers(PlayerCharacter &player) {
	const auto &talks = _world.GetComponent<EntityUserInterfaceWorldComponent>();
	for (const auto &[id, entity] : _world.Entities().All()) {
		auto *elf = dynamic_cast<ElfEntity *>(entity.get());
		if (!elf || Distance(elf->position, player.GetPosition()) > 4)
			continue;
		const Guid guid = elf->persistGuid;
		if (!talks.ServerGetPlayerInteracting(guid) && _random.NextBool(2))
			elf->ServerOnInteract(player);
		// Asks again, because the interaction above may just have begun a talk. Elves who talk to
		// someone else, or to nobody, are passed over.
		if (talks.ServerGetPlayerInteracting(guid) != player.id)
			continue;
		if (const auto &offers = talks.TryGetInterfaceNode(guid)->entityTrades; !offers.empty())
			for (const EntityTradeItemCost &cost : AnyOf(offers).cost)
				Give(player, cost.ShownStack().data, cost.count * 3);
	}
}

void Mischief::PlaceBeside(const PlayerCharacter &player, int layer, std::uint16_t tile) {
	const Vector2Int cell = _world.GetWorldPositionIndexClamped(Near(player, 1.3f));
	_world.ServerPlaceTile(cell.x, cell.y, layer, tile, player.Caller());
}

// ---- Creatures

void Mischief::SendCreature(Vector2 place) {
	const Entity *kind;
	// Draws again until the kind is a CombatEntity, so the content must hold at least one.
	do
		kind = AnyOf(EntityContent::All());
	while (!dynamic_cast<const CombatEntity *>(kind));
	_world.Entities().ServerQueueSpawnEntity(kind->id, place);
	creatures++;
}

void Mischief::SendElf(Vector2 place) {
	auto &elf = *_world.Entities().ServerQueueSpawnEntity<ElfEntity>(EntityContent::GetID("elf"), place);
	const auto gender = static_cast<ElfGender>(_random.NextByte(0, 2));
	// The draw for the job starts at 1, which leaves out the job with value 0.
	elf.SetElfProperties(gender, static_cast<ElfEntityJob>(_random.NextByte(1, 4)));
}

// Needed because random players win few fights.
void Mischief::ThinOutCreatures(const PlayerCharacter &killer) {
	// Collected first, because a kill may change the entities while they are being walked through.
	std::vector<CombatEntity *> victims;
	for (const auto &[id, entity] : _world.Entities().All())
		if (auto *creature = dynamic_cast<CombatEntity *>(entity.get()); creature && _random.NextBool(12))
			victims.push_back(creature);
	for (CombatEntity *creature : victims)
		creature->Kill(killer.Caller());
}

} // namespace tolvaren
