/*
 * Defines the ordinary hostile creatures as tables of constants: every entry pairs an entity
 * class, a number and a key with stats, a loot list, experience and a behaviour built by a helper
 * such as Walker, Ranger or Roller. Most of what a creature does is decided by those helpers and
 * their settings, not by code here. The few functions above the tables are callbacks that the
 * entries hand over, for a spawn chance, a death, a touched tile or a summoning. Several callbacks
 * refer to other creatures by key, so entries depend on each other through strings. The ice mage's
 * helper alone has a class of its own, as it must carry a flag from the host to the clients before
 * it spawns.
 */
#include "content/creatures/Assemblies.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "io/IDataContainer.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/actors/EntityContent.h"
#include "model/tiles/ParticleColors.h"
#include "model/world/WorldEventContent.h"
#include "world/World.h"
#include "world/WorldEventManager.h"
#include "world/view/WorldParticle.h"

// All hostile creatures but the bosses and Dezidovov's eyes. Loot is {item, minimum, maximum, chance, out of};
// experience is {minimum, maximum (exclusive), smallest orb, largest orb}; the last orb gets the rest.
namespace tolvaren {

namespace {

using namespace assembly;
using enum SpawnTime;
using Experience = LootTable::LootExperience;
using Style = Item::ItemAnimationStyle;

// Has to equal the key of SpiderEntity in the wildlife table. The deaths of both the mother spider
// and the cryoed spider bring out this creature, so a change to its stats changes those fights
// too.
const ContentId<EntityContent> youngSpider{"spider"};
// The same key as IceMageEntity below. A mage freed by a snowman is therefore the ordinary ice
// mage, with the same health, loot and helper.
const ContentId<EntityContent> snowmansMage{"ice_mage"};
// Looked up again each time ChanceInRain runs, so the merfolk depend on a world event being
// registered under exactly this key.
const ContentId<WorldEventContent> merfolkWeather{"rain"};
// Shown at the place where a summoned piece of ice appears, on each machine whose copy has the
// flag set.
const ParticleId summoningGust{"circle_smash_wind_emmision"};

// Given as both collider and hitbox to the three spiders, so what blocks them and what can be hit
// stay the same size. A change here reaches all three.
constexpr Vector2 spiderSize{0.2f, 0.3f};
// Used by the two elf zombies only. The skeletons and the mummy leave the gait out and so keep the
// default one.
constexpr Gait zombieGait{.isFasterAtNight = true};
// For creatures that always spin.
constexpr Gait shardGait{.isInstantVelocity = false, .enableFlipping = false, .playStepSound = false};
// Goes together with shardGait: the moving ice and the solar elemental use both. Idle and moving
// have separate pairs of frames, so a sprite sheet for this figure needs frames 0 to 3.
constexpr Figure shardFigure{.idle = {0, 1}, .moving = {2, 3}, .floatingHeight = 0.25f, .spin = Figure::Spin{25, 50}};
// Shared by the merfolk and the venus spitter. It names no attacking frames; both creatures set
// .squishOnAttack in their cycle, which marks the attack instead.
constexpr Figure spitterFigure{.moving = {1, 2}, .stopping = Frames{3}};
// Shared by the mother spider and the cryoed spider. Frame 3 serves for attacking and for
// stopping, so the pose does not change between the leap and the pause after it.
constexpr Figure leapingSpiderFigure{.moving = {1, 2}, .attacking = Frames{3}, .stopping = Frames{3}};

// The ice mage's helper.
class MovingIceEntity : public CombatEntity {
public:
	using CombatEntity::CombatEntity;

	// Handed to the ice mage as .onSummon, which is why it takes a plain Entity. The cast to a
	// reference throws std::bad_cast for any other class, so whatever the mage names in .spawns
	// must be made as a MovingIceEntity. It has to run before the ice spawns, since both the spawn
	// message and OnSpawn read the flag.
	static void MarkSummoned(Entity &ice) { dynamic_cast<MovingIceEntity &>(ice)._shouldSpawnParticle = true; }

