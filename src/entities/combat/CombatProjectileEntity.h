#pragma once

#include "entities/combat/ProjectileEntity.h"

namespace tolvaren {

class ICombat;

// A projectile that hurts the creatures and players it meets, except for its owner and those whom the owner spares.
// Most kinds have no class of their own, only their Values.
class CombatProjectileEntity : public ProjectileEntity {
public:
	explicit CombatProjectileEntity(const Values &values);

	Attack attack;
	ProjectilePierce pierce;
	// Targets are knocked away from here instead of from the projectile.
	std::optional<Vector2> originKnockbackPosition;

	// Queues the projectile; throws on a guest. The projectile has the effects of its kind, unless the attack has some.
	static CombatProjectileEntity &Shoot(std::string_view projectile, Vector2 from, float rotation, float speed,
		const CallerWorld &owner, const Attack &attack);
	// Does nothing on a guest. A single projectile flies to the right.
	static void Burst(const ProjectileBurst &burst, Vector2 from, const CallerWorld &owner, Attack attack);

	void OnLoadPhaseOne() override;
	void FixedUpdate() override;

protected:
	// Called before each hit, even on an immune target, and may change the hit; false spares the target.
	virtual bool OnPreCombatHit(ICombat &, DamageProperties &) { return true; }

	void OnKillCallback() override;
	void OnCastHit(std::span<const engine::Hit> hits) override;

private:
	// A target that was hit, and is spared for a while.
	struct Pierced {
		CallerWorldType type;
		std::int32_t id;
		float timeLeft;
	};

	bool Spares(const Actor &actor, const ICombat &target) const;
	bool Strike(Actor &actor, ICombat &target, Vector2 point);

	const std::optional<ProjectileBurst> _burst;
	std::vector<Pierced> _pierced;
};

} // namespace tolvaren
