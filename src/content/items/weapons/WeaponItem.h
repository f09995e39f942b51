#pragma once

#include "content/items/PlainItem.h"
#include "entities/combat/Attack.h"

namespace tolvaren {

// The base of tools, weapons and ammunition. Each use makes a projectile, even a swing; only a tool that is aimed at
// one cell makes none.
class WeaponItem : public PlainItem {
public:
	// All tables of weapons list these values in this order.
	struct Hit {
		std::int32_t damage = 0;
		float knockback = 0;
		float criticalChance = 0; // percent
		std::int32_t armorPenetration = 0;
		float armorPenetrationPercentage = 0; // share of the armour that is pierced; 1 or more: all
	};

	// For the tutorial, which points at an item that suits the current task.
	virtual bool IsSword() const { return false; }
	virtual bool BreaksTiles(int /*layer*/) const { return false; }

	void OnLoadPhaseOne() override;
	UseType ServerPreUseLogic(const ItemUse &) const override { return UseType::Default; }

protected:
	WeaponItem(float cooldown, const Hit &hit, ItemAnimationStyle style, std::string_view useSound);

	// The stats of the player for whom the caller acts, or none.
	static const IInventoryStats *TryGetStats(const CallerWorld &caller);

	// Call it if the item's picture is two tiles wide. An item with a long handle is held further out.
	void MakeLarge(bool hasLongHandle);

	// The attack with a user's stats. `addBonus` adds the user's flat bonuses to penetration. A shot must get them only
	// once, so a launcher leaves them to its ammunition.
	Attack GetAttack(const IInventoryStats &stats, bool addBonus) const;
	std::vector<DescriptionItem> DescribeAttack(const CallerWorld &caller, bool addBonus) const;

	Attack _attack;
	std::string_view _useSound;

private:
	int _cellSize = 16;
};

} // namespace tolvaren
