/*
 * Registers the projectiles that items make, each under an id and a name with the default parts it
 * has by itself. An item picks a kind by that name, and bursts and Shoot calls find second
 * projectiles the same way, so a renamed kind must be renamed wherever it is used. Kinds with a
 * flight of their own override FixedUpdate to change speed, rotation or position and leave the
 * rest of the step to the base class. That steering runs on the host only; guests return early or
 * skip it. OnPreCombatHit lets a kind change or refuse a hit.
 */
#include "content/items/weapons/ItemProjectiles.h"

#include "content/ProjectileParts.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "entities/WorldEntity.h"
#include "entities/combat/ItemCombatProjectileEntity.h"
#include "foundation/Countdown.h"
#include "foundation/Ease.h"
#include "model/Content.h"
#include "model/actors/FamilyId.h"
#include "model/items/IItemUser.h"
#include "net/NetworkMode.h"
#include "world/World.h"
#include "world/WorldTime.h"

// Projectiles of items. Most of their look, body and cast comes from the item (see ItemCombatProjectileSpawnerItem).
namespace tolvaren {

// Adds the hitbox's offset, because its position alone need not be its middle. With no beast in
// range the result is empty, so callers need a fallback: the onyx orb shoots straight ahead, the
// starlement bow skips its extra arrow.
std::optional<Vector2> FindNearestBeast(Vector2 position, float radius) {
	const std::string beasts[] = {FamilyId::beast};
	const engine::BoxCollider *hitbox = World::MainEntity().CircleOverlapClosestFamilyHitbox(position, radius, beasts);
	return hitbox ? std::optional(hitbox->Position() + hitbox->Offset()) : std::nullopt;
}

namespace {

using namespace projectile;

// Countdowns and easing in FixedUpdate must advance by this fixed step and not by the time of a
// drawn frame.
float StepSeconds() {
	return World::MainTime().fixedDeltaTime;
}

// The first two kinds leave picture, body and cast to the item. The third brings its own, because
// AtmosphereShatererItem clears those members of its shot.
const Content<ItemCombatProjectileEntity> plainItemProjectiles[] = {
	{"DefaultItemCombatProjectileEntity", 3, "default_item_combat_projectile"},
	{"RotatingItemCombatProjectileEntity", 72, "rotating_item_combat_projectile", {.look = {.spin = 720}}},
	{"AtmosphererShatererItemSpawningProjectileEntity", 81, "atmosphere_shaterer_item_spawning_projectile",
		{.look = {.picture = "Content/Items/Childs/s_atmosphere_shaterer_projectile",
			 .hasShadow = true,
			 .killSound = "spawn_cast",
			 .killParticle = drops,
			 .killColor = stoneGrey},
			.body = ProjectileBody{.size = lump, .colliderCheckSize = 0},
			.arc = ProjectileArc{.gravity = 50},
			.cast = ProjectileCast{.radius = 0.45f},
			.speed = 10,
			.killDelay = 15,
			.burst = ProjectileBurst{"atmosphere_shaterer_item_projectile", 3, 8, true}}},
};

// These have to be ItemCombatProjectileRangedEntity: RangedItem::Shoot casts the new projectile to
// that type by reference, which throws std::bad_cast for any other.
const Content<ItemCombatProjectileRangedEntity> ammunitionProjectiles[] = {
	{"ArrowRangedProjectileEntity", 5, "wooden_ranged_projectile"},
	{"BulletRangedProjectileEntity", 6, "bullet_ranged_projectile"},
	// No item makes these two, but ids must have no gaps.
	{"DefaultItemCombatProjectileRangedEntity", 4, "default_item_ranged_projectile"},
	{"GoldenDoubleSwordItemRangedProjectileEntity", 36, "golden_double_sword_item_ranged_projectile",
		{.killDelay = 15}},
};

// Made by other projectiles.
const Content<CombatProjectileEntity> secondItemProjectiles[] = {
	{"OnyxOrbItemProjectileEntity", 74, "onyx_orb_item_projectile",
		{.look = {.picture = "Content/Items/Childs/s_onyx_orb_projectile",
			 .frame = 1,
			 .spawnSound = "magic_cast",
			 .killSound = "arrow_impact",
			 .killParticle = splinters},
			.body = ProjectileBody{dart},
			.cast = ProjectileCast{.box = dart},
			.killDelay = 2.25f}},
	{"AtmosphererShatererItemProjectileEntity", 82, "atmosphere_shaterer_item_projectile",
		{.look = {.picture = "Content/Items/Childs/s_atmosphere_shaterer_projectile",
			 .frame = 1,
			 .killParticle = drops,
			 .killColor = stoneGrey},
			.body = ProjectileBody{.size = dart, .passesTiles = true},
			.cast = ProjectileCast{.box = dart},
			.extraSpeed = 2,
			.killDelay = 2}},
};

// A blow that flies ahead of its user, and quickly slows down.
class VelocityEffectorProjectileEntity : public ItemCombatProjectileEntity {
public:
	using ItemCombatProjectileEntity::ItemCombatProjectileEntity;

