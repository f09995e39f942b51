/*
 * Keeps the scene's tree of objects, their places relative to their parents, and their components.
 * Scene-wide positions and rotations are not stored but worked out on demand along the chain of
 * parents. Changes to place or layer are passed on to PhysicsWorld if the object is marked as
 * having physics at or below it, and changes of visibility to SceneTree. An object with a UiRect
 * takes its x and y from that instead.
 */
#include "engine/scene/SceneObject.h"

#include "engine/base/Vector2.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneTree.h"
#include "engine/widgets/UiRect.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

namespace engine {

namespace {

// A scale of 0 puts all children at one point along that axis, so 0 serves as well as any local
// coordinate and keeps infinities out.
float Divide(float value, float divisor) {
	return divisor != 0 ? value / divisor : 0;
}

// Most objects are not turned, and need no sine and cosine.
Vector2 Turn(Vector2 direction, float degrees) {
	return degrees == 0 ? direction : Rotate(direction, degrees);
}

} // namespace

SceneObject::~SceneObject() = default;

void SceneObject::SetActive(bool active) {
	if (_activeSelf == active || (active && _leaving))
		return;
	_activeSelf = active;
	if (_parent)
		_parent->NoteChildrenChanged();
	// Below a hidden parent the object stays hidden either way, so no component has to be enabled
	// or disabled.
	if (!_parent || _parent->ActiveInHierarchy())
		SceneTree::UpdateEnabled(*this);
}

bool SceneObject::ActiveInHierarchy() const {
	for (const SceneObject *object = this; object; object = object->_parent)
		if (!object->_activeSelf)
			return false;
	return true;
}

void SceneObject::SetLayer(int layer) {
	if (layer < 0 || layer > 31)
		throw std::out_of_range("a layer is a number from 0 to 31, not " + std::to_string(layer));
	_layer = layer;
	TellPhysics();
}

Vector3 SceneObject::Position() const {
	if (_rect) {
		const Vector2 screen = _rect->ScreenPosition();
		return {screen.x, screen.y, _localPosition.z};
	}
	Vector3 position = _localPosition;
	// Each parent scales, then turns, then shifts, from the innermost outwards. A child at x = 1
	// below a parent at x = 10 with scale 2 and rotation 180 ends up at 10 - 2 = 8.
	for (const SceneObject *parent = _parent; parent; parent = parent->_parent) {
		const Vector2 turned =
			Turn({position.x * parent->_localScale.x, position.y * parent->_localScale.y}, parent->_localRotation);
		position = parent->_localPosition + Vector3{turned.x, turned.y, position.z * parent->_localScale.z};
	}
	return position;
}

Vector3 SceneObject::LocalPosition() const {
	if (_rect) {
		const Vector2 local = _rect->LocalPosition();
		return {local.x, local.y, _localPosition.z};
	}
	return _localPosition;
}

float SceneObject::Rotation() const {
	float rotation = 0;
	for (const SceneObject *object = this; object; object = object->_parent)
		rotation += object->_localRotation;
	// The sum is not wrapped: 270 on 270 gives 540.
	return rotation;
}

void SceneObject::SetPosition(Vector3 position) {
	if (_rect) {
		_rect->SetScreenPosition({position.x, position.y});
		_localPosition.z = position.z;
		return;
	}
	SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

// The local position that a child of this object has at a point of the scene.
Vector3 SceneObject::ToLocal(Vector3 point) const {
	// Undoes Position's steps in reverse, beginning at the top of the tree: shift, turn, then
	// scale. In Position's example, 8 becomes -2, then 2, then 1.
	const Vector3 inParent = (_parent ? _parent->ToLocal(point) : point) - _localPosition;
	const Vector2 turned = Turn({inParent.x, inParent.y}, -_localRotation);
	return {Divide(turned.x, _localScale.x), Divide(turned.y, _localScale.y), Divide(inParent.z, _localScale.z)};
}

void SceneObject::SetLocalPosition(Vector3 position) {
	if (_rect)
		_rect->SetLocalPosition({position.x, position.y});
	_localPosition = position;
	TellPhysics();
}

void SceneObject::SetLocalScale(Vector3 scale) {
	_localScale = scale;
	TellPhysics();
}

void SceneObject::SetRotation(float degrees) {
	_localRotation = degrees - (_parent ? _parent->Rotation() : 0);
	TellPhysics();
}

void SceneObject::TellPhysics() {
	if (_hasPhysics)
		PhysicsWorld::Follow(*this);
}

// Marks the parents too, because moving any of them moves the body or collider below.
void SceneObject::MarkPhysics() {
	for (SceneObject *object = this; object; object = object->_parent)
		object->_hasPhysics = true;
}

void SceneObject::SetParent(SceneObject *parent, int index) {
	SceneObject &next = parent ? *parent : SceneTree::Root();
	// These checks come before any change, so a refused move leaves the tree as it was.
	for (const SceneObject *object = &next; object; object = object->_parent)
		if (object == this)
			throw std::invalid_argument("an object cannot hang below itself: " + name);
	CheckAlive();
	next.CheckAlive();

	// Must be read before the move, to be compared with the answer at the new place.
	const bool wasKept = SceneTree::IsKept(*this);
	// Holds the object while it is in no list of children; otherwise erasing it could destroy it.
	const auto self = std::static_pointer_cast<SceneObject>(shared_from_this());
	if (_parent) {
		std::erase(_parent->_children, self);
		_parent->NoteChildrenChanged();
	}
	_parent = &next;
	next.NoteChildrenChanged();
	const auto end = next._children.end();
	// The index counts the children without this one, which has already been taken out: moving A
	// to index 1 in A, B, C gives B, A, C.
	const bool last = index < 0 || index >= next.ChildCount();
	next._children.insert(last ? end : next._children.begin() + index, self);
	// The new parents may not be marked yet, and TellPhysics is needed because the same local
	// position now means another place in the scene.
	if (_hasPhysics)
		MarkPhysics();
	TellPhysics();
	if (wasKept != SceneTree::IsKept(*this))
		SceneTree::Reorder();
	SceneTree::UpdateEnabled(*this);
}

SceneObject &SceneObject::AddChild(std::string childName) {
	CheckAlive();
	const auto child = std::make_shared<SceneObject>(std::move(childName));
	child->_parent = this;
	// Below a finished object, components added to the child are created at once; below one still
	// being built, they wait as well.
	child->_built = _built;
	_children.push_back(child);
	NoteChildrenChanged();
	return *child;
}

void SceneObject::NoteChildrenChanged() {
	if (_rect)
		_rect->NoteChildrenChanged();
}

void SceneObject::CheckAlive() const {
	if (IsDestroyed())
		throw std::runtime_error("the object was destroyed: " + name);
}

void SceneObject::Attach(std::shared_ptr<Component> component) {
	component->_object = this;
	_components.push_back(component);
	// Add has already set `_body` or `_colliders`, so this also catches the first of them.
	if (_body || !_colliders.empty()) {
		MarkPhysics();
		TellPhysics();
	}
	// Comes last, so that OnCreate finds the component attached and physics informed.
	if (_built)
		SceneTree::Create(component);
}

void SceneObject::FailMissing(const std::type_info &component) const {
	// The demangled name is allocated with malloc, hence std::free; if demangling fails, it is
	// null and the raw name is used.
	const std::unique_ptr<char, void (*)(void *)> readable(
		abi::__cxa_demangle(component.name(), nullptr, nullptr, nullptr), std::free);
	throw std::runtime_error(
		"component not found: " + std::string(readable ? readable.get() : component.name()) + " on " + name);
}

} // namespace engine
