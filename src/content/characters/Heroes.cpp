/*
 * Defines the playable heroes as rows of data, together with the actions behind their skills. An
 * action gets the player, does its work and tells by its result whether the cast counts. Most
 * skills only inflict an effect, so Grants builds their actions from a name and a time; healing
 * and rain have functions of their own. The two rain skills work together through the world's
 * events: one starts the rain, and the other watches for it.
 */
#include "content/characters/Hero.h"
#include "content/worldgen/RainWorldEvent.h"
#include "entities/combat/EffectList.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/actors/EffectContent.h"
#include "model/world/WorldEventContent.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"
#include "world/WorldEventManager.h"

#include <cmath>
#include <limits>

namespace tolvaren {

namespace {

// Both rain skills use this id, so they agree on which event counts as rain. Neither asks who
// started it.
const ContentId<WorldEventContent> calledRain{"rain"};
const ContentId<EffectContent> aquaSaturation{"aqua_saturation"};

// Returns an action that inflicts one effect for the given seconds. It reports success each time,
// so a cast made with it starts the cool-down.
Hero::Action Grants(std::string_view effect, float seconds) {
	// The effect is built once and lives in the closure. Inflict takes a list, so it gets a
	// pointer to this one element and the count 1.
	return [inflicts = EffectInflicts{effect, seconds}](PlayerCharacter &player) {
		player.Effects().Inflict({&inflicts, 1}, player.Caller());
		return true;
	};
}

bool HealAQuarter(PlayerCharacter &player) {
	// Heals a quarter of the health that is missing, not of the maximum. With 100 at most and 30
	// left, 70 are missing, and 17.5 rounds to 18. In the default rounding mode std::rint takes
	// halves to the even number, so 50 missing gives 12.5 and heals 12.
	const auto missing = static_cast<float>(player.GetStats().maxHealth - player.GetHealth());
	player.Heal({static_cast<std::int32_t>(std::rint(missing / 4))}, player.GetPosition(), player.Caller());
	return true;
}

bool CallRain(PlayerCharacter &player) {
	WorldEventManager &events = player.world.Events();
	// While it already rains the cast is refused, and the player keeps the skill ready instead of
	// paying its cool-down.
	if (events.HasWorldEvent(calledRain))
		return false;
	// The duration is set through RainWorldEvent, so the event behind "rain" must be of that
	// class. The cast is to a reference and throws std::bad_cast otherwise.
	dynamic_cast<RainWorldEvent &>(*events.ServerQueueCreateWorldEvent(calledRain)).duration = 60;
	return true;
}

// The effect has no time limit, because it ends with the rain.
bool SoakUpRain(PlayerCharacter &player) {
	// This runs in each step as a passive skill. The test for the effect keeps it from being
	// inflicted again every step, and because && stops early, the action is built only when it
	// rains and the effect is absent.
	return player.world.Events().HasWorldEvent(calledRain) && !player.Effects().HasEffect(aquaSaturation) &&
		Grants(aquaSaturation.idName, std::numeric_limits<float>::infinity())(player);
}

using enum Stat;

// Each row gives a class name, a number, the key that names pictures and texts, and the values.
// The order of skills matters, since it picks the icon: Atlantia's "aqua_s_calling" uses cell 0
// and "aqua_saturation" cell 1. The growth lists start with level 1 and are applied cumulatively,
// so Gaiani at level 3 has the MaxHealth bonuses 25 and 15. Fields left out keep their defaults,
// such as a price of 0 or no particle.
const Content<Hero> heroes[] = {
	{"CrimzaPlayerCharacterType", 0, "crimza",
		{.skills = {{.key = "empower",
			 .cooldown = 30,
			 .levelUnlock = 2,
			 .act = Grants("empower", 3),
			 .particle = "crimza_empower_emmision"}},
			.growth = {{
				{{ItemDamageMultiplier, 1.15f}},
				{{ItemCriticalChanceMultiplier, 1.25f}},
				{{Speed, 0.05f}, {ItemCooldownMultiplier, 0.925f}},
				{{ItemArmorPenetrationAdd, 3}, {ItemArmorPenetrationPercentageAdd, 15}},
				{{ItemDamageMultiplier, 1.25f}, {ItemKnockbackMultiplier, 1.35f}},
			}}}},
	{"GaianiPlayerCharacterType", 1, "gaiani",
		{.gender = PlayerGenderType::Female,
			.skills = {{.key = "nature_blessing",
				.cooldown = 150,
				.levelUnlock = 2,
				.act = HealAQuarter,
				.particle = "gaiani_nature_s_blessing_emmision"}},
			.growth = {{
				{{RegenerationMultiplier, 1.15f}},
				{{MaxHealth, 25}},
				{{MaxHealth, 15}, {Speed, 0.15f}},
				{{IncomingHealMultiplier, 1.25f}, {MaxHealth, 50}, {ItemKnockbackMultiplier, 1.15f}},
				{{RegenerationMultiplier, 1.35f}, {ImunityFramesMultiplier, 1.15f}, {MaxHealth, 25}},
			}}}},
	{"SkyzarPlayerCharacterType", 2, "skyzar",
		{.price = 100,
			.skills = {{.key = "wind_vigor",
				.cooldown = 90,
				.levelUnlock = 3,
				.act = Grants("wind_vigor", 5),
				.particle = "skyzar_wind_vigor_emmision"}},
			.growth = {{
				{{ItemCooldownMultiplier, 0.95f}},
				{{Speed, 0.05f}},
				{{Speed, 0.15f}},
				{{Speed, 0.15f}},
				{{IncomingKnockbackMultiplier, 0.85f}, {MaxMana, 20}, {ManaUseMultiplier, 0.95f}},
			}}}},
	{"RockyfazPlayerCharacterType", 3, "rockyfaz",
		{.price = 200,
			.skills = {{.key = "stone_guard",
				.cooldown = 150,
				.levelUnlock = 3,
				.act = Grants("stone_guardian", 20),
				.particle = "rockyfaz_stone_guardian_emmision"}},
			.growth = {{
				{{Defense, 3}},
				{{IncomingKnockbackMultiplier, 0.5f}, {IncomingDamageMultiplier, 0.95f}},
				{{Defense, 5}, {MaxHealth, 15}},
				{{IncomingDamageMultiplier, 0.9f}, {ImunityFramesMultiplier, 1.1f}},
				{{IncomingKnockbackMultiplier, 0.25f}, {RegenerationMultiplier, 1.1f}, {MaxHealth, 25},
					{ItemDamageMultiplier, 1.05f}},
			}}}},
	{"ElemenzoPlayerCharacterType", 4, "elemenzo",
		{.price = 400,
			.skills = {{.key = "wild_fire",
				.cooldown = 150,
				.levelUnlock = 3,
				.act = Grants("wild_fire", 20),
				.particle = "elemenzo_wild_fire_emmision"}},
			.growth = {{
				{{MaxMana, 10}},
				{{ManaRegenerationMultiplier, 1.15f}},
				{{MaxMana, 20}, {ManaUseMultiplier, 0.95f}},
				{{AutoTemperature, 2.5f}, {MaxMana, 10}},
				{{AutoTemperature, 1.5f}, {MaxMana, 30}, {ManaRegenerationMultiplier, 1.15f},
					{ManaUseMultiplier, 0.9f}},
			}}}},
	{"AtlantiaPlayerCharacterType", 5, "atlantia",
		{.gender = PlayerGenderType::Female,
			.price = 500,
			.skills = {{.key = "aqua_s_calling",
						   .cooldown = 300,
						   .levelUnlock = 3,
						   .act = CallRain,
						   .particle = "atlantia_aqua_s_calling_emmision"},
				{.key = "aqua_saturation", .castType = SkillCastType::Passive, .levelUnlock = 3, .act = SoakUpRain}},
			.growth = {{
				{{MaxThirstPoint, 10}, {ThirstReducingDelayMultiplier, 0.85f}},
				{{MaxHealth, 20}, {MaxMana, 10}},
				{{Defense, 2}, {IncomingKnockbackMultiplier, 0.95f}, {ItemDamageMultiplier, 1.05f}},
				{{Speed, 0.1f}, {MaxHungerPoint, 10}},
				{{MaxHealth, 20}, {ItemCooldownMultiplier, 0.9f}, {MaxMana, 10}, {ManaUseMultiplier, 0.95f}},
			}}}},
};

} // namespace

} // namespace tolvaren
