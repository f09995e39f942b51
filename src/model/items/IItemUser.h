#pragma once

#include "foundation/Types.h"
#include "foundation/Vector2Int.h"

namespace tolvaren {

class IInventory;

// Whoever uses items: a player. Positions are in the world.
class IItemUser {
public:
	virtual ~IItemUser() = default;

	// On the host: marks this press as used, so that nothing else reacts to it.
	virtual void SetPointerBusy() = 0;
	virtual bool GetIsPointerTickDown() const = 0; // only in the step in which the press began
	virtual Vector2 GetPointerPosition() const = 0;
	virtual Vector2Int GetPointerPositionIndex() const = 0;  // the cell
	virtual Vector2 GetPointerPositionDirection() const = 0; // from the body, of length 1 or 0
	virtual float GetItemHoldDelta() const = 0;              // seconds that an item has been held in use

	virtual Vector2 GetPosition() const = 0;
	virtual Vector2Int GetPositionIndex() const = 0;
	virtual Vector2 GetInterpolatedPosition() const = 0; // where the user is drawn

	virtual IInventory &GetInventory() = 0;
};

} // namespace tolvaren
