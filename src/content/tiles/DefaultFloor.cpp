/*
 * Loads floors from table rows and defines those rows, with water as the one floor that has a
 * class of its own. Loading applies the row, fetches the atlas with the shader that the caller
 * chose, and settles the step sound. Water goes through the same Load with another shader, then
 * replaces its placing sound, its drawing and its reaction to hits.
 */
#include "content/tiles/DefaultFloor.h"

#include "audio/SoundAssets.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "render/BatchTextureAtlas.h"
#include "render/PictureAssets.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/view/TileHitEffects.h"

namespace tolvaren {

// The shader is a parameter because the ordinary floors and water differ in it and share the rest.
void DefaultFloor::Load(engine::Shader *shader) {
	_values.Apply(*this, "floor");
	texture = &PictureAssets::LoadTextureAtlas(
		Assets::floorTileResourceDirectory + _values.PictureName(*this, "floor"), Assets::pixelScaleSize, shader);
	// Comes after Apply, since it takes over whatever onHitSound holds at this moment. A row with
	// "rock" gets the group "rock_step", while one with "wood" steps with its hit sound.
	stepSound = _values.sounds == "rock" ? SoundAssets::GetSoundGroup("rock_step") : onHitSound;
}

namespace {

using Colors = ParticleColors;

// Water is drawn over the edges of other floors. Only a bucket takes it away.
class WaterFloor : public DefaultFloor {
public:
	using DefaultFloor::DefaultFloor;

	void OnLoadPhaseOne() override {
		Load(PictureAssets::defaultWaterShader);
		// Follows Load, so that the row's values can't overwrite it afterwards. Placing water thus
		// sounds the same as removing it.
		onPlacedSound = onBreakingSound;
	}

	bool Draw(int x, int y, SpriteBatch &batch) const override {
		const World &world = World::Main();
		// A cell is 1 wide, so 1.05 lets water reach 0.025 past each edge. The pop of a recent hit
		// is added on top and widens it further for a while.
		const float size = 1.05f + world.HitEffects().GetPop(x, y, WorldTilemap::FLOOR_INDEX).size;
		batch.ClearColor();
		// The lookup is the unchecked one, so x and y have to lie on the map.
		const int cell = texture->CellOrFirst(world.GetTileTextureIDUnchecked(x, y, WorldTilemap::FLOOR_INDEX));
		batch.CenterSet(
			texture, cell, static_cast<float>(x), static_cast<float>(y), world.Tilemap().floorDepthOffset, size, size);
		// False is returned although the water has just been drawn, so the result doesn't tell
		// whether anything was shown.
		return false;
	}

	// Replaces the floor's usual handling without calling it; position, power and caller play no
	// part.
	bool OnHit(int, int, DamageProperties &hit, std::int16_t &, const CallerWorld &) const override {
		// The hit is changed in place, so the caller goes on with a damage of 0. The critical mark
		// is cleared too, or a hit without effect would still count as critical.
		if (!HasFlag(hit.otherProperties.get(), "can_hit_water")) {
			hit.damage = 0;
			hit.isCritical = false;
		}
		return true;
	}
};

// Number 3 is left out of the table below, because water needs its own type. Its health of 1 lets
// the smallest whole damage suffice once a hit carries the flag.
const Content<WaterFloor> waterFloor{"WaterFloor", 3, "water", {.health = 1, .power = 0, .sounds = "water"}};

// Dirt remains where a floor was taken away.
const Content<DefaultFloor> floors[] = {
	{"DirtFloor", 0, "dirt", {.health = 0, .power = 0, .sounds = "grass"}},
	{"GrassFloor", 1, "grass",
		{.health = 25,
			.biome = "forest",
			.sounds = "grass",
			.particles = Colors::grassFloorParticleColor,
			.loot = {{"grass_floor"}},
			.tag = "grass"}},
	{"SnowFloor", 2, "snow",
		{.health = 30,
			.biome = "snow",
			.warmth = -0.015f,
			.sounds = "snow",
			.particles = Colors::snowFloorParticleColor,
			.loot = {{"snow_floor"}},
			.tag = "snow"}},
	{"IceFloor", 4, "ice",
		{.health = 30,
			.biome = "snow",
			.warmth = -0.015f,
			.sounds = "ice",
			.particles = Colors::iceFloorParticleColor,
			.loot = {{"ice_floor"}}}},
	{"SandFloor", 5, "sand",
		{.health = 30,
			.biome = "desert",
			.warmth = 0.015f,
			.sounds = "sand",
			.particles = Colors::sandFloorParticleColor,
			.loot = {{"sand_floor"}},
			.tag = "sand"}},
	{"StoneFloor", 6, "stone",
		{.health = 45,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::stoneFloorParticleColor,
			.loot = {{"stone_floor"}}}},
	{"WoodFloor", 7, "wood",
		{.health = 35, .sounds = "wood", .particles = Colors::woodFloorParticleColor, .loot = {{"wood_floor"}}}},
	{"AtomicDenseStoneFloor", 8, "atomic_dense_stone",
		{.health = 32767,
			.power = 32767,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::stoneFloorParticleColor,
			.isUnbreakable = true}},
	{"BrickFloor", 10, "brick",
		{.health = 45,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::brickFloorParticleColor,
			.loot = {{"brick_floor"}}}},
	{"SandBrickFloor", 11, "sand_brick",
		{.health = 45,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::sandBrickFloorParticleColor,
			.loot = {{"sand_brick_floor"}}}},
	{"ConcreteBrickFloor", 12, "concrete_brick",
		{.health = 45,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::concreteBrickFloorParticleColor,
			.loot = {{"concrete_brick_floor"}}}},
	{"GraniteFloor", 13, "granite",
		{.health = 45,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::graniteFloorParticleColor,
			.loot = {{"granite_floor"}}}},
	{"MarbleFloor", 14, "marble",
		{.health = 45,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::marbleFloorParticleColor,
			.loot = {{"marble_floor"}}}},
};

} // namespace

} // namespace tolvaren
