/*
 * Defines the scene templates for actors' physics bodies and the functions that spawn them. A
 * template pairs a path with a function that fills a new object. Spawn passes the same path to
 * Make, which also ties the part to its owner. Make casts without a check, so the type at a path
 * and the type asked for must agree. Contacts of an EntityBody go on to its owner.
 */
#include "physics/ActorBody.h"

#include "engine/physics/Physics.h"
#include "foundation/Layer.h"
#include "foundation/SceneTemplate.h"
#include "foundation/Utility.h"

namespace tolvaren {

namespace {

struct BodySettings {
	int layer;
	Vector2 size = Utility::humanoidColliderSize;
	float drag = 0;
	bool turns = false;
	bool hitsWalls = false; // tiles and the world's border; bodies pass through each other
};

// The wall rule holds for a whole layer, so it is set here, once for each template, and not for
// each spawned object. The lambda copies `settings` because it runs later, when the parameter is
// gone.
template<class T> SceneTemplate BodyTemplate(const char *path, BodySettings settings) {
	if (settings.hitsWalls)
		for (const int wall : {Layer::tileLayer, Layer::worldBorderLayer})
			engine::Physics::LetCollide(settings.layer, wall);
	return {path, [=](engine::SceneObject &root) {
				root.SetLayer(settings.layer);
				T &body = root.Add<T>();
				// Position, Velocity and MoveTowards use this pointer unchecked.
				body.attachedBody = &root.Add<engine::Body>();
				body.attachedBody->SetDrag(settings.drag);
				body.attachedBody->SetFreezeRotation(!settings.turns);
				body.collider = &root.Add<engine::BoxCollider>();
				body.collider->SetSize(settings.size);
				body.compositeCollider = &root.Add<engine::CompositeCollider>();
			}};
}

// With this drag loot spreads half a tile, and a thrown stack lands too far away to be drawn back to its thrower.
constexpr float pickupDrag = 2;
constexpr Vector2 pickupSize{0.25f, 0.25f};
constexpr float pickupGlideSpeed = 10;

const SceneTemplate bodyTemplates[] = {
	BodyTemplate<EntityBody>("EntityBody", {.layer = Layer::entityLayer, .turns = true, .hitsWalls = true}),
	BodyTemplate<PlayerBody>("PlayerBody", {.layer = Layer::playerLayer, .hitsWalls = true}),
	BodyTemplate<PickupBody>("ItemBody", {Layer::itemLayer, pickupSize, pickupDrag}),
	BodyTemplate<PickupBody>("ExperienceBody", {Layer::experienceLayer, pickupSize, pickupDrag}),
};

} // namespace

EntityBody &EntityBody::Spawn(Actor &owner, Vector2 position, float degrees) {
	return Make<EntityBody>("EntityBody", owner, position, degrees);
}

// The cast gives null when the owner is gone or is no ICollision; the contact is then dropped.
void EntityBody::OnContactBegin(const engine::Contact &contact) {
	if (auto *listener = dynamic_cast<ICollision *>(Owner()))
		listener->OnCollisionEnter(contact);
}

void EntityBody::OnContactEnd(const engine::Contact &contact) {
	if (auto *listener = dynamic_cast<ICollision *>(Owner()))
		listener->OnCollisionExit(contact);
}

PlayerBody &PlayerBody::Spawn(Actor &owner, Vector2 position) {
	return Make<PlayerBody>("PlayerBody", owner, position);
}

PickupBody &PickupBody::SpawnForItem(Actor &owner, Vector2 position) {
	return Make<PickupBody>("ItemBody", owner, position);
}

PickupBody &PickupBody::SpawnForExperience(Actor &owner, Vector2 position) {
	return Make<PickupBody>("ExperienceBody", owner, position);
}

void PickupBody::MoveTowards(Vector2 point, float seconds) {
	const Vector2 way = point - Position();
	// With 0.02 seconds a step is 0.2 long: from 1 away the body moves 0.2, from 0.15 away it
	// lands on the point. That branch also takes distance 0, which would otherwise be a divisor.
	const float step = pickupGlideSpeed * seconds, distance = way.Length();
	attachedBody->MoveTo(distance <= step ? point : Position() + way / distance * step);
}

} // namespace tolvaren
