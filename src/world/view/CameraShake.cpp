/*
 * Keeps shakers by key and turns them into one offset per frame. While there is a shaker and a
 * local player, a countdown sets off new random targets, scaled by StrengthAt, and the offset
 * eases towards them. Otherwise the target is zero, so the picture glides back instead of jumping.
 */
#include "world/view/CameraShake.h"

#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/WorldTime.h"

#include <algorithm>

namespace tolvaren {

void CameraShake::ShakeCamera(const std::string &key, Vector2 position, float magnitude, float dropoffSpeed) {
	ShakeCamera(key, std::make_shared<Reference<Vector2>>(position), magnitude, dropoffSpeed);
}

void CameraShake::ShakeCamera(
	const std::string &key, SharedReference<Vector2> position, float magnitude, float dropoffSpeed) {
	_shakers.Add(key, {std::move(position), magnitude, dropoffSpeed});
}

void CameraShake::UpdateCameraShake() {
	const float seconds = _world.Time().effectDeltaTime;
	const PlayerCharacter *player = _world.Players().GetLocalPlayer();
	if (!player || _shakers.IsEmpty()) {
		_target = {};
	} else if (_nextTarget.Elapse(seconds)) {
		_nextTarget.Restart();
		_target = _world.UnsyncedRandom().NextNormVec2() * StrengthAt(player->GetInterpolatedPosition());
	}
	// Covers 30% of the way in a frame of 0.02 seconds. The clamp keeps frames longer than 1/15
	// second from overshooting the target.
	_offset = Lerp(_offset, _target, std::clamp(seconds * 15, 0.f, 1.f));

	for (auto &[key, shaker] : _shakers) {
		// A magnitude of 2 with a dropoffSpeed of 4 lasts half a second.
		shaker.magnitude -= seconds * shaker.dropoffSpeed;
		if (shaker.magnitude <= 0)
			_shakers.Remove(key);
	}
}

// A shake has its full magnitude up to a distance of 2, then weakens: magnitude 3 at distance 6
// gives 3 / 3 = 1.
float CameraShake::StrengthAt(Vector2 position) const {
	float strength = 0;
	for (const auto &[key, shaker] : _shakers)
		strength = std::max(strength, shaker.magnitude / std::max(Distance(position, shaker.position->value) / 2, 1.f));
	return strength;
}

} // namespace tolvaren