	// Each step takes a share of the present speed, so the loss is greatest at the start and then
	// fades. It is taken before the base's step.
	void FixedUpdate() override {
		if (!IsGuest())
			speed -= speed * EaseShare(10, StepSeconds());
		ItemCombatProjectileEntity::FixedUpdate();
	}
};

const Content<VelocityEffectorProjectileEntity> velocityEffector{
	"VelocityEffectorProjectileEntity", 42, "velocity_effector_projectile"};

// Drifts ahead for a second, then flies straight towards where the nearest creature is at that moment, or straight on.
class DoubleBlessingSwordRangedItemProjectileEntity : public ItemCombatProjectileEntity {
public:
	using ItemCombatProjectileEntity::ItemCombatProjectileEntity;

	// The item places and turns the projectile only after making it, so the start values are read
	// here and not in a constructor. The launch speed has to be saved now, because the hover sets
	// speed to 0.
	void OnSpawn() override {
		ItemCombatProjectileEntity::OnSpawn();
		_launchSpeed = speed;
		_hoverPoint = position + 2 * Utility::GetDirection(rotation);
	}

	// Runs in two phases on the host. During the hover, speed is 0 and the body is eased to the
	// hover point; afterwards the launch speed and the aim are set again in each step. Of the 3.5
	// s that DoubleBlessingSwordItem allows, 1 s goes to the hover and about 2.5 s to the flight.
	void FixedUpdate() override {
		ItemCombatProjectileEntity::FixedUpdate();
		if (IsGuest())
			return;
		// The countdown is not restarted, so once it is over this branch holds for the rest of the
		// projectile's life.
		if (_hover.IsOver()) {
			speed = _launchSpeed;
			return PhysicsBody().SetRotation(_aim);
		}
		_hover.Elapse(StepSeconds());
		speed = 0;
		PhysicsBody().MoveTo(Ease(position, _hoverPoint, 2.5f, StepSeconds()));
		// The aim is renewed in each hover step, so the one found in the last step counts. The
		// flight does not follow a target that moves afterwards.
		const engine::BoxCollider *target =
			World::MainEntity().CircleOverlapClosestPosition(position, 10, Layer::entityHitboxLayerMask);
		_aim = target ? Utility::GetAngle(position, target->Position()) : rotation;
	}

private:
	Countdown _hover{1};
	Vector2 _hoverPoint;
	float _aim = 0;
	float _launchSpeed = 0;
};

const Content<DoubleBlessingSwordRangedItemProjectileEntity> blessedSword{
	"DoubleBlessingSwordRangedItemProjectileEntity", 37, "double_blessing_sword_ranged_item_projectile",
	{.look = {.spin = 1000}, .body = ProjectileBody{}}};

// Slows to a hover, and after a second shoots at the nearest beast, or straight ahead.
class OnyxOrbItemSpawningProjectileEntity : public ItemCombatProjectileEntity {
public:
	using ItemCombatProjectileEntity::ItemCombatProjectileEntity;

