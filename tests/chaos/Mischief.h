#pragma once

#include "foundation/TolvarenRandom.h"
#include "foundation/Vector2Int.h"
#include "model/items/ItemData.h"

#include <map>
#include <set>

namespace tolvaren {

class PlayerCharacter;
class World;

// Lets random players meet everything within minutes, and counts what happens. On the host it hands out items, sends
// creatures, moves players and the clock, heals and kills.
class Mischief {
public:
	Mischief(World &world, std::int32_t seed);

	std::set<std::uint16_t> usedItems;
	int crafts = 0, deaths = 0, creatures = 0, joins = 0, summons = 0, heroChanges = 0;

	// Call it once per frame.
	void Act();

private:
	void Watch(PlayerCharacter &player);
	void Visit(PlayerCharacter &player);
	void Give(PlayerCharacter &player, ItemData item, std::int32_t count);
	void HandNextItem(PlayerCharacter &player);
	void HandSummoning(PlayerCharacter &player);
	void SupplyRecipe(PlayerCharacter &player);
	void SupplyOffers(PlayerCharacter &player);
	void PlaceBeside(const PlayerCharacter &player, int layer, std::uint16_t tile);
	void SendCreature(Vector2 place);
	void SendElf(Vector2 place);
	void ThinOutCreatures(const PlayerCharacter &killer);
	Vector2 Near(const PlayerCharacter &player, float distance);

	template<class List> auto &AnyOf(const List &list) {
		return list[_random.NextInt(static_cast<std::int32_t>(list.size()))];
	}

	World &_world;
	TolvarenRandom _random;
	std::size_t _nextItem;
	std::map<std::int32_t, std::array<Subscription, 3>> _watches; // by player
	std::map<std::int32_t, std::uint16_t> _heroes;                // by player
	Subscription _playerSpawn;
};

} // namespace tolvaren
