#pragma once

#include "content/items/PlainItem.h"
#include "entities/combat/Attack.h"

namespace tolvaren {

// The base of tools, weapons, arrows and bullets. Even a swing makes a projectile.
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

	// For the tutorial, which points at suitable items.
	virtual bool IsSword() const { return false; }
	virtual bool BreaksTiles(int /*layer*/) const { return false; }

	void OnLoadPhaseOne() override;
	UseType ServerPreUseLogic(const ItemUse &) const override { return UseType::Default; }

protected:
	WeaponItem(float cooldown, const Hit &hit, ItemAnimationStyle style, std::string_view useSound);

	static const IInventoryStats *TryGetStats(const CallerWorld &caller);

	// For a picture two tiles wide. An item with a long handle is held further out.
	void MakeLarge(bool hasLongHandle);

	// `addBonus` adds the user's flat bonuses to penetration. Bows and guns leave them to their arrows and bullets, so
	// that a shot gets them only once.
	Attack GetAttack(const IInventoryStats &stats, bool addBonus) const;
	std::vector<DescriptionItem> DescribeAttack(const CallerWorld &caller, bool addBonus) const;

	Attack _attack;
	std::string_view _useSound;

private:
	int _cellSize = 16;
};

} // namespace tolvaren