	void FixedUpdate() override {
		ItemCombatProjectileEntity::FixedUpdate();
		// Guests run this too, to see the orb shrink when it shoots.
		const bool shoots = _shot.Elapse(StepSeconds());
		if (shoots) {
			// Restarting makes the shots periodic. With OnyxOrbItem's kill delay of 1.5 s, the
			// first falls at 1 s and a second would fall at 2 s, so an orb shoots once.
			_shot.Restart();
			look.size = {0.5f, 0.5f};
		}
		if (IsGuest())
			return;
		speed -= speed * EaseShare(2, StepSeconds());
		if (shoots) {
			const std::optional<Vector2> beast = FindNearestBeast(position, 15);
			// The orb's own attack goes to the shot, which is how the hit values of OnyxOrbItem
			// take effect although the orb has no cast.
			Shoot("onyx_orb_item_projectile", position, beast ? Utility::GetAngle(position, *beast) : rotation, 15,
				callerOwner, attack);
		}
	}

	void Draw(SpriteBatch &batch) override {
		// Grows the orb back from half to full size. It uses effect time, since this runs once per
		// drawn frame and not per fixed step.
		look.size = Ease(look.size, {1, 1}, 1.2f, World::MainTime().effectDeltaTime);
		ItemCombatProjectileEntity::Draw(batch);
	}

private:
	Countdown _shot{1};
};

const Content<OnyxOrbItemSpawningProjectileEntity> hoveringOrb{
	"OnyxOrbItemSpawningProjectileEntity", 73, "onyx_orb_item_spawning", {.look = {.killParticle = splinters}}};

// Alternates between full and half speed.
class TomeOfBoorItemProjectileEntity : public ItemCombatProjectileEntity {
public:
	using ItemCombatProjectileEntity::ItemCombatProjectileEntity;

	// The flag is flipped first and the factor follows the new state, so a bolt starts fast: 15.5
	// becomes 7.75 after 0.25 s and 15.5 again after 0.5 s. Halving and doubling cancel exactly,
	// so the speed does not drift.
	void FixedUpdate() override {
		if (!IsGuest() && _pulse.Elapse(StepSeconds())) {
			_pulse.Restart();
			_isSlow = !_isSlow;
			speed *= _isSlow ? 0.5f : 2;
		}
		ItemCombatProjectileEntity::FixedUpdate();
	}

private:
	Countdown _pulse{0.25f};
	bool _isSlow = false;
};

const Content<TomeOfBoorItemProjectileEntity> pulsingBolt{
	"TomeOfBoorItemProjectileEntity", 75, "tome_of_boor_item_projectile"};

// Jumps a tile ahead with each frame of its picture, and hits twice as hard at its full height.
class StaffOfIceSpikeItemProjectileEntity : public ItemCombatProjectileEntity {
public:
	using ItemCombatProjectileEntity::ItemCombatProjectileEntity;

	// std::exchange stores the present frame and yields the previous one, so the test holds only
	// in the step in which the picture changes. StaffOfIceSpikeItem sets no speed, so these jumps
	// are what carries the spike forward.
	void FixedUpdate() override {
		if (!IsGuest() && std::exchange(_lastFrame, Frame()) != Frame())
			Advance();
		ItemCombatProjectileEntity::FixedUpdate();
	}

private:
	// Checks the way, because a jump of a whole tile could skip a door or the corner between two walls.
	void Advance() {
		const Vector2 here = PhysicsBody().Position(), next = here + Utility::GetDirection(rotation);
		if (World::MainEntity().DDATileColliderLinecast(here, next, 1))
			return Kill();
		PhysicsBody().SetPosition(next);
	}

