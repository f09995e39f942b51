#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/TurnedBox.h"

#include <box2d/box2d.h>

#include <array>
#include <bit>
#include <optional>
#include <vector>

namespace engine {

class SceneObject;

struct BoxCollider::State {
	Vector2 size{1, 1};
	Vector2 offset;
	bool isTrigger = false;
	bool isOn = true;
	bool isOnComposite = true; // whether the CompositeCollider is enabled; true if there is none
	bool isActive = false;     // its object is visible
	bool isChanged = false;    // is in Data::changed
	int order;                 // of creation
	int activations = 0;

	// For queries.
	TurnedBox box;
	int layer = 0;
	int treeLeaf = b2_nullNode;

	// Only for a solid collider. The shape belongs to the object's body or, without one, to `anchor`, a static body.
	b2Fixture *shape = nullptr;
	b2Body *anchor = nullptr;
	TurnedBox shapeBox;
	int shapeLayer = 0;
};

struct Body::State {
	Vector2 position;
	Vector2 previous; // before the last step, or as set since
	Vector2 drawn;    // where its object is shown
	float rotation = 0;
	float angle = 0; // `rotation` in radians, exactly as in Box2D
	Vector2 velocity;
	float drag = 0;
	bool isFrozen = false;
	std::optional<Vector2> target; // where MoveTo sends it
	std::uint32_t touching = 0;    // a bit for each layer
	b2Body *body = nullptr;        // null while its object is hidden
};

// Keeps colliders in a box tree for each layer, for queries, and the solid ones also in Box2D's world, which moves the
// bodies. Changed colliders are updated before the next query or step.
class PhysicsWorld {
public:
	// For each layer, a mask of those it collides with. A game's constants may fill it before `main`, hence constinit.
	static inline constinit std::array<std::uint32_t, 32> collisions{};

	// Lets the bodies of this object and of all below it follow their objects, and notes the colliders as changed.
	// Call this for a new body or collider, and when the object's place, rotation, scale or layer may have changed.
	static void Follow(SceneObject &object);
	static void Change(BoxCollider &collider);
	static void Forget(BoxCollider &collider);
	static void SwitchComposite(SceneObject &object, bool on);
	static bool IsCompositeOn(const SceneObject &object);

	static void AddBody(Body &body);
	static void RemoveBody(Body &body);
	static void Place(Body &body, Vector2 position);
	static void Turn(Body &body, float degrees);
	static void UpdateMass(Body &body);

	static void Step(float dt);
	static void Rest();
	static void Draw(float share);

	// Calls visit(collider, box) for the colliders in or near the area, until `visit` returns false.
	template<class Visit> static void VisitNear(Vector2 min, Vector2 max, std::uint32_t mask, Visit &&visit);
	static int OrderOf(const BoxCollider &collider) { return collider._state->order; }

private:
	struct ContactNotes;
	struct LayerRules;
	struct Data;

	static Data &All();
	static const b2DynamicTree &Tree(int layer);
	static void DropLeaf(BoxCollider &collider);
	static void WorkInChanges();
	static void WorkIn(BoxCollider &collider);
	static void DropShape(BoxCollider &collider);
	static void MakeShape(BoxCollider &collider, Body *body);
	static void DrawAt(Body &body, Vector2 position);
	static bool IsThroughWall(const Body &body, Vector2 from, Vector2 to);
	static void ReadBack(Body &body);
	static bool IsAtSeam(b2Contact &contact);
	static void ReportContacts();
	static void ReportContact(BoxCollider &own, int activation, BoxCollider &other, bool begins);
};

template<class Visit> void PhysicsWorld::VisitNear(Vector2 min, Vector2 max, std::uint32_t mask, Visit &&visit) {
	WorkInChanges();
	struct Leaves {
		Visit &visit;
		const b2DynamicTree *tree = nullptr;
		bool goesOn = true;
		bool QueryCallback(int leaf) {
			BoxCollider &collider = *static_cast<BoxCollider *>(tree->GetUserData(leaf));
			return goesOn = visit(collider, collider._state->box);
		}
	} leaves{visit};
	for (; mask != 0 && leaves.goesOn; mask &= mask - 1) {
		leaves.tree = &Tree(std::countr_zero(mask));
		leaves.tree->Query(&leaves, {{min.x, min.y}, {max.x, max.y}});
	}
}

} // namespace engine
