/*
 * Defines a door that opens and closes on a tap and blocks the way only while closed. Its state is
 * a small value per cell in DoorWorldComponent, with one bit for open and one for the direction of
 * the wall. Placing the door picks the direction and stores the value, taps change only the open
 * bit, and collider, path and sound all follow from the value. Since the value can be missing, the
 * code treats it as optional throughout.
 */
#include "components/ComponentTiles.h"
#include "components/TileValueComponent.h"
#include "content/tiles/DefaultObject.h"
#include "engine/physics/Physics.h"
#include "foundation/Layer.h"
#include "model/Content.h"
#include "model/actors/CallerWorld.h"
#include "model/items/IItemUser.h"
#include "model/tiles/TileCollider.h"
#include "world/World.h"

#include <cmath>

namespace tolvaren {

namespace {

using Colors = ParticleColors;

// The only object that stops bodies. A guest may get the tile a moment before its value; without a value the door
// blocks nobody.
class WoodenDoorObject : public DefaultObject, public IDoorTile {
public:
	using DefaultObject::DefaultObject;

	void OnLoadPhaseOne() override {
		DefaultObject::OnLoadPhaseOne();
		isHasCollider = true;
		colliderSize = {0.2f, 1};
		onFloorYOffset = -0.5f;
	}

	bool OnPlaced(int x, int y, const CallerWorld &caller) const override {
		if (IsGuest())
			return true;
		// The open bit is not set here, so a new door starts closed.
		const std::uint8_t value = StandsAcross(x, y, FindUser(caller)) ? across : 0;
		Doors().CreateValue(CellAt(x, y), value);
		World::Main().ServerUpdateTile(x, y, layer, value);
		return true;
	}
	bool OnBreaking(int x, int y, const CallerWorld &) const override {
		if (!IsGuest())
			Doors().RemoveValue(CellAt(x, y));
		return true;
	}

	bool OnPointerHitboxDown(int x, int y, const CallerWorld &caller) const override {
		IItemUser *user = IsGuest() ? nullptr : FindUser(caller);
		// Opening is tried first and ends the test if it succeeds; otherwise the same tap would
		// close the door again. The pointer becomes busy only if the door really changed.
		if (user && Distance(user->GetPosition(), GetColliderPosition(x, y)) < 0.5f * ReachOf(*user) &&
			(TryOpenDoor(x, y) || TryCloseDoor(x, y)))
			user->SetPointerBusy();
		return true;
	}

	bool TryOpenDoor(int x, int y) const override {
		const std::optional<std::uint8_t> value = ValueAt(x, y);
		if (!IsClosed(value))
			return false;
		// Adds the open bit and keeps the direction: 0 becomes 1 and 2 becomes 3.
		Doors().UpdateValue(CellAt(x, y), *value | open);
		return true;
	}

	// Fails for a door without a value, one already closed, and one with a player or entity in the
	// space its wall would fill. That last test is skipped if the cell also holds a block.
	bool TryCloseDoor(int x, int y) const override {
		const std::optional<std::uint8_t> value = ValueAt(x, y);
		if (!value || IsClosed(value))
			return false;
		if (!HasBlock(x, y) &&
			engine::Physics::OverlapBox(
				GetColliderPosition(x, y), SizeOf(*value), 0, Layer::playerLayerMask | Layer::entityLayerMask))
			return false;
		// Keeps only the direction bit: 3 becomes 2 and 1 becomes 0.
		Doors().UpdateValue(CellAt(x, y), *value & across);
		return true;
	}

	void OnDoorValueUpdate(int x, int y, std::uint8_t value) const override {
		PlaySound(x, y, value & open ? "door_open" : "door_close");
	}

	bool ModifyCollider(int x, int y, TileCollider &collider) const override { return Shape(x, y, collider); }
	bool ModifyCheckCollider(int x, int y, TileCheckCollider &collider) const override { return Shape(x, y, collider); }

	// Only the target cell matters. A closed door stops a walker unless its tags hold
	// "can_open_door", and no door adds a penalty.
	bool IsWalkableFrom(const TagCompound *walker, int, int, int toX, int toY, std::int32_t &penalty) const override {
		penalty = 0;
		return HasFlag(walker, "can_open_door") || !IsClosed(ValueAt(toX, toY));
	}
	bool IsSolidTile(int, int) const override { return false; }

private:
	// The bits of a door's value, which is also its texture id.
	static constexpr std::uint8_t open = 1;
	static constexpr std::uint8_t across = 2; // its wall runs from left to right

	static DoorWorldComponent &Doors() { return World::Main().GetComponent<DoorWorldComponent>(); }
	static std::optional<std::uint8_t> ValueAt(int x, int y) { return Doors().TryGetValue(CellAt(x, y)); }
	static bool IsClosed(std::optional<std::uint8_t> value) { return value && !(*value & open); }
	static bool HasBlock(int x, int y) { return World::Main().GetTileID(x, y, WorldTilemap::BLOCK_INDEX) != 0; }

	// Whether the door's wall runs from left to right. If the blocks around the door do not tell, the answer is whether
	// the placer stands well above or below it.
	bool StandsAcross(int x, int y, const IItemUser *placer) const {
		const bool wallAcross = HasBlock(x - 1, y) && HasBlock(x + 1, y);
		const bool wallUpright = HasBlock(x, y - 1) && HasBlock(x, y + 1);
		// If just one pair of opposite neighbours is filled, it decides. With both or neither, a
		// placer 2 units above or below gives a wall from left to right, while one only 1 unit
		// away, or no placer, gives an upright wall.
		if (wallAcross != wallUpright)
			return wallAcross;
		return placer && std::abs(placer->GetPosition().y - GetColliderPosition(x, y).y) > 1.5f;
	}

	// The collider is 0.2 wide and 1 high for an upright wall, and swapped to 1 by 0.2 for one
	// from left to right.
	Vector2 SizeOf(std::uint8_t value) const {
		return value & across ? Vector2{colliderSize.y, colliderSize.x} : colliderSize;
	}

	// Serves both kinds of collider, so they cannot disagree about whether the door blocks.
	bool Shape(int x, int y, TileProxy &proxy) const {
		if (const std::optional<std::uint8_t> value = ValueAt(x, y); IsClosed(value))
			proxy.Place(GetColliderPosition(x, y), SizeOf(*value));
		else
			proxy.Deactivate();
		return false;
	}
};
const Content<WoodenDoorObject> woodenDoor{"WoodenDoorObject", 23, "wooden_door",
	{{.health = 50, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"wooden_door"}}},
		{.isCentered = true}}};

} // namespace

} // namespace tolvaren
