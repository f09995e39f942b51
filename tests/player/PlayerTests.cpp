/*
 * Plays out what happens to a player over time: moving, dashing, being hit, dying and coming back,
 * hunger and thirst, temperature and experience. The tests change controls or state, let simulated
 * time pass with Steps, Seconds or Until, and compare the result with distances and amounts worked
 * out beforehand. Strike and Advance are the shared shortcuts for a hit and for the distance
 * covered. Many of the times fall just before or after a limit, so a changed rate or duration
 * shows up here.
 */
#include "components/RespawnPointWorldComponent.h"
#include "entities/WorldEntity.h"
#include "entities/combat/EffectList.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerExperience.h"
#include "player/PlayerHealth.h"
#include "player/PlayerMovement.h"
#include "player/PlayerSurvival.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"
#include "tests/Play.h"
#include "world/WorldBiome.h"

#include <doctest/doctest.h>
#include <limits>

using namespace tolvaren;

namespace {

// Returns whether the hit took effect; it is false during the immunity after a hit and for the
// dead.
bool Strike(PlayerCharacter &player, DamageProperties hit, Vector2 impulse = {}) {
	return player.Damage(hit, player.GetPosition(), impulse, CallerWorld::empty);
}

// How far the player gets to the right.
float Advance(Play &play, float seconds) {
	const float before = play.Player().GetPosition().x;
	return play.Seconds(seconds).Player().GetPosition().x - before;
}

} // namespace

TEST_CASE("player: walks four tiles a second, slides along walls and stands still before them") {
	Play play;
	CHECK(Advance(play.Walk({1, 0}), 1) == doctest::Approx(4).epsilon(0.001));
	CHECK(play.Player().movement.isMoving);

	for (int y = 62; y <= 72; y++)
		play.Place("stone", {70, y});
	play.Seconds(1);
	// The wall at x = 70 stops the player 0.6 before it. The controls still ask for a walk to the
	// right, yet isMoving has to be false.
	CHECK(play.Player().GetPosition().x == doctest::Approx(69.4).epsilon(0.001));
	CHECK_FALSE(play.Player().movement.isMoving);

	play.Walk({1, 1}).Seconds(2);
	// A diagonal is no faster: 4 / sqrt(2) = 2.828 along each axis. Two seconds give 5.66, so y
	// ends at about 69.66, still beside the wall, which reaches to 72.
	CHECK(play.Player().GetPosition().y == doctest::Approx(64 + 2 * 2.828).epsilon(0.002));
}

TEST_CASE("player: who is slowed below 0 stands still") {
	Play play;
	play.Player().survival.SetHungerPoint(0);
	play.Player().survival.SetThirstPoint(0);
	play.Wear("rocky_stone").Give("ancient_basher").Press({70, 64}).Steps(3);
	// Makes sure that hunger, thirst and the equipment together really push the speed below 0;
	// otherwise the next check would prove nothing. A negative speed taken as it is would move the
	// player to the left.
	REQUIRE(play.Player().GetStats().speed < 0);
	CHECK(Advance(play.Walk({1, 0}), 1) == 0);
	CHECK_FALSE(play.Player().movement.isMoving);
}

TEST_CASE("player: a dash takes athletic equipment, a direction and a second of rest") {
	Play play;
	const auto dash = [&] {
		play.Steps().Player().movement.ListenDash();
		return play.Player().GetCurrentDashVelocity() > 0;
	};
	// Waits out the second of rest first, so that the refusals below come from the missing
	// equipment and then from the missing direction.
	play.Walk({1, 0}).Seconds(1.1f);
	CHECK_FALSE(dash());
	play.Wear("athletic_equipment").Walk({});
	CHECK_FALSE(dash());
	play.Walk({1, 0});
	REQUIRE(dash());
	// Walking gives 4 * 0.5 = 2 tiles, and the dash adds 0.92.
	CHECK(Advance(play, 0.5f) == doctest::Approx(2 + 0.92).epsilon(0.005));
	CHECK_FALSE(dash());
	play.Seconds(0.5f);
	CHECK(play.Player().movement.DashCooldownScale() == 0);
	CHECK(dash());
}

TEST_CASE("player: a hit knocks back and gives a moment of safety") {
	Play play;
	PlayerCharacter &player = play.Player();
	CHECK(Strike(player, {.damage = 30}, {10, 0}));
	CHECK_FALSE(Strike(player, {.damage = 30}));
	CHECK(Advance(play, 0.7f) == doctest::Approx(0.4).epsilon(0.01));

	// Damage such as poison ignores the immunity after a hit, and does not prolong it.
	CHECK(Strike(player, {.damage = 5, .ignoreImunityFrames = true}));
	CHECK_FALSE(Strike(player, {.damage = 30}));
	play.Seconds(0.1f);
	// The same hit fails at 0.7 seconds and lands at 0.8, so the 5 points in between did not
	// restart the immunity. Health: 100 - 30 - 5 - 30 = 35.
	CHECK(Strike(player, {.damage = 30}));
	CHECK(player.GetHealth() == 35);

	player.Heal({500}, {}, CallerWorld::empty);
	CHECK(player.GetHealth() == 100);
}

