#pragma once

#include "entities/combat/Attack.h"
#include "model/items/Item.h"

namespace tolvaren {

class PlayerCharacter;

// What tools, weapons and ammunition share: how hard they hit, how they lie in the hand, and the head of their
// tooltips. None of them hurts by itself: each use makes a projectile, and even a swing is one.
class WeaponItem : public Item {
public:
	// The columns of all tables of weapons, in this order.
	struct Hit {
		std::int32_t damage = 0;
		float knockback = 0;
		float criticalChance = 0; // percent
		std::int32_t armorPenetration = 0;
		float armorPenetrationPercentage = 0;
	};

	// For the tutorial, which points at the right thing for each task.
	virtual bool IsSword() const { return false; }
	virtual bool BreaksTiles(int /*layer*/) const { return false; }

	void OnLoadPhaseOne() override;
	UseType ServerPreUseLogic(const ItemUse &) const override { return UseType::Default; }

protected:
	WeaponItem(float cooldown, const Hit &hit, ItemAnimationStyle style, std::string_view useSound);

	static PlayerCharacter &UserOf(const ItemUse &use);
	// Of the caller, if that is somebody who uses items.
	static const IInventoryStats *TryGetStats(const CallerWorld &caller);
	// A line of a tooltip, with the text of that key.
	static DescriptionItem Line(const std::string &key, std::string_view text, FormatArgument value);

	// Its picture is two tiles wide; one with a long handle is held further out.
	void MakeLarge(bool hasLongHandle);

	// The attack in these hands. A shot gets the flat bonuses once, so a launcher leaves them to its ammunition.
	Attack GetAttack(const IInventoryStats &stats, bool addBonus) const;
	std::vector<DescriptionItem> DescribeAttack(const CallerWorld &caller, bool addBonus) const;

	Attack _attack;
	std::string_view _useSound;

private:
	int _cellSize = 16;
};

} // namespace tolvaren
