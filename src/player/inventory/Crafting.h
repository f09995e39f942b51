#pragma once

#include "foundation/containers/OrderedSet.h"
#include "model/tiles/TileInfo.h"

#include <set>
#include <vector>

namespace engine {
class BoxCollider;
}

namespace tolvaren {

class PlayerInventory;
struct PlayerInfo;

// What a player can make: the recipes known from the start or learned from items, and the stations nearby. Only the
// crafting window checks whether a recipe is learned.
class Crafting {
public:
	explicit Crafting(PlayerInventory &inventory) : _inventory(inventory) {}

	void OnSpawn(const PlayerInfo &info);
	void WritePlayerInfo(PlayerInfo &info) const;

	const std::set<std::int32_t> &LearnedRecipes() const { return _learnedRecipes; }
	bool HadPickedItem(std::uint16_t itemId) const { return _pickedItemIds.Contains(itemId); }
	// Called for each item that enters the bag. The first of a kind teaches the recipes that need it, if the player has
	// had their other ingredients too.
	void LearnRecipe(std::uint16_t itemId);

	void UpdateNearbyObjectTile(); // call this in each step, on every device
	bool NearbyTileContains(const TileInfo &info) const;

	// For the local player: crafts at once, or on a guest asks the host.
	void AskToCraft(std::int32_t recipeId, std::int32_t count);
	// Returns how many times the recipe was crafted.
	std::int32_t CraftItem(std::int32_t recipeId, std::int32_t count);
	// Plays the sound and raises the events, on the host and on guests.
	void TriggerOnCraft(std::int32_t recipeId, std::int32_t count) const;

private:
	PlayerInventory &_inventory;
	OrderedSet<std::uint16_t> _pickedItemIds;
	std::set<std::int32_t> _learnedRecipes;
	std::vector<TileInfo> _nearbyTiles; // each kind once

	// Reused, to save allocations.
	std::vector<TileInfo> _tilesOfStep;
	std::vector<engine::BoxCollider *> _found;
};

} // namespace tolvaren
