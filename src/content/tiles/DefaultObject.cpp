/*
 * Turns table rows into objects that stand on the map, such as trees, ores and workbenches. A row
 * has two parts: the tile values, which are applied on loading, and the look, which sets size,
 * shadow, hitbox, centring and the number of pictures. When an object is placed, one of its
 * pictures is drawn by lot and then kept. Helpers for the user, the reach, sounds and animation
 * frames complete the class. The cryo scrap adds a rule to its loading by which it appears in the
 * world.
 */
#include "content/tiles/DefaultObject.h"

#include "audio/SoundAssets.h"
#include "foundation/TolvarenRandom.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "model/actors/Actor.h"
#include "model/actors/CallerWorld.h"
#include "model/items/IInventory.h"
#include "model/items/IInventoryStats.h"
#include "model/items/IItemUser.h"
#include "model/tiles/TileContent.h"
#include "model/world/BiomeContent.h"
#include "render/PictureAssets.h"
#include "world/World.h"
#include "world/view/WorldSoundPlayer.h"

#include <cmath>

namespace tolvaren {

// Copies the row into the fields of the tile, so changes to _values or _look after loading have no
// effect on these fields.
void DefaultObject::OnLoadPhaseOne() {
	_values.Apply(*this, "object");
	// The atlas cell grows with the object: a tree with size 2 is cut into cells of twice the
	// usual pixel size.
	texture =
		&PictureAssets::LoadTextureAtlas(Assets::objectTileResourceDirectory + _values.PictureName(*this, "object"),
			Assets::pixelScaleSize * _look.size);
	drawSize = static_cast<float>(_look.size);
	// Half the drawn size, so the shift grows with the picture: size 1 gives 0.5 and size 2 gives
	// 1.
	drawOffsetY = drawSize / 2;
	shadowSizeX = _look.shadow;
	colliderHitboxSize = _look.hitbox;
	// Stays behind the assignments above, so that anything it derives from them sees the values of
	// this row.
	AutoSetOthers();
}

// The mask goes unused, as the picture of an object doesn't depend on its neighbours.
std::uint8_t DefaultObject::GetBitmapOutput(
	std::uint8_t /*mask*/, std::uint16_t previousTileId, std::uint8_t previousTextureId) const {
	// The same object was already here, so it keeps its picture; without this check a tree could
	// change its shape whenever the cell is worked out again.
	if (previousTileId == id)
		return previousTextureId;
	// With several variants the world's generator picks one, for example through NextInt(0, 4) for
	// a rock. With a single variant the result is 0 and no random number is used up.
	return _look.variants > 1 ? static_cast<std::uint8_t>(World::Main().Random().NextInt(0, _look.variants)) : 0;
}

// Centred objects, such as the workbench, stay in the middle of their cell; the others take the
// offset that the base class gives for the position.
ObjectTileOffset DefaultObject::GetTileObjectOffset(int x, int y) const {
	return _look.isCentered ? ObjectTileOffset::NoOffset : ObjectTile::GetTileObjectOffset(x, y);
}

// Gives null if the caller has no owner, and also if the owner is an actor that can't use items,
// so check the result before use.
IItemUser *DefaultObject::FindUser(const CallerWorld &caller) {
	return dynamic_cast<IItemUser *>(caller.TryGetOwner());
}

// Takes a reference, so a null from FindUser has to be dealt with before this call. The reach is
// read from the inventory's stats each time and follows changes of equipment.
float DefaultObject::ReachOf(IItemUser &user) {
	return user.GetInventory().GetInventoryStats().tileReach;
}

// The sound comes from the hitbox position of the object, which need not equal the bare cell
// coordinates.
void DefaultObject::PlaySound(int x, int y, std::string_view group) const {
	World::MainSound().Play(SoundAssets::GetSoundGroup(group), GetHitboxPosition(x, y));
}

// Wraps the time into the range from 0 to below `frames` and cuts off the fraction: 9.5 with 4
// frames leaves 1.5, hence frame 1. The result is a byte, so more than 256 frames won't fit.
std::uint8_t DefaultObject::FrameAt(double passed, int frames) {
	// `passed` may be negative, because the world's clock comes from saves and from the host.
	const double frame = std::fmod(passed, frames);
	// fmod keeps the sign of its first argument: -1.5 with 4 frames stays -1.5 and becomes frame 0
	// here. Converting such a value straight to an unsigned type would be undefined once it
	// reaches -1. With 0 frames fmod yields NaN, which fails the comparison and ends at 0 too.
	return frame > 0 ? static_cast<std::uint8_t>(frame) : 0;
}

namespace {

using Colors = ParticleColors;

// Appears in the snow at night, once Didedodez was defeated.
class CryoScrapObject : public DefaultObject {
public:
	using DefaultObject::DefaultObject;

