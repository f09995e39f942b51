#pragma once

#include "content/items/PlainItem.h"
#include "entities/combat/Attack.h"

namespace tolvaren {

// What tools, weapons and ammunition share: how hard they hit, how they lie in the hand, and the head of their
// tooltips. None of them hurts by itself: each use makes a projectile, and even a swing is one.
class WeaponItem : public PlainItem {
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

	// Of the caller, if that is somebody who uses items.
	static const IInventoryStats *TryGetStats(const CallerWorld &caller);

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
