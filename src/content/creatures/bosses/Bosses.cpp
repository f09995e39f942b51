/*
 * Defines three bosses and a summoned eye as content entries, each pairing figures such as health
 * and hitbox with a function that builds the creature's AI from components. The functions draw on
 * two helpers, one for targeting players and one for damage by touch, and add the rest themselves.
 * The parts depend on each other: the Desert Rogue's and Dezidovov's controllers steer the
 * movement and drawing components of the same entity. One boss also has a death callback, which
 * reads his controller's state to decide on an extra drop.
 */
#include "ai/ItemDrawerControllerEntityAI.h"
#include "ai/MovingCombatDrawerCombatAI.h"
#include "ai/TargetedMeleeDamageCombatControllerEntityAI.h"
#include "ai/TargetedMovingCombatControllerEntityAI.h"
#include "content/creatures/bosses/DesertRogueControllerEntityAI.h"
#include "content/creatures/bosses/DezidovovControllerEntityAI.h"
#include "content/creatures/bosses/DezidovovJudgementEyeControllerEntityAI.h"
#include "content/creatures/bosses/DidedodezControllerEntityAI.h"
#include "entities/WorldEntity.h"
#include "entities/combat/BossCombatEntity.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/items/ItemContent.h"
#include "world/World.h"

// Messages name a creature's controller by its index, so adding the controllers in another order needs a new network
// version.
namespace tolvaren {

namespace {

const ContentId<ItemContent> roguesStone{"desert_stone"};

// The radius matters for more than aiming: the Desert Rogue and Dezidovov destroy themselves in a
// step without a target. The rogue does so for a target that is no player, too, hence
// onlyTargetPlayer.
void AddPlayerTargeter(CombatEntity &creature, float radius) {
	creature.AddAI<HostileTargeterCombatControllerEntityAI>(HostileTargeterCombatControllerEntityAI::Values{
		.onlyTargetPlayer = true, .searchTargetRadius = radius, .enableWandering = false});
}

void AddBossTouch(CombatEntity &boss, const Attack &touch) {
	boss.AddAI<TargetedMeleeDamageCombatControllerEntityAI>(touch, 0.2f);
}

void AssembleDesertRogue(CombatEntity &boss) {
	AddPlayerTargeter(boss, 40);
	AddBossTouch(boss, {20});
	boss.AddAI<TargetedMovingCombatControllerEntityAI>();
	boss.AddAI<ItemDrawerControllerEntityAI>(HeldWeapon{});
	// The controller builds on this layout: it sets frames 5 and 6 for the sword, and shifts
	// everything by 7 once he is enraged.
	boss.AddAI<MovingCombatDrawerCombatAI>(Figure{.moving = {1, 4}});
	boss.AddAI<DesertRogueControllerEntityAI>();
}

void AssembleDidedodez(CombatEntity &boss) {
	boss.AddAI<DidedodezControllerEntityAI>();
	AddBossTouch(boss, {.damage = 40, .armorPenetration = 10});
	boss.AddAI<MovingCombatDrawerCombatAI>();
}

void AssembleDezidovov(CombatEntity &boss) {
	AddPlayerTargeter(boss, 25);
	AddBossTouch(boss, {50});
	boss.AddAI<TargetedMovingCombatControllerEntityAI>(Gait{.ignoreTile = true, .isInstantVelocity = false});
	boss.AddAI<DezidovovControllerEntityAI>();
	// This offset is only a start value, because the controller writes its hover height into
	// drawOffset in each FixedUpdate.
	boss.AddAI<MovingCombatDrawerCombatAI>(Figure{.drawSize = {2, 2}, .drawOffset = {0, 0.5f}});
}

void AssembleJudgementEye(CombatEntity &eye) {
	AddPlayerTargeter(eye, 15);
	eye.AddAI<DezidovovJudgementEyeControllerEntityAI>();
	eye.AddAI<MovingCombatDrawerCombatAI>();
}

// Rewards the harder fight: outside of the desert, the rogue attacks much faster.
void MayDropDesertStone(CombatEntity &rogue) {
	// The flag stays false through the first 5 seconds of the fight, so a rogue killed that
	// quickly drops the stone even in the desert.
	if (rogue.GetAI<DesertRogueControllerEntityAI>().touchedDesert)
		return;
	World &world = World::Main();
	world.Entities().ServerSpawnItemEntity(
		ItemData(roguesStone), 1, rogue.position, WorldEntity::defaultItemPickupDelay, world.Random().NextNormVec2());
}

// clang-format off
const Content<BossCombatEntity> bosses[] = {
	{"DesertRogueEntity", 19, "desert_rogue", {
		.health = 1250, .defense = 2, .knockDropoff = 0.15f, .speed = 2, .killSound = "big_kill",
		.loot = {{"excalibur", 1, 1, 1, 3}, {"treasure_bow", 1, 1, 1, 3}, {"steel_dust", 5, 9},
			{"soul_flower_seed", 1, 3}},
		.experience = LootTable::LootExperience{120, 160, 25, 30},
		.ai = AssembleDesertRogue, .onDeath = MayDropDesertStone}},
	{"DidedodezEntity", 35, "didedodez", {
		.health = 2350, .defense = 7, .knockback = 0, .knockDropoff = 0.1f, .speed = 2, .passesTiles = true,
		.killSound = "big_kill",
		.loot = {{"king_s_crown", 1, 1, 1, 3}, {"king_s_chestplate", 1, 1, 1, 3}, {"double_blessing_sword", 1, 1, 1, 3}},
		.experience = LootTable::LootExperience{250, 300, 50, 80},
		.ai = AssembleDidedodez}},
	{"DezidovovEntity", 67, "dezidovov", {
		.health = 4850, .defense = 17, .knockback = 0, .knockDropoff = 0.15f, .speed = 2,
		.hitboxOffset = {0, 0.75f}, .passesTiles = true, .cellSize = 32, .killSound = "big_kill",
		.loot = {{"atmosphere_shaterer", 1, 1, 1, 2}, {"atmospheric_talisman"}},
		.experience = LootTable::LootExperience{400, 500, 25, 30},
		.ai = AssembleDezidovov}},
};

// Dezidovov's controller spawns two of these by their id and keeps his shield up until both are
// being destroyed.
const Content<CombatEntity> judgementEye{"DezidovovJudgementEyeEntity", 68, "dezidovov_judgement_eye", {
	.health = 750, .knockDropoff = 0, .hitboxOffset = {0, 1.5f}, .passesTiles = true, .ai = AssembleJudgementEye}};
// clang-format on

} // namespace

} // namespace tolvaren
