#pragma once

namespace tolvaren {

// Tells a trap whether somebody stands on it. Creatures and players count, even those that hover.
class IGroundHumanoid {
public:
	virtual ~IGroundHumanoid() = default;

	virtual bool IsGroundHumanoid() const = 0;
	// The y of its feet.
	virtual float GetGroundVerticalPoint() const = 0;
};

} // namespace tolvaren
