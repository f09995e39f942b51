/*
 * Defines the accessories as a table of stat bonuses around one shared class. Before an item goes
 * into a slot, CanSetItemAtSlot compares it with what the wearer has in the other slots; once
 * worn, it contributes through AddToStats. The class keeps no state about its wearer, so one item
 * object can serve all players.
 */
#include "content/items/worn/WornItem.h"
#include "foundation/Utility.h"
#include "model/Content.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/WornItems.h"

namespace tolvaren {

namespace {

using enum Stat;

// Nobody can wear the same accessory twice, or two pairs of boots.
class DefaultAccesoriesItem : public WornItem, public IAccesoriesItem {
public:
	using WornItem::WornItem;

	// Two items clash if they have the same id or share a tag. The target slot is left out,
	// because its present item is about to make room. With worker_boots in slot 0, anomaly_boots
	// are refused for slot 1 but accepted for slot 0.
	bool CanSetItemAtSlot(const CallerWorld &wearer, const ItemInfo &, std::int32_t slotIndex) const override {
		const PlayerInventory &inventory = UserOf(wearer).inventory;
		for (std::int32_t slot = 0; slot < inventory.GetAccesoriesSlotCount(); slot++) {
			const Item &other = inventory.GetAccesoriesSlotItem(slot).GetItem();
			if (slot != slotIndex && (other.id == id || Utility::ContainsItem(other.tag, tag)))
				return false;
		}
		return true;
	}

	// The wearer is ignored, since these bonuses do not depend on who wears the item or where.
	void AddToStats(const CallerWorld &, CompleteStats &stats) const override { ApplyBonuses(stats); }
};

// The text after the bonuses is the tag. Only worker_boots and anomaly_boots have one, and as
// their ids differ, it is all that keeps them from being worn together. A new pair of boots needs
// the same tag. Bonuses may be negative, as the temperature of ice_necklace is, and
// athletic_equipment has none at all.
const Content<DefaultAccesoriesItem> accessories[] = {
	{"LeatherGloveItem", 22, "leather_glove", {{{AddTemperature, 5}, {ItemCooldownMultiplier, 0.825f}}}},
	{"LeatherScarfItem", 91, "leather_scarf", {{{ImunityFramesMultiplier, 1.25f}, {AddTemperature, 8.5f}}}},
	{"WorkerBootsItem", 92, "worker_boots", {{{AddTemperature, 2.5f}, {Speed, 0.5f}}, "boots"}},
	{"IceNecklaceItem", 93, "ice_necklace",
		{{{MaxMana, 25}, {ManaRegenerationMultiplier, 1.45f}, {AddTemperature, -18.5f}}}},
	{"Nature_S_CharmItem", 95, "nature_s_charm", {{{MaxHealth, 65}, {RegenerationMultiplier, 1.35f}}}},
	{"GrandAmuletItem", 96, "grand_amulet",
		{{{Defense, 5}, {ItemDamageMultiplier, 1.25f}, {ItemCriticalChanceMultiplier, 1.5f},
			{ItemKnockbackMultiplier, 1.25f}}}},
	{"LostNecklaceItem", 156, "lost_necklace",
		{{{ImunityFramesMultiplier, 1.75f}, {ThirstReducingDelayMultiplier, 1.65f},
			{HungerReducingDelayMultiplier, 1.5f}}}},
	{"ArcticBeltItem", 157, "arctic_belt",
		{{{Defense, 5}, {IncomingDamageMultiplier, 0.9f}, {IncomingKnockbackMultiplier, 0}, {AddTemperature, -9.5f}}}},
	{"WildFlowerRingItem", 158, "wild_flower_ring",
		{{{MaxHealth, 25}, {Defense, 2}, {ImunityFramesMultiplier, 1.15f}, {AutoTemperature, 3.5f},
			{ItemDamageMultiplier, 1.15f}}}},
	{"SunTalismanItem", 159, "sun_talisman",
		{{{MaxHealth, 30}, {IncomingKnockbackMultiplier, 1.15f}, {AddTemperature, 5}, {ItemCooldownMultiplier, 0.8f}}}},
	{"NaturaCircletItem", 164, "natura_circlet", {{{MaxMana, 25}, {MaxHealth, 15}, {IncomingHealMultiplier, 1.15f}}}},
	{"NecklaceOfWarItem", 167, "necklace_of_war",
		{{{Speed, 0.15f}, {ItemDamageMultiplier, 1.35f}, {ItemCriticalChanceMultiplier, 1.45f},
			{ItemArmorPenetrationAdd, 3}, {ItemArmorPenetrationPercentageAdd, 10}}}},
	{"GloryCircletItem", 168, "glory_circlet",
		{{{MaxMana, 80}, {ManaRegenerationMultiplier, 1.35f}, {AddTemperature, 8}}}},
	{"AnomalyBootsItem", 169, "anomaly_boots", {{{MaxHungerPoint, 25}, {MaxThirstPoint, 25}, {Speed, 0.75f}}, "boots"}},
	{"RelicOfCultistItem", 190, "relic_of_cultist",
		{{{MaxMana, 30}, {ManaRegenerationMultiplier, 1.15f}, {ManaUseMultiplier, 0.85f}}}},
	{"AtmosphericTalismanItem", 199, "atmospheric_talisman",
		{{{MaxMana, 50}, {ManaRegenerationMultiplier, 1.35f}, {AutoTemperature, 10}, {Speed, 0.15f}}}},
	{"AthleticEquipmentItem", 206, "athletic_equipment"}, // lets its wearer dash
};

} // namespace

} // namespace tolvaren
