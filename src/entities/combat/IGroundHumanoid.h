#pragma once

namespace tolvaren {

// Whoever may stand on the ground, and so steps on traps: creatures and players.
class IGroundHumanoid {
public:
	virtual ~IGroundHumanoid() = default;

	virtual bool IsGroundHumanoid() const = 0;
	// The y of its feet.
	virtual float GetGroundVerticalPoint() const = 0;
};

} // namespace tolvaren