	// Loads like any other object, then registers the rule for its random appearance. This belongs
	// to the loading, so each further call would register the rule again.
	void OnLoadPhaseOne() override {
		DefaultObject::OnLoadPhaseOne();
		// The lambda captures this and reads layer and id only when something spawns, so the
		// object has to live as long as the rule. It places the tile with an empty caller, since
		// no actor stands behind it.
		TileContent::TileRandomSpawnData rule{
			.spawnName = "single_cryo_scrap",
			.onSpawnMethod =
				[this](int x, int y) { World::Main().LimitedPlaceTileUnchecked(x, y, layer, id, CallerWorld::empty); },
			.spawnChance = 15,
			.minimumDistanceFromSpawn = 25,
			.checkLayer = layer,
		};
		// The biome is looked up by name right now, so "snow" has to be known before this object
		// loads; the defeated entity is stored by its name.
		rule.conditions.biomeCheck.Add(BiomeContent::GetID("snow"));
		rule.conditions.defeatedEntityCheck.Add("didedodez");
		// The rule is moved away here, so all its conditions have to be added before this line.
		TileContent::RegisterTileRandomSpawnData(std::move(rule));
	}
};

// Uses ObjectTile itself, so nothing of the loading above applies to empty cells.
const Content<ObjectTile> airObject{"AirObject", 0, "air"};
// The doubled braces hold only the first part of the values, the tile's own; the look is left out
// and keeps its defaults.
const Content<CryoScrapObject> cryoScrap{"CryoScrapObject", 39, "cryo_scrap",
	{{.health = 65,
		.power = 5,
		.biome = "snow",
		.sounds = "rock",
		.particles = Colors::stoneObjectParticleColor,
		.loot = {{"cryo_remains", 1, 3}}}}};

// The first inner braces hold the tile values, the second the look. The forest tree, for instance,
// has size 2 and two variants, so it is drawn at size 2 with an offset of 1 and one of two
// pictures. Rows without a second part, such as the anvil, take the default look. The sulfur ore
// names its loot key and picture itself, because its key is spelled differently from its picture;
// keep these in step when one is renamed.
const Content<DefaultObject> plainObjects[] = {
	{"ForestTreeObject", 1, "forest_tree",
		{{.health = 40,
			 .biome = "forest",
			 .sounds = "wood",
			 .particles = Colors::woodObjectParticleColor,
			 .loot = {{"wood", 2, 8}, {"sapling", 1, 3}, {"forest_gift", 1, 1, 1, 200}},
			 .tag = "tree"},
			{.size = 2, .variants = 2}}},
	{"ForestGrassObject", 3, "forest_grass",
		{{.health = 10, .biome = "forest", .sounds = "grass", .particles = Colors::grassObjectParticleColor},
			{.shadow = 0.8f, .variants = 2}}},
	{"RockObject", 4, "rock",
		{{.health = 50,
			 .biome = "rocky",
			 .sounds = "rock",
			 .particles = Colors::stoneObjectParticleColor,
			 .loot = {{"rock", 3, 6}}},
			{.variants = 4}}},
	{"WorkbenchObject", 7, "workbench",
		{{.health = 50, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"workbench"}}},
			{.isCentered = true}}},
	{"FurnaceObject", 8, "furnace",
		{{.health = 45, .sounds = "rock", .particles = Colors::stoneObjectParticleColor, .loot = {{"furnace"}}},
			{.isCentered = true}}},
	{"IronOreObject", 9, "iron_ore",
		{{.health = 60,
			 .biome = "rocky",
			 .sounds = "rock",
			 .particles = Colors::stoneObjectParticleColor,
			 .loot = {{"iron_ore", 1, 3}}},
			{.variants = 4}}},
	{"GoldOreObject", 10, "gold_ore",
		{{.health = 60,
			 .power = 2,
			 .biome = "rocky",
			 .sounds = "rock",
			 .particles = Colors::stoneObjectParticleColor,
			 .loot = {{"gold_ore", 1, 3}}},
			{.variants = 4}}},
	{"CoalOreObject", 11, "coal_ore",
		{{.health = 55,
			 .power = 0,
			 .biome = "rocky",
			 .sounds = "rock",
			 .particles = Colors::stoneObjectParticleColor,
			 .loot = {{"coal_ore", 1, 3}}},
			{.variants = 4}}},
	{"SnowTreeObject", 12, "snow_tree",
		{{.health = 40,
			 .biome = "snow",
			 .warmth = -0.015f,
			 .sounds = "wood",
			 .particles = Colors::woodObjectParticleColor,
			 .loot = {{"wood", 2, 8}, {"sapling", 1, 3}, {"snow_stone", 1, 1, 1, 10000}},
			 .tag = "tree"},
			{.size = 2, .variants = 2}}},
	{"SnowGrassObject", 14, "snow_grass",
		{{.health = 10,
			 .biome = "snow",
			 .warmth = -0.015f,
			 .sounds = "grass",
			 .particles = Colors::grassObjectParticleColor},
			{.shadow = 0.8f, .variants = 2}}},
	{"DeadBushObject", 15, "dead_bush",
		{{.health = 15,
			 .biome = "desert",
			 .warmth = 0.015f,
			 .sounds = "grass",
			 .particles = Colors::deadBushObjectParticleColor},
			{.shadow = 0.8f, .variants = 2}}},
	{"FossilObject", 16, "fossil",
		{{.health = 50,
			 .biome = "desert",
			 .warmth = 0.015f,
			 .sounds = "rock",
			 .particles = Colors::fossilObjectParticleColor,
			 .loot = {{"bone", 1, 2}}},
			{.shadow = 0.8f, .variants = 2}}},
	{"TreeBranchObject", 17, "tree_branch",
		{{.health = 15, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"wood", 1, 3}}},
			{.variants = 2}}},
	{"AnvilObject", 20, "anvil", {{.health = 50, .particles = Colors::ironObjectParticleColor, .loot = {{"anvil"}}}}},
	{"SulfurOreObject", 21, "sulfure_ore",
		{{.health = 65,
			.power = 3,
			.sounds = "rock",
			.particles = Colors::stoneObjectParticleColor,
			.loot = {{"sulfur_ore", 3, 5}},
			.lootKey = "tile_sulfure_ore",
			.picture = "s_sulfur_ore_object"}}},
	{"CobaltOreObject", 22, "cobalt_ore",
		{{.health = 65,
			.power = 4,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::stoneObjectParticleColor,
			.loot = {{"cobalt_ore", 2, 3}}}}},
	{"LifeFlowerObject", 24, "life_flower",
		{{.health = 10,
			 .biome = "forest",
			 .sounds = "grass",
			 .particles = Colors::grassObjectParticleColor,
			 .loot = {{"life_flower"}, {"life_flower_seed", 1, 2}}},
			{.shadow = 1.2f}}},
	{"SoulFlowerObject", 26, "soul_flower",
		{{.health = 10,
			 .biome = "desert",
			 .warmth = 0.015f,
			 .sounds = "grass",
			 .particles = Colors::soulFlowerParticleColor,
			 .loot = {{"soul_flower"}, {"soul_flower_seed", 1, 2}}},
			{.shadow = 1.2f}}},
	{"IceCrystalFlowerObject", 28, "ice_crystal_flower",
		{{.health = 10,
			 .biome = "snow",
			 .warmth = -0.015f,
			 .sounds = "grass",
			 .particles = Colors::iceCrystalFlowerObjectParticleColor,
			 .loot = {{"ice_crystal_flower"}, {"ice_crystal_flower_seed", 1, 2}}},
			{.shadow = 1.2f}}},
	{"BrewingStationObject", 30, "brewing_station",
		{{.health = 50, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"brewing_station"}}},
			{.isCentered = true}}},
	{"WoodenTableObject", 32, "wooden_table",
		{{.health = 45, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"wooden_table"}}},
			{.isCentered = true}}},
	{"AtomicDenseDebrisObject", 36, "atomic_dense_debris",
		{{.health = 32767,
			 .power = 32767,
			 .biome = "rocky",
			 .sounds = "rock",
			 .particles = Colors::stoneObjectParticleColor,
			 .isUnbreakable = true},
			{.shadow = 0, .variants = 4}}},
	{"BrokenElfFlagObject", 41, "broken_elf_flag",
		{{.health = 40,
			 .biome = "forest",
			 .sounds = "wood",
			 .particles = Colors::woodObjectParticleColor,
			 .loot = {{"wood", 2, 8}, {"sapling", 1, 3}, {"forest_gift", 1, 1, 1, 200}},
			 .lootKey = "tile_broken_elf_flag"},
			{.size = 2, .isCentered = true}}},
	{"ElfFlagObject", 42, "elf_flag",
		{{.health = 40,
			 .biome = "forest",
			 .sounds = "wood",
			 .particles = Colors::woodObjectParticleColor,
			 .loot = {{"wood", 2, 8}, {"sapling", 1, 3}, {"forest_gift", 1, 1, 1, 200}},
			 .lootKey = "tile_elf_flag"},
			{.size = 2, .isCentered = true}}},
	{"CulinaryTableObject", 46, "culinary_table",
		{{.health = 50, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"culinary_table"}}},
			{.isCentered = true}}},
	{"PillagedElfRemainsObject", 47, "pillaged_elf_remains",
		{{.health = 30,
			 .biome = "rocky",
			 .sounds = "grass",
			 .particles = Colors::grassObjectParticleColor,
			 .loot = {{"pillaged_elf_remains", 2, 6}, {"gold_ore", 1, 4, 1, 8}, {"iron_ore", 1, 7, 1, 5},
				 {"wood", 4, 10, 1, 3}}},
			{.variants = 2}}},
};

} // namespace

} // namespace tolvaren
