#pragma once

#include "engine/physics/Body.h"
#include "physics/ActorPart.h"

namespace tolvaren {

// An owner that is told when its body begins and ceases to touch a tile or the world's border.
class ICollision {
public:
	virtual void OnCollisionEnter(const engine::Contact &contact) = 0;
	virtual void OnCollisionExit(const engine::Contact &contact) = 0;

protected:
	~ICollision() = default;
};

// The part of an actor that physics moves. Game rules read Position, drawing reads InterpolatedPosition.
class ActorBody : public ActorPart {
public:
	engine::Body *attachedBody = nullptr;
	// Walls stop the body only while this and `collider` are enabled.
	engine::CompositeCollider *compositeCollider = nullptr;

	Vector2 Position() const { return attachedBody->Position(); }
	Vector2 InterpolatedPosition() const { return Object().Position().Plane(); }
	Vector2 Velocity() const { return attachedBody->Velocity(); }
};

// A creature's or projectile's body. Tiles and the border can stop it. It starts with a humanoid's size.
class EntityBody : public ActorBody {
public:
	static EntityBody &Spawn(Actor &owner, Vector2 position, float degrees = 0);

	void OnContactBegin(const engine::Contact &contact) override;
	void OnContactEnd(const engine::Contact &contact) override;
};

// Like an EntityBody, but it never turns and reports no contacts.
class PlayerBody : public ActorBody {
public:
	static PlayerBody &Spawn(Actor &owner, Vector2 position);
};

// The body of something that lies on the ground. Nothing but drag stops it.
class PickupBody : public ActorBody {
public:
	static PickupBody &SpawnForItem(Actor &owner, Vector2 position);
	static PickupBody &SpawnForExperience(Actor &owner, Vector2 position);

	// Moves one step towards the point, at a fixed speed.
	void MoveTowards(Vector2 point, float seconds);
};

} // namespace tolvaren
