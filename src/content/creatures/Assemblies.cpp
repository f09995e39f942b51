/*
 * Builds the recipes that equip creatures with controllers. Each function returns a closure, which
 * adds its controllers when it is later run on a creature. The closures capture their parts by
 * value, because they outlive the call that made them. All begin with AddHunter and then add
 * drawing and attacks, and the order of these calls fixes each controller's place.
 */
#include "content/creatures/Assemblies.h"

#include "ai/MageCombatControllerAI.h"
#include "ai/TargetedMeleeDamageCombatControllerEntityAI.h"
#include "ai/TargeterCombatControllerEntityAI.h"
#include "entities/combat/CombatEntity.h"

namespace tolvaren::assembly {

namespace {

using Hunt = HostileTargeterCombatControllerEntityAI::Values;

// Without a touch attack nothing takes its place in the list, so whatever is added next moves up
// by one.
void AddHunter(CombatEntity &creature, const Gait &gait, const std::optional<Attack> &touch, const Hunt &hunt = {}) {
	creature.AddAI<HostileTargeterCombatControllerEntityAI>(hunt);
	creature.AddAI<TargetedMovingCombatControllerEntityAI>(gait);
	if (touch)
		creature.AddAI<TargetedMeleeDamageCombatControllerEntityAI>(*touch);
}

} // namespace

Assembly Walker(WalkerParts parts) {
	return [parts](CombatEntity &creature) {
		AddHunter(creature, parts.gait, parts.touch);
		creature.AddAI<MovingCombatDrawerCombatAI>(parts.figure);
	};
}

Assembly Roller(RollerParts parts) {
	return [parts](CombatEntity &creature) {
		AddHunter(creature, {}, parts.touch);
		creature.AddAI<MovingCombatDrawerCombatAI>(biped);
		creature.AddAI<RockGolemCombatControllerAI>(parts.roll);
	};
}

Assembly Ghost(GhostParts parts) {
	return [parts](CombatEntity &creature) {
		// The shared drifting gait is constant, so a copy gets the flag for passing through tiles.
		Gait gait = drifting;
		gait.ignoreTile = true;
		AddHunter(creature, gait, parts.touch, {.onlyTargetPlayer = true, .searchTargetRadius = parts.sight});
		creature.AddAI<MovingCombatDrawerCombatAI>(Figure{.idle = {0, 3}, .moving = {0, 3}, .floatingHeight = 0.25f});
	};
}

Assembly Blaster(BlasterParts parts) {
	return [parts](CombatEntity &creature) {
		AddHunter(creature, parts.gait, parts.touch);
		creature.AddAI<TargetedEmmisionSpawnerCombatControllerAI>(parts.cycle);
		creature.AddAI<MovingCombatDrawerCombatAI>(
			Figure{.moving = {1, 4}, .attacking = Frames{5, 6, 0.375f}, .stopping = Frames{7}});
	};
}

// Uses the same two controllers as Blaster after the hunter, but adds the drawer first. Making the
// two alike would change places in the list.
Assembly Sprouter(SprouterParts parts) {
	return [parts](CombatEntity &creature) {
		AddHunter(creature, {}, parts.touch);
		creature.AddAI<MovingCombatDrawerCombatAI>(Figure{.moving = {1, 2}, .attacking = Frames{3}});
		creature.AddAI<TargetedEmmisionSpawnerCombatControllerAI>(parts.cycle);
	};
}

Assembly Ranger(RangerParts parts) {
	return [parts](CombatEntity &creature) {
		AddHunter(creature, parts.gait, parts.touch);
		// One controller of the two is added, never both; the leaping one also gets the shooting
		// values. An optional weapon comes before the figure, so it shifts the drawer's place.
		if (parts.leap)
			creature.AddAI<LevitatingAttackingCombatControllerAI>(parts.cycle, parts.shooting, *parts.leap);
		else
			creature.AddAI<TargetedRangerCombatControllerAI>(parts.cycle, parts.shooting);
		if (parts.weapon)
			creature.AddAI<ItemDrawerControllerEntityAI>(*parts.weapon);
		creature.AddAI<MovingCombatDrawerCombatAI>(parts.figure);
	};
}

// The ball's name is a string_view, so copying the parts doesn't copy the text. The text must live
// as long as the Assembly, as a literal does.
Assembly Mage(MageParts parts) {
	return [parts](CombatEntity &creature) {
		// The first braces mean the default gait, the second an empty optional: a mage does no
		// harm by touch.
		AddHunter(creature, {}, {});
		creature.AddAI<MovingCombatDrawerCombatAI>(parts.figure);
		if (parts.onSummon)
			creature.AddAI<IceMageCombatControllerAI>(parts.cycle, parts.ball, parts.onSummon);
		else
			creature.AddAI<TrollCultistCombatControllerAI>(parts.cycle, parts.ball);
		creature.AddAI<ItemDrawerControllerEntityAI>(HeldWeapon{parts.staffFrame});
	};
}

} // namespace tolvaren::assembly
