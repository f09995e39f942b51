#pragma once

#include "foundation/Types.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/DamageProperties.h"
#include "model/actors/HealProperties.h"

namespace tolvaren {

class CoreStats;

// Whoever can be hurt: creatures and players. The host decides; on a guest the same calls only show what the host has
// told.
class ICombat {
public:
	virtual ~ICombat() = default;

	// The fighter for whom the caller acts, or none.
	static ICombat *TryFrom(const CallerWorld &caller);

	// False when the target is dead or immune.
	virtual bool Damage(DamageProperties hit, Vector2 hitPosition, Vector2 impulse, const CallerWorld &caller) = 0;
	virtual void Heal(HealProperties amount, Vector2 healPosition, const CallerWorld &caller) = 0;
	virtual void Knock(Vector2 impulse, const CallerWorld &caller) = 0;
	virtual void Kill(const CallerWorld &caller) = 0;

	virtual bool IsDead() const = 0;
	virtual std::int32_t GetHealth() const = 0;
	virtual void SetHealth(std::int32_t amount) = 0;
	// With all effects and gear.
	virtual const CoreStats &GetStats() const = 0;

	// Once the fighter has left the world, this stays its last position.
	virtual Vector2 GetPosition() const = 0;
	virtual Vector2 GetInterpolatedPosition() const = 0;
};

} // namespace tolvaren
