/*
 * Defines the projectiles that bosses send out and moves the two that need code of their own, the
 * laser and the sword. Both are steered from outside through shared state: the laser reads a
 * shared position, and a sword watches a ring that its boss owns. Their FixedUpdate places the
 * body first and then lets the base class do its step. Their Draw changes look.size first, so that
 * the base class draws them opening, growing or closing.
 */
#include "content/creatures/bosses/BossProjectiles.h"

#include "content/ProjectileParts.h"
#include "content/creatures/bosses/Glow.h"
#include "foundation/Ease.h"
#include "foundation/Utility.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/actors/EntityContent.h"
#include "net/NetworkMode.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

using namespace projectile;

// The key of laserProjectile below. The static DrawOrigin needs it to find the texture, as it has
// no projectile at hand.
const ContentId<EntityContent> laserKind{"dezidovov_laser_projectile_entity"};
constexpr ProjectileBeam laserBeam{.segments = 40, .depth = -9.5f};
constexpr int laserOriginCell = 3;
// In widths a second: a beam opens or closes fully in 0.1 seconds.
constexpr float laserOpeningSpeed = 10;
constexpr int laserLightSpacing = 3;
constexpr Color32 laserLight{255, 90, 110, 255};

constexpr float swordSpeed = 17.5f;
constexpr Vector2 swordSize{2, 2};
constexpr float swordRingRadius = 1.25f;
// One lap takes 360 / 500 = 0.72 seconds.
constexpr float swordCirclingSpeed = 500; // degrees a second

// Used for the body and for the cast, so that both cover the same strip. A box 39.5 long and
// centred 20.5 ahead reaches from 0.75 to 40.25, which fits the 40 segments of laserBeam; change
// them together.
constexpr Vector2 beamSize{39.5f, 0.25f};
constexpr Vector2 beamOffset{20.5f, 0};

// clang-format off
const Content<CombatProjectileEntity> bossProjectiles[] = {
	{"DesertRogueSwordProjectileEntity", 20, "desert_rogue_sword_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_desert_rogue_sword_projectile", .cellSize = 32,
			.animation = ProjectileAnimation{.lastFrame = 2, .kills = true}, .size = {2, 2},
			.light = ProjectileLight{{230, 210, 200, 255}, {5, 5}}},
		.cast = ProjectileCast{.radius = 1, .time = 0}, .pierce = everybody}},
	{"DesertRogueArrowProjectileEntity", 21, "desert_rogue_arrow_projectile", {
		.look = {.picture = "Content/Items/Childs/s_wooden_arrow_projectile",
			.light = ProjectileLight{{130, 150, 200, 255}, {2.5f, 2.5f}}, .killSound = "arrow_impact", .killParticle = splinters},
		.body = ProjectileBody{dart}, .cast = ProjectileCast{.box = dart}, .killDelay = 5}},

	{"DezidovovJudgementBulletProjectileEntity", 70, "dezidovov_judgement_bullet_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_dezidovov_projectile", .frame = 1,
			.light = ProjectileLight{{255, 130, 140, 255}, {3, 3}}, .killParticle = drops, .killColor = stoneGrey},
		.body = ProjectileBody{.size = dart, .passesTiles = true}, .cast = ProjectileCast{.box = dart},
		.extraSpeed = 2, .killDelay = 2, .attack = {.inflicts = {{"on_fire", 10}}}}},
	{"DezidovovJudgementTearProjectileEntity", 71, "dezidovov_judgement_tear_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_dezidovov_projectile", .hasShadow = true,
			.light = ProjectileLight{{255, 130, 140, 255}, {4, 4}}, // many fall by night: larger ones would flash too much
			.killSound = "spawn_cast", .killParticle = drops, .killColor = stoneGrey},
		.body = ProjectileBody{.size = lump, .colliderCheckSize = 0}, .arc = ProjectileArc{50},
		.cast = ProjectileCast{.radius = 0.45f},
		.killDelay = 15, .burst = ProjectileBurst{"dezidovov_judgement_bullet_projectile", 3, 8}}},
};

// The width starts at 0 because Draw opens the beam. The kill animation time leaves a dead beam
// long enough on screen to close again.
const Content<DezidovovLaserProjectileEntity> laserProjectile{
	"DezidovovLaserProjectileEntity", 69, "dezidovov_laser_projectile_entity", {
		.look = {.picture = "Content/Entities/Childs/s_dezidovov_laser_projectile", .size = {1, 0}, .beam = laserBeam,
			.killParticle = drops, .killColor = {255, 243, 141, 255}},
		.body = ProjectileBody{.size = beamSize, .offset = beamOffset, .passesTiles = true},
		.cast = ProjectileCast{.box = beamSize, .offset = beamOffset}, .killDelay = 20, .killAnimationTime = 1,
		.pierce = {.count = -1, .frameTime = 0.5f}, .attack = {.inflicts = {{"on_fire", 10}}}}};

