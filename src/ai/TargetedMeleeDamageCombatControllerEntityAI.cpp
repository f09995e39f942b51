/*
 * Deals touch damage on the host in each fixed step. FixedUpdate first ages the list of hitboxes
 * that were hurt lately, then looks for hitboxes of the targeter's families around the creature
 * and passes those not on the list to Hurt. Hurt adds a hitbox to the list only when its damage
 * was accepted.
 */
#include "ai/TargetedMeleeDamageCombatControllerEntityAI.h"

#include "ai/TargeterCombatControllerEntityAI.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "net/NetworkMode.h"
#include "physics/ActorPart.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

constexpr float touchCooldown = 0.5f;
constexpr float touchKnockback = 15;

} // namespace

TargetedMeleeDamageCombatControllerEntityAI::TargetedMeleeDamageCombatControllerEntityAI(
	const Attack &attack, float attackRadius)
	: _attack(attack), _attackRadius(attackRadius) {
	EffectInflicts::CheckKeys(attack.inflicts);
}

void TargetedMeleeDamageCombatControllerEntityAI::OnSpawn() {
	_targeter = &entity->GetAI<TargeterCombatControllerEntityAI>();
}

void TargetedMeleeDamageCombatControllerEntityAI::FixedUpdate() {
	if (IsGuest())
		return;
	World &world = World::Main();
	for (Spared &spared : _spared)
		spared.timeLeft -= world.Time().fixedDeltaTime;
	// Done before the search, so a hitbox whose time runs out can be hurt again in this same step.
	std::erase_if(_spared, [](const Spared &spared) { return spared.timeLeft <= 0; });

	world.Entities().CircleCastFamilyHitboxAll(
		_touches, entity->position, _attackRadius, {}, 0, _targeter->targetFamily);
	for (const engine::Hit &touch : _touches)
		if (std::ranges::none_of(_spared, [&](const Spared &spared) { return spared.hitbox == touch.collider; }))
			Hurt(touch);
}

void TargetedMeleeDamageCombatControllerEntityAI::Hurt(const engine::Hit &touch) {
	ICombat *victim = ActorPart::OwnerOf<ICombat>(*touch.collider);
	if (!victim)
		return;
	const CallerWorld caller = CallerWorld::Create(*entity);
	const Vector2 impulse = (victim->GetPosition() - entity->position).Normalized() * touchKnockback;
	// A victim who is immune for now is tried again in the next step.
	if (!victim->Damage(_attack.Roll(), touch.point, impulse, caller))
		return;
	_spared.push_back({touch.collider, touchCooldown});
	// Effects follow only accepted damage, and only for victims that can carry them.
	if (auto *user = dynamic_cast<IEffectUser *>(victim))
		user->Effects().Inflict(_attack.inflicts, caller);
}

} // namespace tolvaren
