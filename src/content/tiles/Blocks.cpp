/*
 * Defines the blocks that need no class of their own as rows of a table, and beside them the two
 * kinds of air. When a block is loaded, its row is applied to the tile and its texture atlas is
 * fetched; ordinary blocks then gain a collider and a light obstacle made from that texture. The
 * dense air shares the first half of this path and leaves out the second.
 */
#include "content/tiles/TableTile.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "model/tiles/BlockTile.h"
#include "render/PictureAssets.h"

namespace tolvaren {

namespace {

using Colors = ParticleColors;

// The values stay in the base class, and reach the tile's own fields only when OnLoadPhaseOne
// runs.
class DefaultBlock : public TableTile<BlockTile> {
public:
	using Values = TileValues;

	explicit DefaultBlock(const Values &values) : TableTile(values) {}

	// Load has to come first, because the light obstacle is made from the texture that it sets.
	void OnLoadPhaseOne() override {
		Load();
		isHasCollider = true;
		lightObstacleTexture = &PictureAssets::LoadCopyLightObstacle(*texture);
	}

protected:
	// Kept apart from OnLoadPhaseOne so that a subclass can take the row's values and texture
	// without becoming solid.
	void Load() {
		_values.Apply(*this, "block");
		texture =
			&PictureAssets::LoadTextureAtlas(Assets::blockTileResourceDirectory + _values.PictureName(*this, "block"),
				Assets::pixelScaleSize, PictureAssets::tileShader);
	}
};

// Fills the cells that have no block.
class AirBlock : public BlockTile {
public:
	// Light passes through at every position, so empty cells cast no shadow.
	bool IsStoppingLight(int, int) const override { return false; }
};

// Invisible and without a collider: it only keeps players from building where they start.
class AtomicDenseAirBlock : public DefaultBlock {
public:
	using DefaultBlock::DefaultBlock;

	// Skips the parent's version on purpose: that one would add the collider and the light
	// obstacle.
	void OnLoadPhaseOne() override { Load(); }
	bool Draw(int, int, SpriteBatch &) const override { return false; }
	bool IsStoppingLight(int, int) const override { return false; }

	// The parent still handles the hit, with whatever it changes in hit and power, but its answer
	// is dropped and false is returned each time.
	bool OnHit(int x, int y, DamageProperties &hit, std::int16_t &power, const CallerWorld &caller) const override {
		DefaultBlock::OnHit(x, y, hit, power, caller);
		return false;
	}
};

const Content<AirBlock> airBlock{"AirBlock", 0, "air"};
// 32767 is the highest value of a 16-bit signed integer, the type in which OnHit passes power. The
// picture is named here although Draw shows nothing, because Load fetches an atlas for this block
// as well.
const Content<AtomicDenseAirBlock> atomicDenseAirBlock{"AtomicDenseAirBlock", 6, "atomic_dense_air",
	{.health = 32767,
		.power = 32767,
		.sounds = "rock",
		.particles = Colors::stoneBlockParticleColor,
		.picture = "s_stone_block",
		.isUnbreakable = true}};

// The numbers skip 0 and 6, which the two kinds of air above hold. Fields that a row leaves out,
// such as the biome of wood, keep the defaults of TileValues.
const Content<DefaultBlock> blocks[] = {
	{"GrassBlock", 1, "grass",
		{.health = 30,
			.biome = "forest",
			.sounds = "grass",
			.particles = Colors::grassBlockParticleColor,
			.loot = {{"grass_block"}},
			.tag = "grass"}},
	{"SnowBlock", 2, "snow",
		{.health = 35,
			.biome = "snow",
			.warmth = -0.015f,
			.sounds = "snow",
			.particles = Colors::snowBlockParticleColor,
			.loot = {{"snow_block"}},
			.tag = "snow"}},
	{"SandBlock", 3, "sand",
		{.health = 35,
			.biome = "desert",
			.warmth = 0.015f,
			.sounds = "sand",
			.particles = Colors::sandBlockParticleColor,
			.loot = {{"sand_block"}},
			.tag = "sand"}},
	{"StoneBlock", 4, "stone",
		{.health = 50,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::stoneBlockParticleColor,
			.loot = {{"stone_block"}}}},
	{"WoodBlock", 5, "wood",
		{.health = 45, .sounds = "wood", .particles = Colors::woodBlockParticleColor, .loot = {{"wood_block"}}}},
	{"BrickBlock", 7, "brick",
		{.health = 50,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::brickBlockParticleColor,
			.loot = {{"brick_block"}}}},
	{"SandBrickBlock", 8, "sand_brick",
		{.health = 50,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::sandBrickBlockParticleColor,
			.loot = {{"sand_brick_block"}}}},
	{"ConcreteBrickBlock", 9, "concrete_brick",
		{.health = 50,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::concreteBrickBlockParticleColor,
			.loot = {{"concrete_brick_block"}}}},
	{"GraniteBlock", 10, "granite",
		{.health = 50,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::graniteBlockParticleColor,
			.loot = {{"granite_block"}}}},
	{"MarbleBlock", 11, "marble",
		{.health = 50,
			.biome = "rocky",
			.sounds = "rock",
			.particles = Colors::marbleBlockParticleColor,
			.loot = {{"marble_block"}}}},
};

} // namespace

} // namespace tolvaren