const Content<DidedodezSwordProjectileEntity> swordProjectile{
	"DidedodezSwordProjectileEntity", 34, "didedodez_sword_projectile", {
		.look = {.picture = "Content/Entities/Childs/s_didedodez_sword_projectile", .cellSize = 32, .size = {0, 0},
			.spin = 1000, .light = ProjectileLight{{110, 190, 255, 255}, {4, 4}}, .killParticle = splinters},
		.body = ProjectileBody{.size = lump, .passesTiles = true, .colliderCheckSize = -1},
		.cast = ProjectileCast{.radius = 0.65f}, .killDelay = 15, .pierce = {.count = -1, .frameTime = 0.25f}}};
// clang-format on

} // namespace

// ---- The laser

void DezidovovLaserProjectileEntity::TurnTo(float degrees) {
	if (isInitialized && !isDestroying)
		PhysicsBody().SetRotation(degrees);
}

void DezidovovLaserProjectileEntity::FixedUpdate() {
	// The position is shared, so the beam follows its source without being told of each move.
	if (followPosition)
		PhysicsBody().MoveTo(followPosition->value);
	CombatProjectileEntity::FixedUpdate();
}

void DezidovovLaserProjectileEntity::Draw(SpriteBatch &batch) {
	const float change = laserOpeningSpeed * World::MainTime().effectDeltaTime;
	// A dead beam narrows at the speed at which a live one widens. The clamp stops it at 0 and 1
	// however long the frame was.
	look.size.y = std::clamp(look.size.y + (isDead ? -change : change), 0.f, 1.f);
	CombatProjectileEntity::Draw(batch);

	const Vector2 origin = interpolatedPosition;
	DrawOrigin(batch, origin, look.size);
	// Places lights at 3, 6 and so on up to 39, thirteen in all. The distance serves as the name
	// of the light, which keeps them apart and the same from frame to frame. They shrink with the
	// beam, and a closed beam sets none.
	for (int along = laserLightSpacing; along < laserBeam.segments && look.size.y > 0; along += laserLightSpacing)
		Glow(*this, std::to_string(along), origin + Utility::GetDirection(rotation) * static_cast<float>(along),
			3 * laserLightSpacing * look.size.y, laserLight);
}

void DezidovovLaserProjectileEntity::DrawOrigin(SpriteBatch &batch, Vector2 at, Vector2 size) {
	batch.ClearColor();
	batch.CenterSet(laserKind->texture, laserOriginCell, at.x, at.y, laserBeam.depth - 0.05f, size.x, size.y);
}

// ---- The sword

void DidedodezSwordProjectileEntity::OnSpawn() {
	CombatProjectileEntity::OnSpawn();
	_start = position;
}

// The host alone steers. Without a ring the sword flies; with a living ring it guards; when the
// ring is gone it dies. The optional around the weak pointer is what tells a sword that never
// joined from one whose ring has expired, as lock() gives null for both.
void DidedodezSwordProjectileEntity::FixedUpdate() {
	if (!IsGuest()) {
		const float seconds = World::MainTime().fixedDeltaTime;
		_takingPlace.RunDown(seconds);
		if (!_ring)
			Fly(seconds);
		else if (const std::shared_ptr<const Ring> ring = _ring->lock())
			Guard(*ring, seconds);
		else
			Kill();
	}
	CombatProjectileEntity::FixedUpdate();
}

// Covers a share of the remaining way from _start, so the sword slows as it arrives. A share above
// 1 would overshoot on a long step.
void DidedodezSwordProjectileEntity::Approach(float reach, float share) {
	_offset = Lerp(_offset, Utility::GetDirection(rotation) * reach, std::min(share, 1.f));
	PhysicsBody().MoveTo(_start + _offset);
}

void DidedodezSwordProjectileEntity::Fly(float seconds) {
	if (_takingPlace.IsOver())
		speed = swordSpeed;
	else
		Approach(_reach, swordSpeed * seconds);
}

// Circling takes precedence over the half second of taking place, and puts the sword straight on
// the full radius. Otherwise it floats out from _start, and the early return keeps the last line
// from placing it a second time. Afterwards _offset stays as it was and is added to the ring's
// centre, so the sword moves with the ring.
void DidedodezSwordProjectileEntity::Guard(const Ring &ring, float seconds) {
	if (ring.circles) {
		PhysicsBody().SetRotation(rotation += swordCirclingSpeed * seconds);
		_offset = Utility::GetDirection(rotation) * swordRingRadius;
	} else if (!_takingPlace.IsOver())
		return Approach(swordRingRadius, 5 * seconds);
	PhysicsBody().MoveTo(ring.center + _offset);
}

void DidedodezSwordProjectileEntity::Draw(SpriteBatch &batch) {
	look.size = Ease(look.size, swordSize, 25, World::MainTime().effectDeltaTime);
	CombatProjectileEntity::Draw(batch);
}

} // namespace tolvaren
