/*
 * Defines the items that place floors, blocks and objects, each row naming a layer and a tile.
 * OnLoadPhaseOne finds the tile, and ServerUseLogic then checks reach and obstacles before it asks
 * the world to place it. The result of the placement is the result of the use, which the water
 * bucket relies on to give back its empty bucket. Torch and campfire place tiles in the same way
 * and also emit light while drawn in the hand.
 */
#include "content/items/PlainItem.h"
#include "engine/physics/Physics.h"
#include "foundation/Layer.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/items/ItemContent.h"
#include "model/tiles/BlockContent.h"
#include "model/tiles/ObjectContent.h"
#include "player/PlayerCharacter.h"
#include "render/PictureAssets.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldLighting.h"

namespace tolvaren {

namespace {

// Short names for the layers, to keep the tables readable. The same numbers select the text in
// GetDisplayPreDescription.
constexpr int asFloor = WorldTilemap::FLOOR_INDEX;
constexpr int asBlock = WorldTilemap::BLOCK_INDEX;
constexpr int asObject = WorldTilemap::OBJECT_INDEX;

const ContentId<BlockContent> buryingBlock{"snow"};
const ContentId<ObjectContent> torchTile{"wooden_torch"};
const ContentId<ItemContent> emptiedBucket{"bucket"};

// Puts one tile into the cell under the pointer.
class DefaultTileItem : public PlainItem {
public:
	struct Values {
		int layer = asObject;
		std::string_view tile = {};
		std::string_view tag = {}; // for recipes that accept either the floor or the block
	};

	// The tile is not looked up yet, as the tables are built during static initialization. The tag
	// needs no other content and can be added at once.
	explicit DefaultTileItem(const Values &values) : _values(values) {
		UseUp();
		showItemDefaultDescription = true;
		itemAnimationStyle = ItemAnimationStyle::Swing;
		itemAnimatorSettings.drawRotationOffset = -45;
		if (!values.tag.empty())
			AddTag(std::string(values.tag));
	}

	void OnLoadPhaseOne() override {
		PlainItem::OnLoadPhaseOne();
		// Keeps the address of the registered tile, so that object has to stay where it is for as
		// long as the item is used.
		_tile = &Assets::GetTileContent(_values.layer).GetTile(_values.tile);
	}

	std::vector<DescriptionItem> GetDisplayPreDescription(
		const ItemInfo &info, const CallerWorld &caller) const override {
		// Indexed by layer, so the order of the texts must match the values of the floor, block
		// and object indices. A further layer would need a text here, or the lookup would run past
		// the end.
		constexpr const char *texts[] = {"can_be_placed_floor", "can_be_placed_block", "can_be_placed_object"};
		return Describe({{"tile_info", "<color=yellow>" + Line(texts[_values.layer]).item + "</color>"}}, info, caller);
	}

	UseType ServerPreUseLogic(const ItemUse &) const override { return UseType::Default; }

	// The checks run from left to right and stop at the first failure. ServerPlaceTile has to be
	// last because it changes the world: before the others, it could place a tile and still have
	// the use refused.
	bool ServerUseLogic(const ItemUse &use, UseType) const override {
		const PlayerCharacter &user = UserOf(use);
		const Vector2Int cell = user.GetPointerPositionIndex();
		return PointsWithinReach(user) && !IsSomebodyInTheWay(cell) &&
			user.world.ServerPlaceTile(cell.x, cell.y, _values.layer, _tile->id, use.caller);
	}

private:
	// Tiles that do not collide can be placed on anybody. Snow is recognised by address, which
	// works because both lookups lead to the same registered tile.
	bool IsSomebodyInTheWay(Vector2Int cell) const {
		// Snow may be placed on players and creatures.
		if (!_tile->isHasCollider || _tile == &*buryingBlock)
			return false;
		const Vector2 center = CenterOf(cell);
		// The radius is a little less than half a tile, so the circle ends 0.05 short of each
		// edge. Somebody who just touches the cell from next door does not block it.
		return engine::Physics::OverlapCircle(center, 0.45f, Layer::playerLayerMask | Layer::entityLayerMask);
	}