	// Sends the flag ahead of the base class's data. OnPreClientSpawn reads in the same order, and
	// the two must be changed together: if one of them swapped the steps, a client would take the
	// first bytes of the base data for the flag and misread everything after it.
	void OnServerSpawnWriteMessage(IDataContainer &message) override {
		message.Write(_shouldSpawnParticle);
		CombatEntity::OnServerSpawnWriteMessage(message);
	}
	// Counterpart of OnServerSpawnWriteMessage: takes the flag out first, then leaves the rest of
	// the message to the base class. This is how a client learns that the ice was summoned,
	// because MarkSummoned is not part of its own path.
	void OnPreClientSpawn(IDataContainer &message) override {
		message.ReadInto(_shouldSpawnParticle);
		CombatEntity::OnPreClientSpawn(message);
	}
	// The flag must be settled by now, through MarkSummoned on the host or through the spawn
	// message on a client. The gust is a local effect that each side makes for itself; only the
	// flag travels.
	void OnSpawn() override {
		if (_shouldSpawnParticle)
			World::MainParticle().SpawnParticle(summoningGust, position);
		CombatEntity::OnSpawn();
	}

private:
	// Stays false for ice that nobody marked, which then appears without the gust.
	bool _shouldSpawnParticle = false;
};

// Passed to the merfolk as .chanceNow, where other creatures have a fixed .chance. It is a
// function because the weather changes while the world runs: the answer is 50 during the event and
// 0 otherwise, so merfolk stop appearing when the rain ends. Those already in the world are not
// touched by it.
float ChanceInRain() {
	return World::Main().Events().HasWorldEvent(merfolkWeather) ? 50 : 0;
}

// Death callback of the cryoed spider. One ordinary spider takes its place at the very spot,
// without a roll, so killing the frozen one always leads to a second, weaker fight: 100 health and
// 25 defense first, then 25 health.
void ThawSpider(CombatEntity &frozen) {
	World::MainEntity().ServerQueueSpawnEntity(youngSpider, frozen.position);
}

// Death callback of the mother spider. Each young spider gets a random offset of its own from the
// mother's position, so they do not all start on one spot. The clamp matters when she dies at the
// edge of the map, where an offset could otherwise point outside it.
void ScatterSpiders(CombatEntity &mother) {
	World &world = World::Main();
	// The number is drawn once, in the loop's initialiser, and then counted down. Drawing it in
	// the condition would roll again on every pass and skew the result.
	for (int left = world.Random().NextInt(2, 6); left > 0; left--)
		world.Entities().ServerQueueSpawnEntity(
			youngSpider, world.ClampToMap(mother.position + world.Random().NextNormVec2()));
}

// Death callback of the snowman. About one snowman in twenty leaves an ice mage where it stood;
// for the others nothing happens. This path does not consult the mage's own spawn rule, so its
// chance of 15 and distance of 50 do not limit mages freed this way.
void MayFreeIceMage(CombatEntity &snowman) {
	if (World::Main().Random().NextBool100f(5))
		World::MainEntity().ServerQueueSpawnEntityRegistered(snowmansMage, snowman.position, 1);
}

// Serves two different moments: the solar banshee passes it as .onDeath, the solar golem as
// .onTouchTile. It must therefore work for a creature that lives on, and it may run many times for
// one golem. The damage of 50 is fixed here and does not follow the creature's own touch damage,
// which is 40 for the banshee and 50 for the golem.
void SpillLava(CombatEntity &creature) {
	CombatProjectileEntity::Burst({"solar_lava_projectile_entity", 5, 6}, creature.position,
		CallerWorld::Create(creature), {.damage = 50, .knockback = 10});
}

// clang-format off
const Content<CombatEntity> undead[] = {
	{"ElfZombieEntity", 2, "elf_zombie", {
		.health = 50, .speed = 1.35f, .speedBonus = 0.5f,
		.spawn = SpawnRule{.time = Night},
		.loot = {{"bacteria_sample", 1, 1, 1, 5}, {"leather_cloth", 1, 1, 1, 10}},
		.experience = Experience{9, 15, 9, 15},
		.ai = Walker({.touch = {17}, .gait = zombieGait})}},
	{"MutatedElfZombieEntity", 27, "mutated_elf_zombie", {
		.health = 100, .defense = 10, .knockDropoff = 0.5f, .speed = 1.25f, .speedBonus = 0.85f,
		.spawn = SpawnRule{.time = Night, .chance = 65, .distance = 100, .after = "desert_rogue"},
		.loot = {{"bacteria_sample", 1, 2, 1, 2}, {"leather_cloth", 1, 2, 1, 3}},
		.experience = Experience{28, 34, 25, 38},
		.ai = Blaster({.touch = {45}, .gait = zombieGait,
			.cycle = {.attackRadius = 2, .attackDelay = 0.75f, .attackTime = 0.75f, .stopAfterAttackTime = 0.5f,
				.spawns = "mutated_elf_zombie_blowing_projectile", .attack = {.damage = 55, .knockback = 40},
				.attackSound = "smash"}})}},
	{"SkeletonEntity", 43, "skeleton", {
		.health = 65, .defense = 1, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Night},
		.loot = {{"bone", 1, 3, 1, 2}, {"skull", 1, 1, 1, 20}},
		.experience = Experience{6, 18, 9, 14},
		.ai = Walker({.touch = {20}})}},
	{"SkeletonThrowerEntity", 44, "skeleton_thrower", {
		.health = 50, .defense = 1, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Night, .chance = 85, .distance = 50},
		.loot = {{"bone", 1, 10, 1, 2}, {"skull", 1, 1, 1, 20}},
		.experience = Experience{12, 20, 9, 17},
		.ai = Ranger({
			.cycle = {.attackRadius = 12.5f, .stopMovingRadius = 5, .attackDelay = 0.75f, .attackTime = 0.5f,
				.stopAfterAttackTime = 0.05f, .spawns = "skeleton_thrower_bone_projectile", .spawnOffset = {1, 1},
				.attack = {.damage = 22, .knockback = 5}, .attackSound = "bow"},
			.shooting = {.speed = {12.5f, 12.5f}, .aimRate = 20},
			.weapon = HeldWeapon{5, Style::Swing, "wooden_sword"}})}},
	{"MummyEntity", 9, "mummy", {
		.health = 70, .defense = 1, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Always, .biome = "desert"},
		.loot = {{"sand_block", 1, 5, 1, 3}, {"sand_floor", 1, 5, 1, 3}, {"bone", 1, 4}},
		.experience = Experience{14, 19, 13, 19},
		.ai = Walker({.touch = {.damage = 15, .inflicts = {{"on_fire", 2}}}})}},
	{"ExecutionerEntity", 14, "executioner", {
		.health = 125, .defense = 2, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Always, .chance = 50, .distance = 50, .biome = "desert"},
		.loot = {{"leather_cloth", 1, 3}},
		.experience = Experience{22, 27, 15, 27},
		.ai = Blaster({.touch = {45},
			.cycle = {.attackRadius = 2, .attackDelay = 2, .attackTime = 0.75f, .stopAfterAttackTime = 0.5f,
				.spawns = "executioner_blowing_projectile", .attack = {.damage = 35, .knockback = 30},
				.attackSound = "smash"}})}},
	{"BansheeEntity", 48, "banshee", {
		.health = 50, .defense = 3, .knockDropoff = 0.25f, .speed = 3, .passesTiles = true,
		.spawn = SpawnRule{.time = Night, .chance = 37.5f, .distance = 85},
		.loot = {{"forgotten_ash", 1, 3}, {"clueless_soul", 1, 1, 1, 2}},
		.experience = Experience{12, 24, 12, 24},
		.ai = Ghost({.touch = {25}, .sight = 8.5f})}},
};

