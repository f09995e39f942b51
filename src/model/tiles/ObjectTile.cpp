/*
 * Places objects in the world: picture, collider, hitbox and light all start from the cell, the
 * tile's own offsets and the shift stored in the tilemap for that cell. Whether a block lies in
 * the same cell decides the height of the picture and the hitbox, and whether the colliders stay
 * on. The methods use the active world, so there has to be one.
 */
#include "model/tiles/ObjectTile.h"

#include "foundation/TolvarenRandom.h"
#include "model/IActiveWorld.h"
#include "model/tiles/TileCollider.h"
#include "model/tiles/WorldTilemap.h"
#include "render/PictureAssets.h"

namespace tolvaren {

namespace {

bool StandsOnBlock(int x, int y) {
	return IActiveWorld::Get().Tilemap().GetTileID(x, y, WorldTilemap::BLOCK_INDEX) != 0;
}

} // namespace

std::uint8_t ObjectTile::GetBitmapOutput(
	std::uint8_t /*mask*/, std::uint16_t previousTileId, std::uint8_t previousTextureId) const {
	// An object that was here already keeps its texture. Otherwise its look would be drawn anew at
	// each update.
	if (previousTileId == id)
		return previousTextureId;
	if (randomTextureId.min == 0 || randomTextureId.max == 0)
		return 0;
	return IActiveWorld::Get().Random().NextByte(randomTextureId);
}

Vector2 ObjectTile::GetDrawPosition(int x, int y) const {
	const Vector2 offset = IActiveWorld::Get().Tilemap().GetObjectOffset(x, y);
	float drawY = static_cast<float>(y) + drawOffsetY;
	// With the default offsets and no shift, an object at y = 10 is drawn at 10.125 on the floor
	// and at 10.5 on a block.
	if (!StandsOnBlock(x, y))
		drawY += onFloorYOffset;
	return {static_cast<float>(x) + drawOffsetX + offset.x, drawY + offset.y};
}

Vector2 ObjectTile::GetColliderPosition(int x, int y) const {
	const Vector2 offset = IActiveWorld::Get().Tilemap().GetObjectOffset(x, y);
	// No check for a block is made here; ModifyCollider and ModifyCheckCollider deactivate the
	// colliders in that case.
	return {offset.x + (drawOffsetX + static_cast<float>(x)),
		offset.y + ((onFloorYOffset + static_cast<float>(y)) + drawOffsetY)};
}

Vector2 ObjectTile::GetHitboxPosition(int x, int y) const {
	// The hitbox stands on the lower edge of the picture.
	Vector2 offset = IActiveWorld::Get().Tilemap().GetObjectOffset(x, y);
	if (!StandsOnBlock(x, y))
		offset.y += onFloorYOffset;
	// Goes from the picture's centre down to its lower edge, then up by half the hitbox. On a
	// block at y = 10 with the default offset and size, no shift and a hitbox 0.5 high, the centre
	// is 10 + 0.5 - 0.5 + 0.25 = 10.25.
	return {offset.x + static_cast<float>(x) + drawOffsetX,
		offset.y + static_cast<float>(y) + drawOffsetY - 0.5f * drawSize + 0.5f * colliderHitboxSize.y};
}

bool ObjectTile::ModifyCollider(int x, int y, TileCollider &collider) const {
	if (!StandsOnBlock(x, y))
		return true;
	collider.Deactivate();
	return false;
}

bool ObjectTile::ModifyCheckCollider(int x, int y, TileCheckCollider &collider) const {
	if (!StandsOnBlock(x, y))
		return true;
	collider.Deactivate();
	return false;
}

TileLight ObjectTile::GetEmitLightSettings(int x, int y) const {
	TileLight light = Tile::GetEmitLightSettings(x, y);
	const Vector2 center = GetDrawPosition(x, y);
	// Only the rectangle is replaced. It is centred on the picture, so the light follows the
	// object's shift.
	light.rectangle = {center.x, center.y, lightDrawSize, lightDrawSize};
	return light;
}

ObjectTileOffset ObjectTile::GetTileObjectOffset(int, int) const {
	// ObjectTileOffset::ToVector maps 0 to -0.125 and 128 to 0, so the shift is at most an eighth
	// of a cell either way.
	TolvarenRandom &random = IActiveWorld::Get().Random();
	const auto offsetX = static_cast<std::uint8_t>(random.NextInt(0, 255));
	const auto offsetY = static_cast<std::uint8_t>(random.NextInt(0, 255));
	return {offsetX, offsetY};
}

void ObjectTile::AutoSetOthers() {
	shadowTexture = PictureAssets::defaultShadowTexture;
	// Moves the depth from the picture's centre to its lower edge: a drawSize of 2 gives -1. A
	// later change of drawSize is not followed.
	yTextureDepthOffset = -0.5f * drawSize;
}

} // namespace tolvaren
