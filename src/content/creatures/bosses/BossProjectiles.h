#pragma once

#include "entities/combat/CombatProjectileEntity.h"
#include "foundation/Countdown.h"
#include "foundation/Reference.h"

namespace tolvaren {

// A beam across the whole screen, through all walls. It starts at followPosition.
class DezidovovLaserProjectileEntity : public CombatProjectileEntity {
public:
	using CombatProjectileEntity::CombatProjectileEntity;

	SharedReference<Vector2> followPosition; // none on a guest

	// Ignored before the beam has spawned, and once it is gone.
	void TurnTo(float degrees);
	// Draws the ball of light in which a beam begins.
	static void DrawOrigin(SpriteBatch &batch, Vector2 at, Vector2 size);

	void FixedUpdate() override;
	void Draw(SpriteBatch &batch) override;
};

// A spinning sword that stays in a ring around the boss, or shoots off in the direction `rotation` after half a second.
class DidedodezSwordProjectileEntity : public CombatProjectileEntity {
public:
	// Shared by the swords of a ring. A sword's rotation is its angle in the ring.
	struct Ring {
		Vector2 center;
		bool circles = false;
	};

	using CombatProjectileEntity::CombatProjectileEntity;

	// On the host, call either Throw or Join before the sword spawns.
	void Throw(float reach) { _reach = reach; }
	// The sword dies with the ring, which it does not own.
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
	Vector2 _offset; // from _start while it floats to its place; otherwise from the ring's centre
};

} // namespace tolvaren
