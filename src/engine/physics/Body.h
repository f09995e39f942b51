#pragma once

#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

#include <cstdint>
#include <memory>

namespace engine {

// Moves its object by physics. The boxes on that object are its shape, and solid colliders of the layers it collides
// with stop it, see Physics::LetCollide. In fixed steps object and body are at the same place. In frames the object is
// drawn up to one step behind the body, so game rules and tests read the body's position.
class Body : public Component {
public:
	Body();
	~Body() override;

	Vector2 Position() const; // after the last step, or as set since
	Vector2 Velocity() const;
	float Rotation() const;
	void SetPosition(Vector2 position); // teleports at once; keeps the velocity
	void MoveTo(Vector2 position);      // arrives in the next step unless walls stop it; a move over 2 tiles teleports
	void SetVelocity(Vector2 velocity);
	void SetRotation(float degrees);
	void AddImpulse(Vector2 impulse);
	void SetDrag(float drag);
	void SetFreezeRotation(bool frozen);
	// Whether the body touched a solid collider of these layers in the last step.
	bool IsTouching(std::uint32_t mask) const;

	void OnEnable() override;
	void OnDisable() override;

private:
	friend class PhysicsWorld;
	struct State;
	std::unique_ptr<State> _state;
};

} // namespace engine
