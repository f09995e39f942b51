/*
 * Exercises the heroes' skills, growth and switching in simulated games, and a skill set on its
 * own with made-up skills. The tests steer a player through its controls or input, let steps pass
 * and then read cool-downs, effects and health. Where a game is replayed with ReplayAsGuest,
 * play.Player() is afterwards the guest's own view of itself, and it has to agree with the host.
 * MakeReady skips the wait by granting experience and running the cool-downs out in one long step.
 */
#include "entities/combat/EffectList.h"
#include "io/TagCompound.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/world/WorldEventContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInput.h"
#include "player/PlayerSkills.h"
#include "tests/Play.h"
#include "world/WorldEventManager.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Level n begins at 50 * 3^(n - 1) experience: 50, 150, then 450.
constexpr std::int32_t experienceOfLevel3 = 450;

// Turns the player into that hero, with every skill unlocked and ready.
void MakeReady(PlayerCharacter &player, std::string_view hero) {
	player.skills.ChangePlayerCharacterType(PlayerCharacterTypeContent::GetID(hero));
	// The input has to name the same hero, or it would ask for a change to another one.
	player.input.playerCharacterType = player.skills.ActiveCharacterType();
	player.GainExperience(experienceOfLevel3);
	player.skills.Active().FixedUpdate(1000);
}

float CooldownOf(PlayerCharacter &player) {
	return player.skills.Active().States()[0].cooldown;
}

} // namespace

TEST_CASE("heroes: a guest casts each skill, and sees what comes of it") {
	const struct {
		const char *hero, *effect;
		float cooldown;
	} cases[] = {{"crimza", "empower", 30}, {"skyzar", "wind_vigor", 90}, {"rockyfaz", "stone_guardian", 150},
		{"elemenzo", "wild_fire", 150}, {"gaiani", nullptr, 150}, {"atlantia", "aqua_saturation", 300}};
	for (const auto &example : cases) {
		CAPTURE(std::string(example.hero));
		Play play({.mode = hosting});
		Play::Guest &guest = play.FirstGuest();
		MakeReady(guest.Player(), example.hero);
		play.Steps();
		// Missing 62 points leaves room for the heal of 16 that the case without an effect
		// expects; at full health it would not show.
		guest.Player().SetHealth(guest.Player().GetStats().maxHealth - 62);
		const std::int32_t health = guest.Player().GetHealth();
		guest.controls = Controls{.skills = 1};
		play.Steps(4);

		const auto check = [&](PlayerCharacter &player) {
			CHECK(player.CharacterType().idName == example.hero);
			// The cool-down is already running when it is read, so the margin allows for the steps
			// since the cast: 0.005 * (1 + 30) is about 0.15 seconds for a cool-down of 30.
			CHECK(CooldownOf(player) == doctest::Approx(example.cooldown).epsilon(0.005));
			CHECK((!example.effect || IsUnder(player, example.effect)));
			CHECK(player.GetHealth() == health + (example.effect ? 0 : 16));
		};
		check(guest.Player());
		// Taken before the replay, which turns play into the guest's world.
		const Digest host = play.Digest();
		CHECK(play.ReplayAsGuest() == host);
		check(play.Player());
	}
}

TEST_CASE("heroes: rain cannot be called in the rain, which costs no cool-down") {
	Play play({.mode = hosting});
	play.GetWorld().Events().ServerQueueCreateWorldEvent(WorldEventContent::GetID("rain"));
	MakeReady(play.FirstGuest().Player(), "atlantia");
	play.FirstGuest().controls = Controls{.skills = 1};
	play.Steps(3);
	CHECK(CooldownOf(play.FirstGuest().Player()) == 0);

	const std::int32_t id = play.FirstGuest().id;
	play.ReplayAsGuest();
	play.Player().skills.Active().FixedUpdate(1000);
	play.Hand(ClientActions::SyncPlayerCharacterType, play.Player().skills.ActiveCharacterType(),
		SkillSet::ClientSyncMessageType::Cast, id, 0, 0.f, false);
	CHECK(CooldownOf(play.Steps().Player()) == 0);

	// The message is refused when Steps reads it, not when it is handed in.
	play.Hand(ClientActions::SyncPlayerCharacterType, play.Player().skills.ActiveCharacterType(),
		SkillSet::ClientSyncMessageType::SyncCooldown, id, 2, 0.f);
	CHECK_THROWS_WITH(play.Steps(), doctest::Contains("has no skill 2"));
}

