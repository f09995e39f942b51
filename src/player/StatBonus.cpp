/*
 * Changes one field of CompleteStats by a bonus, or describes that bonus in the player's language.
 * Both methods use the Stat value as an index into one constant table, whose rows join a function
 * that changes the field with the key of its text. Applying a bonus is therefore one indirect call
 * without a switch, and the table must follow the enum exactly. Nothing is stored between calls.
 */
#include "player/StatBonus.h"

#include "foundation/StringUtility.h"
#include "model/TranslationContainer.h"
#include "model/actors/CompleteStats.h"

#include <iterator>
#include <type_traits>

namespace tolvaren {

namespace {

// The function alone decides how the field changes. isFactor repeats that choice as data, because
// GetDescription can't tell from a function pointer whether it multiplies.
struct StatChange {
	void (*apply)(CompleteStats &, float value);
	bool isFactor;
};

// The member pointer is a template argument, not a parameter, so each field gets a plain function
// of the same signature, which fits into StatChange.
template<auto stat> void MultiplyStat(CompleteStats &stats, float value) {
	stats.*stat *= value;
}
// The cast gives the value the field's own type before the sum. In an integer field the fraction
// is cut towards zero: 2.7 adds 2, and -2.7 takes away 2.
template<auto stat> void AddToStat(CompleteStats &stats, float value) {
	stats.*stat += static_cast<std::remove_reference_t<decltype(stats.*stat)>>(value);
}
template<auto stat> constexpr StatChange multiplies{MultiplyStat<stat>, true};
template<auto stat> constexpr StatChange addsTo{AddToStat<stat>, false};

// In the order of Stat.
constexpr struct {
	StatChange change;
	// Only the last part of the translation key; GetDescription puts the common prefix before it.
	const char *textKey;
} statRules[] = {
	{multiplies<&CompleteStats::incomingKnockDropoffMultiplier>, "incoming_knock_dropoff_multiplier"},
	{addsTo<&CompleteStats::defense>, "add_defense"},
	{multiplies<&CompleteStats::incomingKnockbackMultiplier>, "incoming_knockback_multiplier"},
	{multiplies<&CompleteStats::incomingHealMultiplier>, "incoming_heal_multiplier"},
	{multiplies<&CompleteStats::regenerationMultiplier>, "health_regeneration_multiplier"},
	{multiplies<&CompleteStats::incomingDamageMultiplier>, "incoming_damage_multiplier"},
	{multiplies<&CompleteStats::imunityFramesMultiplier>, "imunity_frames_multiplier"},
	{addsTo<&CompleteStats::maxHealth>, "add_max_health"},
	{addsTo<&CompleteStats::speed>, "add_movement_speed"},
	{multiplies<&CompleteStats::itemCooldownMultiplier>, "cooldown_multiplier"},
	{multiplies<&CompleteStats::itemDamageMultiplier>, "damage_multiplier"},
	{multiplies<&CompleteStats::itemKnockbackMultiplier>, "knockback_multiplier"},
	{multiplies<&CompleteStats::itemCriticalChanceMultiplier>, "critical_chance_multiplier"},
	{addsTo<&CompleteStats::tileReach>, "add_tile_reach"},
	{addsTo<&CompleteStats::itemArmorPenetrationAdd>, "armor_penetration"},
	{multiplies<&CompleteStats::itemArmorPenetrationMultiplier>, "armor_penetration_multiplier"},
	{addsTo<&CompleteStats::itemArmorPenetrationPercentageAdd>, "armor_penetration_percentage"},
	{multiplies<&CompleteStats::itemArmorPenetrationPercentageMultiplier>, "armor_penetration_percentage_multiplier"},
	{addsTo<&CompleteStats::addTemperature>, "add_temperature"},
	{addsTo<&CompleteStats::autoWarmingTemperature>, "add_auto_warming_temperature"},
	{addsTo<&CompleteStats::autoFreezingTemperature>, "add_auto_freezing_temperature"},
	{addsTo<&CompleteStats::autoTemperature>, "add_auto_temperature"},
	{addsTo<&CompleteStats::maxHungerPoint>, "add_max_hunger_point"},
	{addsTo<&CompleteStats::maxThirstPoint>, "add_max_thirst_point"},
	{multiplies<&CompleteStats::thirstReducingDelayMultiplier>, "thirst_reducing_delay_multiplier"},
	{multiplies<&CompleteStats::hungerReducingDelayMultiplier>, "hunger_reducing_delay_multiplier"},
	{addsTo<&CompleteStats::maxMana>, "add_max_mana"},
	{multiplies<&CompleteStats::incomingGainManaMultiplier>, "incoming_gain_mana_multiplier"},
	{multiplies<&CompleteStats::manaRegenerationMultiplier>, "mana_regeneration_multiplier"},
	{multiplies<&CompleteStats::manaUseMultiplier>, "mana_use_multiplier"},
};
// Catches a missing or surplus row, as long as ManaUseMultiplier stays the last Stat: it has the
// value 29, so 30 rows are needed. Two swapped rows still compile, and would change the wrong
// fields.
static_assert(std::size(statRules) == static_cast<std::size_t>(Stat::ManaUseMultiplier) + 1);

} // namespace

// {Stat::Defense, 3} picks row 1 and adds 3 to defense. The index isn't checked, so stat must be
// one of the enum's values.
void StatBonus::ApplyTo(CompleteStats &stats) const {
	statRules[static_cast<std::size_t>(stat)].change.apply(stats, value);
}

// A factor goes to the translation as a number, so that the text's own format can shape it; an
// added amount goes in as finished text. {Stat::Defense, 3} uses the key
// "tolvaren:item#variable.add_defense".
std::string StatBonus::GetDescription() const {
	const auto &[change, textKey] = statRules[static_cast<std::size_t>(stat)];
	const std::string key = std::string("tolvaren:item#variable.") + textKey;
	return change.isFactor ? TranslationContainer::GetTranslationFormat(key, value)
						   : TranslationContainer::GetTranslationFormat(key, StringUtility::ToStringNumber(value));
}

} // namespace tolvaren
