#pragma once

namespace tolvaren {

class Actor;
class ProjectileEntity;

// What a projectile asks of whoever shot it.
class IProjectileOwnerExtra {
public:
	virtual ~IProjectileOwnerExtra() = default;

	virtual void OnProjectileSpawn(ProjectileEntity &) {}
	// True lets the projectile pass through the target. An ItemCombatProjectileEntity does not ask.
	virtual bool OnProjectileSkipCasting(const Actor & /*target*/) const { return false; }
};

} // namespace tolvaren
