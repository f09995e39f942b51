#pragma once

#include "foundation/Types.h"

namespace tolvaren {

// How an item looks and moves in the hand. Speeds are rates for EaseShare.
struct ItemAnimatorSettings {
	Vector2 drawSize{1, 1};
	Vector3 anchorDrawOffset{0.5f, 0, 0}; // from the hand; z is added to the depth
	float drawRotationOffset = 0;         // about the item's own centre
	float animationSpeed = 22.5f;

	float swingRotationDistance = 110; // between where the holder looks and where the resting item points
	float swingRotationExpandAdder = 30;
	float swingRotationExpandTime = 0.35f;
	float swingRotationExpandStopSpeedMultiplier = 1;

	float eatTime = 0.5f;
	float eatRotationDistance = 90;

	Vector2 firstSquishMultiplier{0.45f, 0.45f};
	float firstSquishRotationOffset = 0;
	Vector2 secondSquishMultiplier{1.15f, 1.15f};
	float secondSquishRotationOffset = 0;
	float secondSquishAnimationTime = 0.25f;
	float squishRotationOffsetSpeed = 15;

	float forwardDistance = 0.75f;
	float forwardAnimationTime = 0.25f;
};

} // namespace tolvaren
