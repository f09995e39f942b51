/*
 * Registers projectiles of creatures as constants that hold a class name, a number, a text id and
 * the values the entity is built from. Most entries use the plain CombatProjectileEntity and
 * differ in values alone; two have a class of their own because they act differently in flight or
 * at spawn. Projectiles name each other by text id: the alchemist's brew bursts into its splash,
 * the solar goo into solar lava, and the icicle shoots icicle bullets. Renaming an id therefore
 * means changing it in those places too.
 */
#include "content/ProjectileParts.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "foundation/Countdown.h"
#include "foundation/Utility.h"
#include "model/Content.h"
#include "net/NetworkMode.h"
#include "world/World.h"
#include "world/WorldTime.h"

// A projectile's direction, speed and damage mostly come from the attacker.
namespace tolvaren {

namespace {

using namespace projectile;

// Sprays splinters in all directions while it flies.
class IceSpiritIcicleProjectileEntity : public CombatProjectileEntity {
public:
	using CombatProjectileEntity::CombatProjectileEntity;

	void FixedUpdate() override {
		CombatProjectileEntity::FixedUpdate();
		// The host alone sprays, or each device would add splinters of its own. The guest check
		// comes first, so a guest's countdown does not run at all.
		if (IsGuest() || !_nextSplinter.Elapse(World::MainTime().fixedDeltaTime))
			return;
		_nextSplinter.Restart();
		// A unit vector, independent of the icicle's own flight, so splinters may also fly
		// backwards.
		const Vector2 direction = World::Main().Random().NextNormVec2();
		// The splinter starts half a unit out along its path and is given the icicle's owner and
		// attack. It is a plain Dart from the table below and does not spray in turn.
		Shoot("icicle_bullet_projectile", position + direction * 0.5f, Utility::GetAngle(direction), 15, callerOwner,
			attack);
	}

private:
	// With the icicle's killDelay of 4.5 seconds this allows about 30 splinters in a full flight:
	// 4.5 / 0.15.
	Countdown _nextSplinter{0.15f};
};

// Flies off in a random arc instead of at a target.
class SymbrumAbominationGooProjectileEntity : public CombatProjectileEntity {
public:
	using CombatProjectileEntity::CombatProjectileEntity;

	// Overwrites what the attacker passed in and only then calls the base class, so that it spawns
	// with the new values.
	void OnSpawn() override {
		// Guests do not roll, since their random numbers would differ from the host's.
		if (!IsGuest()) {
			TolvarenRandom &random = World::Main().Random();
			rotation = random.NextFloat(0, 360);
			speed = random.NextFloat(1, 10);
			arc = ProjectileArc{random.NextFloat(25, 30), random.NextFloat(1, 8)};
			// The direction is random now, so the target that came with the shot is dropped.
			spawnTargetPointer.reset();
		}
		CombatProjectileEntity::OnSpawn();
	}
};

// Flies straight on until it meets a wall or a victim, for at most two seconds.
ProjectileValues Dart(const ProjectileLook &look) {
	// Body and cast share the dart box, so walls and victims are met with the same outline.
	// Projectiles that need more than a look, such as solar lava with its extra speed and burning,
	// write out their values instead.
	return {.look = look, .body = ProjectileBody{dart}, .cast = ProjectileCast{.box = dart}, .killDelay = 2};
}

// The ball of a mage.
ProjectileValues Ball(std::string_view picture) {
	// Walls do not stop it, so without a victim it flies its full 10 seconds, five times as long
	// as a Dart.
	return {.look = {.picture = picture, .animation = ProjectileAnimation{.lastFrame = 2, .loops = true}},
		.body = ProjectileBody{.passesTiles = true, .colliderCheckSize = -1},
		.cast = ProjectileCast{.radius = 0.4f},
		.killDelay = 10};
}

// clang-format off
const Content<CombatProjectileEntity> creatureProjectiles[] = {
	{"TrollArcherArrowProjectileEntity", 18, "troll_archer_arrow_projectile", Dart({
		.picture = "Content/Items/Childs/s_wooden_arrow_projectile",
		.killSound = "arrow_impact", .killParticle = splinters})},
	{"TrollGunnerBulletProjectileEntity", 23, "troll_gunner_bullet_projectile", Dart({
		.picture = "Content/Items/Childs/s_bullet_projectile",
		.light = ember, .killSound = "bullet_impact", .killParticle = drops})},
	{"IcicleBulletProjectileEntity", 33, "icicle_bullet_projectile", Dart({
		.picture = "Content/Entities/Childs/s_ice_spirit_icicle_projectile", .frame = 1,
		.killParticle = drops, .killColor = {180, 240, 238, 255}})},
	{"MerfolkWaterSpitProjectileEntity", 51, "merfolk_water_spit_projectile", Dart({
		.picture = "Content/Entities/Childs/s_merfolk_water_spit_projectile",
		.killParticle = drops, .killColor = {115, 190, 211, 255}})},
	{"VenusSpitterGooProjectileEntity", 53, "venus_spitter_goo", Dart({
		.picture = "Content/Entities/Childs/s_venus_spitter_goo_projectile",
		.killParticle = drops, .killColor = {118, 163, 73, 255}})},
	{"SolarLavaProjectileEntity", 61, "solar_lava_projectile_entity", {
		.look = {.picture = "Content/Entities/Childs/s_solar_lava_projectile",
			.killParticle = drops, .killColor = {255, 243, 141, 255}},
		.body = ProjectileBody{.size = dart, .passesTiles = true}, .cast = ProjectileCast{.box = dart},
		.extraSpeed = 2, .killDelay = 2, .attack = {.inflicts = {{"on_fire", 10}}}}},

	{"SkeletonThrowerBoneProjectileEntity", 45, "skeleton_thrower_bone_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_skeleton_thrower_bone_projectile", .spin = 1000,
			.killSound = "arrow_impact", .killParticle = drops, .killColor = {235, 237, 233, 255}},
		.body = ProjectileBody{lump}, .cast = ProjectileCast{.box = lump}, .killDelay = 2}},
	{"TrollAssasinFloatingSwordProjectileEntity", 30, "troll_assasin_floating_sword_projectile", {
		.look = {.picture = "Content/Entities/s_troll_assasin_entity", .frame = 7, .spin = 2000,
			.killSound = "arrow_impact", .killParticle = splinters},
		.body = ProjectileBody{lump}, .cast = ProjectileCast{.radius = 0.45f}, .killDelay = 2}},

