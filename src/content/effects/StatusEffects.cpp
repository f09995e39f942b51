/*
 * Registers status effects, whose Values hold damage, an interval and up to two hooks that
 * EffectUserStats runs on the holder's stats. The hooks change what they are given and keep no
 * record, so nothing here undoes them. DamageOverTimeEffect adds a countdown that is saved with
 * the effect, and AquaSaturationEffect ends itself when its conditions fail. Damage and that
 * ending happen on the host alone.
 */
#include "engine/draw/Texture.h"
#include "entities/combat/EffectList.h"
#include "entities/combat/ICombat.h"
#include "foundation/Countdown.h"
#include "io/TagCompound.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/actors/CompleteStats.h"
#include "model/actors/Effect.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/world/WorldEventContent.h"
#include "net/NetworkMode.h"
#include "player/PlayerCharacter.h"
#include "render/PictureAssets.h"
#include "world/World.h"
#include "world/WorldEventManager.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

// Changes the stats of its holder, or only marks the holder.
class StatusEffect : public Effect {
public:
	// The hooks are plain function pointers, so the lambdas below cannot capture anything. A null
	// hook is skipped, and an entry without values, such as overdose_protection, changes no stats.
	struct Values {
		std::int32_t damage = 0; // only for a DamageOverTimeEffect
		float damageDelay = 0;
		void (*onAll)(CoreStats &) = nullptr;
		void (*onPlayers)(CompleteStats &) = nullptr; // in addition to onAll
	};

	explicit StatusEffect(const Values &values) : _values(values) {}

	void OnLoadPhaseOne() override {
		// The picture is found by idName: poison needs s_poison_effect_display.
		displayTexture = &PictureAssets::LoadTexture(
			Assets::effectDisplayAssetResourceDirectory + ("s_" + idName + "_effect_display"), engine::Filter::Point);
	}

	void EffectUserStats(CoreStats &stats) const override {
		if (_values.onAll)
			_values.onAll(stats);
		// The cast yields null for stats that are not CompleteStats, so wintry_protection gives
		// such a holder its defense but neither health nor temperature.
		if (auto *complete = dynamic_cast<CompleteStats *>(&stats); complete && _values.onPlayers)
			_values.onPlayers(*complete);
	}

protected:
	// A reference, not a copy: the values must outlive the effect.
	const Values &_values;
};

// Also hurts at fixed intervals, through armour and immunity. Whoever caused the effect counts as the attacker.
class DamageOverTimeEffect : public StatusEffect {
public:
	using StatusEffect::StatusEffect;

	void OnNewEffectSetup() override { _nextDamage.Restart(); }

	void EffectFixedUpdate() override {
		if (IsGuest() || !_nextDamage.Elapse(World::MainTime().fixedDeltaTime))
			return;
		_nextDamage.Restart();
		// An owner that yields no ICombat is spared, though the countdown goes on. With on_fire, 1
		// damage every 0.5 s makes 2 per second.
		if (ICombat *holder = ICombat::TryFrom(owner))
			holder->Damage(
				{.damage = _values.damage, .damageType = DamageType::TrueDamage, .ignoreImunityFrames = true},
				holder->GetPosition(), {}, currentAdder);
	}

	std::shared_ptr<TagCompound> EffectSaving() override {
		auto tag = std::make_shared<TagCompound>();
		// Saves the rest of the interval, so that loading does not put off the next damage.
		tag->SetSerialize("runtime_damage_delay", _nextDamage.left);
		return tag;
	}
	void ReadEffectSave(const std::shared_ptr<TagCompound> &tag) override {
		// Must use the key of EffectSaving. Without a tag the countdown stays as it is.
		if (tag)
			_nextDamage.left = tag->GetDeserialize<float>("runtime_damage_delay");
	}

private:
	// The base class sets _values before this runs, which is why the delay can be read here.
	Countdown _nextDamage{_values.damageDelay};
};

const ContentId<PlayerCharacterTypeContent> saturatedHero{"atlantia"};
const ContentId<WorldEventContent> saturatingEvent{"rain"};

// From Atlantia's second skill. Ends with the rain, or when the player loses that skill.
class AquaSaturationEffect : public StatusEffect {
public:
	using StatusEffect::StatusEffect;

	void EffectFixedUpdate() override {
		auto *player = dynamic_cast<PlayerCharacter *>(owner.TryGetOwner());
		// The null check has to stay in front, as Lasts needs a player.
		if (player && !IsGuest() && !Lasts(*player))
			player->Effects().EndEffect(id);
	}

private:
	static bool Lasts(const PlayerCharacter &player) {
		const PlayerCharacterType &hero = player.CharacterType();
		// Skill 1 is the second one, counted from 0. The hero is compared first, so at(1) is not
		// reached for a hero who may lack it.
		return hero.id == saturatedHero && player.GetExperienceLevel() >= hero.playerSkills.at(1)->levelUnlock &&
			player.world.Events().HasWorldEvent(saturatingEvent);
	}
};