	// The damage is passed by reference, so a hit of 9 lands as 18 while frame 2 is shown.
	// Returning true lets the hit go on.
	bool OnPreCombatHit(ICombat &, DamageProperties &damage) override {
		if (Frame() == 2)
			damage.damage *= 2;
		return true;
	}

	std::int32_t _lastFrame = 0;
};

const Content<StaffOfIceSpikeItemProjectileEntity> iceSpike{"StaffOfIceSpikeItemProjectileEntity", 76,
	"staff_of_ice_spike_item_projectile", {.look = {.angle = 0.f, .killParticle = splinters}}};

// Comes back to whoever cast it.
class GalezingTomeItemProjectileEntity : public ItemCombatProjectileEntity {
public:
	using ItemCombatProjectileEntity::ItemCombatProjectileEntity;

	// The countdown is not restarted. HeadHome turns the projectile by only a share per call, so
	// the return needs Elapse to stay true after the 0.75 s.
	void FixedUpdate() override {
		if (!IsGuest() && _outward.Elapse(StepSeconds()))
			HeadHome();
		ItemCombatProjectileEntity::FixedUpdate();
	}

private:
	void HeadHome() {
		// The cast gives null both when there is no owner and when the owner is no item user. The
		// projectile then ends, as it does on reaching the user.
		const auto *user = dynamic_cast<const IItemUser *>(TryGetOwner());
		if (!user || Distance(position, user->GetPosition()) <= 0.95f)
			return Kill();
		// Wraps the difference into -180 to 180, so that the turn takes the short way. From
		// rotation 350 to an angle of 10 the plain difference is -340, which becomes 20.
		const float turn = std::remainder(Utility::GetAngle(position, user->GetPosition()) - rotation, 360.f);
		PhysicsBody().SetRotation(rotation + turn * EaseShare(25, StepSeconds()));
	}

	Countdown _outward{0.75f};
};

const Content<GalezingTomeItemProjectileEntity> returningGale{
	"GalezingTomeItemProjectileEntity", 77, "galezing_tome_item_projectile"};

// Does no damage itself: it bursts into a blow that does.
class HavocmakerItemProjectileEntity : public ItemCombatProjectileEntity {
public:
	using ItemCombatProjectileEntity::ItemCombatProjectileEntity;

private:
	// Returning false cancels this hit, so the target is hurt by the blow from the burst and not
	// by the rocket as well.
	bool OnPreCombatHit(ICombat &, DamageProperties &) override {
		Kill();
		return false;
	}
};

const Content<HavocmakerItemProjectileEntity> havocmakerRocket{"HavocmakerItemProjectileEntity", 79,
	"havocmaker_item_projectile",
	{.look = {.picture = "Content/Items/Childs/s_havocmaker_projectile",
		 .killSound = "smash",
		 .killParticle = splinters},
		.burst = ProjectileBurst{.projectile = "havocmaker_item_blow_projectile", .passesAll = true}}};

// A Blow that also shakes the camera. The player's next blow of the same kind restarts the shake.
template<class Base> class AreaBlow : public Base {
public:
	AreaBlow() : Base(Blow()) {}

	// The shake's key joins kind and owner, so blows of different players shake separately. The
	// members need this-> because they come from a base that depends on the template parameter.
	void OnSpawn() override {
		World::Main().ShakeCamera(this->idName + "_" + this->callerOwner.ToText(), this->position, 2, 5);
		Base::OnSpawn();
	}
};

const Content<AreaBlow<ItemCombatProjectileEntity>> basherBlow{
	"AncientSmasherItemProjectileEntity", 78, "ancient_smasher_item_projectile"};
// Made by the rocket's burst and not directly by an item, hence the plain CombatProjectileEntity
// as its base.
const Content<AreaBlow<CombatProjectileEntity>> rocketBlow{
	"HavocmakerItemBlowProjectileEntity", 80, "havocmaker_item_blow_projectile"};

} // namespace

} // namespace tolvaren
