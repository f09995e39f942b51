#pragma once

#include "model/tiles/ObjectTileOffset.h"
#include "model/tiles/Tile.h"

namespace tolvaren {

// Something that stands on the ground or on a block: trees, ores, furniture.
class ObjectTile : public Tile {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Objects";

	float drawOffsetX = 0; // from the cell's centre to the picture's
	float drawOffsetY = 0.5f;
	float onFloorYOffset = -0.375f; // added to drawOffsetY; on a block, only GetColliderPosition adds it
	float drawSize = 1;
	float yTextureDepthOffset = 0;
	float shadowSizeX = 1;
	float shadowSizeY = 1;
	// The range of a new object's texture id, without the maximum. If either bound is 0, the id is 0. A DefaultObject
	// has ObjectLook::variants instead.
	MinMax<std::uint8_t> randomTextureId;
	const BatchTextureAtlas *shadowTexture = nullptr;

	std::uint8_t GetBitmapOutput(
		std::uint8_t mask, std::uint16_t previousTileId, std::uint8_t previousTextureId) const override;
	Vector2 GetColliderPosition(int x, int y) const override;
	Vector2 GetHitboxPosition(int x, int y) const override;
	bool ModifyCollider(int x, int y, TileCollider &collider) const override;
	bool ModifyCheckCollider(int x, int y, TileCheckCollider &collider) const override;
	TileLight GetEmitLightSettings(int x, int y) const override;

	// The centre of the object's picture.
	Vector2 GetDrawPosition(int x, int y) const;

	// The shift of a new object; random by default.
	virtual ObjectTileOffset GetTileObjectOffset(int x, int y) const;
	virtual float GetYPositionForDepth(float drawY) const { return drawY + yTextureDepthOffset; }

protected:
	// Sets the usual shadow and depth. Call this after drawSize is set.
	void AutoSetOthers();
};

} // namespace tolvaren