	{"IceMageIceBallProjectileEntity", 15, "ice_mage_ice_ball_projectile",
		Ball("Content/Entities/Childs/s_ice_mage_ice_ball_projectile")},
	{"TrollCultistDarkFireBallProjectileEntity", 66, "troll_cultist_dark_fire_ball_projectile",
		Ball("Content/Entities/Childs/s_troll_cultist_dark_fire_ball_projectile")},

	{"ExecutionerBlowingProjectileEntity", 16, "executioner_blowing_projectile", Blow()},
	{"MutatedElfZombieBlowingProjectileEntity", 28, "mutated_elf_zombie_blowing_projectile", Blow()},
	{"TrollBruteBlowProjectileEntity", 55, "troll_brute_blow_projectile", Blow()},

	{"EntRootProjectileEntity", 11, "ent_root_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_ent_root_projectile",
			.animation = ProjectileAnimation{.lastFrame = 2, .kills = true}, .offset = {0, 0.5f}},
		.cast = ProjectileCast{.radius = 0.4f, .time = 0}, .pierce = {.kills = false}}},

	{"TrollAlchemistBrewProjectileEntity", 25, "troll_alchemist_brew_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_troll_alchemist_brew_projectile", .spin = 2000,
			.hasShadow = true, .killSound = "glass_break", .killParticle = splinters},
		.body = ProjectileBody{lump}, .arc = ProjectileArc{30}, .cast = ProjectileCast{.radius = 0.45f},
		.killDelay = 15, .burst = ProjectileBurst{"troll_alchemist_brew_splash_projectile"}}},
	{"TrollAlchemistBrewSplashProjectileEntity", 26, "troll_alchemist_brew_splash_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_troll_alchemist_brew_projectile", .frame = 1,
			.animation = ProjectileAnimation{.lastFrame = 3, .kills = true}, .offset = {0, 0.5f}},
		.cast = ProjectileCast{.radius = 0.85f, .time = 0}, .pierce = everybody}},
	{"SolarSpitterGooProjectileEntity", 64, "solar_spitter_goo_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_solar_spitter_goo_projectile", .hasShadow = true,
			.killSound = "glass_break", .killParticle = drops, .killColor = {249, 212, 97, 255}},
		.body = ProjectileBody{.size = lump, .colliderCheckSize = 0}, .arc = ProjectileArc{50},
		.cast = ProjectileCast{.radius = 0.45f},
		.killDelay = 15, .burst = ProjectileBurst{"solar_lava_projectile_entity", 5, 6}}},
};

// Stands outside the table because the type argument names the entity's class, and the table's is
// the plain one.
const Content<IceSpiritIcicleProjectileEntity> icicle{
	"IceSpiritIcicleProjectileEntity", 32, "ice_spirit_icicle_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_ice_spirit_icicle_projectile", .spin = 1000,
			.killParticle = drops, .killColor = {180, 240, 238, 255}},
		.body = ProjectileBody{lump}, .cast = ProjectileCast{.radius = 0.45f}, .killDelay = 4.5f, .pierce = everybody}};

// On the host, OnSpawn replaces the empty arc with 25 to 30 and 1 to 8. The 15 seconds match the
// other arced projectiles, brew and solar goo. Whoever shoots it has to give this text id in
// exactly this spelling.
const Content<SymbrumAbominationGooProjectileEntity> symbrumGoo{
	"SymbrumAbominationGooProjectileEntity", 59, "symrbum_abomination_goo_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_symbrum_abomination_goo_projectile", .hasShadow = true,
			.killSound = "glass_break", .killParticle = drops, .killColor = {166, 255, 71, 255}},
		.body = ProjectileBody{lump}, .arc = ProjectileArc{}, .cast = ProjectileCast{.radius = 0.45f}, .killDelay = 15}};
// clang-format on

} // namespace

} // namespace tolvaren
