#pragma once

#include "entities/combat/CombatControllerEntityAI.h"
#include "player/inventory/ItemAnimator.h"

namespace tolvaren {

class TargetedEmmisionSpawnerCombatControllerAI;

// What a creature has in its hand.
struct HeldWeapon {
	std::uint8_t frame = 0; // in the creature's own picture
	Item::ItemAnimationStyle style = Item::ItemAnimationStyle::Squish;
	std::string_view movesLike = {}; // the item whose way of being held it has
};

// Draws a creature's weapon, turned to where its attacker aims. The attacker has it move with each shot, and
// guests are told of that.
class ItemDrawerControllerEntityAI : public CombatControllerEntityAI {
public:
	explicit ItemDrawerControllerEntityAI(const HeldWeapon &weapon);

	ItemAnimator animator; // without a picture of its own it gets the creature's
	Item::ItemAnimationStyle animationStyle;

	// Not before the creature has spawned.
	void PlayAnimation();
	void ChangeStyle(Item::ItemAnimationStyle style);

	void OnSpawn() override;
	void Draw(SpriteBatch &batch) override;
	void ReceiveServerControllerAIMessage(IDataContainer &message) override;

private:
	const TargetedEmmisionSpawnerCombatControllerAI *_attacker = nullptr;
};

} // namespace tolvaren
