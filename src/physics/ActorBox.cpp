/*
 * Defines the templates for the query boxes of creatures and players, and the functions that spawn
 * them. Each box sits on a layer of its own, so a query can choose what it looks for. The two
 * hitboxes also carry the families of their owner as bits on the collider, which are filled in
 * after Make has set the owner.
 */
#include "physics/ActorBox.h"

#include "entities/combat/IFamilyListener.h"
#include "foundation/Layer.h"
#include "foundation/SceneTemplate.h"
#include "foundation/Utility.h"
#include "model/actors/FamilyId.h"

namespace tolvaren {

namespace {

template<class Box> SceneTemplate BoxTemplate(const char *path, int layer, Vector2 size) {
	return {path, [=](engine::SceneObject &root) {
				root.SetLayer(layer);
				Box &box = root.Add<Box>();
				box.collider = &root.Add<engine::BoxCollider>();
				// A trigger finds overlaps without pushing the bodies that move through it.
				box.collider->SetTrigger(true);
				box.collider->SetSize(size);
			}};
}

constexpr Vector2 humanoid = Utility::humanoidColliderSize;

const SceneTemplate boxTemplates[] = {
	BoxTemplate<EntityHitbox>("EntityHitbox", Layer::entityHitboxLayer, {1, 1}),
	BoxTemplate<EntityInteractionHitbox>("EntityInteractionHitbox", Layer::entityInteractionHitboxLayer, {1, 1}),
	BoxTemplate<EntityAlwaysActiveBox>("EntityAlwaysActiveBox", Layer::entityAlwaysActiveLayer, humanoid),
	BoxTemplate<PlayerHitbox>("PlayerHitbox", Layer::playerHitboxLayer, humanoid),
	BoxTemplate<PlayerAlwaysActiveBox>("PlayerAlwaysActiveBox", Layer::playerAlwaysActiveLayer, humanoid),
};

// Needs the owner, so it can only follow Make. The bits are worked out once: a family that the
// owner gains later does not reach them. For a player, ContainsFamily accepts only
// FamilyId::player, so no other family's bit is set. An owner that is no IFamilyListener leaves
// the groups as the template made them.
template<class Hitbox> Hitbox &MarkFamilies(Hitbox &hitbox) {
	if (const auto *member = dynamic_cast<const IFamilyListener *>(hitbox.Owner()))
		hitbox.collider->groups =
			FamilyId::BitsWhere([=](std::string_view family) { return member->ContainsFamily(family); });
	return hitbox;
}

} // namespace

EntityHitbox &EntityHitbox::Spawn(Actor &owner, Vector2 position) {
	return MarkFamilies(Make<EntityHitbox>("EntityHitbox", owner, position));
}

EntityInteractionHitbox &EntityInteractionHitbox::Spawn(Actor &owner, Vector2 position) {
	return Make<EntityInteractionHitbox>("EntityInteractionHitbox", owner, position);
}

EntityAlwaysActiveBox &EntityAlwaysActiveBox::Spawn(Actor &owner, Vector2 position) {
	return Make<EntityAlwaysActiveBox>("EntityAlwaysActiveBox", owner, position);
}

PlayerHitbox &PlayerHitbox::Spawn(Actor &owner, Vector2 position) {
	return MarkFamilies(Make<PlayerHitbox>("PlayerHitbox", owner, position));
}

PlayerAlwaysActiveBox &PlayerAlwaysActiveBox::Spawn(Actor &owner, Vector2 position) {
	return Make<PlayerAlwaysActiveBox>("PlayerAlwaysActiveBox", owner, position);
}

} // namespace tolvaren