// Warrior and archer have no .after; gunner, alchemist and assasin name desert_rogue, and the
// brute names didedodez. Where .stopMovingRadius is given it is smaller than .attackRadius, as
// with the archer's 5 and 12.5; the other way round, a creature would halt before its target was
// in reach. Loot of {"troll_scrap", 1, 2, 1, 5} means one or two scraps in one case out of five,
// and Experience{6, 14, 9, 14} gives 6 to 13 points. The gunner alone empties .family. The cultist
// differs from the rest: it comes at night, in snow, and has a ball but no .spawns.
const Content<CombatEntity> trolls[] = {
	{"TrollWarriorEntity", 7, "troll_warrior", {
		.health = 35, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Day},
		.loot = {{"troll_scrap", 1, 2, 1, 5}, {"rock", 1, 3, 1, 5}, {"iron_ore", 1, 1, 1, 5}, {"coal_ore", 1, 2, 1, 2},
			{"gold_ore", 1, 1, 1, 10}, {"garuda_coin", 1, 1, 1, 20}},
		.experience = Experience{6, 14, 9, 14},
		.ai = Walker({.touch = {15}})}},
	{"TrollArcherEntity", 17, "troll_archer", {
		.health = 30, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Day, .distance = 50},
		.loot = {{"troll_scrap", 1, 2, 1, 5}, {"wooden_arrow", 1, 10, 1, 2}, {"wooden_bow", 1, 1, 1, 30},
			{"rock", 1, 3, 1, 3}, {"iron_ore", 1, 2, 1, 5}, {"coal_ore", 1, 2, 1, 4}, {"gold_ore", 1, 1, 1, 8},
			{"garuda_coin", 1, 1, 1, 18}},
		.experience = Experience{9, 17, 9, 17},
		.ai = Ranger({
			.cycle = {.attackRadius = 12.5f, .stopMovingRadius = 5, .attackDelay = 1.25f, .attackTime = 0.5f,
				.stopAfterAttackTime = 0.05f, .spawns = "troll_archer_arrow_projectile", .spawnOffset = {1, 1},
				.attack = {.damage = 20, .knockback = 5}, .attackSound = "bow"},
			.shooting = {.speed = {12.5f, 12.5f}, .aimRate = 20},
			.weapon = HeldWeapon{5, Style::Squish, "wooden_bow"}})}},
	{"TrollGunnerEntity", 22, "troll_gunner", {
		.health = 80, .defense = 7, .speed = 2, .speedBonus = 1, .family = {},
		.spawn = SpawnRule{.time = Day, .chance = 85, .distance = 65, .after = "desert_rogue"},
		.loot = {{"troll_scrap", 1, 2, 1, 5}, {"rock", 1, 4, 1, 3}, {"iron_ore", 1, 3, 1, 5}, {"coal_ore", 1, 3, 1, 3},
			{"cobalt_ore", 1, 2, 1, 15}, {"bullet", 1, 7, 1, 2}, {"gold_ore", 1, 3, 1, 8},
			{"garuda_coin", 1, 1, 1, 15}},
		.experience = Experience{34, 40, 15, 25},
		.ai = Ranger({
			.cycle = {.attackRadius = 12.5f, .stopMovingRadius = 5, .attackDelay = 0.75f, .attackTime = 0.5f,
				.stopAfterAttackTime = 0.05f, .spawns = "troll_gunner_bullet_projectile", .spawnOffset = {1, 1},
				.attack = {.damage = 40, .knockback = 15}, .attackSound = "gunfire"},
			.shooting = {.speed = {20, 20}, .aimRate = 20}, .weapon = HeldWeapon{5, Style::Squish, "pistol"}})}},
	{"TrollAlchemistEntity", 24, "troll_alchemist", {
		.health = 90, .defense = 6, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Day, .chance = 65, .distance = 70, .after = "desert_rogue"},
		.loot = {{"troll_scrap", 1, 2, 1, 5}, {"rock", 1, 3, 1, 3}, {"iron_ore", 1, 3, 1, 5}, {"coal_ore", 1, 3, 1, 3},
			{"cobalt_ore", 1, 2, 1, 15}, {"sulfur_ore", 1, 2, 1, 7}, {"gold_ore", 1, 2, 1, 8},
			{"life_flower", 1, 1, 1, 10}, {"soul_flower", 1, 1, 1, 10}, {"ice_crystal_flower", 1, 1, 1, 10},
			{"garuda_coin", 1, 1, 1, 15}},
		.experience = Experience{20, 29, 13, 17},
		.ai = Ranger({
			.cycle = {.attackRadius = 7.5f, .stopMovingRadius = 3, .attackDelay = 1.5f, .attackTime = 0.5f,
				.stopAfterAttackTime = 0.05f, .spawns = "troll_alchemist_brew_projectile", .spawnOffset = {1, 1},
				.attack = {.damage = 60, .knockback = 2.5f}, .attackSound = "swing"},
			.shooting = {.speed = {8.5f, 8.5f}, .aimRate = 20}, .weapon = HeldWeapon{5, Style::Swing}})}},
	{"TrollAssasinEntity", 29, "troll_assasin", {
		.health = 140, .defense = 8, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Day, .chance = 65, .distance = 90, .after = "desert_rogue"},
		.loot = {{"troll_scrap", 1, 2, 1, 5}, {"rock", 1, 5, 1, 3}, {"iron_ore", 1, 5, 1, 4}, {"coal_ore", 1, 4, 1, 3},
			{"cobalt_ore", 1, 3, 1, 10}, {"gold_ore", 1, 4, 1, 6}, {"garuda_coin", 1, 1, 1, 15}},
		.experience = Experience{26, 35, 14, 20},
		.ai = Ranger({
			.cycle = {.attackRadius = 3.5f, .stopMovingRadius = 1.5f, .attackDelay = 1, .attackTime = 1,
				.stopAfterAttackTime = 0.15f, .spawns = "troll_assasin_floating_sword_projectile",
				.spawnOffset = {0.15f, 0.15f}, .attack = {.damage = 45, .knockback = 10},
				.startSound = "dash", .attackSound = "swing"},
			.shooting = {.speed = {15, 15}, .aimRate = 20}, .leap = Leap{.rate = 8},
			.weapon = HeldWeapon{7, Style::Swing},
			.figure = {.moving = {1, 4}, .attacking = Frames{5}, .stopping = Frames{6}}})}},
	{"TrollBruteEntity", 54, "troll_brute", {
		.health = 250, .defense = 17, .knockDropoff = 0.5f, .speed = 2, .speedBonus = 0.85f,
		.spawn = SpawnRule{.time = Day, .chance = 65, .distance = 100, .after = "didedodez"},
		.loot = {{"troll_scrap", 1, 2, 1, 5}, {"rock", 1, 5}, {"iron_ore", 1, 5, 1, 2}, {"coal_ore", 1, 4, 1, 2},
			{"cobalt_ore", 1, 3, 1, 4}, {"gold_ore", 1, 4, 1, 3}, {"garuda_coin", 1, 1, 1, 5}},
		.experience = Experience{45, 68, 36, 68},
		.ai = Ranger({.touch = Attack{80},
			.cycle = {.attackRadius = 4, .attackDelay = 0.75f, .attackTime = 0.75f, .stopAfterAttackTime = 0.5f,
				.spawns = "troll_brute_blow_projectile", .attack = {.damage = 45, .knockback = 40},
				.startSound = "dash", .attackSound = "smash"},
			.leap = Leap{.rate = 8},
			.figure = {.moving = {1, 4}, .attacking = Frames{5, 6, 0.375f}, .stopping = Frames{7}}})}},
	{"TrollCultistEntity", 65, "troll_cultist", {
		.health = 500, .defense = 5, .knockDropoff = 0.15f, .speed = 1.5f,
		.spawn = SpawnRule{.time = Night, .chance = 3.5f, .distance = 100, .biome = "snow"},
		.loot = {{"garuda_coin", 1, 3}, {"clueless_soul", 1, 2}},
		.experience = Experience{25, 35, 15, 35},
		.ai = Mage({
			.cycle = {.attackRadius = 10, .stopMovingRadius = 5, .attackDelay = 3.5f, .attackTime = 1.45f,
				.attack = {.damage = 45, .damageType = DamageType::TrueDamage, .knockback = 10,
					.inflicts = {{"cursed", 5}}}},
			.ball = "troll_cultist_dark_fire_ball_projectile", .staffFrame = 5,
			.figure = {.moving = {1, 2}, .attacking = Frames{3}, .stopping = Frames{4}}})}},
};

