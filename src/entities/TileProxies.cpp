/*
 * Keeps three sets of pooled physics proxies, keyed by tile cell, and places them around the spots
 * where something asks for them. Requests for colliders wait in _requests until ServeRequests
 * handles them together and sweeps those no longer wanted. Hitboxes and check colliders are placed
 * at once, because a query follows directly, and stay until ClearGarbage. The sets share Take,
 * Hide and Sweep, and the tile loops are clamped to the map.
 */
#include "entities/TileProxies.h"

#include "foundation/Layer.h"
#include "model/tiles/Tile.h"
#include "world/World.h"

namespace tolvaren {

namespace {

// Id 0 means no tile; testing it first avoids looking up a tile for an empty cell.
bool StopsBodies(TilePosition cell, std::uint16_t tileId) {
	return tileId != 0 && TileInfo{cell.layer, tileId}.GetTile().isHasCollider;
}

} // namespace

TileProxies::Proxies::Placed &TileProxies::Proxies::Take(TilePosition cell) {
	Placed *found = placed.Find(cell);
	return found ? *found : placed.Add(cell, {pool.Take()});
}

// Only deactivates: the proxy stays placed, so a later Take of the same cell gets it back, and
// Sweep returns it to the pool.
void TileProxies::Proxies::Hide(TilePosition cell) {
	if (const Placed *found = placed.Find(cell))
		found->proxy->Deactivate();
}

// Only ServeRequests sets isAskedFor, so a sweep spares the colliders just requested but takes
// back all hitboxes and check colliders.
void TileProxies::Proxies::Sweep() {
	for (auto &[cell, entry] : placed) {
		if (std::exchange(entry.isAskedFor, false))
			continue;
		entry.proxy->Deactivate();
		pool.Return(*entry.proxy);
		placed.Remove(TilePosition(cell));
	}
}

// `first` and `last` are included, and clamped to the map.
template<class Visit> void TileProxies::ForEachTile(Vector2Int first, Vector2Int last, Visit visit) const {
	// Both ends are clamped, so an area wholly beyond one edge of the map still visits the cells
	// along that edge.
	const WorldTilemap &map = _world.Tilemap();
	const int right = _world.WorldClampWidth(last.x), top = _world.WorldClampHeight(last.y);
	for (int x = _world.WorldClampWidth(first.x); x <= right; x++)
		for (int y = _world.WorldClampHeight(first.y); y <= top; y++)
			for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++)
				visit(TilePosition{x, y, layer}, map.Layer(layer).tileID.At(x, y));
}

template<class Visit> void TileProxies::ForEachTileAround(Vector2Int center, int checkSize, Visit visit) const {
	const Vector2Int half{checkSize, checkSize};
	ForEachTile(center - half, center + half, visit);
}

void TileProxies::FillPools() {
	_colliders.pool.Fill(200);
	_hitboxes.pool.Fill(50);
	_checkColliders.pool.Fill(50);
}

void TileProxies::ClearGarbage() {
	_hitboxes.Sweep();
	_checkColliders.Sweep();
}

void TileProxies::ServeRequests() {
	for (const Request &request : _requests)
		ForEachTileAround(request.center, request.checkSize, [this](TilePosition cell, std::uint16_t tileId) {
			if (!StopsBodies(cell, tileId))
				return;
			Proxies::Placed &collider = _colliders.Take(cell);
			// Where requests overlap, the flag lets only the first activate the proxy. A collider
			// kept from the last step is activated again, because Sweep has reset its flag, and so
			// takes on the cell's present tile.
			if (!std::exchange(collider.isAskedFor, true))
				collider.proxy->Activate(cell, tileId);
		});
	_requests.clear();
	_colliders.Sweep();
}

void TileProxies::PlaceHitboxes(Vector2Int center, int layerBits, int checkSize) {
	ForEachTileAround(center, checkSize, [&](TilePosition cell, std::uint16_t tileId) {
		// Hides hitboxes that an earlier query has placed on other layers, so that this query does not find them.
		if (tileId != 0 && (layerBits >> cell.layer & 1))
			_hitboxes.Take(cell).proxy->Activate(cell, tileId);
		else
			_hitboxes.Hide(cell);
	});
}

// Hiding matters when the tile has changed since an earlier query in the same step, whose proxy
// would otherwise still be found.
void TileProxies::PlaceCheckCollider(TilePosition cell, std::uint16_t tileId) {
	if (StopsBodies(cell, tileId))
		_checkColliders.Take(cell).proxy->Activate(cell, tileId);
	else
		_checkColliders.Hide(cell);
}

void TileProxies::PlaceCheckCollidersAlong(Vector2 from, Vector2 to, int checkSize) {
	Vector2Int cell = _world.GetWorldPositionIndexClamped(from);
	const Vector2Int last = _world.GetWorldPositionIndexClamped(to);
	const Vector2Int step{cell.x < last.x ? 1 : -1, cell.y < last.y ? 1 : -1};
	const Vector2 way = to - from;
	// The share of the way at which the line leaves a cell; cells reach half a unit to each side
	// of their index. From (0, 0) to (3, 1), x leaves at 0.5 / 3 = 0.17 and y at 0.5, so the walk
	// goes to (1, 0). There both shares are 0.5, and a tie goes to x; then y is first, which gives
	// (2, 0), (2, 1), (3, 1). Neither length is 0 here, as the walk compares shares only while
	// both indices differ from the last.
	const auto shareToEdge = [](int index, int direction, float start, float length) {
		return (static_cast<float>(index) + 0.5f * static_cast<float>(direction) - start) / length;
	};
	for (;;) {
		ForEachTileAround(
			cell, checkSize, [this](TilePosition near, std::uint16_t id) { PlaceCheckCollider(near, id); });
		if (cell == last)
			return;
		// Compares with `last` first, because rounding could lead the walk past its end.
		if (cell.x == last.x ||
			(cell.y != last.y &&
				shareToEdge(cell.y, step.y, from.y, way.y) < shareToEdge(cell.x, step.x, from.x, way.x)))
			cell.y += step.y;
		else
			cell.x += step.x;
	}
}

engine::BoxCollider *TileProxies::OverlapCircle(Vector2 position, int checkSize, float radius) {
	// Unlike in ForEachTileAround, the square lacks its rightmost column and its top row.
	const Vector2Int center = World::GetWorldPositionIndex(position), half{checkSize, checkSize};
	// With a check size of 0, no tiles are placed, and the query sees only check colliders left
	// from earlier in the step.
	if (checkSize > 0)
		ForEachTile(center - half, center + half - Vector2Int{1, 1},
			[this](TilePosition cell, std::uint16_t tileId) { PlaceCheckCollider(cell, tileId); });
	return engine::Physics::OverlapCircle(position, radius, Layer::tileCheckLayerMask);
}

engine::Hit TileProxies::LineCast(Vector2 from, Vector2 to, int checkSize) {
	PlaceCheckCollidersAlong(from, to, checkSize);
	return engine::Physics::LineCast(from, to, Layer::tileCheckLayerMask);
}

// The radius does not widen the strip of tiles placed along the way, so checkSize must be large
// enough to cover it.
engine::Hit TileProxies::CircleCast(Vector2 from, Vector2 to, int checkSize, float radius) {
	PlaceCheckCollidersAlong(from, to, checkSize);
	const Vector2 way = to - from;
	engine::Physics::CircleCast(from, radius, way.Normalized(), way.Length(), Layer::tileCheckLayerMask, _hits);
	return _hits.empty() ? engine::Hit{} : _hits.front();
}

} // namespace tolvaren
