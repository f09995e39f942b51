/*
 * Keeps the settings of a box and queues the box with PhysicsWorld::Change whenever one of them
 * changes. The search tree and the Box2D shape follow later, when the queue is worked in, so
 * several changes in a row cost one update.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"

#include <cmath>
#include <stdexcept>
#include <utility>

namespace engine {

// Numbers colliders from 1 in order of creation; query results are sorted by it.
BoxCollider::BoxCollider() : _state(std::make_unique<State>()) {
	static int lastOrder = 0;
	_state->order = ++lastOrder;
}

// Must run while the state still exists, because it removes the shape and tree leaf recorded
// there.
BoxCollider::~BoxCollider() {
	PhysicsWorld::Forget(*this);
}

void BoxCollider::OnEnable() {
	_state->isActive = true;
	// Lets a contact noted before the object was hidden be told apart from one noted after it was
	// shown again.
	_state->activations++;
	_state->isOnComposite = PhysicsWorld::IsCompositeOn(Object());
	PhysicsWorld::Change(*this);
}

void BoxCollider::OnDisable() {
	_state->isActive = false;
	PhysicsWorld::Change(*this);
}

Vector2 BoxCollider::Position() const {
	return Object().Position().Plane();
}

Vector2 BoxCollider::Size() const {
	return _state->size;
}

Vector2 BoxCollider::Offset() const {
	return _state->offset;
}

void BoxCollider::SetSize(Vector2 size) {
	if (!std::isfinite(size.x) || !std::isfinite(size.y))
		throw std::invalid_argument("the collider size of " + Object().name + " must be finite");
	_state->size = size;
	PhysicsWorld::Change(*this);
}

void BoxCollider::SetOffset(Vector2 offset) {
	if (!std::isfinite(offset.x) || !std::isfinite(offset.y))
		throw std::invalid_argument("the collider offset of " + Object().name + " must be finite");
	_state->offset = offset;
	PhysicsWorld::Change(*this);
}

void BoxCollider::SetTrigger(bool trigger) {
	if (std::exchange(_state->isTrigger, trigger) != trigger)
		PhysicsWorld::Change(*this);
}

void BoxCollider::SetEnabled(bool enabled) {
	_state->isOn = enabled;
	PhysicsWorld::Change(*this);
}

bool BoxCollider::Enabled() const {
	return _state->isOn;
}

void CompositeCollider::SetEnabled(bool enabled) {
	_on = enabled;
	PhysicsWorld::SwitchComposite(Object(), enabled);
}

} // namespace engine
