/*
 * Checks the arithmetic of the stats: damage after armour, rounding of whole results, and the
 * order in which the fields are written and read.
 */
#include "io/DataContainer.h"
#include "model/actors/CompleteStats.h"

#include <algorithm>
#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("stats: what gets through the armour") {
	struct Case {
		float defense, multiplier;
		DamageProperties hit;
		int taken;
	};
	// A hit of 10 against 40 defense still takes 1, but true damage of 0 stays 0. Penetration of
	// 50 against 2 defense gives the plain 10, so the surplus adds nothing. A percentage far above
	// 1 likewise ends at the full 30, also with negative defense.
	const Case cases[] = {
		{4, 1, {.damage = 10}, 6},
		{40, 1, {.damage = 10}, 1},
		{10, 1, {.damage = 10, .armorPenetration = 3, .armorPenetrationPercentage = 0.25f}, 6},
		{2, 1, {.damage = 10, .armorPenetration = 50}, 10},
		{0, 0.5f, {.damage = 3}, 1},
		{50, 2, {.damage = 0, .damageType = DamageType::TrueDamage}, 0},
		{20, 1, {.damage = 30, .armorPenetrationPercentage = 65}, 30},
		{-7.5f, 1, {.damage = 30, .armorPenetrationPercentage = 65}, 30},
	};
	for (const Case &test : cases) {
		CAPTURE(test.defense);
		CoreStats stats;
		stats.defense = test.defense;
		stats.incomingDamageMultiplier = test.multiplier;
		CHECK(stats.CalculateHitDamage(test.hit).damage == test.taken);
	}
}

TEST_CASE("stats: whole results are rounded down") {
	CompleteStats stats;
	stats.incomingHealMultiplier = stats.manaUseMultiplier = 0.5f;
	stats.itemArmorPenetrationMultiplier = 1.5f;
	stats.itemArmorPenetrationAdd = 2;
	CHECK(stats.CalculateHealAmount({5}).heal == 2);
	CHECK(stats.MagicManaUse(7) == 3);
	CHECK(stats.CalculateItemKnockback(2.9f) == 2);
	// The multiplier comes before the addition: 3 * 1.5 + 2 = 6.5, cut to 6. With false the
	// addition is left out, and 4.5 becomes 4.
	CHECK(stats.CalculateItemArmorPenetration(3, true) == 6);
	CHECK(stats.CalculateItemArmorPenetration(3, false) == 4);
}

TEST_CASE("stats: each travels in its place") {
	DataContainer numbered;
	// Each value equals its place, so a field read out of order shows a wrong number. The five
	// listed places hold integers and must be written as such, or their bits would be read as
	// another type.
	for (std::int32_t place = 0; place < 30; place++)
		if (place == 6 || place == 14 || place == 18 || place == 26 || place == 27)
			numbered.Write(place);
		else
			numbered.Write(static_cast<float>(place));
	const std::vector sent(numbered.ToArraySegment().begin(), numbered.ToArraySegment().end());
	numbered.SeekBegin();

	const auto stats = numbered.Read<CompleteStats>();
	CHECK(stats.maxHealth == 6);
	CHECK(stats.imunityFramesMultiplier == 8);
	CHECK(stats.tileReach == 10);
	CHECK(stats.manaUseMultiplier == 21);
	CHECK(stats.maxThirstPoint == 27);
	CHECK(stats.thirstReducingDelayMultiplier == 29);

	DataContainer again;
	again.Write(stats);
	CHECK(std::ranges::equal(again.ToArraySegment(), sent));
}
