/*
 * Holds the base numbers of a weapon and works out what they become in a player's hands.
 * Constructors set the numbers, the picture size and the sound name, and loading then reads the
 * last two, so later changes to them have no effect on what was loaded. GetAttack applies the
 * user's stats to a copy, and the description is built from the same calculation.
 */
#include "content/items/weapons/WeaponItem.h"

#include "audio/SoundAssets.h"
#include "model/actors/CallerWorld.h"
#include "player/PlayerCharacter.h"

namespace tolvaren {

WeaponItem::WeaponItem(float seconds, const Hit &hit, ItemAnimationStyle style, std::string_view useSound)
	: _attack{.damage = hit.damage,
		  .criticalChance = hit.criticalChance,
		  .knockback = hit.knockback,
		  .armorPenetration = hit.armorPenetration,
		  .armorPenetrationPercentage = hit.armorPenetrationPercentage},
	  _useSound(useSound) {
	cooldown = seconds;
	itemAnimationStyle = style;
	maxStack = 1;
	showItemDefaultDescription = true;
}

void WeaponItem::OnLoadPhaseOne() {
	LoadPicture(_cellSize);
	if (!_useSound.empty())
		onUseSound = SoundAssets::GetSoundGroup(_useSound);
}

// Must run before OnLoadPhaseOne, which cuts the picture by `_cellSize`. The handle's 0.25 is
// added to the offset already there, so assigning an offset afterwards would discard it.
void WeaponItem::MakeLarge(bool hasLongHandle) {
	_cellSize = 32;
	uiDrawSize = itemAnimatorSettings.drawSize = {2, 2};
	if (hasLongHandle)
		itemAnimatorSettings.anchorDrawOffset.x += 0.25f;
}

// Null when there is no owner or the owner is not a player. The stats still belong to the player,
// so the pointer should not be kept.
const IInventoryStats *WeaponItem::TryGetStats(const CallerWorld &caller) {
	const auto *user = dynamic_cast<const PlayerCharacter *>(caller.TryGetOwner());
	return user ? &user->GetStats() : nullptr;
}

// Works on a copy. Writing to `_attack` would pile the bonuses up with every call.
Attack WeaponItem::GetAttack(const IInventoryStats &stats, bool addBonus) const {
	Attack attack = _attack;
	attack.damage = stats.CalculateItemDamage(attack.damage);
	attack.knockback = static_cast<float>(stats.CalculateItemKnockback(attack.knockback));
	attack.criticalChance = stats.CalculateItemCriticalChance(attack.criticalChance);
	attack.armorPenetration = stats.CalculateItemArmorPenetration(attack.armorPenetration, addBonus);
	attack.armorPenetrationPercentage =
		stats.CalculateItemArmorPenetrationPercentage(attack.armorPenetrationPercentage, addBonus);
	return attack;
}

// Without a player, as for an item that nobody holds, the base numbers are shown.
std::vector<DescriptionItem> WeaponItem::DescribeAttack(const CallerWorld &caller, bool addBonus) const {
	const IInventoryStats *stats = TryGetStats(caller);
	const Attack attack = stats ? GetAttack(*stats, addBonus) : _attack;
	std::vector<DescriptionItem> lines{{"damage", attack.GetDamageDescription()}};
	// The holder's bonuses can make these lines appear, but are not part of their numbers.
	if (attack.armorPenetration >= 1)
		lines.push_back({"armor_penetration", _attack.GetArmorPenetrationDescription()});
	if (attack.armorPenetrationPercentage > 0)
		lines.push_back({"armor_penetration_percentage", _attack.GetArmorPenetrationPercentageDescription()});
	lines.push_back(Line("critical_chance", {ToText(attack.criticalChance, 3)}));
	lines.push_back(Line("knockback", {attack.knockback}));
	return lines;
}

} // namespace tolvaren
