/*
 * Makes the boxes that stand in for tiles and fits them to a cell. Activate stores the cell and
 * calls the Modify of the subclass, which asks the tile's hook first and calls Place only if that
 * gives true. The three kinds differ in their layer, in the hook they ask and in the position and
 * size they take from the tile.
 */
#include "model/tiles/TileCollider.h"

#include "engine/physics/BoxCollider.h"
#include "foundation/Layer.h"
#include "foundation/SceneTemplate.h"
#include "model/tiles/Tile.h"

namespace tolvaren {

namespace {

template<class Proxy> SceneTemplate ProxyTemplate(const char *path, int layer) {
	return {path, [=](engine::SceneObject &root) {
				root.SetLayer(layer);
				// The box starts switched off and without a cell; Place switches it on.
				root.SetActive(false);
				Proxy &proxy = root.Add<Proxy>();
				proxy.boxCollider = &root.Add<engine::BoxCollider>();
			}};
}

// These names have to match the ones that the Spawn methods pass to Instantiate.
const SceneTemplate proxyTemplates[] = {
	ProxyTemplate<TileCollider>("TileCollider", Layer::tileLayer),
	ProxyTemplate<TileCheckCollider>("TileCheckCollider", Layer::tileCheckLayer),
	ProxyTemplate<TileHitbox>("TileHitbox", Layer::tileHitboxLayer),
};

} // namespace

void TileProxy::Activate(TilePosition cell, std::uint16_t tileId) {
	// Both fields are set before Modify, so that the tile's hook already finds the new cell in the
	// proxy.
	tilePosition = cell;
	tileInfo = {cell.layer, tileId};
	Modify(tileInfo.GetTile(), cell.x, cell.y);
}

void TileProxy::Place(Vector2 center, Vector2 size, bool isTrigger) {
	// Most boxes are placed again in every step without a change: skipping those saves work.
	if (center != Object().Position().Plane())
		Object().SetPosition({center, 0});
	if (size != boxCollider->Size())
		boxCollider->SetSize(size);
	boxCollider->SetTrigger(isTrigger);
	Object().SetActive(true);
}

TileCollider &TileCollider::Spawn() {
	return SceneTemplate::Instantiate<TileCollider>("TileCollider");
}

void TileCollider::Modify(const Tile &tile, int x, int y) {
	// After false, the box stays as the hook left it, so a hook that wants a shape of its own
	// calls Place itself.
	if (tile.ModifyCollider(x, y, *this))
		Place(tile.GetColliderPosition(x, y), tile.colliderSize, tile.colliderIsTrigger);
}

TileCheckCollider &TileCheckCollider::Spawn() {
	return SceneTemplate::Instantiate<TileCheckCollider>("TileCheckCollider");
}

void TileCheckCollider::Modify(const Tile &tile, int x, int y) {
	if (tile.ModifyCheckCollider(x, y, *this))
		Place(tile.GetColliderPosition(x, y), tile.colliderSize, tile.colliderIsTrigger);
}

TileHitbox &TileHitbox::Spawn() {
	return SceneTemplate::Instantiate<TileHitbox>("TileHitbox");
}

void TileHitbox::Modify(const Tile &tile, int x, int y) {
	// A hitbox is a trigger even if the tile's collider is not.
	if (tile.ModifyHitboxCollider(x, y, *this))
		Place(tile.GetHitboxPosition(x, y), tile.colliderHitboxSize, true);
}

} // namespace tolvaren
