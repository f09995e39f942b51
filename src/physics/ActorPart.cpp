#include "physics/ActorPart.h"

#include "entities/combat/IFamilyListener.h"
#include "foundation/Layer.h"
#include "foundation/SceneTemplate.h"

namespace tolvaren {

const ActorPart *ActorPart::Of(const engine::BoxCollider &found) {
	// Hitboxes are found by the thousand. Nothing else lies on their layers, and their templates add the part first.
	const engine::SceneObject &object = found.Object();
	if (Layer::humanoidHitboxLayerMask >> object.Layer() & 1)
		return static_cast<const ActorPart *>(object.Components().front().get());
	return object.Get<ActorPart>();
}

const IFamilyListener *ActorPart::FamilyOf(const engine::BoxCollider &found) {
	const ActorPart *part = Of(found);
	return part && part->Owner() ? part->_family : nullptr;
}

void ActorPart::SetShape(Vector2 size, Vector2 offset) {
	collider->SetSize(size);
	collider->SetOffset(offset);
}

void ActorPart::Destroy() {
	engine::Scenes::Destroy(Object());
}

ActorPart &ActorPart::MakePart(const char *path, Actor &owner, Vector2 position, float degrees) {
	ActorPart &part = SceneTemplate::Instantiate<ActorPart>(path, {position, 0}, degrees);
	part._ownerLife = owner.shared_from_this();
	part._owner = &owner;
	part._family = dynamic_cast<const IFamilyListener *>(&owner);
	return part;
}

} // namespace tolvaren
