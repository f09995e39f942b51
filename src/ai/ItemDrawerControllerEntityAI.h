#pragma once

#include "entities/combat/CombatControllerEntityAI.h"
#include "player/inventory/ItemAnimator.h"

namespace tolvaren {

class TargetedEmmisionSpawnerCombatControllerAI;

struct HeldWeapon {
	std::uint8_t frame = 0; // cell of the creature's own texture
	Item::ItemAnimationStyle style = Item::ItemAnimationStyle::Squish;
	std::string_view movesLike = {}; // key of an item, whose animation settings the weapon gets
};

// Draws a creature's weapon, turned to where the creature aims.
class ItemDrawerControllerEntityAI : public CombatControllerEntityAI {
public:
	explicit ItemDrawerControllerEntityAI(const HeldWeapon &weapon);

	ItemAnimator animator; // gets the creature's texture if it has none
	Item::ItemAnimationStyle animationStyle;

	// Call these only after the creature has spawned.
	void PlayAnimation();
	void ChangeStyle(Item::ItemAnimationStyle style);

	void OnSpawn() override;
	void Draw(SpriteBatch &batch) override;
	void ReceiveServerControllerAIMessage(IDataContainer &message) override;

private:
	const TargetedEmmisionSpawnerCombatControllerAI *_attacker = nullptr;
};

} // namespace tolvaren
