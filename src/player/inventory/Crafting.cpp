/*
 * Keeps track of the recipes a player has learned and the stations in reach, and carries out
 * crafting. Each new kind of item may unlock recipes, while each step's search for tiles raises an
 * event only when the set of stations changes. A request by the local player goes to CraftItem
 * directly or by way of the host; the recipe does the exchange of items, and TriggerOnCraft then
 * tells listeners and guests.
 */
#include "player/inventory/Crafting.h"

#include "audio/SoundAssets.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "entities/WorldEntity.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Utility.h"
#include "model/actors/CallerWorld.h"
#include "model/items/ItemContent.h"
#include "model/items/RecipeMaster.h"
#include "model/items/RecipeParts.h"
#include "model/tiles/TileCollider.h"
#include "net/Sync.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInfo.h"
#include "player/inventory/InventorySync.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"
#include "world/view/WorldSoundPlayer.h"

#include <algorithm>

namespace tolvaren {

void Crafting::OnSpawn(const PlayerInfo &info) {
	// Ids outside the present recipe list are dropped, so that later lookups by id stay in range.
	for (const std::int32_t recipeId : info.learnedRecipeIds)
		if (recipeId >= 0 && recipeId < RecipeMaster::Count())
			_learnedRecipes.insert(recipeId);
	// Replays the items instead of just storing them, so recipes missing from the saved list can
	// still be learned from what the player has had.
	for (const std::uint16_t itemId : info.pickedItemIds)
		LearnRecipe(itemId);
}

void Crafting::WritePlayerInfo(PlayerInfo &info) const {
	info.learnedRecipeIds.assign(_learnedRecipes.begin(), _learnedRecipes.end());
	info.pickedItemIds.clear();
	for (const std::uint16_t itemId : _pickedItemIds)
		info.pickedItemIds.push_back(itemId);
}

void Crafting::LearnRecipe(std::uint16_t itemId) {
	// The item is noted before CanLearn is asked, so it counts as one the player has had. For a
	// recipe of two ingredients, the second to arrive teaches it.
	if (!_pickedItemIds.Add(itemId))
		return;
	for (const std::int32_t recipeId : RecipeMaster::LearnRecipes(itemId))
		if (RecipeMaster::GetRecipe(recipeId).CanLearn(_inventory))
			_learnedRecipes.insert(recipeId);
}

void Crafting::UpdateNearbyObjectTile() {
	constexpr int allLayers = -1, checkSize = 2;
	constexpr float stationRadius = 0.8f;
	const Vector2Int cell = _inventory.player.GetPositionIndex();
	_found.clear();
	_inventory.world.Entities().OverlapTileHitboxCircleAll(
		_found, cell.x, cell.y, allLayers, checkSize, _inventory.player.GetPosition(), stationRadius);

	// Several colliders may show the same kind of tile; keeping each once makes the comparison
	// below one of sets.
	_tilesOfStep.clear();
	for (const engine::BoxCollider *collider : _found) {
		const TileInfo tile = collider->Object().Require<TileHitbox>().tileInfo;
		if (!Utility::ContainsItem(_tilesOfStep, tile))
			_tilesOfStep.push_back(tile);
	}
	// The order in which the search finds tiles may change without meaning, so only the contents
	// are compared.
	if (std::ranges::is_permutation(_tilesOfStep, _nearbyTiles))
		return;
	_nearbyTiles.swap(_tilesOfStep);
	_inventory.onNearbyTileChange.Raise();
}

bool Crafting::NearbyTileContains(const TileInfo &info) const {
	return Utility::ContainsItem(_nearbyTiles, info);
}

void Crafting::AskToCraft(std::int32_t recipeId, std::int32_t count) {
	if (IsGuest())
		AskHost(ServerActions::PlayerCrafting, PacketFlag::Reliable, recipeId, count);
	else
		CraftItem(recipeId, count);
}

// The repeat count is capped, and Craft may manage fewer: if it returns 3 for a request of 10,
// then 3 is announced and returned. Zero raises nothing, and a dead player gets zero.
std::int32_t Crafting::CraftItem(std::int32_t recipeId, std::int32_t count) {
	const Recipe &recipe = RecipeMaster::GetRecipe(recipeId);
	if (_inventory.player.IsDead())
		return 0;
	count = recipe.Craft(_inventory.Caller(), std::min(count, PlayerInventory::maxCraftingRepeatCount), _inventory);
	if (count > 0) {
		_inventory.onInventoryUpdate.Raise();
		TriggerOnCraft(recipeId, count);
	}
	return count;
}

void Crafting::TriggerOnCraft(std::int32_t recipeId, std::int32_t count) const {
	const Recipe &recipe = RecipeMaster::GetRecipe(recipeId);
	// CraftItem passes only counts in this range, but guests arrive here with a count from a
	// message.
	if (count < 1 || count > PlayerInventory::maxCraftingRepeatCount)
		throw OutOfRangeError(Format("Craft count out of range: {0}", count));
	const PlayerCharacter &player = _inventory.player;
	_inventory.world.Sound().Play(
		Format("p-{0}-c", player.id), SoundAssets::GetSoundGroup("craft"), player.GetPosition());
	_inventory.onCraftItem.Raise(recipeId, count);
	// Only results that are items have an amount to report, and only on the device of the player
	// who crafted. 3 crafts of 4 pieces each report 12.
	if (const auto *result = dynamic_cast<const ItemRecipeResultInfo *>(recipe.result.get());
		result && player.IsLocal())
		ItemContent::craftItemListener.Raise(result->resultInfo.GetItem().idName, count * result->resultInfo.count);
	_inventory.Messages().Announce(InventorySyncMessage::CraftItem, recipeId, count);
}

} // namespace tolvaren