void AddSpeed(CoreStats &stats, float change) {
	// Stops at 0: speed 0.5 with -0.75 gives 0, not -0.25. So the order counts: from 0.5, -1 then
	// +1 ends at 1, but +1 then -1 at 0.5.
	stats.speed = std::max(stats.speed + change, 0.f);
}

// clang-format off
const Content<DamageOverTimeEffect> hurtingEffects[] = {
	{"PoisonEffect", 0, "poison", {.damage = 5, .damageDelay = 1}},
	{"HypothermiaEffect", 1, "hypothermia", {.damage = 5, .damageDelay = 3,
		.onAll = [](CoreStats &stats) { AddSpeed(stats, -1); },
		.onPlayers = [](CompleteStats &stats) { stats.thirstReducingDelayMultiplier -= 0.25f; }}},
	{"HyperthermiaEffect", 2, "hyperthermia", {.damage = 5, .damageDelay = 3,
		.onAll = [](CoreStats &stats) { AddSpeed(stats, -1); },
		.onPlayers = [](CompleteStats &stats) { stats.thirstReducingDelayMultiplier += 3; }}},
	{"ThirstyEffect", 3, "thirsty", {.damage = 2, .damageDelay = 3,
		.onAll = [](CoreStats &stats) { AddSpeed(stats, -0.75f); }}},
	{"HungryEffect", 4, "hungry", {.damage = 5, .damageDelay = 3,
		.onAll = [](CoreStats &stats) {
			AddSpeed(stats, -0.75f);
			// Added, while cursed multiplies: starting from 1, both together give 1.6875 if hunger
			// comes first and 1.6 if the curse does.
			stats.incomingDamageMultiplier += 0.25f;
		}}},
	{"OnFireEffect", 5, "on_fire", {.damage = 1, .damageDelay = 0.5f}},
	{"FrostburnEffect", 6, "frostburn", {.damage = 2, .damageDelay = 0.5f}},
	{"SpicedSpiritEffect", 8, "spiced_spirit", {.damage = 2, .damageDelay = 2,
		.onAll = [](CoreStats &stats) { AddSpeed(stats, 1); },
		.onPlayers = [](CompleteStats &stats) {
			stats.addTemperature += 10;
			stats.itemDamageMultiplier *= 1.5f;
		}}},
	{"CursedEffect", 15, "cursed", {.damage = 1, .damageDelay = 0.5f,
		.onAll = [](CoreStats &stats) {
			stats.incomingDamageMultiplier *= 1.35f;
			stats.incomingHealMultiplier *= 0.5f;
		}}},
};

// Numbers run through all three groups of effects, 0 to 17 without a repeat, so a new effect needs
// one that none of them has.
const Content<StatusEffect> statusEffects[] = {
	{"OverdoseProtectionEffect", 7, "overdose_protection"}, // prevents drinking another healing potion
	{"WintryProtectionEffect", 9, "wintry_protection", {
		.onAll = [](CoreStats &stats) { stats.defense += 10; },
		.onPlayers = [](CompleteStats &stats) {
			stats.addTemperature -= 10;
			stats.maxHealth += 25;
		}}},
	{"EmpowerEffect", 10, "empower", {.onPlayers = [](CompleteStats &stats) { stats.itemDamageMultiplier *= 1.45f; }}},
	{"WindVigorEffect", 11, "wind_vigor", {.onAll = [](CoreStats &stats) { stats.speed += 0.75f; }}},
	{"StoneGuardianEffect", 12, "stone_guardian", {
		.onAll = [](CoreStats &stats) {
			stats.defense += 20;
			stats.incomingKnockbackMultiplier = 0;
			stats.incomingDamageMultiplier *= 0.9f;
			stats.speed -= 0.15f;
		}}},
	{"WildFireEffect", 13, "wild_fire", {
		.onPlayers = [](CompleteStats &stats) {
			stats.autoTemperature += 3.5f;
			// This and the two lines below assign, so changes made to these stats before this hook
			// are lost.
			stats.maxMana = 30;
			stats.manaRegenerationMultiplier = 1.25f;
			stats.manaUseMultiplier = 0.75f;
		}}},
	{"GooedEffect", 16, "gooed", {
		.onAll = [](CoreStats &stats) {
			stats.speed -= 0.5f;
			stats.defense -= 10;
			stats.incomingDamageMultiplier *= 1.25f;
		}}},
	{"WebbedEffect", 17, "webbed", {.onAll = [](CoreStats &stats) { stats.speed -= 0.45f; }}},
};

// Has its own class for the check in EffectFixedUpdate; on a player both hooks apply, as in the
// lists above.
const Content<AquaSaturationEffect> aquaSaturation{"AquaSaturationEffect", 14, "aqua_saturation", {
	.onAll = [](CoreStats &stats) {
		stats.maxHealth += 25;
		stats.defense += 5;
	},
	.onPlayers = [](CompleteStats &stats) {
		stats.autoTemperature += 5;
		stats.thirstReducingDelayMultiplier *= 0.75f;
		stats.itemDamageMultiplier *= 1.15f;
	}}};
// clang-format on

} // namespace

} // namespace tolvaren
