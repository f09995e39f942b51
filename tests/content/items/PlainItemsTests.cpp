/*
 * Plays through items that are not weapons: tiles, bottles and buckets, food, a healing wand, worn
 * items, biome stones and boss summonings. Each test drives a player by giving, holding, pressing
 * and waiting, then reads counts, stats or tiles. Many numbers are relative to a value read just
 * before, so the order of reading and acting matters. Where the play is hosted and replayed, the
 * host's digest is taken first, because the replay puts the guest's world in its place.
 */
#include "tests/Play.h"

#include "entities/WorldEntity.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "entities/combat/EffectList.h"
#include "model/actors/CompleteStats.h"
#include "model/actors/PlayerCharacterType.h"
#include "model/items/Item.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerSurvival.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotId.h"
#include "world/view/WorldParticle.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Asks for the description without a stack or a caller, so the text shows the item's own values
// rather than those of a particular player.
std::string TooltipOf(const char *item) {
	return DescriptionItem::GetDescription(ItemInfo(item, 1).GetItem().GetDisplayDescription());
}

} // namespace

TEST_CASE("tile items: go into empty cells within reach, and walls not onto anybody") {
	Play play({.mode = hosting});
	const float reach = play.Player().GetStats().tileReach;
	// True if exactly one item was used up. The count is taken after giving because refused items
	// stay in the inventory: after one refusal the next gift makes 2, and a placed block leaves 1.
	const auto places = [&](const char *item, Vector2 point) {
		const int before = play.Give(item).Count(item);
		return play.Tap(point).Seconds(0.2f).Count(item) == before - 1;
	};
	// The reach includes its limit: a point exactly at the reach is accepted, and 0.01 further is
	// refused.
	CHECK_FALSE(places("stone_block", {64 + reach + 0.01f, 64}));
	CHECK(places("stone_block", {64 + reach, 64}));
	CHECK(play.Tile(World::GetWorldPositionIndex({64 + reach, 64})) == "stone");
	CHECK_FALSE(places("wood_block", {64 + reach, 64}));
	// From here on the cell is the one the player stands in. Floor, workbench and snow_block go
	// there, while stone block and door are refused because they would wall the player in. The
	// second floor fails because the first one is already there.
	CHECK(places("wood_floor", {64, 64}));
	CHECK_FALSE(places("stone_floor", {64, 64}));
	CHECK_FALSE(places("stone_block", {64, 64}));
	CHECK_FALSE(places("wooden_door", {64, 64}));
	CHECK(places("workbench", {64, 64}));
	CHECK(places("snow_block", {64, 64}));
	CHECK(TooltipOf("sapling").starts_with("<color=yellow>Place it as an object</color>\n"));

	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
}

TEST_CASE("water: a bottle leaves it, a bucket carries it") {
	Play play({.mode = hosting});
	play.Place("water", {66, 64}).Place("water", {80, 64});
	// The first tap is on water that is out of reach and the second on dry ground, so neither
	// fills a bottle. The press of one second then fills three of the five. The water stays, as
	// the bucket below still finds it in the same cell.
	play.Give("bottle", 5).Tap({80, 64}).Tap({62, 64}).Press({66, 64}).Seconds(1).Release().Seconds(0.5f);
	CHECK(play.Count("water_bottle") == 3);
	CHECK(play.Count("bottle") == 2);

	// A long press fills the bucket, but does not pour the water out again.
	play.Give("bucket").Press({66, 64}).Seconds(0.4f).Release().Steps();
	// Unlike the bottle, the bucket takes the water with it and leaves dirt.
	CHECK(play.Tile({66, 64}, WorldTilemap::FLOOR_INDEX) == "dirt");
	CHECK(play.Count("bucket") == 0);
	// Poured where the bottle was tapped in vain before, so the water there can only come from the
	// bucket.
	play.Hold("water_bucket").Press({62, 64}).Seconds(0.4f).Release().Steps();
	CHECK(play.Tile({62, 64}, WorldTilemap::FLOOR_INDEX) == "water");
	CHECK(play.Count("bucket") == 1);
	CHECK(play.Count("water_bucket") == 0);

	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
}

