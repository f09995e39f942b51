#pragma once

namespace tolvaren {

// What a trap asks of whoever is over it: a creature or player, even one that hovers.
class IGroundHumanoid {
public:
	virtual ~IGroundHumanoid() = default;

	virtual bool IsGroundHumanoid() const = 0;
	// The y of its feet.
	virtual float GetGroundVerticalPoint() const = 0;
};

} // namespace tolvaren
