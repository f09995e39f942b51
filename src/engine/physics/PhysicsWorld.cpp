/*
 * Keeps colliders in two places: search trees, one for each layer, that answer queries, and a
 * Box2D world whose shapes stop bodies. Changed colliders wait in a queue until WorkInChanges
 * brings both up to date. A step works in the queue, turns move targets into velocities, runs
 * Box2D, reads the bodies back and reports contacts last. Between steps, Draw places objects
 * between the last two positions of their bodies, so body state and drawn place are stored apart.
 */
#include "engine/physics/PhysicsWorld.h"

#include "engine/App.h"
#include "engine/Frame.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <array>
#include <utility>

namespace engine {

namespace {

constexpr float smallestSolidSize = 0.02f; // smaller boxes stop nothing
constexpr float furthestSolidEdge = 1e4f;  // boxes reaching further from their object stop nothing: Box2D could abort
constexpr float longestMove = 2;           // in one step; a longer move teleports
constexpr float shortestLoss = 0.1f;       // in one step; shorter moves hardly ever end in a wall, and are not checked
constexpr float degreesPerRadian = 57.29578f;

// MakeShape stores this pointer. It stays valid because Forget drops the shape before the collider
// is gone.
BoxCollider &ColliderOf(b2Fixture &shape) {
	return *reinterpret_cast<BoxCollider *>(shape.GetUserData().pointer);
}

b2Vec2 ToBox2D(Vector2 a) {
	return {a.x, a.y};
}

// Bevelled, so that a body slips past a tile's corner that it only grazes. Queries use the whole box.
b2PolygonShape BevelledBox(Vector2 center, Vector2 half) {
	// Half the smaller half size, within limits: a half size of (0.5, 0.5) gives 0.25, limited to
	// 0.08, and (0.05, 0.4) gives 0.025. For the smallest solid box, with half size 0.01, the
	// lower limit still leaves a flat part on each side.
	const float cut = std::clamp(std::min(half.x, half.y) / 2, 0.005f, 0.08f);
	const b2Vec2 corners[] = {{half.x, half.y - cut}, {half.x - cut, half.y}, {cut - half.x, half.y},
		{-half.x, half.y - cut}, {-half.x, cut - half.y}, {cut - half.x, -half.y}, {half.x - cut, -half.y},
		{half.x, cut - half.y}};
	b2Vec2 placed[8];
	std::transform(
		std::begin(corners), std::end(corners), placed, [center](b2Vec2 corner) { return corner + ToBox2D(center); });
	b2PolygonShape shape;
	shape.Set(placed, 8);
	return shape;
}

} // namespace

// Box2D must not be changed while it reports, so contacts are passed on after the step.
struct PhysicsWorld::ContactNotes : b2ContactListener {
	// Handles, since either collider may be destroyed before the note is reported. The activation
	// counts are those at the time of the contact.
	struct ContactNote {
		Handle<BoxCollider> a, b;
		int activationA, activationB;
		bool begins;
	};
	std::vector<ContactNote> notes;
	std::vector<ContactNote> reported; // kept to save allocations

	void BeginContact(b2Contact *contact) override { Note(contact, true); }
	void EndContact(b2Contact *contact) override { Note(contact, false); }
	// Box2D enables the contact again for the next step, so the seam is checked anew each time. A
	// disabled contact still counts as touching.
	void PreSolve(b2Contact *contact, const b2Manifold *) override {
		if (IsAtSeam(*contact))
			contact->SetEnabled(false);
	}
	void Note(b2Contact *contact, bool begins) {
		BoxCollider &a = ColliderOf(*contact->GetFixtureA()), &b = ColliderOf(*contact->GetFixtureB());
		notes.push_back({a, b, a._state->activations, b._state->activations, begins});
	}
};

struct PhysicsWorld::LayerRules : b2ContactFilter {
	bool ShouldCollide(b2Fixture *a, b2Fixture *b) override {
		// Uses the layer the shape was made with, which may lag behind the object's until the
		// queue is worked in. The shift comes before the mask: bit 5 of the first shape's mask
		// decides about layer 5.
		return collisions[ColliderOf(*a)._state->shapeLayer] >> ColliderOf(*b)._state->shapeLayer & 1;
	}
};

struct PhysicsWorld::Data {
	std::array<b2DynamicTree, 32> trees; // one for each layer
	std::vector<BoxCollider *> changed;
	std::vector<Body *> bodies; // of visible objects
	ContactNotes contacts;
	LayerRules rules;
	b2World world{{0, 0}};

