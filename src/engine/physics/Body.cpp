/*
 * Checks the numbers that game code gives a body and keeps them in a state that outlives the Box2D
 * body. That body exists only between OnEnable and OnDisable, so values set earlier wait in the
 * state until PhysicsWorld::AddBody applies them.
 */
#include "engine/physics/Body.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"

#include <cmath>
#include <stdexcept>
#include <string>

namespace engine {

namespace {

// With a NaN, Box2D would later end the program.
template<class... Numbers> void RequireFinite(const Body &body, const char *what, Numbers... numbers) {
	if (!(std::isfinite(numbers) && ...))
		throw std::invalid_argument(std::string("the ") + what + " of " + body.Object().name + " must be finite");
}

} // namespace

Body::Body() : _state(std::make_unique<State>()) {}

Body::~Body() = default;

void Body::OnEnable() {
	PhysicsWorld::AddBody(*this);
}

void Body::OnDisable() {
	PhysicsWorld::RemoveBody(*this);
}

Vector2 Body::Position() const {
	return _state->position;
}

// Collisions and drag change the velocity inside Box2D, so its value counts while the body exists.
// RemoveBody copies it back into the state.
Vector2 Body::Velocity() const {
	if (!_state->body)
		return _state->velocity;
	const b2Vec2 velocity = _state->body->GetLinearVelocity();
	return {velocity.x, velocity.y};
}

float Body::Rotation() const {
	return _state->rotation;
}

void Body::SetPosition(Vector2 position) {
	RequireFinite(*this, "position", position.x, position.y);
	PhysicsWorld::Place(*this, position);
}

// Only notes the target. The next step flies there, and a second call before it replaces the
// first.
void Body::MoveTo(Vector2 position) {
	RequireFinite(*this, "target", position.x, position.y);
	_state->target = position;
}

void Body::SetVelocity(Vector2 velocity) {
	RequireFinite(*this, "velocity", velocity.x, velocity.y);
	_state->velocity = velocity;
	if (_state->body)
		_state->body->SetLinearVelocity({velocity.x, velocity.y});
}

void Body::SetRotation(float degrees) {
	RequireFinite(*this, "rotation", degrees);
	if (degrees != _state->rotation)
		PhysicsWorld::Turn(*this, degrees);
}

// PhysicsWorld gives bodies a mass of 1, so the impulse equals the change in velocity: (3, 0)
// turns (1, 2) into (4, 2).
void Body::AddImpulse(Vector2 impulse) {
	SetVelocity(Velocity() + impulse);
}

void Body::SetDrag(float drag) {
	RequireFinite(*this, "drag", drag);
	_state->drag = drag;
	PhysicsWorld::UpdateMass(*this);
}

void Body::SetFreezeRotation(bool frozen) {
	_state->isFrozen = frozen;
	PhysicsWorld::UpdateMass(*this);
}

bool Body::IsTouching(std::uint32_t mask) const {
	return (_state->touching & mask) != 0;
}

} // namespace engine
