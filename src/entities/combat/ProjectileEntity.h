#pragma once

#include "engine/base/Handle.h"
#include "engine/physics/Physics.h"
#include "entities/combat/ProjectileValues.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/Entity.h"
#include "physics/ActorBody.h"

#include <span>

namespace tolvaren {

class IProjectileOwnerExtra;

// The values of one kind of projectile.
struct ProjectileValues {
	ProjectileLook look = {};
	std::optional<ProjectileBody> body = {};
	std::optional<ProjectileArc> arc = {};
	std::optional<ProjectileCast> cast = {};
	float speed = 0;
	float extraSpeed = 0; // up to that much is added at random
	float killDelay = forever;
	float killAnimationTime = 0; // how long it stays after its death

	// Only for a CombatProjectileEntity.
	ProjectilePierce pierce = {};
	Attack attack = {};
	std::optional<ProjectileBurst> burst = {}; // at its death
};

// Anything that is shot, thrown or swung. Whoever queues one on the host sets its fields before it spawns. The host
// alone moves it, looks for hits and kills it; guests draw what they are told. Projectiles are never saved.
class ProjectileEntity : public Entity, public ICollision {
public:
	using Values = ProjectileValues;

	explicit ProjectileEntity(const Values &values);

	CallerWorld callerOwner; // who shot it
	float rotation = 0;      // the direction of flight
	float speed = 0;
	std::optional<Vector2> spawnTargetPointer; // where a lobbed one is to land; none on a guest
	std::optional<Vector2> hand;               // where its item's user stood; none on a guest, or if no item made it
	// Copied from the values of its kind. May be changed before the projectile spawns, but guests are not told.
	ProjectileLook look;
	std::optional<ProjectileBody> body;
	std::optional<ProjectileArc> arc;
	std::optional<ProjectileCast> cast;
	float killDelay; // seconds left to live

	bool isCastingActive = true;
	bool isDead = false;

	// A second call does nothing. A projectile that is killed while still queued never spawns.
	void Kill();
	std::int32_t Frame() const { return _frame; }
	Vector2 DrawPosition() const;
	// Rotate it to steer the projectile. Throws if there is no body.
	engine::Body &PhysicsBody() const;

	Actor &GetOwner() override { return callerOwner.GetOwner(); }
	Actor *TryGetOwner() override { return callerOwner.TryGetOwner(); }

	void OnLoadPhaseOne() override;
	void OnServerSpawnWriteMessage(IDataContainer &message) override;
	void OnPreClientSpawn(IDataContainer &message) override;
	void OnSpawn() override;
	void FixedUpdate() override;
	void Draw(SpriteBatch &batch) override;
	void OnDestroy() override;
	void LetGoOfOthers() override;
	void OnCollisionEnter(const engine::Contact &contact) override;
	void OnCollisionExit(const engine::Contact &contact) override { OnCollisionEnter(contact); }
	void ReadServerEntityMessage(IDataContainer &message) override;
	void ReadServerOptionalEntityMessage(IDataContainer &message) override;

protected:
	// Called on all devices.
	virtual void OnKillCallback() {}
	// Called on the host with what the cast of this step has hit.
	virtual void OnCastHit(std::span<const engine::Hit>) {}
	// By default true for hits on those whom the owner spares and, in a cast that looks for tiles (see
	// ProjectileCast::tileCheckSize), for all but the tiles on its layers.
	virtual bool SkipsCastHit(const engine::Hit &hit) const;

	// The shooter; set when the projectile spawns, and kept if the shooter leaves the world. May be none.
	std::shared_ptr<Actor> _owner;

private:
	bool IsOwnShooter() const;
	void SpawnBody();
	void SlimAtWall();
	void Fly(float seconds);
	void Cast();
	void Animate(float seconds);
	void AnnouncePlace() const;
	void ShowDeath();
	void DrawPicture(SpriteBatch &batch, Vector2 at) const;

	const float _extraSpeed;
	float _killAnimationLeft;
	const bool _hasKillAnimation;
	IProjectileOwnerExtra *_ownerExtra = nullptr;
	engine::Handle<EntityBody> _body;
	std::vector<engine::Hit> _hits;

	std::int32_t _frame = 0;
	float _frameTimeLeft = 0;
	bool _isAnimationOver = false;

	float _flightTime = 0;
	float _elevation = 0;
	Vector2 _seenVelocity; // of a lobbed projectile, rise and fall included
};

} // namespace tolvaren