TEST_CASE("player: death costs experience, mana and effects, and ends at the own fountain") {
	Play play;
	PlayerCharacter &player = play.Player();
	play.Place("respawn_fountain", {80, 70});
	play.GetWorld().GetComponent<RespawnPointWorldComponent>().SetRespawnPoint(
		{80, 70, WorldTilemap::OBJECT_INDEX}, player);
	player.GainExperience(200);
	player.survival.SetHungerPoint(0);
	player.survival.SetThirstPoint(10);
	play.Give("berry").Hold("berry").Steps();
	REQUIRE(IsUnder(player, "hungry"));
	REQUIRE(player.inventory.Actions().BeginDrag(1));

	std::int32_t told = 0;
	player.onPlayerDamaged.Add([&](const DamageProperties &hit) { told = hit.damage; });
	player.SetHealth(20);
	Strike(player, {.damage = 30}, {10, 0});
	// Listeners hear of the health really lost: 20 of the 30, as no more was left.
	CHECK(told == 20);
	CHECK(player.IsDead());
	CHECK(play.Steps(2).Lying("wooden_shovel") == 1); // what the player was dragging is dropped
	CHECK_FALSE(Strike(player, {.damage = 30}));
	player.Heal({50}, {}, CallerWorld::empty);
	CHECK(Advance(play.Walk({1, 0}).Press({66, 64}), 4.9f) == 0);
	CHECK(play.Count("berry") == 1);
	CHECK(player.GetHealth() == 0);
	CHECK(player.GetMana() == 0);
	CHECK(player.GetExperienceLevel() == 0);
	CHECK(player.Effects().All().empty());

	// Two steps and 4.9 seconds have gone by, so a return within another 0.2 puts the wait at
	// about five seconds.
	REQUIRE(play.Walk({}).Release().Until([&] { return !player.IsDead(); }, 0.2f));
	CHECK(Distance(player.GetPosition(), {80, 70}) < 1.5f);
	CHECK(player.GetHealth() == 100);
	CHECK(player.survival.GetHungerPoint() == 100);
	CHECK(player.survival.GetThirstPoint() == 100);
	CHECK(play.Count("wooden_sword") == 1);
}

TEST_CASE("player: leaving while dead spares nobody the wait") {
	Play play;
	// doctest runs the whole test once for each subcase. In the second, the timer is at 0 but the
	// player still counts as dead, and loading must end that instead of starting a new wait.
	float left = 3;
	SUBCASE("in the middle of it") {}
	SUBCASE("in its last step") {
		left = 0;
	}
	Strike(play.Player(), {.damage = 100});
	REQUIRE(play.Until([&] { return play.Player().health.RespawnTimeLeft() <= left; }));
	REQUIRE(play.Player().IsDead());
	play.SaveAndLoad();
	CHECK(play.Player().IsDead() == (left > 0));
	CHECK(play.Until([&] { return !play.Player().IsDead(); }, 3.1f));
	CHECK(play.Player().GetHealth() == 100);
}

TEST_CASE("player: food and water run out, faster on the move, and then it hurts") {
	Play play;
	PlayerSurvival &survival = play.Player().survival;
	play.Seconds(13);
	CHECK(survival.GetHungerPoint() == 100 - 2);
	CHECK(survival.GetThirstPoint() == 100 - 3);
	// 11.5 seconds of walking cost 3 food and 4 water, more than 13 seconds of standing did.
	play.Walk({1, 0}).Seconds(11.5f).Walk({});
	CHECK(survival.GetHungerPoint() == 98 - 3);
	CHECK(survival.GetThirstPoint() == 97 - 4);

	survival.DamageHunger(500, CallerWorld::empty);
	CHECK(survival.GetHungerPoint() == 0);
	CHECK(play.Until([&] { return play.Player().GetHealth() < 100; }, 4));
	CHECK(IsUnder(play.Player(), "hungry"));
	CHECK_FALSE(IsUnder(play.Player(), "thirsty"));

	survival.GainHunger(500, CallerWorld::empty);
	CHECK(survival.GetHungerPoint() == 100);
	CHECK_FALSE(IsUnder(play.Steps(2).Player(), "hungry"));
}

