/*
 * Turns a table of values into food and drink, with one class for all of them and a subclass for
 * water. A use is first decided in ServerUseLogic, which changes nothing, and its result then goes
 * to ServerPostUseLogic, which hands an accepted use on to OnConsumed. That method applies the
 * values of the table to the player, and a subclass overrides it to add its own consequences.
 * OnLoadPhaseOne has to run before the first use, since it looks up the effect that can refuse
 * one.
 */
#include "audio/SoundAssets.h"
#include "content/items/PlainItem.h"
#include "entities/combat/EffectList.h"
#include "foundation/StringUtility.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/actors/EffectContent.h"
#include "model/actors/EffectInflicts.h"
#include "model/actors/HealProperties.h"
#include "model/items/ItemContent.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"

namespace tolvaren {

namespace {

const ContentId<ItemContent> emptiedBottle{"bottle"};

// Food or drink: each press uses up one, or none if it begins during the cool-down.
class DefaultFoodItem : public PlainItem {
public:
	struct Values {
		std::int32_t hunger = 0;
		std::int32_t thirst = 0;
		std::int32_t heal = 0;
		std::int32_t damage = 0; // ignores armour, and is not in the description
		std::vector<EffectInflicts> effects = {};
		std::string_view refusedWhile = {}; // effect that prevents the use
		bool isDrink = false;
	};

	explicit DefaultFoodItem(const Values &values) : _values(values) {
		UseUp();
		showItemDefaultDescription = true;
		cooldown = 1;
		itemAnimationStyle = ItemAnimationStyle::Eat;
	}

	// Sounds and effects are looked up here and not in the constructor, because the tables are
	// built during static initialization, when content from other source files need not exist yet.
	void OnLoadPhaseOne() override {
		PlainItem::OnLoadPhaseOne();
		onUseSound = SoundAssets::GetSoundGroup(_values.isDrink ? "drink" : "eat");
		EffectInflicts::CheckKeys(_values.effects);
		// Foods that name no such effect leave _refusingEffect empty, and ServerUseLogic then
		// skips its effect check.
		if (!_values.refusedWhile.empty())
			_refusingEffect = EffectContent::GetID(_values.refusedWhile);
	}

	std::vector<DescriptionItem> GetDisplayPreDescription(
		const ItemInfo &info, const CallerWorld &caller) const override {
		std::vector<DescriptionItem> lines;
		// A value of 0 gives no line. Corn, with hunger 15 and thirst 2, gets the thirst line,
		// then the hunger line, then whatever Describe appends.
		if (_values.heal)
			lines.push_back(Line("heal", {_values.heal}));
		if (_values.thirst)
			lines.push_back(Line("add_thirst", {StringUtility::ToStringNumber(_values.thirst)}));
		if (_values.hunger)
			lines.push_back(Line("add_hunger", {StringUtility::ToStringNumber(_values.hunger)}));
		if (const std::optional<std::string> effects = EffectInflicts::CreateEffectInflictsDesc(_values.effects))
			lines.push_back({"effect_inflicts", *effects});
		return Describe(std::move(lines), info, caller);
	}

	UseType ServerPreUseLogic(const ItemUse &) const override { return UseType::Default; }

	// The optional is tested before it is dereferenced, so foods without a refusing effect are
	// safe to check. A healing potion inflicts the very effect that refuses it, so a second potion
	// does nothing until that effect has gone.
	bool ServerUseLogic(const ItemUse &use, UseType) const override {
		PlayerCharacter &user = UserOf(use);
		return user.GetIsPointerTickDown() && !(_refusingEffect && user.Effects().HasEffect(*_refusingEffect));
	}

	// A refused use must stop here, or the player would gain the values without having spent an
	// item.
	void ServerPostUseLogic(const ItemUse &use, UseType, std::uint8_t, bool result) const override {
		if (result)
			OnConsumed(UserOf(use), use.caller);
	}

protected:
	// Called after the item was taken from its stack.
	virtual void OnConsumed(PlayerCharacter &user, const CallerWorld &caller) const {
		// Values of 0 are skipped, so the player gets no calls that would change nothing. A
		// healing potion gives thirst 30 and heals 50, then inflicts its effect.
		if (_values.hunger)
			user.GainHunger(_values.hunger, caller);
		if (_values.thirst)
			user.GainThirst(_values.thirst, caller);
		if (_values.heal)
			user.Heal({_values.heal}, user.GetPosition(), caller);
		// Damage comes after healing, so a food with both would heal first. Chili has damage 10
		// and no heal.
		if (_values.damage)
			user.Damage(
				{.damage = _values.damage, .damageType = DamageType::TrueDamage}, user.GetPosition(), {}, caller);
		// The player is named as the source of the effects, in place of the caller that was passed
		// in.
		user.Effects().Inflict(_values.effects, CallerWorld::CreateByGuid(user));
	}

private:
	// The string views inside point to the literals of the tables below, which live as long as the
	// program.
	const Values _values;
	std::optional<std::uint16_t> _refusingEffect;
};

// Designated initializers must keep the order in which Values declares its fields, so a new field
// has to be placed with that in mind.
const Content<DefaultFoodItem> foods[] = {
	{"BerryItem", 27, "berry", {.hunger = 10, .thirst = 5}},
	{"ForestGiftItem", 80, "forest_gift", {.hunger = 100, .thirst = 100, .heal = 5}},
	{"HealingPotionItem", 100, "healing_potion",
		{.thirst = 30,
			.heal = 50,
			.effects = {{"overdose_protection", 60}},
			.refusedWhile = "overdose_protection",
			.isDrink = true}},
	{"ConcentratedHealingPotionItem", 101, "concentrated_healing_potion",
		{.thirst = 45,
			.heal = 100,
			.effects = {{"overdose_protection", 60}},
			.refusedWhile = "overdose_protection",
			.isDrink = true}},
	{"ChiliItem", 111, "chili", {.damage = 10, .effects = {{"spiced_spirit", 2.15f}}}},
	{"SpicyJuiceItem", 113, "spicy_juice", {.thirst = 25, .effects = {{"spiced_spirit", 15}}, .isDrink = true}},
	{"WinterBeverageItem", 114, "winter_beverage",
		{.thirst = 35, .effects = {{"wintry_protection", 45}}, .isDrink = true}},
	{"ChupacabraMeatItem", 155, "chupacabra_meat", {.hunger = 20, .effects = {{"poison", 5}}}},
	{"CornItem", 192, "corn", {.hunger = 15, .thirst = 2}},
	{"CornSoupItem", 196, "corn_soup", {.hunger = 25, .thirst = 20, .isDrink = true}},
	{"CuredChupacabraMeatItem", 197, "cured_chupacabra_meat", {.hunger = 35}},
	{"FeastyItem", 198, "feasty", {.hunger = 70}},
};

// One drink in five poisons the player.
class WaterBottleItem : public DefaultFoodItem {
public:
	using DefaultFoodItem::DefaultFoodItem;

private:
	// The base class applies thirst first, then the bottle comes back whether or not the drink
	// poisons. The poison is not in the table, so the description does not mention it.
	void OnConsumed(PlayerCharacter &user, const CallerWorld &caller) const override {
		DefaultFoodItem::OnConsumed(user, caller);
		HandOut(caller, emptiedBottle);
		if (user.world.Random().NextBool(5))
			user.Effects().AddEffect(EffectContent::CreateEffect({"poison", 5}), CallerWorld::CreateByGuid(user));
	}
};

const Content<WaterBottleItem> waterBottle{"WaterBottleItem", 26, "water_bottle", {.thirst = 25, .isDrink = true}};

} // namespace

} // namespace tolvaren