	Data() {
		world.SetAllowSleeping(false); // a sleeping body would not notice a wall built around it
		world.SetContactListener(&contacts);
		world.SetContactFilter(&rules);
	}
};

// Never destroyed, so that it outlives all colliders.
PhysicsWorld::Data &PhysicsWorld::All() {
	static Data &data = *new Data;
	return data;
}

const b2DynamicTree &PhysicsWorld::Tree(int layer) {
	return All().trees[layer];
}

// The leaf number belongs to the tree of state.layer, so call this before that layer is
// overwritten.
void PhysicsWorld::DropLeaf(BoxCollider &collider) {
	BoxCollider::State &state = *collider._state;
	if (state.treeLeaf != b2_nullNode)
		All().trees[state.layer].DestroyProxy(std::exchange(state.treeLeaf, b2_nullNode));
}

// Carries an object's new place over to its body and colliders, then to children that have
// physics.
void PhysicsWorld::Follow(SceneObject &object) {
	const Vector2 position = object.Position().Plane();
	const float degrees = object.Rotation();
	// One test covers all three numbers: a NaN or an infinity in any of them makes the sum NaN or
	// infinite.
	if (!std::isfinite(position.x + position.y + degrees)) // Box2D would end the program
		throw std::invalid_argument("position and rotation of " + object.name + " must be finite");
	if (Body *body = object._body) {
		// If only the depth has changed, the body must not move to where the object is drawn.
		if (position != body->_state->drawn)
			Place(*body, position);
		if (degrees != body->_state->rotation)
			Turn(*body, degrees);
	}
	for (BoxCollider *collider : object._colliders)
		Change(*collider);
	for (const std::shared_ptr<SceneObject> &child : object._children)
		if (child->_hasPhysics)
			Follow(*child);
}

// The flag keeps a collider from being queued twice, however many settings change before the next
// update.
void PhysicsWorld::Change(BoxCollider &collider) {
	if (!std::exchange(collider._state->isChanged, true))
		All().changed.push_back(&collider);
}

// Removes every pointer to the collider: from the queue, from the Box2D shape and from the tree.
void PhysicsWorld::Forget(BoxCollider &collider) {
	BoxCollider::State &state = *collider._state;
	if (state.isChanged)
		std::erase(All().changed, &collider);
	DropShape(collider);
	DropLeaf(collider);
}

void PhysicsWorld::SwitchComposite(SceneObject &object, bool on) {
	for (BoxCollider *collider : object._colliders) {
		collider->_state->isOnComposite = on;
		Change(*collider);
	}
}

bool PhysicsWorld::IsCompositeOn(const SceneObject &object) {
	const CompositeCollider *composite = object.Get<CompositeCollider>();
	return !composite || composite->Enabled();
}

void PhysicsWorld::WorkInChanges() {
	std::vector<BoxCollider *> &changed = All().changed;
	// WorkIn must not queue colliders, because a growing vector would invalidate this loop.
	for (BoxCollider *collider : changed) {
		collider->_state->isChanged = false;
		WorkIn(*collider);
	}
	changed.clear();
}

void PhysicsWorld::WorkIn(BoxCollider &collider) {
	BoxCollider::State &state = *collider._state;
	if (!state.isActive || !state.isOn) {
		DropShape(collider);
		DropLeaf(collider);
		return;
	}

	const SceneObject &object = collider.Object();
	Body *body = object._body;
	// The body's place counts, not the object's, which may be drawn up to one step behind it.
	const Vector2 place = body ? body->_state->position : object.Position().Plane();
	state.box = TurnedBox(place, state.size, body ? body->_state->rotation : object.Rotation());
	// The offset turns with the box: at 90 degrees, an offset of (1, 0) from (5, 5) puts the
	// center at (5, 6).
	state.box.center += state.box.FromLocal(state.offset);
	if (state.layer != object.Layer())
		DropLeaf(collider);
	state.layer = object.Layer();
	b2DynamicTree &tree = All().trees[state.layer];
	const Vector2 extent = state.box.Extent();
	const b2AABB bounds{ToBox2D(state.box.center - extent), ToBox2D(state.box.center + extent)};
	if (state.treeLeaf == b2_nullNode)
		state.treeLeaf = tree.CreateProxy(bounds, &collider);
	else
		tree.MoveProxy(state.treeLeaf, bounds, {0, 0});

	// An object whose Body is not enabled has no Box2D body to carry the shape, so its boxes stop
	// nothing. A layer with an empty collision mask needs no shapes either. Queries are
	// unaffected, as the leaf is already in place.
	const bool isSolid = !state.isTrigger && state.isOnComposite && (!body || body->_state->body) &&
		collisions[state.layer] && std::min(state.box.half.x, state.box.half.y) * 2 >= smallestSolidSize &&
		state.box.half.Length() + state.offset.Length() < furthestSolidEdge;
	// Box2D moves a body's shapes with it: only size, offset and layer can be out of date.
	TurnedBox wanted = state.box;
	// On a body the shape is stored in body coordinates, so moving or turning the body leaves it
	// the same. A wall's shape is stored in world coordinates and is made anew when the wall
	// moves.
	if (body) {
		wanted.center = state.offset;
		wanted.axis = {1, 0};
	}
	// The last condition fails when the object has gained or lost a body, since only shapes
	// without a body have an anchor.
	const bool isSame = state.shape && state.shapeLayer == state.layer && state.shapeBox == wanted &&
		(state.anchor == nullptr) == (body != nullptr);
	if (isSolid && isSame)
		return;
	DropShape(collider);
	if (isSolid) {
		state.shapeBox = wanted;
		state.shapeLayer = state.layer;
		MakeShape(collider, body);
	}
}

void PhysicsWorld::DropShape(BoxCollider &collider) {
	BoxCollider::State &state = *collider._state;
	b2Fixture *shape = std::exchange(state.shape, nullptr);
	// Destroying the anchor destroys its shape with it. A shape on a moving body is taken off
	// alone, and the body stays.
	if (b2Body *anchor = std::exchange(state.anchor, nullptr)) {
		All().world.DestroyBody(anchor);
	} else if (shape) {
		shape->GetBody()->DestroyFixture(shape);
		UpdateMass(*collider.Object()._body); // DestroyFixture has recalculated the mass
	}
}

// A box without a body gets a static Box2D body of its own, the anchor, at the box's center.
// Elsewhere an anchor marks a shape as a wall.
void PhysicsWorld::MakeShape(BoxCollider &collider, Body *body) {
	BoxCollider::State &state = *collider._state;
	b2PolygonShape shape;
	if (body) {
		shape = BevelledBox(state.offset, state.box.half);
	} else {
		b2BodyDef anchor;
		anchor.position = ToBox2D(state.box.center);
		anchor.angle = std::atan2(state.box.axis.y, state.box.axis.x);
		state.anchor = All().world.CreateBody(&anchor);
		shape.SetAsBox(state.box.half.x, state.box.half.y);
	}
	b2FixtureDef fixture;
	fixture.shape = &shape;
	// Density stays 0, so adding the shape leaves the mass set by UpdateMass alone.
	fixture.friction = 0;
	fixture.userData.pointer = reinterpret_cast<std::uintptr_t>(&collider);
	state.shape = (body ? body->_state->body : state.anchor)->CreateFixture(&fixture);
}

void PhysicsWorld::AddBody(Body &body) {
	Body::State &state = *body._state;
	b2BodyDef definition;
	definition.type = b2_dynamicBody;
	definition.position = ToBox2D(state.position);
	definition.angle = state.angle;
	definition.linearVelocity = ToBox2D(state.velocity);
	state.body = All().world.CreateBody(&definition);
	UpdateMass(body);
	All().bodies.push_back(&body);
	// The Box2D body starts without shapes. Working in the queue moves the colliders from their
	// anchors to it.
	for (BoxCollider *collider : body.Object()._colliders)
		Change(*collider);
}

void PhysicsWorld::RemoveBody(Body &body) {
	Body::State &state = *body._state;
	if (!state.body)
		return;
	// Shapes go first, while the body exists: destroying it would free them and leave the
	// colliders with dangling pointers.
	for (BoxCollider *collider : body.Object()._colliders) {
		DropShape(*collider);
		Change(*collider);
	}
	// Read before the body is destroyed, so that the object goes on at this velocity when it is
	// enabled again.
	state.velocity = body.Velocity();
	state.target.reset();
	state.touching = 0;
	All().world.DestroyBody(std::exchange(state.body, nullptr));
	std::erase(All().bodies, &body);
}

void PhysicsWorld::Place(Body &body, Vector2 position) {
	Body::State &state = *body._state;
	// Setting both positions keeps Draw from sliding the object across the jump. A pending MoveTo
	// is given up.
	state.position = state.previous = position;
	state.target.reset();
	if (state.body)
		state.body->SetTransform(ToBox2D(position), state.angle);
	DrawAt(body, position);
	for (BoxCollider *collider : body.Object()._colliders)
		Change(*collider);
}

void PhysicsWorld::Turn(Body &body, float degrees) {
	Body::State &state = *body._state;
	state.rotation = degrees;
	state.angle = degrees / degreesPerRadian;
	if (state.body)
		state.body->SetTransform(ToBox2D(state.position), state.angle);
	// Turning must not shift the object, so it stays where it is drawn even if that is behind the
	// body.
	DrawAt(body, state.drawn);
	for (BoxCollider *collider : body.Object()._colliders)
		Change(*collider);
}

void PhysicsWorld::UpdateMass(Body &body) {
	Body::State &state = *body._state;
	if (!state.body)
		return;
	// The centre of mass is the object's position, so that a body at rest stays exactly where it was set.
	Vector2 size{1, 1};
	if (!body.Object()._colliders.empty())
		size = body.Object()._colliders.front()->Size();
	// Moment of inertia of a box of mass 1, from the first collider's size: 1 x 1 gives 2 / 12.
	// The lower limit keeps it above zero for a box without size.
	const b2MassData mass{1, {0, 0}, std::max(size.SquaredLength(), 0.01f) / 12};
	// Changing this makes Box2D recalculate the mass from the shapes, so SetMassData has to come
	// after it.
	state.body->SetFixedRotation(state.isFrozen);
	state.body->SetMassData(&mass);
	state.body->SetLinearDamping(state.drag);
}

void PhysicsWorld::DrawAt(Body &body, Vector2 position) {
	SceneObject &object = body.Object();
	Body::State &state = *body._state;
	state.drawn = position;
	const Vector3 place{position, object.Position().z};
	// Box2D works in world coordinates, the object stores them relative to its parent: a body at
	// 90 degrees under a parent at 30 gets 60. The depth is kept.
	object._localPosition = object._parent ? object._parent->ToLocal(place) : place;
	object._localRotation = state.rotation - (object._parent ? object._parent->Rotation() : 0);
	// Children move along with the object, so their bodies and colliders must follow.
	for (const std::shared_ptr<SceneObject> &child : object._children)
		if (child->_hasPhysics)
			Follow(*child);
}

// Whether the body's position went into or through a wall. Box2D sometimes lets that happen to a fast body that stands
// at an angle. A body that cannot turn is taken to stand upright, and not checked.
bool PhysicsWorld::IsThroughWall(const Body &body, Vector2 from, Vector2 to) {
	const Vector2 way = to - from;
	const float distance = way.Length();
	// Also keeps the division by the distance below from dividing by zero.
	if (body._state->isFrozen || distance < shortestLoss)
		return false;
	// Looks only in layers that the body's solid shapes collide with.
	std::uint32_t walls = 0;
	for (const BoxCollider *collider : body.Object()._colliders)
		if (collider->_state->shape)
			walls |= collisions[collider->_state->shapeLayer];
	bool isThrough = false;
	const Vector2 min{std::min(from.x, to.x), std::min(from.y, to.y)},
		max{std::max(from.x, to.x), std::max(from.y, to.y)};
	VisitNear(min, max, walls, [&](BoxCollider &collider, const TurnedBox &box) {
		// Follows the body's position as a point. Only walls count, not other bodies, and a wall
		// that already contains the start is skipped, so that a body inside it can get out.
		isThrough = collider._state->anchor && !box.Contains(from) && box.Meet(from, 0, way / distance, distance);
		return !isThrough;
	});
	return isThrough;
}

void PhysicsWorld::ReadBack(Body &body) {
	Body::State &state = *body._state;
	const b2Vec2 reached = state.body->GetPosition();
	Vector2 position{reached.x, reached.y};
	// state.position still holds the place before the step, and the body is put back there.
	if (IsThroughWall(body, state.position, position)) {
		position = state.position;
		state.body->SetTransform(ToBox2D(position), state.body->GetAngle());
	}
	// Ends the flight that Step began, giving the body back its own velocity and drag. Closer than
	// 0.001 units counts as arrived.
	if (state.target) {
		state.body->SetLinearVelocity(ToBox2D(state.velocity));
		state.body->SetLinearDamping(state.drag);
		// Removes the rounding error of a body that has reached its target.
		if ((position - *state.target).SquaredLength() < 1e-6f) {
			position = *state.target;
			state.body->SetTransform(ToBox2D(position), state.body->GetAngle());
		}
		state.target.reset();
	}
	const float angle = state.body->GetAngle();
	const bool isTurned = angle != state.angle;
	if (isTurned) {
		state.angle = angle;
		state.rotation = angle * degreesPerRadian;
	}
	// A body that has not moved queues nothing. This has to compare before state.position is
	// overwritten.
	if (isTurned || position != state.position)
		for (BoxCollider *collider : body.Object()._colliders)
			Change(*collider);
	state.position = position;
	// Compared with the drawn place, because Draw may have left the object short of a body that is
	// now at rest.
	if (isTurned || position != state.drawn)
		DrawAt(body, position);

	state.touching = 0;
	// Collects the layers of the other shapes: touching one on layer 3 sets the bit with value 8.
	// Triggers have no shapes and so never count.
	for (const b2ContactEdge *edge = state.body->GetContactList(); edge; edge = edge->next)
		if (edge->contact->IsTouching()) {
			b2Fixture *a = edge->contact->GetFixtureA(), *b = edge->contact->GetFixtureB();
			state.touching |= 1u << ColliderOf(a->GetBody() == state.body ? *b : *a)._state->shapeLayer;
		}
}

void PhysicsWorld::Step(float dt) {
	Data &data = All();
	WorkInChanges();
	for (Body *body : data.bodies) {
		Body::State &state = *body->_state;
		state.previous = state.position;
		if (!state.target)
			continue;
		const Vector2 way = *state.target - state.position;
		// A target 2.5 units away has a squared distance of 6.25, over the limit of 4, and is
		// reached by teleport.
		if (way.SquaredLength() > longestMove * longestMove) {
			Place(*body, *state.target);
			continue;
		}
		// For this one step the body flies to its target; ReadBack restores its own velocity.
		state.velocity = body->Velocity();
		// Drag would stop the body short of its target. A way of (1, 0) with a dt of 0.02 needs a
		// velocity of (50, 0).
		state.body->SetLinearDamping(0);
		state.body->SetLinearVelocity(ToBox2D(way / dt));
	}
	// Teleports have queued colliders again; they are worked in before Box2D runs.
	WorkInChanges();
	data.world.Step(dt, 8, 3);
	// All bodies are read back before handlers run, so a handler sees every body after the step.
	for (Body *body : data.bodies)
		ReadBack(*body);
	ReportContacts();
}

// With both positions equal, Draw shows the same place for any share. Otherwise a pause would
// leave objects moving between the last two positions.
void PhysicsWorld::Rest() {
	for (Body *body : All().bodies)
		body->_state->previous = body->_state->position;
}

void PhysicsWorld::Draw(float share) {
	for (Body *body : All().bodies) {
		const Body::State &state = *body->_state;
		// From (0, 0) to (1, 0), a share of 0.25 gives (0.25, 0). A resting body uses its exact
		// position, so no rounding makes it look moved.
		const Vector2 position = share >= 1 || state.previous == state.position
			? state.position
			: Lerp(state.previous, state.position, share);
		if (position != state.drawn)
			DrawAt(*body, position);
	}
}

// Whether a body touches a tile on a side that the next tile covers. A body that slides along a row of tiles would
// catch on such sides.
bool PhysicsWorld::IsAtSeam(b2Contact &contact) {
	b2Fixture *mover = contact.GetFixtureA(), *wall = contact.GetFixtureB();
	// Two moving bodies have no anchor between them, and a turned tile has no sides along the
	// axes; both cases end below.
	if (ColliderOf(*mover)._state->anchor)
		std::swap(mover, wall);
	const BoxCollider::State &tile = *ColliderOf(*wall)._state;
	if (!tile.anchor || tile.shapeBox.axis != Vector2{1, 0})
		return false;

	b2AABB bounds;
	mover->GetShape()->ComputeAABB(&bounds, mover->GetBody()->GetTransform(), 0);
	// Box2D's bounds include a thin skin round the shape, which is taken off again.
	const b2Vec2 center = bounds.GetCenter(), half = bounds.GetExtents() - b2Vec2(b2_polygonRadius, b2_polygonRadius);
	const Vector2 away = Vector2{center.x, center.y} - tile.shapeBox.center;
	// Signs pointing from the tile to the mover; they select the tile's corner nearest to it.
	const Vector2 side{std::copysign(1.0f, away.x), std::copysign(1.0f, away.y)};
	// Overlap along each axis: a tile of half size 0.5 and a mover of half size 0.4, with the
	// centers (0.85, 0.9) apart, give (0.05, 0). The mover then rests on top and only grazes the
	// side.
	const Vector2 depth = tile.shapeBox.half + Vector2{half.x, half.y} - Scale(away, side);
	const Vector2 corner = tile.shapeBox.center + Scale(tile.shapeBox.half, side);

	const auto isCovered = [&](Vector2 direction) {
		// Steps 0.05 out of one side and back along the other. From corner (0.5, 0.5), direction
		// (1, -1) gives (0.55, 0.45), which lies in the next tile to the right if there is one.
		const Vector2 beside = corner + Scale(side, direction) * 0.05f;
		bool isSolid = false;
		VisitNear(beside, beside, collisions[ColliderOf(*mover)._state->shapeLayer],
			[&](BoxCollider &neighbour, const TurnedBox &box) {
				isSolid = neighbour._state->anchor && box.Contains(beside);
				return !isSolid;
			});
		return isSolid;
	};
	b2WorldManifold manifold;
	contact.GetWorldManifold(&manifold);
	// A sideways push is dropped if the mover hardly overlaps the tile in height and a neighbour
	// covers that side. The second line does the same for rows that run upward.
	return (std::abs(manifold.normal.x) > 0.1f && depth.y < 0.01f && isCovered({1, -1})) ||
		(std::abs(manifold.normal.y) > 0.1f && depth.x < 0.01f && isCovered({-1, 1}));
}

void PhysicsWorld::ReportContacts() {
	// Contacts that are noted while handlers run wait for the next step.
	ContactNotes &contacts = All().contacts;
	contacts.reported.clear();
	contacts.reported.swap(contacts.notes);
	for (const ContactNotes::ContactNote &note : contacts.reported) {
		// Checked again before the second report, because a handler in the first may have
		// destroyed either collider.
		if (note.a && note.b)
			ReportContact(*note.a, note.activationA, *note.b, note.begins);
		if (note.a && note.b)
			ReportContact(*note.b, note.activationB, *note.a, note.begins);
	}
}

// Tells the components of own's object, and only if that object has a body.
void PhysicsWorld::ReportContact(BoxCollider &own, int activation, BoxCollider &other, bool begins) {
	SceneObject &object = own.Object();
	if (!object._body)
		return;
	const Contact contact{&own, &other};
	// Goes by index and reads the size each time, since a handler may add components and make the
	// vector move.
	for (std::size_t i = 0; i < object._components.size(); i++) {
		// A handler may destroy the object, or hide it and show it again.
		if (own.IsDestroyed() || other.IsDestroyed() || !own._state->isActive || own._state->activations != activation)
			return;
		Component &component = *object._components[i];
		App::Guard([&] { begins ? component.OnContactBegin(contact) : component.OnContactEnd(contact); });
	}
}

namespace frame {

void StepPhysics(float dt) {
	PhysicsWorld::Step(dt);
}

void SyncPausedPhysics() {
	PhysicsWorld::Rest();
}

// A share of 0 shows the bodies where the last step began, 1 or more where it ended.
void InterpolateBodies(float share) {
	PhysicsWorld::Draw(share);
}

} // namespace frame

} // namespace engine
