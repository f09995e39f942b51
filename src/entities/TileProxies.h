#pragma once

#include "engine/physics/Physics.h"
#include "foundation/Vector2Int.h"
#include "foundation/containers/Pool.h"
#include "foundation/containers/UnsafeDictionary.h"
#include "model/tiles/TileCollider.h"

namespace tolvaren {

class World;

// Gives tiles a shape in physics, only where one is asked for. Colliders stay while bodies go on asking; hitboxes and
// check colliders last for one step at most.
class TileProxies {
public:
	explicit TileProxies(World &world) : _world(world) {}

	void FillPools();
	// ClearGarbage runs at the start of a step, ServeRequests at its end.
	void ClearGarbage();
	void ServeRequests();

	void RequestColliders(Vector2Int center, int checkSize) { _requests.push_back({center, checkSize}); }
	void PlaceHitboxes(Vector2Int center, int layerBits, int checkSize);

	engine::BoxCollider *OverlapCircle(Vector2 position, int checkSize, float radius);
	engine::Hit LineCast(Vector2 from, Vector2 to, int checkSize);
	engine::Hit CircleCast(Vector2 from, Vector2 to, int checkSize, float radius);

private:
	// The proxies of one kind.
	struct Proxies {
		struct Placed {
			engine::Handle<TileProxy> proxy;
			bool isAskedFor = false;
		};

		Pool<TileProxy> pool;
		UnsafeDictionary<TilePosition, Placed> placed = UnsafeDictionary<TilePosition, Placed>();

		Placed &Take(TilePosition cell);
		void Hide(TilePosition cell);
		// Returns to the pool the proxies that nobody asked for, and resets isAskedFor.
		void Sweep();
	};

	struct Request {
		Vector2Int center;
		int checkSize;
	};

	template<class Visit> void ForEachTile(Vector2Int first, Vector2Int last, Visit visit) const;
	template<class Visit> void ForEachTileAround(Vector2Int center, int checkSize, Visit visit) const;
	void PlaceCheckCollider(TilePosition cell, std::uint16_t tileId);
	void PlaceCheckCollidersAlong(Vector2 from, Vector2 to, int checkSize);

	World &_world;
	Proxies _colliders{Pool<TileProxy>(TileCollider::Spawn)};
	Proxies _hitboxes{Pool<TileProxy>(TileHitbox::Spawn)};
	Proxies _checkColliders{Pool<TileProxy>(TileCheckCollider::Spawn)};
	std::vector<Request> _requests;
	std::vector<engine::Hit> _hits; // reused, to save allocations
};

} // namespace tolvaren
