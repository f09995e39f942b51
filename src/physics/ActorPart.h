#pragma once

#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "foundation/Types.h"
#include "model/actors/Actor.h"

namespace tolvaren {

// A box of a player or an entity in the physics, on a scene object of its own. The owner keeps its parts by Handle and
// destroys them when it leaves; a part never keeps its owner alive.
class ActorPart : public engine::Component {
public:
	engine::BoxCollider *collider = nullptr;

	// The owner of what a query has found, if it is a T: OwnerOf<ICombat>(*hit.collider)
	template<class T = Actor> static T *OwnerOf(const engine::BoxCollider &found) {
		const ActorPart *part = found.Object().Get<ActorPart>();
		return part ? dynamic_cast<T *>(part->Owner()) : nullptr;
	}
	Actor *Owner() const { return _owner.lock().get(); }

	void SetShape(Vector2 size, Vector2 offset = {});
	void Activate() { Object().SetActive(true); }
	void Deactivate() { Object().SetActive(false); }
	void Destroy();

protected:
	// Makes an object from the template at `path`. A shared_ptr must already hold the owner.
	template<class T> static T &Make(const char *path, Actor &owner, Vector2 position, float degrees = 0) {
		return static_cast<T &>(MakePart(path, owner, position, degrees));
	}

private:
	static ActorPart &MakePart(const char *path, Actor &owner, Vector2 position, float degrees);

	std::weak_ptr<Actor> _owner;
};

} // namespace tolvaren
