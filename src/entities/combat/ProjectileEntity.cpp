/*
 * Runs a shot from its spawn to its death. In each step on the host, FixedUpdate flies the body,
 * casts for hits, animates, counts down the time left and announces the place; on a guest it only
 * animates, while messages bring place, rotation and death. Walls, landing, time and animation all
 * end a projectile through Kill, which removes it at once or leaves that to FixedUpdate after a
 * kill animation. OnSpawn has to settle speed, owner, picture and body in that order, since the
 * later ones use the earlier.
 */
#include "entities/combat/ProjectileEntity.h"

#include "audio/SoundAssets.h"
#include "entities/WorldEntity.h"
#include "entities/combat/IProjectileOwnerExtra.h"
#include "foundation/Format.h"
#include "model/tiles/TileCollider.h"
#include "net/Sync.h"
#include "player/PlayerCharacter.h"
#include "render/BatchRectangle.h"
#include "render/PictureAssets.h"
#include "render/Shadow.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldLighting.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

namespace tolvaren {

namespace {

// Follows the projectile's id in a message. Guests ignore unknown kinds.
enum class ProjectileMessage : std::uint8_t { Kill };
enum class ProjectileOptionalMessage : std::uint8_t {
	Update, // position and rotation; for a lobbed projectile also elevation and drawn velocity
};

constexpr std::size_t maxCastHit = 100;
// Up to this height the collider is on; the cast needs the projectile to be strictly below it.
constexpr float harmlessElevation = 0.5f;
// Below 0, because a lob starts at 0 and must outlive its first step. With no upward speed and
// gravity 9.8 it lands after about 0.17 s.
constexpr float landedElevation = -0.15f;
constexpr float longestLob = 10;
constexpr Vector2 contactMargin{0.05f, 0.05f}; // a body collides a little before its box overlaps a wall
constexpr float slimWidth = 0.03f;

} // namespace

ProjectileEntity::ProjectileEntity(const Values &values)
	: speed(values.speed), look(values.look), body(values.body), arc(values.arc), cast(values.cast),
	  killDelay(values.killDelay), _extraSpeed(values.extraSpeed), _killAnimationLeft(values.killAnimationTime),
	  _hasKillAnimation(values.killAnimationTime > 0) {}

void ProjectileEntity::OnLoadPhaseOne() {
	look.CheckKeys();
	texture = look.LoadPicture();
}

// ---- Coming and going

void ProjectileEntity::OnServerSpawnWriteMessage(IDataContainer &message) {
	// OnPreClientSpawn reads these in the same order.
	message.Write(callerOwner, rotation, speed);
}

void ProjectileEntity::OnPreClientSpawn(IDataContainer &message) {
	message.ReadInto(callerOwner, rotation, speed);
	// A NaN or infinity would spread into velocity and position, so the spawn fails here instead.
	if (!std::isfinite(rotation) || !std::isfinite(speed) || IsOwnShooter())
		throw Error(Format("Projectile {0} cannot have been shot by {1} with rotation {2} and speed {3}", worldId,
			callerOwner.ToText(), rotation, speed));
}

// Whether the chain of shooters leads back to this projectile: the search for its owner would then never end.
bool ProjectileEntity::IsOwnShooter() const {
	for (const ProjectileEntity *shot = this; shot && shot->callerOwner.callerType == CallerWorldType::Entity;) {
		// The cast gives null for a shooter that is not a projectile, and that ends the walk.
		shot = dynamic_cast<const ProjectileEntity *>(World::MainEntity().TryGetEntity(shot->callerOwner.callerId));
		if (shot == this)
			return true;
	}
	return false;
}

void ProjectileEntity::OnSpawn() {
	World &world = World::Main();
	// A guest has its speed from the spawn message; a random draw of its own would give another
	// one.
	if (!IsGuest() && _extraSpeed > 0)
		speed += world.Random().NextFloat(_extraSpeed);
	// Comes after the extra speed, which changes how long the flight to the target takes. A guest
	// has no target and is sent elevation and drawn velocity instead.
	if (arc && spawnTargetPointer)
		arc->upwardSpeed =
			Utility::CalculateSmoothParabola(position, *spawnTargetPointer, longestLob, speed, arc->gravity);

	// _ownerExtra is a bare pointer into the object that _owner shares, so it is valid only as
	// long as _owner is held; LetGoOfOthers drops both together.
	if (Actor *owner = TryGetOwner()) {
		_owner = owner->shared_from_this();
		_ownerExtra = dynamic_cast<IProjectileOwnerExtra *>(owner);
	}
	// Called before the picture, frame and body are made, so that changes the owner makes to look
	// or body still count.
	if (_ownerExtra)
		_ownerExtra->OnProjectileSpawn(*this);

	texture = look.LoadPicture();
	_frame = look.frame;
	_frameTimeLeft = look.animation ? look.animation->delay : 0;
	// A spinning picture needs an angle of its own, which Draw then advances; this replaces a
	// fixed angle from the values.
	if (look.spin != 0)
		look.angle = rotation;
	// SlimAtWall asks who the owner is, so _owner must be set by now.
	if (body)
		SpawnBody();

	world.Sound().Play(SoundAssets::GetSoundGroup(look.spawnSound), position);
	if (!look.spawnParticle.empty())
		world.Particles().SpawnParticle(ParticleContent::GetID(look.spawnParticle), position);
}

void ProjectileEntity::SpawnBody() {
	_body = EntityBody::Spawn(*this, position, rotation);
	_body->SetShape(body->size, body->offset);
	// On a guest, the projectile follows the host's copy, even high above a wall.
	const bool meetsWalls = !body->passesTiles && !IsGuest();
	_body->compositeCollider->SetEnabled(meetsWalls);
	if (meetsWalls && dynamic_cast<const PlayerCharacter *>(_owner.get()))
		SlimAtWall();
}

// A player's shot is wider than the player and may begin behind him, so a wall beside him would end it at once. Near a
// wall its body is therefore a thin line, which meets only walls ahead, or between the hand and the shot.
void ProjectileEntity::SlimAtWall() {
	constexpr std::int32_t walls = Layer::tileLayerMask | 1 << Layer::worldBorderLayer;
	// Without a hand there is nothing to measure from, and only the overlap test below decides.
	const bool isBeyondWall = hand && engine::Physics::LineCast(*hand, position, walls);
	const Vector2 center = position + Rotate(body->offset, rotation);
	// The line test is needed as well: a shot wholly beyond a thin wall overlaps nothing.
	if (!isBeyondWall && !engine::Physics::OverlapBox(center, body->size + contactMargin, rotation, walls))
		return;
	// Both are measured along the flight from the projectile's position. With size.x 1, no offset
	// and a hand 0.6 behind a wall, front is 0.5 and back 0.6: the line is 1.1 long, its center
	// lies at -0.05, and it reaches from the hand to the front of the shot.
	const float front = body->offset.x + body->size.x / 2, back = isBeyondWall ? Distance(*hand, position) : 0;
	_body->SetShape({back + front, slimWidth}, {(front - back) / 2, 0});
}

void ProjectileEntity::Kill() {
	if (isDead || isDestroying)
		return;
	// Set before the callbacks, so that a Kill from within them returns at once.
	isDead = true;
	// Guests do not know of a projectile that has not spawned yet.
	if (!isInitialized)
		return Destroy();

	GetSync().Announce(ProjectileMessage::Kill);
	ShowDeath();
	// Comes before Destroy, because OnDestroy gives up the body and the owner.
	OnKillCallback();
	if (!_hasKillAnimation)
		Destroy();
}

void ProjectileEntity::ShowDeath() {
	// The burst drifts on along the flight at 15% of the speed: 1.5 for a shot of speed 10.
	if (!look.killParticle.empty())
		World::MainParticle().SpawnBurst(ParticleContent::GetID(look.killParticle), position,
			Utility::CreateColor32MinMax(look.killColor, 20), Utility::GetDirection(rotation) * speed * 0.15f);
	World::MainSound().Play(SoundAssets::GetSoundGroup(look.killSound), position);
}

// Guests ignore the contact and wait for the host's Kill message.
void ProjectileEntity::OnCollisionEnter(const engine::Contact &) {
	if (!IsGuest())
		Kill();
}

void ProjectileEntity::OnDestroy() {
	if (_body)
		_body->Destroy();
	LetGoOfOthers();
}

void ProjectileEntity::LetGoOfOthers() {
	_owner.reset();
	_ownerExtra = nullptr;
}

// ---- A step

engine::Body &ProjectileEntity::PhysicsBody() const {
	return *_body->attachedBody;
}

void ProjectileEntity::FixedUpdate() {
	const float seconds = World::MainTime().fixedDeltaTime;
	if (IsGuest())
		return Animate(seconds);

	// Flies first, so that the cast uses this step's place and elevation, and is left out if the
	// projectile has just landed.
	if (_body)
		Fly(seconds);
	if (cast && isCastingActive && !isDead && _elevation < harmlessElevation)
		Cast();
	Animate(seconds);

	// A death in Fly, Cast or Animate already counts this step's time; one by killDelay, further
	// down, starts counting in the next step.
	if (isDead && _hasKillAnimation && (_killAnimationLeft -= seconds) <= 0)
		Destroy();
	// An infinite delay stays infinite and never runs out. After death the count goes on, but Kill
	// then does nothing.
	if ((killDelay -= seconds) <= 0)
		Kill();
	AnnouncePlace();
}

void ProjectileEntity::Fly(float seconds) {
	engine::Body &flying = PhysicsBody();
	// Taken anew from the body's rotation in each step, which is why rotating the body steers the
	// projectile.
	const Vector2 velocity = Utility::GetDirection(flying.Rotation()) * speed;
	if (arc) {
		_flightTime += seconds;
		// Computed from the whole flight time rather than summed up. With upward speed 4.9 and
		// gravity 9.8 it is 1.225 after 0.5 s and 0 again after 1 s.
		_elevation = arc->upwardSpeed * _flightTime - arc->gravity * _flightTime * _flightTime / 2;
		// Height is drawn as a shift in y, so the vertical speed is added to y to give the
		// direction the eye sees.
		_seenVelocity = velocity + Vector2{0, arc->upwardSpeed - arc->gravity * _flightTime};
		_body->collider->SetEnabled(_elevation <= harmlessElevation);
		if (_elevation < landedElevation)
			Kill();
	}

	flying.SetVelocity(velocity);
	// Brings the angle into one turn: -90 becomes 270, and 450 becomes 90.
	rotation = flying.Rotation() - 360 * std::floor(flying.Rotation() / 360);
	position = flying.Position();
	if (body->colliderCheckSize >= 0) {
		const Vector2Int cell = World::GetWorldPositionIndex(position);
		World::MainEntity().AddPositionToQueue(cell.x, cell.y, body->colliderCheckSize);
	}
}

void ProjectileEntity::Cast() {
	// The tiles need their hitboxes before the cast, or it would not find them.
	if (cast->tileCheckSize) {
		const Vector2Int cell = World::GetWorldPositionIndex(position);
		World::MainEntity().AddHitboxColliderToWorld(cell.x, cell.y, cast->tileLayerBits, *cast->tileCheckSize);
	}

	const Vector2 origin = position + Rotate(cast->offset, rotation);
	// With no direction and no length, either cast tests only the place where the projectile is
	// now.
	if (cast->radius > 0)
		engine::Physics::CircleCast(origin, cast->radius, {}, 0, cast->layers, _hits);
	else
		engine::Physics::BoxCast(origin, cast->box, rotation, {}, 0, cast->layers, _hits);

	// Filtered before the limit is applied, so that spared targets do not use up places: of 120
	// hits with 30 spared, all 90 others are passed on.
	std::erase_if(_hits, [this](const engine::Hit &hit) { return SkipsCastHit(hit); });
	OnCastHit(std::span(_hits).first(std::min(_hits.size(), maxCastHit)));
}

bool ProjectileEntity::SkipsCastHit(const engine::Hit &hit) const {
	const Actor *target = ActorPart::OwnerOf(*hit.collider);
	if (target && _ownerExtra && _ownerExtra->OnProjectileSkipCasting(*target))
		return true;
	if (!cast->tileCheckSize)
		return false;
	// A cast that looks for tiles drops whatever has no TileHitbox, actors included.
	const TileHitbox *tile = hit.collider->Object().Get<TileHitbox>();
	return !tile || !Utility::CheckBitsActive(cast->tileLayerBits, tile->tilePosition.layer);
}

void ProjectileEntity::Animate(float seconds) {
	if (!look.animation || (_frameTimeLeft -= seconds) > 0)
		return;
	const ProjectileAnimation &animation = *look.animation;
	_frameTimeLeft = animation.delay;
	// Each frame lasts one delay, the last one too: frames 0 to 3 at 0.1 s end after about 0.4 s.
	if (++_frame <= animation.lastFrame)
		return;

	// Without a loop the frame stays at the last one, and Draw leaves the picture out from now on.
	// This point is reached again after each further delay, which is harmless because a second
	// Kill does nothing.
	_frame = animation.loops ? look.frame : animation.lastFrame;
	_isAnimationOver = !animation.loops;
	if (animation.kills && !IsGuest())
		Kill();
}

// ---- Messages

void ProjectileEntity::AnnouncePlace() const {
	// An update may get lost, since the next step sends a fresh one.
	const Sync sync = GetOptionalSync().Lossy();
	// The reader decides by its own arc whether to expect the last two values, so host and guest
	// must agree on having one.
	if (arc)
		sync.Announce(ProjectileOptionalMessage::Update, position, rotation, _elevation, _seenVelocity);
	else
		sync.Announce(ProjectileOptionalMessage::Update, position, rotation);
}

void ProjectileEntity::ReadServerEntityMessage(IDataContainer &message) {
	if (message.Read<ProjectileMessage>() == ProjectileMessage::Kill)
		Kill();
}

void ProjectileEntity::ReadServerOptionalEntityMessage(IDataContainer &message) {
	if (message.Read<ProjectileOptionalMessage>() != ProjectileOptionalMessage::Update)
		return;
	position = message.ReadPosition();
	// The body has to follow, because DrawPosition asks it for the place.
	if (_body)
		PhysicsBody().MoveTo(position);
	message.ReadInto(rotation);
	if (arc)
		message.ReadInto(_elevation, _seenVelocity);
}

// ---- Drawing

Vector2 ProjectileEntity::DrawPosition() const {
	return _body ? _body->InterpolatedPosition() : position;
}

void ProjectileEntity::Draw(SpriteBatch &batch) {
	World &world = World::Main();
	const float seconds = world.Time().effectDeltaTime;
	interpolatedPosition = DrawPosition();
	// Kept within one turn: 350 degrees with a spin of 200 gives 10 after 0.1 s.
	if (look.spin != 0)
		look.angle = std::fmod(look.angle.value_or(0) + look.spin * seconds, 360.f);

	// Only picture and shadow end with the animation; the light stays.
	if (texture && !_isAnimationOver) {
		DrawPicture(batch, interpolatedPosition + look.offset);
		if (look.hasShadow) {
			// Leaves out the elevation, so the shadow of a lob stays on the ground while its
			// picture rises.
			const Vector2 at = interpolatedPosition + Vector2{0, -0.5f};
			DrawShadow(batch, at, world.GetDepth(at.y - look.size.y / 2) + 0.1f, 1);
		}
	}
	if (look.light)
		world.Lighting().EmitDynamicLight("cp-" + std::to_string(worldId),
			{interpolatedPosition.x, interpolatedPosition.y, look.light->size.x, look.light->size.y},
			PictureAssets::defaultLightTexture, 0, look.light->color, seconds);
}

void ProjectileEntity::DrawPicture(SpriteBatch &batch, Vector2 at) const {
	// A fixed or spinning angle comes first, then the visible curve of a lob, then the flight
	// direction.
	const float angle = look.angle.value_or(arc ? Utility::GetAngle(_seenVelocity) : rotation);
	// The elevation lifts the quad only. The depth is taken from at.y, so a high lob is sorted by
	// its spot on the ground.
	BatchRectangle quad(at.x, at.y + _elevation, look.size.x, look.size.y);
	quad.Rotate(angle, quad.centerX, quad.centerY);
	batch.ClearColor();
	if (!look.beam)
		return batch.CenterSet(texture, _frame, quad, World::Main().GetDepth(at.y - look.size.y / 2));

	const Vector2 stride = Utility::GetDirection(angle) * look.size.x;
	// With 3 segments this draws five quads, one picture width apart, with frames 0, 1, 1, 1 and 2
	// counted from _frame.
	for (int i = 0; i < look.beam->segments + 2; i++) {
		batch.CenterSet(texture, _frame + (i == 0 ? 0 : i <= look.beam->segments ? 1 : 2), quad, look.beam->depth);
		quad.Translate(stride.x, stride.y);
	}
}

} // namespace tolvaren
