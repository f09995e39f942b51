/*
 * Puts creatures into an Arena beside a player who stands firm, and checks their attacks by the
 * clock: hits taken, projectiles counted, places reached. Each test steps its arena with Seconds,
 * CountFor or Until before it compares. The lengths of time matter as much as the counts, because
 * they are cut to end between two attacks.
 */
#include "ai/TargetedEmmisionSpawnerCombatControllerAI.h"
#include "player/PlayerHealth.h"
#include "player/PlayerMovement.h"

#include "tests/entities/combat/Arena.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

TEST_CASE("attacks: a touch hurts twice a second, and brings its effect") {
	Arena play;
	const auto spider = play.StandFirm().Creature("spider", {64, 64});
	// Keeps the spider on the player and removes the player's immunity in each frame, so that the
	// spider's own pace alone limits the hits.
	const Subscription stay = play.onFrame.Listen([&] {
		spider->SetPosition({64, 64});
		play.Player().health.SetImunityFrames(0);
	});
	play.Seconds(2.9f);
	CHECK(play.hitsTaken == 6);
	CHECK(EffectOn(play.Player(), "webbed"));
}

TEST_CASE("attacks: an archer comes near, waits, draws, shoots, and begins anew") {
	Arena play({.mode = hosting});
	const auto archer = play.StandFirm().Creature("troll_archer", {74, 66});
	const auto &attacker = archer->GetAI<TargetedEmmisionSpawnerCombatControllerAI>();
	play.Seconds(1.2f);
	CHECK_FALSE(attacker.isAttacking);
	play.Seconds(0.3f);
	CHECK(attacker.isAttacking);
	CHECK(archer->GetVelocity() == Vector2());
	// An arrow comes within 0.5 s, then one every 1.8 s: 1.25 s of waiting, 0.5 s of drawing the bow, 0.05 s of rest.
	CHECK(play.CountFor(8.4f)["troll_archer_arrow_projectile"] == 5);
	// Wherever the first arrow falls within its 0.5 s, the fifth comes at 7.2 to 7.7 s and a sixth
	// at 9.0 s or later, so 8.4 s hold exactly five.
	CHECK(play.hitsTaken == 5);
	CHECK(Distance(archer->position, {64, 64}) == doctest::Approx(5).epsilon(0.03));

	REQUIRE(play.Until([&] { return attacker.isAttacking; }));
	const Vector2 aim = attacker.aim;
	play.LetGo();
	play.ReplayAsGuest();
	const auto &seen = play.TheOnly("troll_archer").GetAI<TargetedEmmisionSpawnerCombatControllerAI>();
	CHECK(seen.isAttacking);
	CHECK(seen.aim == aim);
	CHECK(seen.entity->flipX);
}

TEST_CASE("attacks: mages throw faster when they are hurt") {
	// The health given is the lowest at which the mage is still calm; the 50 set later lies below
	// both.
	for (const auto &[kind, ball, lastCalmHealth] : {std::tuple{"ice_mage", "ice_mage_ice_ball_projectile", 51},
			 {"troll_cultist", "troll_cultist_dark_fire_ball_projectile", 351}}) {
		CAPTURE(kind);
		Arena play;
		const auto mage = play.StandFirm().Creature(kind, {70, 64});
		mage->SetHealth(lastCalmHealth);
		CHECK(play.CountFor(5.5f)[ball] == 3);
		mage->SetHealth(50);
		// At the calm pace of 3 in 5.5 s, these 11.9 s would bring only 6 or 7 balls.
		CHECK(play.CountFor(2 * 5.95f)[ball] > 12);
	}
}

TEST_CASE("attacks: the ice mage ends with a summoning, the cultist with a teleport") {
	Arena play;
	play.StandFirm().Creature("ice_mage", {70, 64});
	const auto cultist = play.Creature("troll_cultist", {64, 70});
	// The checks at 4.9 s and 5.1 s enclose the moment at which both attacks must happen.
	play.Seconds(4.9f);
	CHECK(play.Entities("moving_ice").empty());
	CHECK(Distance(cultist->position, {64, 64}) < 5.1f);
	play.Seconds(0.2f);
	CHECK(play.Entities("moving_ice").size() == 1);
	CHECK(Distance(cultist->position, {64, 64}) == doctest::Approx(6).epsilon(0.02));
}

TEST_CASE("attacks: the ice mage summons nobody while 30 helpers are near") {
	Arena play({.mode = hosting});
	play.StandFirm().FirstGuest().Player().movement.SetPosition({64, 4});
	const auto add = [&](int count, Vector2 place) {
		for (; count > 0; count--)
			play.Dummy("moving_ice", place);
	};
	add(30, {64, 2}); // far away, beside the guest
	// This leaves one place below 30. If the 30 beside the guest counted as well, the mage would
	// summon nobody.
	add(29, {76, 64});
	play.Creature("ice_mage", {70, 64});
	CHECK(play.CountFor(2 * 5.95f)["moving_ice"] == 1);
}

TEST_CASE("attacks: a golem rolls through its target and beyond, or up to a wall") {
	// doctest runs the test case anew for each subcase, so each golem gets a fresh arena.
	Arena play;
	play.StandFirm();
	SUBCASE("in the open") {
		const auto golem = play.Creature("dense_rock_golem", {72, 64});
		play.Seconds(3.7f);
		// The epsilon is relative: 0.002 allows about 0.12 here.
		CHECK(golem->position.x == doctest::Approx(58).epsilon(0.002));
	}
	SUBCASE("a thin wall stops even the fastest, and shakes lava out of it") {
		play.Wall({62, 55}, {62, 75});
		const auto golem = play.Creature("solar_golem", {78, 64});
		CHECK(play.CountFor(3.5f)["solar_lava_projectile_entity"] == 5);
		CHECK(golem->position.x == doctest::Approx(62.8).epsilon(0.005));
	}
}
