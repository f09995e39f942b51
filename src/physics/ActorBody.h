#pragma once

#include "engine/physics/Body.h"
#include "physics/ActorPart.h"

namespace tolvaren {

// An owner that wants to hear when its body touches a tile or the world's border, and when it lets go.
class ICollision {
public:
	virtual void OnCollisionEnter(const engine::Contact &contact) = 0;
	virtual void OnCollisionExit(const engine::Contact &contact) = 0;

protected:
	~ICollision() = default;
};

// A part that physics moves. Rules read Position, drawing reads InterpolatedPosition.
class ActorBody : public ActorPart {
public:
	engine::Body *attachedBody = nullptr;
	engine::CompositeCollider *compositeCollider = nullptr; // a second switch of the collider

	Vector2 Position() const { return attachedBody->Position(); }
	Vector2 InterpolatedPosition() const { return Object().Position().Plane(); }
	Vector2 Velocity() const { return attachedBody->Velocity(); }
};

// Of a creature or a projectile: tiles and the border stop it. It has a humanoid's size at first, and may turn.
class EntityBody : public ActorBody {
public:
	static EntityBody &Spawn(Actor &owner, Vector2 position, float degrees = 0);

	void OnContactBegin(const engine::Contact &contact) override;
	void OnContactEnd(const engine::Contact &contact) override;
};

// The same for a player; it never turns and reports no contacts.
class PlayerBody : public ActorBody {
public:
	static PlayerBody &Spawn(Actor &owner, Vector2 position);
};

// Of what lies on the ground: nothing stops it, but it soon comes to rest.
class PickupBody : public ActorBody {
public:
	static PickupBody &SpawnForItem(Actor &owner, Vector2 position);
	static PickupBody &SpawnForExperience(Actor &owner, Vector2 position);

	// One fixed step of its glide to a player.
	void MoveTowards(Vector2 point, float seconds);
};

} // namespace tolvaren
