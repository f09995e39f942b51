#pragma once

#include "physics/ActorPart.h"

namespace tolvaren {

// A box that is only there for queries. Its owner moves it.
class ActorBox : public ActorPart {
public:
	Vector2 Position() const { return collider->Position(); }
	void SetPosition(Vector2 position) { Object().SetPosition({position, 0}); }
};

// Where a creature can be hit; 1 x 1 at first.
class EntityHitbox : public ActorBox {
public:
	static EntityHitbox &Spawn(Actor &owner, Vector2 position);
};

// Where a creature can be tapped; 1 x 1 at first.
class EntityInteractionHitbox : public ActorBox {
public:
	static EntityInteractionHitbox &Spawn(Actor &owner, Vector2 position);
};

// Lets queries find a creature even while it cannot be hit. This box and those below start with a humanoid's size.
class EntityAlwaysActiveBox : public ActorBox {
public:
	static EntityAlwaysActiveBox &Spawn(Actor &owner, Vector2 position);
};

class PlayerHitbox : public ActorBox {
public:
	static PlayerHitbox &Spawn(Actor &owner, Vector2 position);
};

// Lets queries find a player, alive or dead.
class PlayerAlwaysActiveBox : public ActorBox {
public:
	static PlayerAlwaysActiveBox &Spawn(Actor &owner, Vector2 position);
};

} // namespace tolvaren
