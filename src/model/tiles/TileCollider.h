#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "foundation/Types.h"
#include "model/tiles/TileInfo.h"
#include "model/tiles/TilePosition.h"

namespace tolvaren {

// Tiles are too many to have colliders of their own. Where one is needed, a box from a pool stands in for the tile,
// which may shape that box or switch it off; see Tile::ModifyCollider.
class TileProxy : public engine::Component {
public:
	engine::BoxCollider *boxCollider = nullptr;
	TilePosition tilePosition;
	TileInfo tileInfo;

	// Stands in for that tile from now on, in the shape that the tile has now.
	void Activate(TilePosition cell, std::uint16_t tileId);
	void Deactivate() { Object().SetActive(false); }
	// Shapes the box and switches it on.
	void Place(Vector2 center, Vector2 size, bool isTrigger = false);

private:
	virtual void Modify(const Tile &tile, int x, int y) = 0;
};

// Stops bodies at a tile with isHasCollider.
class TileCollider : public TileProxy {
public:
	static TileCollider &Spawn();

private:
	void Modify(const Tile &tile, int x, int y) override;
};

// Stops nothing, but tells queries whether a tile with isHasCollider is in the way.
class TileCheckCollider : public TileProxy {
public:
	static TileCheckCollider &Spawn();

private:
	void Modify(const Tile &tile, int x, int y) override;
};

// Lets queries find a tile, solid or not, for instance under a tap.
class TileHitbox : public TileProxy {
public:
	static TileHitbox &Spawn();

private:
	void Modify(const Tile &tile, int x, int y) override;
};

} // namespace tolvaren
