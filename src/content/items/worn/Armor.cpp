/*
 * Defines helmets and chestplates with one template, whose parameter says which slot the piece
 * fits. Each piece loads a body picture found by its own name, adds its bonuses when the wearer's
 * stats are calculated, and describes them through WornItem with one exception for penetration.
 * The two tables differ only in their slot type and their values.
 */
#include "content/items/worn/WornItem.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "player/inventory/WornItems.h"
#include "render/PictureAssets.h"

namespace tolvaren {

namespace {

using enum Stat;

// Slot is IHelmetItem or IChestplateItem. A second picture is drawn over the wearer's body.
template<class Slot> class ArmorItem : public WornItem, public Slot {
public:
	using WornItem::WornItem;

	void OnLoadPhaseOne() override {
		WornItem::OnLoadPhaseOne();
		// The file name is made from `idName`: iron_helmet looks for s_iron_helmet_body in the
		// directory for item children. `this->` is there because Slot depends on the template
		// parameter, and a bare name would not be searched for in such a base. Only the address is
		// stored, so the atlas has to outlive the item.
		this->bodyTexture = &PictureAssets::LoadTextureAtlas(
			Format("{0}s_{1}_body", Assets::itemChildAssetResourceDirectory, idName), Assets::pixelScaleSize);
	}

	// The bonuses are the same for every wearer and in every place, so the caller is not needed.
	void AddToStats(const CallerWorld &, CompleteStats &stats) const override { ApplyBonuses(stats); }

private:
	// Penetration is shown without a plus sign, as for weapons.
	DescriptionItem DescribeBonus(const StatBonus &bonus) const override {
		// Concerns troll_combat_mask and troll_combat_vest, the only pieces here with this stat.
		// All other bonuses keep the wording of WornItem.
		return bonus.stat == ItemArmorPenetrationAdd ? Line("armor_penetration_add", {bonus.value})
													 : WornItem::DescribeBonus(bonus);
	}
};

// The third value is more than an id: it also names the body picture, so renaming a piece means
// renaming its file.
const Content<ArmorItem<IHelmetItem>> helmets[] = {
	{"WoodenHelmetItem", 20, "wooden_helmet", {{{Defense, 1}}}},
	{"IronHelmetItem", 52, "iron_helmet", {{{Defense, 3}}}},
	{"GoldHelmetItem", 58, "gold_helmet", {{{Defense, 5}}}},
	{"CobaltHelmetItem", 64, "cobalt_helmet", {{{Defense, 7}, {Speed, 0.2f}}}},
	{"King_s_CrownItem", 89, "king_s_crown", {{{MaxHealth, 30}, {RegenerationMultiplier, 1.25f}, {Defense, 7}}}},
	{"StarlementHelmetItem", 143, "starlement_helmet",
		{{{MaxMana, 10}, {MaxHealth, 10}, {Defense, 11}, {IncomingDamageMultiplier, 0.95f}, {Speed, 0.05f}}}},
	{"MerscaleHelmetItem", 160, "merscale_helmet",
		{{{MaxMana, 30}, {ManaRegenerationMultiplier, 1.25f}, {Defense, 2}}}},
	{"TrollCombatMaskItem", 162, "troll_combat_mask",
		{{{Defense, 1}, {ImunityFramesMultiplier, 1.1f}, {ItemDamageMultiplier, 1.15f},
			{ItemCriticalChanceMultiplier, 1.05f}, {ItemArmorPenetrationAdd, 1}}}},
	{"BoorHelmetItem", 165, "boor_helmet",
		{{{MaxMana, 20}, {MaxHealth, 15}, {Defense, 4}, {IncomingDamageMultiplier, 0.95f},
			{IncomingHealMultiplier, 1.15f}}}},
};

// Each of these has a counterpart among the helmets, but nothing here links the two. A piece gives
// its full bonuses with or without the other, and there is no extra for a complete set.
const Content<ArmorItem<IChestplateItem>> chestplates[] = {
	{"WoodenChestplateItem", 21, "wooden_chestplate", {{{Defense, 2}}}},
	{"IronChestplateItem", 53, "iron_chestplate", {{{Defense, 5}}}},
	{"GoldChestplateItem", 59, "gold_chestplate", {{{Defense, 7}}}},
	{"CobaltChestplateItem", 65, "cobalt_chestplate", {{{Defense, 10}, {Speed, 0.3f}}}},
	{"King_s_ChestplateItem", 90, "king_s_chestplate",
		{{{MaxHealth, 40}, {RegenerationMultiplier, 1.25f}, {Defense, 9}}}},
	{"StarlementChestplateItem", 144, "starlement_chestplate",
		{{{MaxMana, 20}, {MaxHealth, 20}, {Defense, 14}, {IncomingDamageMultiplier, 0.95f}, {Speed, 0.05f}}}},
	{"MerscaleChestplateItem", 161, "merscale_chestplate",
		{{{MaxMana, 50}, {ManaRegenerationMultiplier, 1.25f}, {Defense, 4}}}},
	{"TrollCombatVestItem", 163, "troll_combat_vest",
		{{{Defense, 2}, {ImunityFramesMultiplier, 1.15f}, {ItemDamageMultiplier, 1.25f},
			{ItemCriticalChanceMultiplier, 1.175f}, {ItemArmorPenetrationAdd, 2}}}},
	{"BoorChestplateItem", 166, "boor_chestplate",
		{{{MaxMana, 30}, {MaxHealth, 20}, {Defense, 5}, {IncomingDamageMultiplier, 0.9f},
			{IncomingHealMultiplier, 1.05f}}}},
};

} // namespace

} // namespace tolvaren
