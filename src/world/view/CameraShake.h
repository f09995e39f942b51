#pragma once

#include "foundation/Countdown.h"
#include "foundation/Reference.h"
#include "foundation/Types.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <string>

namespace tolvaren {

class World;

// Shakes the picture, harder if the source is near the local player. Shakes do not add up: the strongest one counts.
class CameraShake {
public:
	explicit CameraShake(World &world) : _world(world) {}

	// The magnitude shrinks by dropoffSpeed per second. Replaces the shake under the same key.
	void ShakeCamera(const std::string &key, Vector2 position, float magnitude, float dropoffSpeed);
	// For a source that moves.
	void ShakeCamera(const std::string &key, SharedReference<Vector2> position, float magnitude, float dropoffSpeed);

	Vector2 Offset() const { return _offset; }

	// Called at the end of every frame.
	void UpdateCameraShake();

private:
	struct CameraShaker {
		SharedReference<Vector2> position;
		float magnitude = 0;
		float dropoffSpeed = 0;
	};

	float StrengthAt(Vector2 position) const;

	World &_world;
	UnsafeDictionary<std::string, CameraShaker> _shakers;
	Vector2 _target; // to which the offset eases
	Vector2 _offset;
	Countdown _nextTarget{0.05f};
};

} // namespace tolvaren