TEST_CASE("player: health and mana grow back as far as food and water allow") {
	const struct {
		std::int32_t food, water;
		std::int32_t health, mana; // gained in 3.1 seconds
	} cases[] = {{100, 100, 1, 7}, {50, 100, 0, 1}, {25, 100, 0, 0}, {100, 29, 0, 0}};
	for (const auto &example : cases) {
		CAPTURE(example.food);
		Play play;
		PlayerCharacter &player = play.Player();
		// After joining, the second point of mana comes back right after the first. Lets that happen before measuring.
		player.UseMana(2, CallerWorld::empty);
		REQUIRE(play.Until([&] { return player.GetMana() == 20; }, 2));

		player.survival.SetHungerPoint(example.food);
		player.survival.SetThirstPoint(example.water);
		player.UseMana(500, CallerWorld::empty);
		Strike(player, {.damage = 50});
		play.Seconds(3.1f);
		CHECK(player.GetHealth() == 50 + example.health);
		CHECK(player.GetMana() == example.mana);
	}
}

TEST_CASE("player: freezes below 12 degrees and overheats above 42") {
	Play play;
	PlayerCharacter &player = play.Player();
	// The action below captures this by reference, so assigning to it later changes the weather of
	// the running world.
	float weather = 0;
	play.GetWorld().Biomes().getAmbientTemperatureModifyAction.Add([&](float &degrees) { degrees = weather; });
	REQUIRE(play.Until([&] { return IsUnder(player, "hypothermia"); }, 9));
	CHECK(player.survival.temperature == doctest::Approx(12).epsilon(0.005));

	weather = 60;
	REQUIRE(play.Until([&] { return IsUnder(player, "hyperthermia"); }, 11));
	CHECK(player.survival.temperature == doctest::Approx(42).epsilon(0.005));
	CHECK_FALSE(IsUnder(player, "hypothermia"));
}

TEST_CASE("player: draws in the orbs nearby, and each level takes three times as many") {
	Play play;
	// Two orbs of 60 each: neither counts after 0.4 seconds, and just one after 1.4. Its 60 points
	// are enough for level 1, which raises the damage.
	play.GetWorld().Entities().ServerSpawnExperienceEntity(60, {65.5f, 64}, 0.5f, {});
	play.GetWorld().Entities().ServerSpawnExperienceEntity(60, {67, 64}, 0.5f, {});
	CHECK(play.Seconds(0.4f).Player().experience.GetExperienceValue() == 0);
	CHECK(play.Seconds(1).Player().experience.GetExperienceValue() == 60);
	CHECK(play.Player().GetStats().itemDamageMultiplier == 1.15f);

	// Level 16 begins at 50 * 3^15 = 717,445,350. Level 17 would need 2,152,336,050, more than an
	// int32 holds, so the largest value is still level 16.
	constexpr std::int32_t most = std::numeric_limits<std::int32_t>::max();
	for (const auto &[value, level] : {std::pair{49, 0}, {50, 1}, {149, 1}, {150, 2}, {1350, 4}, {most, 16}})
		CHECK(ExperienceLevel::Of(value).level == level);
	// Adding to the 60 already there has to stop at the largest value and not wrap around.
	play.Player().GainExperience(most);
	CHECK(play.Player().experience.GetExperienceValue() == most);
}

TEST_CASE("player: a guest starves, freezes and levels up, sees all of it, and goes on so after a save") {
	Play play({.mode = hosting, .buildScene = [](Play &play, engine::SceneObject &) {
				   play.GetWorld().Biomes().getAmbientTemperatureModifyAction.Add([](float &degrees) { degrees = 0; });
			   }});
	PlayerCharacter &guest = play.FirstGuest().Player();
	play.GetWorld().Entities().ServerSpawnExperienceEntity(60, guest.GetPosition() + Vector2(1, 0), 0, {});
	guest.survival.SetHungerPoint(1);
	REQUIRE(play.Until([&] { return IsUnder(guest, "hypothermia") && IsUnder(guest, "hungry"); }, 9));
	const std::int32_t health = play.Seconds(4).FirstGuest().Player().GetHealth();
	// Without lost health, the comparison of health below would also pass for a fresh player.
	REQUIRE(health < 100);

	const auto check = [&](PlayerCharacter &player) {
		CHECK((IsUnder(player, "hypothermia") && IsUnder(player, "hungry")));
		CHECK(player.survival.temperatureIndex == PlayerSurvival::freezingIndex);
		CHECK(player.survival.GetHungerPoint() == 0);
		CHECK(player.GetHealth() == health);
		CHECK(player.GetExperienceLevel() == 1);
		CHECK(player.GetStats().itemDamageMultiplier == 1.15f);
	};
	play.ReplayAsGuest();
	check(play.Player());
	play.SaveAndLoad();
	// Fetched anew, since the reference above belongs to the world before the load.
	PlayerCharacter &back = play.FirstGuest().Player();
	check(back);
	CHECK(play.Until([&] { return back.GetHealth() < health; }, 4));

	back.GainHunger(50, CallerWorld::empty);
	play.Steps(2).ReplayAsGuest();
	CHECK_FALSE(IsUnder(play.Player(), "hungry"));
}