// Mother spider and cryoed spider have a cycle without .spawns: the leap is their attack, and
// .touch does the harm when they arrive. Both also name a death callback that queues the plain
// spider from this table, so removing or renaming that entry breaks them. The merfolk's rule has
// .chanceNow instead of .chance, which leaves rain to decide. The ent and the symbrum abomination
// inflict the same effect by touch and by projectile, poison for 2 and gooed for 5; the values are
// written twice and need changing in both places.
const Content<CombatEntity> wildlife[] = {
	{"ChupacabraEntity", 46, "chupacabra", {
		.health = 30, .speed = 2.75f, .speedBonus = 1,
		.spawn = SpawnRule{.time = Night, .chance = 50, .distance = 50},
		.loot = {{"chupacabra_meat", 1, 2}},
		.experience = Experience{6, 14, 9, 14},
		.ai = Walker({.touch = {25}})}},
	{"SpiderEntity", 47, "spider", {
		.health = 25, .speed = 3, .speedBonus = 1, .collider = spiderSize, .hitbox = spiderSize,
		.spawn = SpawnRule{.time = Night},
		.loot = {{"string", 1, 3, 1, 3}, {"spider_fang", 1, 1, 1, 15}},
		.experience = Experience{6, 14, 9, 14},
		.ai = Walker({.touch = {.damage = 12, .inflicts = {{"webbed", 5}}}, .figure = {.moving = {1, 2}}})}},
	{"MotherSpiderEntity", 56, "mother_spider", {
		.health = 125, .defense = 14, .speed = 3, .speedBonus = 1, .collider = spiderSize, .hitbox = spiderSize,
		.spawn = SpawnRule{.time = Night, .chance = 65, .distance = 45, .after = "didedodez"},
		.loot = {{"string", 1, 6, 1, 2}, {"spider_fang", 1, 2, 1, 5}},
		.experience = Experience{45, 68, 36, 68},
		.ai = Ranger({.touch = Attack{.damage = 45, .inflicts = {{"webbed", 5}}},
			.cycle = {.attackRadius = 3.5f, .attackDelay = 1, .attackTime = 0.15f, .stopAfterAttackTime = 0.75f,
				.attackSound = "dash", .alwaysPlaySoundOnAttack = true},
			.leap = Leap{.rate = 8, .overshoot = 2, .afterAttack = true}, .figure = leapingSpiderFigure}),
		.onDeath = ScatterSpiders}},
	{"CryoedSpiderEntity", 57, "cryoed_spider", {
		.health = 100, .defense = 25, .speed = 3, .speedBonus = 1, .collider = spiderSize, .hitbox = spiderSize,
		.spawn = SpawnRule{.time = Night, .chance = 25, .biome = "snow", .after = "didedodez"},
		.loot = {{"cryo_remains", 1, 2}},
		.experience = Experience{23, 37, 23, 37},
		.ai = Ranger({.touch = Attack{45},
			.cycle = {.attackRadius = 1.5f, .attackDelay = 1, .attackTime = 0.15f, .stopAfterAttackTime = 1,
				.attackSound = "dash", .alwaysPlaySoundOnAttack = true},
			.leap = Leap{.rate = 15, .latches = true, .afterAttack = true}, .figure = leapingSpiderFigure}),
		.onDeath = ThawSpider}},
	{"MerfolkEntity", 50, "merfolk", {
		.health = 50, .defense = 1, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Always, .distance = 50, .chanceNow = ChanceInRain},
		.loot = {{"merscale", 1, 3, 1, 2}, {"merpitter", 1, 1, 1, 30}},
		.experience = Experience{12, 26, 9, 17},
		.ai = Ranger({
			.cycle = {.attackRadius = 12.5f, .stopMovingRadius = 7.5f, .attackDelay = 1.5f, .attackTime = 0.5f,
				.stopAfterAttackTime = 0.5f, .spawns = "merfolk_water_spit_projectile", .spawnOffset = {0.25f, 0.25f},
				.attack = {.damage = 40, .knockback = 10}, .attackSound = "magic_cast", .squishOnAttack = true},
			.shooting = {.speed = {8.5f, 8.5f}, .aimRate = 20}, .figure = spitterFigure})}},
	{"EntEntity", 10, "ent", {
		.health = 45, .speed = 2, .speedBonus = 0, .killColors = ParticleColors::woodObjectParticleColor,
		.spawn = SpawnRule{.time = Always, .biome = "forest"},
		.loot = {{"grass_block", 1, 5, 1, 3}, {"grass_floor", 1, 5, 1, 3}, {"wood", 3, 12},
			{"forest_gift", 1, 1, 1, 20}},
		.experience = Experience{14, 21, 8, 15},
		.ai = Sprouter({.touch = {.damage = 20, .inflicts = {{"poison", 2}}},
			.cycle = {.attackRadius = 2, .attackDelay = 0.5f, .attackTime = 0.5f, .stopAfterAttackTime = 0.5f,
				.spawns = "ent_root_projectile", .spawnAmount = {5, 10}, .spawnOffset = {0.5f, 2.5f},
				.attack = {.damage = 20, .knockback = 10, .inflicts = {{"poison", 2}}},
				.attackSound = "roots_spawn"}})}},
	{"VenusSpitterEntity", 52, "venus_spitter", {
		.health = 40, .defense = 5, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Day, .chance = 50, .distance = 50, .biome = "forest", .after = "desert_rogue"},
		.loot = {{"chlorophyte_goo", 1, 1, 1, 2}},
		.experience = Experience{28, 43, 19, 43},
		.ai = Ranger({
			.cycle = {.attackRadius = 12.5f, .stopMovingRadius = 7.5f, .attackDelay = 1, .attackTime = 0.5f,
				.stopAfterAttackTime = 0.5f, .spawns = "venus_spitter_goo", .spawnAmount = {1, 4},
				.spawnOffset = {0.25f, 0.25f}, .attack = {.damage = 45, .knockback = 10},
				.attackSound = "magic_cast", .squishOnAttack = true},
			.shooting = {.speed = {10, 12.5f}, .spread = {-30, 30}, .fan = {-30, 30}, .aimRate = 20},
			.figure = spitterFigure})}},
	{"SymbrumAbominationEntity", 58, "symbrum_abomination", {
		.health = 50, .defense = 15, .speed = 2, .speedBonus = 0, .killColors = ParticleColors::woodObjectParticleColor,
		.spawn = SpawnRule{.time = Always, .chance = 20, .distance = 50, .biome = "forest", .after = "didedodez"},
		.loot = {{"symbrum_sprout", 1, 1}, {"symbrum_goo", 1, 1}},
		.experience = Experience{45, 68, 36, 68},
		.ai = Sprouter({.touch = {.damage = 20, .inflicts = {{"gooed", 5}}},
			.cycle = {.attackRadius = 2, .attackDelay = 0.5f, .attackTime = 0.5f, .stopAfterAttackTime = 0.5f,
				.spawns = "symrbum_abomination_goo_projectile", .spawnAmount = {5, 10}, .spawnOffset = {0, 0.25f},
				.attack = {.damage = 50, .knockback = 10, .inflicts = {{"gooed", 5}}}, .attackSound = "roots_spawn",
				.squishOnAttack = true}})}},
};