	const Values _values;
	// Null until OnLoadPhaseOne has run. Placing and the obstacle check dereference it without a
	// test.
	const Tile *_tile = nullptr;
};

// Grass, sand and stone carry the same tag here as in the block table, so a recipe can ask for the
// tag and take either form. Changing a tag in one table means changing it in the other.
const Content<DefaultTileItem> floorItems[] = {
	{"GrassFloorItem", 3, "grass_floor", {asFloor, "grass", "grass"}},
	{"SnowFloorItem", 10, "snow_floor", {asFloor, "snow"}},
	{"SandFloorItem", 29, "sand_floor", {asFloor, "sand", "sand"}},
	{"StoneFloorItem", 31, "stone_floor", {asFloor, "stone", "stone"}},
	{"WoodFloorItem", 33, "wood_floor", {asFloor, "wood"}},
	{"IceFloorItem", 35, "ice_floor", {asFloor, "ice"}},
	{"BrickFloorItem", 118, "brick_floor", {asFloor, "brick"}},
	{"SandBrickFloorItem", 120, "sand_brick_floor", {asFloor, "sand_brick"}},
	{"ConcreteBrickFloorItem", 122, "concrete_brick_floor", {asFloor, "concrete_brick"}},
	{"GraniteFloorItem", 124, "granite_floor", {asFloor, "granite"}},
	{"MarbleFloorItem", 126, "marble_floor", {asFloor, "marble"}},
	{"StoneSpikeTrapFloorItem", 128, "stone_spike_trap_floor", {asFloor, "stone_spike_trap"}},
};

const Content<DefaultTileItem> blockItems[] = {
	{"GrassBlockItem", 2, "grass_block", {asBlock, "grass", "grass"}},
	{"SnowBlockItem", 9, "snow_block", {asBlock, "snow"}},
	{"SandBlockItem", 28, "sand_block", {asBlock, "sand", "sand"}},
	{"StoneBlockItem", 30, "stone_block", {asBlock, "stone", "stone"}},
	{"WoodBlockItem", 32, "wood_block", {asBlock, "wood"}},
	{"BrickBlockItem", 119, "brick_block", {asBlock, "brick"}},
	{"SandBrickBlockItem", 121, "sand_brick_block", {asBlock, "sand_brick"}},
	{"ConcreteBrickBlockItem", 123, "concrete_brick_block", {asBlock, "concrete_brick"}},
	{"GraniteBlockItem", 125, "granite_block", {asBlock, "granite"}},
	{"MarbleBlockItem", 127, "marble_block", {asBlock, "marble"}},
};

// The tile may have another name than the item: a berry seed places "berry_bush_crop". A misspelt
// tile name is not caught by the compiler, as it is looked up at loading.
const Content<DefaultTileItem> objectItems[] = {
	{"WorkbenchItem", 8, "workbench", {asObject, "workbench"}},
	{"WoodenChestItem", 12, "wooden_chest", {asObject, "wooden_chest"}},
	{"FurnaceItem", 13, "furnace", {asObject, "furnace"}},
	{"SaplingItem", 36, "sapling", {asObject, "sapling"}},
	{"BerrySeedItem", 37, "berry_seed", {asObject, "berry_bush_crop"}},
	{"AnvilItem", 43, "anvil", {asObject, "anvil"}},
	{"WoodenDoorItem", 81, "wooden_door", {asObject, "wooden_door"}},
	{"LifeFlowerSeedItem", 103, "life_flower_seed", {asObject, "life_flower_crop"}},
	{"SoulFlowerSeedItem", 105, "soul_flower_seed", {asObject, "soul_flower_crop"}},
	{"IceCrystalFlowerSeedItem", 107, "ice_crystal_flower_seed", {asObject, "ice_crystal_flower_crop"}},
	{"BrewingStationItem", 108, "brewing_station", {asObject, "brewing_station"}},
	{"WoodenChairItem", 109, "wooden_chair", {asObject, "wooden_chair"}},
	{"WoodenTableItem", 110, "wooden_table", {asObject, "wooden_table"}},
	{"ChiliSeedItem", 112, "chili_seed", {asObject, "chili_plant_crop"}},
	{"RespawnFountainItem", 116, "respawn_fountain", {asObject, "respawn_fountain"}},
	{"ElfStatueItem", 129, "elf_statue", {asObject, "elf_statue"}},
	{"SymbrumSproutItem", 145, "symbrum_sprout", {asObject, "symbrum_sprout"}},
	{"BrokenElfFlagItem", 188, "broken_elf_flag", {asObject, "broken_elf_flag"}},
	{"ElfFlagItem", 189, "elf_flag", {asObject, "elf_flag"}},
	{"CornSeedItem", 193, "corn_seed", {asObject, "corn_plant_crop"}},
	{"FrostleTheSnowmanItem", 194, "frostle_the_snowman", {asObject, "frostle_the_snowman"}},
	{"CulinaryTableItem", 195, "culinary_table", {asObject, "culinary_table"}},
};

// Pours water as a floor tile and swaps the full bucket for an empty one.
class WaterBucketItem : public DefaultTileItem {
public:
	using DefaultTileItem::DefaultTileItem;

	// The empty bucket depends on the placement. If the cell was out of reach or the world refused
	// the tile, result is false and nothing is handed out, so a failed pour cannot create buckets.
	void ServerPostUseLogic(const ItemUse &use, UseType, std::uint8_t, bool result) const override {
		if (result)
			HandOut(use.caller, emptiedBucket);
	}
};

const Content<WaterBucketItem> waterBucket{"WaterBucketItem", 24, "water_bucket", {asFloor, "water"}};

// Also shines in the hand.
class BurningTileItem : public DefaultTileItem {
public:
	using DefaultTileItem::DefaultTileItem;

	// Both items take the colour of the wooden torch, so a campfire in the hand shines like a
	// torch. The interpolated position keeps the light with the drawn player between steps of the
	// simulation.
	bool Draw(const ItemUse &use, ItemAnimator &) const override {
		constexpr float lightSize = 16;
		const PlayerCharacter &user = UserOf(use);
		const Vector2 at = user.GetInterpolatedPosition();
		// A torch's flicker depends on its cell. Here the spawn id stands for the cell, so that each holder has its
		// own flicker. The id is divided, because GetLightColor adds seconds to it, which a large float would lose.
		const Color color = torchTile->GetLightColor(user.spawnId / 2'000'000, user.spawnId / 4'000'000);
		// The key contains the holder's spawn id, so two holders do not share one light: ids 7 and
		// 8 give "i-7" and "i-8".
		user.world.Lighting().EmitDynamicLight(Format("i-{0}", user.spawnId), {at.x, at.y, lightSize, lightSize},
			PictureAssets::defaultLightTexture, 0, color, user.world.Time().internalDeltaTime);
		return true;
	}
};

// These have their own table because the light needs BurningTileItem. Placing follows the same
// rules as for the other objects.
const Content<BurningTileItem> burningItems[] = {
	{"WoodenTorchItem", 11, "wooden_torch", {asObject, "wooden_torch"}},
	{"CampfireItem", 117, "campfire", {asObject, "campfire"}},
};

} // namespace

} // namespace tolvaren
