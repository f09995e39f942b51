#pragma once

#include "foundation/MinMax.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "model/AssetContent.h"
#include "render/BatchRectangle.h"

namespace tolvaren {

class BatchTextureAtlas;
class LootTable;
class SoundGroup;
class SpriteBatch;
class TagCompound;
class TileCheckCollider;
class TileCollider;
class TileHitbox;
struct CallerWorld;
struct DamageProperties;

struct TileLight {
	const BatchTextureAtlas *texture = nullptr;
	std::uint8_t textureId = 0;
	Color color;
	BatchRectangle rectangle;
};

// One kind of tile on one of the three layers. Cells of a world hold its id, a texture id and health; this class
// decides how the tile draws, collides, shines and reacts at a cell (x, y). Never changes after loading, and is read by
// several threads.
//
// Draw and the On... and Modify... hooks give true when the world shall add the usual picture, sound, loot, particles
// or collider, and call the hooks of GlobalTile. False does not stop a tile from being placed, damaged or removed.
class Tile : public AssetContent {
public:
	std::int16_t health = 0;
	std::int16_t minimumDamagePower = 0; // weaker hits do no damage
	bool isUnbreakable = false;
	std::uint16_t biomeId = 0; // the biome for which WorldBiome counts this tile
	float addTemperature = 0;
	bool hasOwnTemperature = false; // GetTemperature is called even if addTemperature is 0

	bool isHasCollider = false;
	bool colliderIsTrigger = false;
	Vector2 colliderSize{1, 1};
	Vector2 colliderHitboxSize{1, 1};

	const BatchTextureAtlas *texture = nullptr;
	const BatchTextureAtlas *lightObstacleTexture = nullptr;
	Color lightObstacleColor{0, 0, 0, 1};
	const BatchTextureAtlas *lightTexture = nullptr;
	float lightDrawSize = 1;
	std::int32_t uiTextureIndex = 0;
	Vector2 uiDrawSize{1, 1};

	const LootTable *lootDrop = nullptr;
	const SoundGroup *onPlacedSound = nullptr;
	const SoundGroup *onHitSound = nullptr;
	const SoundGroup *onBreakingSound = nullptr;
	std::uint16_t onBreakingSpawnParticleId = 4; // "tile_breaked_emmision"
	MinMax<Color32> onBreakingParticleColor{{255, 255, 255, 255}};

	// Without a cell, x and y are -1.
	std::string GetDisplayName() const override { return GetDisplayName(-1, -1); }
	std::vector<DescriptionItem> GetDisplayDescription() const override { return GetDisplayDescription(-1, -1); }
	virtual std::string GetDisplayName(int, int) const { return name.GetTranslation(); }
	virtual std::vector<DescriptionItem> GetDisplayPreDescription(int, int) const { return {}; }
	virtual std::vector<DescriptionItem> GetDisplayDescription(int x, int y) const;

	// The texture id of a cell. Each bit of the mask stands for a neighbour with the same tile:
	//     1  2  4
	//     8     16
	//     32 64 128
	// With the previous ids of the cell, a tile can keep its variant.
	virtual std::uint8_t GetBitmapOutput(
		std::uint8_t /*mask*/, std::uint16_t /*previousTileId*/, std::uint8_t /*previousTextureId*/) const {
		return 0;
	}

	virtual bool Draw(int, int, SpriteBatch &) const { return true; }
	virtual bool HasAnimation(int, int) const { return false; }
	virtual void AnimationModifyDrawSettings(int, int, std::uint8_t & /*textureId*/) const {}

	virtual bool OnPlaced(int, int, const CallerWorld &) const { return true; }
	virtual bool OnHit(int, int, DamageProperties &, std::int16_t & /*damagePower*/, const CallerWorld &) const {
		return true;
	}
	virtual bool OnBreaking(int, int, const CallerWorld &) const { return true; }
	virtual bool OnDrop(int, int, const CallerWorld &) const { return true; }
	virtual bool OnBreakingParticle(int, int, const CallerWorld &) const { return true; }
	virtual bool OnPointerHitboxDown(int, int, const CallerWorld &) const { return true; }

	virtual Vector2 GetColliderPosition(int x, int y) const { return CenterOf({x, y}); }
	// The centre of the tile's hitbox. The tile's sounds, loot and particles start there, too.
	virtual Vector2 GetHitboxPosition(int x, int y) const { return CenterOf({x, y}); }
	virtual bool ModifyCollider(int, int, TileCollider &) const { return true; }
	virtual bool ModifyHitboxCollider(int, int, TileHitbox &) const { return true; }
	virtual bool ModifyCheckCollider(int, int, TileCheckCollider &) const { return true; }

	virtual bool IsEmitLight(int, int) const { return false; }
	virtual TileLight GetEmitLightSettings(int x, int y) const;
	virtual Color GetLightColor(int, int) const { return {1, 1, 1, 1}; }
	virtual bool IsStoppingLight(int, int) const { return false; }

	// Sets what this cell adds to the temperature at (centerX, centerY). True adds a share of addTemperature, too.
	virtual bool GetTemperature(int, int, int /*centerX*/, int /*centerY*/, float & /*temperature*/) const {
		return true;
	}

	// Whether this tile lets a walker enter its cell, and at what extra cost. The compound has the walker's properties;
	// it may be null.
	virtual bool IsWalkableFrom(
		const TagCompound *, int /*fromX*/, int /*fromY*/, int /*toX*/, int /*toY*/, std::int32_t &penalty) const {
		penalty = 0;
		return !isHasCollider;
	}
	virtual bool IsSolidTile(int, int) const { return isHasCollider; }
};

} // namespace tolvaren
