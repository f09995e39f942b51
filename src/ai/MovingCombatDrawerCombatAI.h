#pragma once

#include "entities/combat/CombatControllerEntityAI.h"
#include "foundation/Types.h"

#include <optional>

namespace tolvaren {

class TargetedEmmisionSpawnerCombatControllerAI;

// Cells of a texture that are shown in a loop.
struct Frames {
	std::int32_t first = 0;
	std::int32_t last = first;
	float delay = 0.15f; // for each cell
};

struct Figure {
	// Degrees per second.
	struct Spin {
		float idle = 0;
		float moving = 0;
	};

	Frames idle = {};
	Frames moving = {};
	// Without these, the idle or moving frames go on during an attack.
	std::optional<Frames> attacking = {};
	std::optional<Frames> stopping = {};
	Vector2 drawSize{1, 1};
	Vector2 drawOffset = {};
	float floatingHeight = 0; // bobs up and down by this much
	std::optional<Spin> spin = {};
};

// Draws a creature and its shadow.
class MovingCombatDrawerCombatAI : public CombatControllerEntityAI, public Figure {
public:
	explicit MovingCombatDrawerCombatAI(const Figure &figure = {}) : Figure(figure) {}

	// Set from outside. With a `spin`, this class changes `rotation`, too.
	std::optional<std::int32_t> controllerDrawingIndex; // the cell to show in place of the idle and moving frames
	std::int32_t drawingIndexOffset = 0;                // added to the idle and moving frames
	float rotation = 0;

	void OnSpawn() override;
	void Draw(SpriteBatch &batch) override;

private:
	struct Reel {
		std::int32_t frame = -1;
		float timeLeft = 0;

		std::int32_t Turn(const Frames &frames, float seconds);
	};

	std::int32_t NextFrame(float seconds);
	void Turn(float seconds);

	const TargetedEmmisionSpawnerCombatControllerAI *_attacker = nullptr;
	Reel _gait;
	Reel _attack;
	float _spinSpeed = 0;
};

} // namespace tolvaren