const Content<CombatEntity> iceAndRock[] = {
	{"SnowmanEntity", 8, "snowman", {
		.health = 70, .defense = 1, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Always, .biome = "snow"},
		.loot = {{"snow_block", 1, 10, 1, 2}, {"snow_floor", 1, 10, 1, 2}},
		.experience = Experience{14, 19, 13, 19},
		.ai = Walker({.touch = {.damage = 10, .inflicts = {{"frostburn", 5}}}, .figure = {.moving = {1, 2}}}),
		.onDeath = MayFreeIceMage}},
	{"IceSpiritEntity", 31, "ice_spirit", {
		.health = 180, .defense = 6, .knockDropoff = 0, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Night, .chance = 25, .distance = 45, .biome = "snow", .after = "desert_rogue"},
		.loot = {{"icy_soul", 2, 6}},
		.experience = Experience{28, 43, 19, 43},
		.ai = Ranger({.gait = drifting,
			.cycle = {.attackRadius = 12.5f, .stopMovingRadius = 7.5f, .attackDelay = 2, .attackTime = 0.5f,
				.stopAfterAttackTime = 0.5f, .spawns = "ice_spirit_icicle_projectile", .spawnOffset = {0.25f, 0.25f},
				.attack = {.damage = 40, .knockback = 10}, .attackSound = "magic_cast", .squishOnAttack = true},
			.shooting = {.speed = {8.5f, 8.5f}, .aimRate = 20},
			.figure = {.idle = {0, 3}, .moving = {0, 3}, .stopping = Frames{4}, .floatingHeight = 0.25f}})}},
	{"IceMageEntity", 13, "ice_mage", {
		.health = 250, .defense = 5, .knockDropoff = 0.15f, .speed = 1.5f,
		.spawn = SpawnRule{.time = Always, .chance = 15, .distance = 50, .biome = "snow"},
		.loot = {{"icy_essence", 4, 9}, {"snow_stone", 1, 1, 1, 200}},
		.experience = Experience{25, 35, 15, 35},
		.ai = Mage({
			.cycle = {.attackRadius = 10, .stopMovingRadius = 5, .attackDelay = 3.5f, .attackTime = 1.45f,
				.spawns = "moving_ice", .spawnAmount = {1, 2}, .spawnOffset = {0.5f, 1.5f},
				.attack = {.damage = 45, .damageType = DamageType::TrueDamage, .knockback = 10,
					.inflicts = {{"frostburn", 5}}}, .attackSound = "spawn_cast"},
			.ball = "ice_mage_ice_ball_projectile", .onSummon = MovingIceEntity::MarkSummoned, .staffFrame = 7,
			.figure = {.moving = {1, 2}, .attacking = Frames{3, 5, 0.1f}, .stopping = Frames{6}}})}},
	{"RockGolemEntity", 39, "rock_golem", {
		.health = 85, .defense = 2, .knockDropoff = 0.15f, .speed = 2, .speedBonus = 1,
		.killColors = ParticleColors::stoneObjectParticleColor,
		.spawn = SpawnRule{.time = Always, .biome = "rocky"},
		.loot = {{"stone_block", 3, 7, 1, 3}, {"stone_floor", 3, 7, 1, 3}, {"rock", 1, 4}, {"iron_ore", 1, 4, 1, 3},
			{"coal_ore", 1, 3, 1, 2}, {"gold_ore", 1, 3, 1, 5}},
		.experience = Experience{23, 26, 18, 26},
		.ai = Roller({.touch = {25},
			.roll = {.attackDelay = 2.5f, .attackingTime = 3, .stopAttackingTime = 0.5f, .dashingRange = 6}})}},
	{"DenseRockGolemEntity", 40, "dense_rock_golem", {
		.health = 200, .defense = 12, .knockDropoff = 0, .speed = 2.5f, .speedBonus = 1,
		.killColors = ParticleColors::stoneObjectParticleColor,
		.spawn = SpawnRule{.time = Always, .chance = 75, .distance = 50, .biome = "rocky", .after = "desert_rogue"},
		.loot = {{"stone_block", 5, 10, 1, 3}, {"stone_floor", 5, 10, 1, 3}, {"rock", 1, 10}, {"iron_ore", 1, 8, 1, 3},
			{"coal_ore", 1, 9, 1, 2}, {"cobalt_ore", 1, 6, 1, 6}, {"gold_ore", 1, 8, 1, 5}},
		.experience = Experience{29, 38, 14, 20},
		.ai = Roller({.touch = {50},
			.roll = {.attackDelay = 1, .attackingTime = 2.5f, .stopAttackingTime = 0.3f, .dashingRange = 6}})}},
};