TEST_CASE("food: one for each press, and one potion in a minute") {
	Play play({.mode = hosting});
	PlayerCharacter &player = play.Player();
	// Both start at half way, so that a gain cannot be lost at an upper limit.
	player.survival.SetHungerPoint(50);
	player.survival.SetThirstPoint(50);
	// Two seconds of pressing must eat one berry, not all three: hunger goes from 50 to 60 and
	// thirst from 50 to 55.
	play.Give("berry", 3).Press({65, 64}).Seconds(2).Release().Steps();
	CHECK(play.Count("berry") == 2);
	CHECK(player.survival.GetHungerPoint() == 60);
	CHECK(player.survival.GetThirstPoint() == 55);

	const int health = player.GetHealth();
	play.Wear("starlement_chestplate").Give("chili").Steps().Tap({65, 64});
	CHECK(player.GetHealth() <= health - 9);
	CHECK(IsUnder(play.Player(), "spiced_spirit"));

	// Set low so that the potion's full 50 points show: 10 becomes 60.
	play.Seconds(1).Player().SetHealth(10);
	play.Give("healing_potion").Tap({65, 64});
	CHECK(player.GetHealth() == 60);
	// After 58 s the second potion is refused and stays in the inventory. Three seconds later, at
	// 61 s, the minute is over and it is drunk, although it is another kind of potion.
	play.Give("concentrated_healing_potion").Seconds(58).Tap({65, 64});
	CHECK(play.Count("concentrated_healing_potion") == 1);
	play.Seconds(3).Tap({65, 64});
	CHECK(play.Count("concentrated_healing_potion") == 0);
	CHECK(TooltipOf("forest_gift").starts_with("Heals 5\n+100 water\n+100 food\n"));

	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
}

TEST_CASE("food: water leaves its bottle, and is foul now and then") {
	Play play({.width = 64});
	int poisoned = 0;
	play.Give("water_bottle", 100);
	for (int i = 0; i < 100; i++) {
		// The bool counts as 0 or 1. The effect is cleared after each bottle, or one poisoning
		// would be counted again with the next.
		poisoned += IsUnder(play.Tap({33, 32}).Player(), "poison");
		play.Player().Effects().ServerClearEffect();
		play.Seconds(1);
	}
	CHECK(play.Count("bottle") == 100);
	// Foul water is a matter of chance, so the limits for 100 bottles are wide: 6 to 39 pass.
	CHECK(poisoned > 5);
	CHECK(poisoned < 40);
}

TEST_CASE("healing wand: heals by the length of the hold, for 30 mana") {
	Play play({.mode = hosting});
	PlayerCharacter &player = play.Player();
	const float speed = player.GetStats().speed;
	// Returns only what the release itself heals, since the health is read again just before it.
	// The two seconds at the start let an earlier use run out, and health and mana are set after
	// them so that the wait cannot change them.
	const auto healed = [&](int mana, int steps) {
		play.Give("natura_riche_wand").Seconds(2);
		player.SetHealth(10);
		player.survival.SetMana(mana);
		play.Press({65, 64}).Steps(steps - 1);
		const int before = player.GetHealth();
		play.Release().Steps(2);
		return player.GetHealth() - before;
	};
	// With 29 mana, one short of the price, nothing is healed. With 30, a hold of 21 steps, about
	// 0.4 s, is worth 2 points.
	CHECK(healed(29, 2) == 0);
	CHECK(healed(30, 21) == 2);
	CHECK(TooltipOf("natura_riche_wand").find("needs 30 mana") != std::string::npos);

	play.Seconds(2).Player().survival.SetMana(30);
	play.Press({65, 64}).Steps();
	// The whole price is paid when the press begins, not when it ends.
	CHECK(player.GetMana() == 0);
	// The holder is still slowed by 1.5 after 1 + 149 = 150 steps, which is 3 s. The full 20
	// points then arrive within 0.1 s without a release.
	CHECK(play.Steps(149).Player().GetStats().speed == speed - 1.5f);
	const int before = player.GetHealth();
	CHECK(play.Until([&] { return player.GetHealth() >= before + 20; }, 0.1f));
	CHECK(play.Release().Steps(2).Player().GetStats().speed == speed);

	// Counted before the replay, so that the guest can be checked to have queued as many particles
	// as the host.
	const std::size_t particles = play.GetWorld().Particles().QueuedParticles().size();
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
	CHECK(play.GetWorld().Particles().QueuedParticles().size() == particles);
}

