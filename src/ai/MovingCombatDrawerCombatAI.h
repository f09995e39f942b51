#pragma once

#include "entities/combat/CombatControllerEntityAI.h"
#include "foundation/Types.h"

#include <optional>

namespace tolvaren {

class TargetedEmmisionSpawnerCombatControllerAI;

// Cells of a creature's picture that are shown round and round.
struct Frames {
	std::int32_t first = 0;
	std::int32_t last = first;
	float delay = 0.15f; // seconds for each
};

// How a creature is drawn.
struct Figure {
	// Degrees a second.
	struct Spin {
		float idle = 0;
		float moving = 0;
	};

	Frames idle = {};
	Frames moving = {};
	// In those phases of its attacker; without them it goes on standing or walking.
	std::optional<Frames> attacking = {};
	std::optional<Frames> stopping = {};
	Vector2 drawSize{1, 1};
	Vector2 drawOffset = {};
	float floatingHeight = 0; // it bobs up by so much
	std::optional<Spin> spin = {};
};

// Draws a creature and its shadow: standing, walking or attacking, facing its way, squashed by a hit.
class MovingCombatDrawerCombatAI : public CombatControllerEntityAI, public Figure {
public:
	explicit MovingCombatDrawerCombatAI(const Figure &figure = {}) : Figure(figure) {}

	// For other controllers.
	std::optional<std::int32_t> controllerDrawingIndex; // this cell, whatever it does
	std::int32_t drawingIndexOffset = 0;                // to another row of standing and walking frames
	float rotation = 0;                                 // degrees

	void OnSpawn() override;
	void Draw(SpriteBatch &batch) override;

private:
	// Where an animation has got to.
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