TEST_CASE("heroes: a skill cools down only from its level on, keeps that in a save and begins anew at death") {
	Play play;
	play.controls.skills = 1;
	// The cool-down starts full at 30 and stands still while the skill is locked. With 150
	// experience, level 2, it runs, so ten seconds later 20 are left, and holding the skill has
	// cast nothing yet.
	CHECK(CooldownOf(play.Seconds(1).Player()) == 30);
	play.Player().GainExperience(150);
	CHECK(CooldownOf(play.Seconds(10).Player()) == doctest::Approx(20).epsilon(0.001));
	CHECK_FALSE(IsUnder(play.Player(), "empower"));

	play.SaveAndLoad();
	CHECK(CooldownOf(play.Player()) == doctest::Approx(20).epsilon(0.002));
	play.Player().Kill(CallerWorld::empty);
	CHECK(CooldownOf(play.Player()) == 30);
}

TEST_CASE("heroes: one changes once a minute, also by way of leaving") {
	Play play;
	const auto hero = [&] { return play.Player().CharacterType().idName; };
	play.controls.playerCharacterType = 1;
	play.Player().GainExperience(150);
	play.Steps();
	CHECK(hero() == "gaiani");
	CHECK(play.Player().GetStats().maxHealth == 125);
	play.Player().SetHealth(125);

	play.controls.playerCharacterType = 0;
	play.Seconds(20).SaveAndLoad(); // too early to rejoin as the first hero
	CHECK(hero() == "gaiani");
	CHECK(play.Player().GetHealth() == 125);

	play.controls.playerCharacterType = 0;
	// 20 seconds before the save and 39.5 after it make 59.5, just short of the minute; one more
	// second passes it. The load must therefore keep the time already waited.
	play.Seconds(39.5f);
	CHECK(hero() == "gaiani");
	play.Seconds(1);
	CHECK(hero() == "crimza");
	CHECK(play.Player().GetHealth() == 100);
}

TEST_CASE("heroes: the levels add up to the fifth, and each says what it brings") {
	const Play play;
	const PlayerCharacterType &rockyfaz = PlayerCharacterTypeContent::GetPlayerCharacterType(3);
	CompleteStats stats;
	// Level 7 lies past the last level with growth, so the stats are those of the fifth.
	rockyfaz.OnPlayerModifyStats(7, stats);
	CHECK(stats.defense == 8);
	CHECK(stats.maxHealth == 140);
	CHECK(stats.incomingKnockbackMultiplier == 0.125f);

	CHECK(rockyfaz.GetGrowthDescription(0).empty());
	CHECK(rockyfaz.GetGrowthDescription(1).find("+3") != std::string::npos);
	for (const PlayerCharacterType *type : PlayerCharacterTypeContent::All()) {
		for (const auto &skill : type->playerSkills)
			CHECK((skill->name.HasTranslation() && skill->description.HasTranslation()));
		for (std::int32_t level = 1; level <= PlayerCharacterType::lastGrowthLevel; level++)
			CHECK(type->GetGrowthDescription(level).find("tolvaren:") == std::string::npos);
	}
}

TEST_CASE("skills: one that is held is cast when it is let go, and a switch flips once a press") {
	struct Counted : PlayerSkill {
		mutable int casts = 0;
		bool OnCast(PlayerCharacter &) const override { return ++casts; }
	};
	Play play;
	PlayerCharacterType type;
	for (const SkillCastType castType : {SkillCastType::Hold, SkillCastType::Toggle}) {
		auto skill = std::make_unique<Counted>();
		skill->castType = castType;
		type.playerSkills.push_back(std::move(skill));
	}
	const int &casts = static_cast<const Counted &>(*type.playerSkills[0]).casts;
	SkillSet set(play.Player(), type, TagCompound());
	const auto step = [&](HeldSkills held) {
		play.controls.skills = held;
		play.Steps();
		set.FixedUpdate(1);
	};

	// The first step only registers the press and the next three add a second each, which gives 3.
	// Four is even, so a switch that flipped at every step would end up off.
	for (int i = 0; i < 4; i++)
		step(0b11);
	CHECK(set.States()[0].holdDelta == 3);
	CHECK(set.States()[1].isToggled);
	CHECK(casts == 0);
	step(0);
	CHECK(casts == 1);

	// ClearData between press and release forgets the hold, so letting go casts nothing more.
	step(0b01);
	set.ClearData();
	step(0);
	CHECK(casts == 1);
	CHECK_FALSE(set.States()[1].isToggled);
}