TEST_CASE("worn items: add up, and tell how") {
	Play play({.mode = hosting});
	// A copy, so that it keeps the values from before anything was worn.
	const CompleteStats bare = play.Player().GetStats();
	play.Wear("starlement_helmet").Wear("starlement_chestplate").Wear("arctic_belt").Steps();
	// Used before and after the load, to show that the bonuses are neither lost nor applied twice.
	const auto check = [&](const CompleteStats &stats) {
		CHECK(stats.defense == bare.defense + 30);
		CHECK(stats.maxMana == bare.maxMana + 30);
		// Reductions multiply rather than add: 0.95 * 0.95 * 0.9 = 0.81225 of the bare value, not
		// 0.8. Defense and mana are plain sums.
		CHECK(stats.incomingDamageMultiplier == doctest::Approx(bare.incomingDamageMultiplier * 0.95 * 0.95 * 0.9));
		CHECK(stats.incomingKnockbackMultiplier == 0);
	};
	check(play.Player().GetStats());
	play.SaveAndLoad();
	check(play.Player().GetStats());
	CHECK(TooltipOf("ice_necklace").starts_with("+25 max mana\nx1.45 mana recovery\n-18.5 temperature"));
	CHECK(TooltipOf("necklace_of_war").find("\n+3 armor penetration") != std::string::npos);
	// The line break pins the start of the line, so the vest must show its number without a plus,
	// while the necklace above must have one.
	CHECK(TooltipOf("troll_combat_vest").find("\n2 armor penetration") != std::string::npos);
}

TEST_CASE("tooltips: promise no share of armour penetration where all armour is pierced") {
	Play play;
	const std::string texts[] = {TooltipOf("rifle"), TooltipOf("starlement_rifle"), TooltipOf("necklace_of_war"),
		play.Player().CharacterType().GetGrowthDescription(4)};
	for (const std::string &text : texts) {
		CAPTURE(text);
		CHECK(text.find("\nYour hits pierce all armor") != std::string::npos);
		CHECK(text.find("% armor") == std::string::npos);
	}
	// The necklace makes all weapons of its wearer pierce armour.
	play.Wear("necklace_of_war").Give("wooden_arrow").Give("wooden_bow").Steps().Tap({70, 64});
	// An arrow is looked at in flight because the necklace's effect is in the attack it carries. A
	// share of 1 means all armour.
	const auto arrow = play.Entities("wooden_ranged_projectile").at(0);
	CHECK(dynamic_cast<const CombatProjectileEntity &>(*arrow).attack.armorPenetrationPercentage >= 1);
}

TEST_CASE("worn items: no accessory twice, and one pair of boots") {
	Play play;
	// The boots land in accessory slot 0 and the amulet in slot 1, which the checks below rely on.
	play.Wear("worker_boots").Wear("grand_amulet");
	const auto fits = [&](const char *item, int index) {
		return play.Inventory().Worn().CanSet(SlotId::Accessory(index), {item, 1});
	};
	CHECK_FALSE(fits("grand_amulet", 2));
	// The slot's own content does not count against its replacement: the amulet may go where the
	// amulet is, and other boots where the boots are, but neither into slot 2.
	CHECK(fits("grand_amulet", 1));
	CHECK_FALSE(fits("anomaly_boots", 2));
	CHECK(fits("anomaly_boots", 0));
	CHECK(fits("athletic_equipment", 2));
	CHECK_FALSE(fits("iron_helmet", 2));
}

