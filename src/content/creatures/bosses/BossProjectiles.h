#pragma once

#include "entities/combat/CombatProjectileEntity.h"
#include "foundation/Countdown.h"
#include "foundation/Reference.h"

namespace tolvaren {

// A beam across the whole screen that no wall stops. It opens when it comes and closes when it is killed, and in
// between it hangs on an anchor and is steered by whoever fired it.
class DezidovovLaserProjectileEntity : public CombatProjectileEntity {
public:
	using CombatProjectileEntity::CombatProjectileEntity;

	SharedReference<Vector2> followPosition; // may be none

	// Does nothing before it has spawned and when it is gone.
	void TurnTo(float degrees);
	// The ball of light in which a beam begins.
	static void DrawOrigin(SpriteBatch &batch, Vector2 at, Vector2 size);

	void FixedUpdate() override;
	void Draw(SpriteBatch &batch) override;
};

// A whirling sword. In its first half second it takes its place; then it either shoots off along its rotation or
// stays in the ring around its master.
class DidedodezSwordProjectileEntity : public CombatProjectileEntity {
public:
	// The rotation of each sword is its place in the ring.
	struct Ring {
		Vector2 center;
		bool circles = false;
	};

	using CombatProjectileEntity::CombatProjectileEntity;

	// On the host, before it spawns: one of the two.
	void Throw(float reach) { _reach = reach; }
	// It dies when its master lets go of the ring.
	void Join(const std::shared_ptr<const Ring> &ring) { _ring = ring; }

	void OnSpawn() override;
	void FixedUpdate() override;
	void Draw(SpriteBatch &batch) override;

private:
	void Approach(float reach, float share);
	void Fly(float seconds);
	void Guard(const Ring &ring, float seconds);

	float _reach = 0; // how far it floats out before it shoots off
	std::optional<std::weak_ptr<const Ring>> _ring;
	Countdown _takingPlace{0.5f};
	Vector2 _start;
	Vector2 _offset; // from the start, and later from the middle of the ring
};

} // namespace tolvaren