// Stands apart from the arrays because its type is Content<MovingIceEntity>, while their elements
// are Content<CombatEntity>; listed among them it would lose its class, and with it the flag that
// MarkSummoned sets. It has no .spawn rule, so it enters the world when something asks for it by
// key, as the ice mage does. The maximum of the experience is exclusive, so Experience{1, 2} is
// exactly 1 point.
const Content<MovingIceEntity> movingIce{"MovingIceEntity", 12, "moving_ice", {
	.health = 20, .knockDropoff = 0.25f, .speed = 3,
	.loot = {{"ice", 1, 4}},
	.experience = Experience{1, 2},
	.ai = Walker({.touch = {.damage = 5, .inflicts = {{"frostburn", 10}}}, .gait = shardGait, .figure = shardFigure})}};

// The four share one rule, by day, from distance 100 and after didedodez, with a chance of 15, or
// 7.5 for the banshee. Loot and experience are the same too: one or two rings half of the time,
// and 23 to 36 points. Three of them use solar_lava_projectile_entity, so a change to that
// projectile reaches them all: the banshee and the golem through SpillLava with 50 damage, the
// elemental through its own cycle with 20. The spitter has a projectile of its own. The elemental
// sets .walksOn, so it does not stand still to attack.
const Content<CombatEntity> solarBeings[] = {
	{"SolarBansheeEntity", 49, "solar_banshee", {
		.health = 175, .defense = 15, .knockDropoff = 0.25f, .speed = 3, .passesTiles = true, .killSound = "spawn_cast",
		.spawn = SpawnRule{.time = Day, .chance = 7.5f, .distance = 100, .after = "didedodez"},
		.loot = {{"solar_ring", 1, 2, 1, 2}},
		.experience = Experience{23, 37, 23, 37},
		.ai = Ghost({.touch = {.damage = 40, .inflicts = {{"frostburn", 10}}}, .sight = 6.5f}),
		.onDeath = SpillLava}},
	{"SolarElementalEntity", 60, "solar_elemental", {
		.health = 200, .defense = 13, .knockDropoff = 0.25f, .speed = 3,
		.spawn = SpawnRule{.time = Day, .chance = 15, .distance = 100, .after = "didedodez"},
		.loot = {{"solar_ring", 1, 2, 1, 2}},
		.experience = Experience{23, 37, 23, 37},
		.ai = Ranger({.touch = Attack{.damage = 40, .inflicts = {{"on_fire", 10}}}, .gait = shardGait,
			.cycle = {.attackRadius = 2, .attackDelay = 0.5f, .attackTime = 0.5f, .stopAfterAttackTime = 0.5f,
				.spawns = "solar_lava_projectile_entity", .spawnAmount = {3, 6}, .spawnOffset = {0, 0.25f},
				.attack = {.damage = 20, .knockback = 10}, .attackSound = "spawn_cast", .squishOnAttack = true,
				.walksOn = true},
			.shooting = {.speed = {5, 6}, .fan = {30, 30}}, .figure = shardFigure})}},
	{"SolarGolemEntity", 62, "solar_golem", {
		.health = 275, .defense = 16, .knockDropoff = 0, .speed = 2.5f, .speedBonus = 1,
		.killColors = ParticleColors::stoneObjectParticleColor,
		.spawn = SpawnRule{.time = Day, .chance = 15, .distance = 100, .after = "didedodez"},
		.loot = {{"solar_ring", 1, 2, 1, 2}},
		.experience = Experience{23, 37, 23, 37},
		.ai = Roller({.touch = {.damage = 50, .inflicts = {{"on_fire", 10}}},
			.roll = {.attackDelay = 1, .attackingTime = 2.5f, .stopAttackingTime = 0.3f, .dashingRange = 10,
				.onTouchTile = SpillLava}})}},
	{"SolarSpitterEntity", 63, "solar_spitter", {
		.health = 200, .defense = 15, .speed = 2, .speedBonus = 1,
		.spawn = SpawnRule{.time = Day, .chance = 15, .distance = 100, .after = "didedodez"},
		.loot = {{"solar_ring", 1, 2, 1, 2}},
		.experience = Experience{23, 37, 23, 37},
		.ai = Ranger({
			.cycle = {.attackRadius = 7.5f, .stopMovingRadius = 3, .attackDelay = 1.5f, .attackTime = 0.5f,
				.stopAfterAttackTime = 0.5f, .spawns = "solar_spitter_goo_projectile", .spawnOffset = {0.25f, 0.25f},
				.attack = {.damage = 50, .knockback = 2.5f}, .attackSound = "swing", .squishOnAttack = true},
			.shooting = {.speed = {8.5f, 8.5f}, .aimRate = 20}, .figure = {.moving = {0, 1}, .stopping = Frames{2}}})}},
};
// clang-format on

} // namespace

} // namespace tolvaren