TEST_CASE("biome stones: follow their wearer over borders") {
	Play play;
	// Sand on the left and grass on the right leave the player's starting place in between on
	// neither.
	play.Fill("sand", {0, 44}, {39, 83}, WorldTilemap::FLOOR_INDEX);
	play.Fill("grass", {88, 44}, {127, 83}, WorldTilemap::FLOOR_INDEX);
	// The reference follows the player's current stats, while the copy below keeps them as they
	// were without a stone.
	const CompleteStats &stats = play.Player().GetStats();
	const CompleteStats bare = stats;

	// The stats are read a few steps after the move, so that the stone has had time to notice the
	// new ground.
	play.Wear("desert_stone").Teleport({20, 64}).Steps(3);
	CHECK(stats.itemDamageMultiplier == bare.itemDamageMultiplier * 1.35f);
	play.Teleport({108, 64}).Steps(3);
	CHECK(stats.itemDamageMultiplier == bare.itemDamageMultiplier);

	play.Give("wooden_spear").Tap({110, 64});
	// Takes the first entity of the world, which works because nothing else has been spawned. The
	// cast to a reference throws if it is something other than a projectile.
	const auto &thrust = dynamic_cast<CombatProjectileEntity &>(*play.GetWorld().Entities().All().ElementAt(0).value);
	CHECK(thrust.attack.inflicts.at(0).effect == "on_fire");

	play.Wear("rocky_stone").Steps(3);
	CHECK(stats.defense == bare.defense + 10);
	CHECK(stats.speed == bare.speed - 1.5f);
}

TEST_CASE("biome stones: the health of the forest outlasts a load") {
	Play play({.width = 64, .floor = "grass"});
	// Read before the stone is worn, so this is the bare maximum plus the 100 that the forest
	// adds.
	const int most = play.Player().GetStats().maxHealth + 100;
	play.Wear("forest_stone").Steps(3).Player().SetHealth(most);
	// The health is above the bare maximum when it is saved. It must not be cut down to that
	// maximum before the stone's bonus is back.
	play.SaveAndLoad();
	CHECK(play.Steps(3).Player().GetHealth() == most);
}

TEST_CASE("summonings: call their boss to a near pointer, the rogue only in the desert") {
	Play play;
	// The crown is refused only for the distance, as 69.01 is just over 5 cells away. The treasure
	// is near enough and is refused for the ground. Both stay in the inventory.
	play.Give("mighty_crown").Tap({69.01f, 64}).Give("loaded_treasure").Tap({66, 64});
	CHECK(play.GetWorld().Entities().EntityCount() == 0);
	CHECK(play.Count("mighty_crown") + play.Count("loaded_treasure") == 2);

	// The sand reaches the pointer at x = 69 but not the player at x = 64.
	play.Fill("sand", {66, 44}, {75, 83}, WorldTilemap::FLOOR_INDEX);
	play.Give("ancient_offering");
	for (const auto &[item, boss] : {std::pair{"mighty_crown", "didedodez"}, {"ancient_offering", "dezidovov"},
			 {"loaded_treasure", "desert_rogue"}}) {
		CAPTURE(std::string(item));
		// The player is put back each time, so that the pointer is exactly 5 cells away, the
		// furthest that still works.
		const auto bosses = play.Teleport({64, 64}).Hold(item).Tap({69, 64}).Entities(boss);
		CHECK(play.Count(item) == 0);
		REQUIRE(bosses.size() == 1);
		CHECK(Distance(bosses[0]->position, Vector2{69, 64}) < 0.5f);
		// Removed with a short wait after it, so that this boss does not interfere with the next
		// summoning.
		bosses[0]->Destroy();
		play.Seconds(0.2f);
	}
}
