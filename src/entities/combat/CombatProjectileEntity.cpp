/*
 * Spawns projectiles on the host, alone or in a ring, and resolves what their casts hit. OnCastHit
 * lets Spares filter each target, has Strike deal the damage and effects, and then spends the
 * pierce count. FixedUpdate ages the list of recent targets that Spares reads.
 */
#include "entities/combat/CombatProjectileEntity.h"

#include "entities/WorldEntity.h"
#include "entities/combat/EffectList.h"
#include "entities/combat/ICombat.h"
#include "model/actors/EntityContent.h"
#include "net/NetworkMode.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

CombatProjectileEntity::CombatProjectileEntity(const Values &values)
	: ProjectileEntity(values), attack(values.attack), pierce(values.pierce), _burst(values.burst) {}

void CombatProjectileEntity::OnLoadPhaseOne() {
	ProjectileEntity::OnLoadPhaseOne();
	EffectInflicts::CheckKeys(attack.inflicts);
	if (_burst)
		EntityContent::GetID(_burst->projectile);
}

CombatProjectileEntity &CombatProjectileEntity::Shoot(std::string_view projectile, Vector2 from, float rotation,
	float speed, const CallerWorld &owner, const Attack &attack) {
	auto *shot =
		World::MainEntity().ServerQueueSpawnEntity<CombatProjectileEntity>(EntityContent::GetID(projectile), from);
	if (!shot)
		throw Error("A guest cannot shoot " + std::string(projectile));
	shot->rotation = rotation;
	shot->speed = speed;
	shot->callerOwner = owner;
	// The caller's attack replaces the kind's own, while the exchange keeps the old effects so
	// that they can return if the caller brings none. The two lists are never merged.
	std::vector<EffectInflicts> ownEffects = std::exchange(shot->attack, attack).inflicts;
	if (attack.inflicts.empty())
		shot->attack.inflicts = std::move(ownEffects);
	return *shot;
}

void CombatProjectileEntity::Burst(
	const ProjectileBurst &burst, Vector2 from, const CallerWorld &owner, Attack attack) {
	if (IsGuest())
		return;
	// Only these four values are kept, so the shots get the effects of their own kind in Shoot.
	if (!burst.passesAll)
		attack = {attack.damage, attack.damageType, attack.criticalChance, attack.knockback};
	// With a count of 4 and a first angle of 30, the shots leave at 30, 120, 210 and 300 degrees.
	const float first = burst.count > 1 ? World::Main().Random().NextFloat(360) : 0;
	for (int i = 0; i < burst.count; i++)
		Shoot(burst.projectile, from, first + 360.f / burst.count * i, burst.speed, owner, attack);
}

void CombatProjectileEntity::OnKillCallback() {
	if (_burst)
		Burst(*_burst, position, callerOwner, attack);
}

void CombatProjectileEntity::FixedUpdate() {
	const float seconds = World::MainTime().fixedDeltaTime;
	// Expired entries go before the base step, so a hit during it can land on a target whose time
	// has just run out.
	for (Pierced &pierced : _pierced)
		pierced.timeLeft -= seconds;
	std::erase_if(_pierced, [](const Pierced &pierced) { return pierced.timeLeft <= 0; });

	ProjectileEntity::FixedUpdate();

	if (cast && (cast->time -= seconds) <= 0)
		isCastingActive = false;
}

void CombatProjectileEntity::OnCastHit(std::span<const engine::Hit> hits) {
	for (const engine::Hit &hit : hits) {
		Actor *actor = ActorPart::OwnerOf(*hit.collider);
		auto *target = dynamic_cast<ICombat *>(actor);
		// Strike comes last because it deals the hit. A target that is spared or refuses the hit
		// costs no pierce.
		if (!target || Spares(*actor, *target) || !Strike(*actor, *target, hit.point))
			continue;

		if (pierce.frameTime > 0)
			_pierced.push_back({actor->GetCallerType(), actor->GetCallerId(), pierce.frameTime});
		// The count is the number of further targets: with 2, the third hit ends the casting. A
		// negative count never runs out.
		if (pierce.count == 0) {
			isCastingActive = false;
			if (pierce.kills)
				Kill();
			return;
		}
		if (pierce.count > 0)
			pierce.count--;
	}
}

bool CombatProjectileEntity::Spares(const Actor &actor, const ICombat &target) const {
	if (&actor == _owner.get())
		return true;
	for (const Pierced &pierced : _pierced)
		if (pierced.type == actor.GetCallerType() && pierced.id == actor.GetCallerId())
			return true;
	// The line of sight runs from the owner, not from the projectile. Without an owner who is an
	// ICombat, nobody is spared for lack of sight.
	const auto *owner = cast->needsSight ? dynamic_cast<const ICombat *>(_owner.get()) : nullptr;
	return owner && World::MainEntity().DDATileColliderLinecast(owner->GetPosition(), target.GetPosition(), 2);
}

bool CombatProjectileEntity::Strike(Actor &actor, ICombat &target, Vector2 point) {
	DamageProperties damage = attack.Roll();
	const Vector2 away = originKnockbackPosition ? target.GetPosition() - *originKnockbackPosition : point - position;
	// A refusal by the hook or by the target ends the strike here, so an immune target gets no
	// effects either.
	if (!OnPreCombatHit(target, damage) ||
		!target.Damage(damage, position, away.Normalized() * attack.knockback, CallerWorld::Create(*this)))
		return false;
	if (auto *user = dynamic_cast<IEffectUser *>(&actor))
		user->Effects().Inflict(attack.inflicts, callerOwner);
	return true;
}

} // namespace tolvaren
