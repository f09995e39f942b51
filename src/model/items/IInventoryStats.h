#pragma once

namespace tolvaren {

// What changes how well a player uses items.
class IInventoryStats {
public:
	virtual ~IInventoryStats() = default;

	float itemCooldownMultiplier = 1;
};

} // namespace tolvaren
