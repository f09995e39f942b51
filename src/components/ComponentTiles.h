#pragma once

#include "foundation/Types.h"

#include <cstdint>

// How components call the tiles whose cells they store. A tile tells its component when it is placed and when it
// breaks, so on the host each stored cell holds a tile of the fitting kind.
namespace tolvaren {

// An object whose lid shows whether somebody looks into it.
class IChestObject {
public:
	// Called on each device that has the tile.
	virtual void OnOpenChestTile(int x, int y) const = 0;
	virtual void OnCloseChestTile(int x, int y) const = 0;

protected:
	~IChestObject() = default;
};

// Creatures open and close doors through this interface.
class IDoorTile {
public:
	// Call this and TryCloseDoor on the host. False when the door is open already.
	virtual bool TryOpenDoor(int x, int y) const = 0;
	// False when the door is closed already, or somebody stands in it.
	virtual bool TryCloseDoor(int x, int y) const = 0;

	// Called on each device that has the tile, when the door has opened or closed.
	virtual void OnDoorValueUpdate(int x, int y, std::uint8_t value) const = 0;

protected:
	~IDoorTile() = default;
};

// A tile whose look is chosen once and then kept, such as the way a chair faces.
class ITextureTypeBufferTile {
public:
	virtual ~ITextureTypeBufferTile() = default;
};

class IRespawnPointTile {
public:
	virtual Vector2 GetRespawnPointPosition(int x, int y) const = 0;

protected:
	~IRespawnPointTile() = default;
};

// Its functions are called on the host only.
class IGrowableTile {
public:
	// Called for plants picked at random: may start or postpone the timer.
	virtual void ServerRandomUpdate(int x, int y) const = 0;
	// These two are called in this order when it is time to grow, also in a place that does not suit the plant.
	// GetGrowthPoint gives the new points.
	virtual std::int32_t GetGrowthPoint(int x, int y) const = 0;
	virtual void OnGrow(int x, int y) const = 0;
	// Called for each plant of a loaded world.
	virtual void OnReadingPoint(int x, int y) const = 0;

protected:
	~IGrowableTile() = default;
};

// Its functions are called on the host only.
class ITrapTile {
public:
	// Whether something sets the trap off. Asked while the trap is ready and players are near.
	virtual bool ServerActivateTrap(int x, int y) const = 0;
	virtual void ServerOnTrapPostFiring(int x, int y) const = 0;

protected:
	~ITrapTile() = default;
};

} // namespace tolvaren
