/*
 * Shapes, destroys and creates actor parts, each tied weakly to its owner.
 */
#include "physics/ActorPart.h"

#include "foundation/SceneTemplate.h"

namespace tolvaren {

void ActorPart::SetShape(Vector2 size, Vector2 offset) {
	collider->SetSize(size);
	collider->SetOffset(offset);
}

void ActorPart::Destroy() {
	engine::Scenes::Destroy(Object());
}

ActorPart &ActorPart::MakePart(const char *path, Actor &owner, Vector2 position, float degrees) {
	ActorPart &part = SceneTemplate::Instantiate<ActorPart>(path, {position, 0}, degrees);
	// Throws when no shared_ptr holds the owner yet, so an actor's constructor cannot make parts.
	part._owner = owner.shared_from_this();
	return part;
}

} // namespace tolvaren
