/*
 * Fires weapons and swings tools in small worlds and looks at the projectiles that come of it. A
 * typical test gives the player a weapon, uses it once, reads the shots in their first step, and
 * waits until none is left before the next use, so that old shots are not taken for new ones. Tool
 * swings are projectiles as well, so the same helpers serve for them. Creatures that stand still
 * and have plenty of health act as targets. The tool mode is the one state that outlives a test's
 * world, and has to be set back.
 */
#include "content/items/weapons/ItemCombatProjectileSpawnerItem.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "entities/combat/ItemCombatProjectileEntity.h"
#include "model/actors/EntityContent.h"
#include "model/items/ItemContent.h"
#include "model/items/ItemOptionContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInput.h"
#include "player/PlayerMovement.h"
#include "player/inventory/PlayerInventory.h"
#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

using Shots = std::vector<std::shared_ptr<CombatProjectileEntity>>;

// Six cells to the right of where the player stands at the start.
constexpr Vector2 toTheRight{70, 64};

// The shared pointers keep a shot readable after the world has dropped it, which tests use to ask
// where it ended. Sorting by worldId gives at(0) and at(1) a fixed meaning, however the world
// orders its entities.
Shots Flying(const Play &play) {
	Shots shots;
	for (const auto &[id, entity] : play.GetWorld().Entities().All())
		if (auto shot = std::dynamic_pointer_cast<CombatProjectileEntity>(entity))
			shots.push_back(shot);
	std::ranges::sort(shots, {}, &Entity::worldId);
	return shots;
}

// Returns the projectiles in their first step.
Shots UseOnce(Play &play, Vector2 pointer = toTheRight) {
	// The step before the tap lets what the caller has just given or worn take effect.
	return Flying(play.Steps().Tap(pointer));
}

// Waits 3 s even when nothing is flying, which also lets the weapon cool down. If the shots never
// end, the test stops here.
void RestUntilAllIsOver(Play &play) {
	REQUIRE(play.Seconds(3).Until([&] { return Flying(play).empty(); }));
}

// The creature's only speed is the small random bonus that it gets when it spawns.
std::shared_ptr<CombatEntity> SpawnDummy(Play &play, Vector2 position) {
	auto *dummy =
		play.GetWorld().Entities().ServerQueueSpawnEntity<CombatEntity>(EntityContent::GetID("elf_zombie"), position);
	dummy->baseStats.speed = 0;
	// Enough health to survive the hits, so that a test can compare the health before and after.
	dummy->health = dummy->baseStats.maxHealth = 1000;
	// Shares ownership with the world but points to the CombatEntity directly, so the creature can
	// still be read after it has left the world.
	return {dummy->shared_from_this(), dummy};
}

// Each key is followed by a space, so an expected start that ends in a space matches whole keys:
// "armor_penetration " does not match "armor_penetration_percentage ".
std::string TooltipKeys(const char *item, const CallerWorld &caller = CallerWorld::empty) {
	std::string keys;
	for (const DescriptionItem &line : ItemContent::GetItem(item).GetDisplayPreDescription(ItemInfo(item, 1), caller))
		keys += line.key + " ";
	return keys;
}

} // namespace

TEST_CASE("tools: each breaks the tiles of its layer, swung or aimed") {
	// The expected tiles after the tool has worked on all three cells. What it must not break
	// keeps its name; a broken floor leaves dirt, a broken block or object leaves air.
	const struct {
		const char *tool, *floor, *block, *object;
	} cases[] = {
		{"iron_shovel", "dirt", "wood", "workbench"},
		{"iron_pickaxe", "wood", "air", "workbench"},
		{"iron_hammer", "wood", "wood", "air"},
		{"desert_smasher", "dirt", "air", "air"},
	};
	for (const int mode : {0, 1})
		for (const auto &[tool, floor, block, object] : cases) {
			CAPTURE(mode);
			CAPTURE(tool);
			Play play;
			ItemOptionContent::GetItemOption("tool").SetOption(mode);
			// One tile in each layer, in three cells next to the player, so that reach plays no
			// part in the result.
			play.Place("wood", {65, 64}, 0).Place("wood", {63, 64}, 1).Place("workbench", {64, 65}).Give(tool);
			for (const Vector2 cell : {Vector2{65, 64}, {63, 64}, {64, 65}})
				play.Press(cell).Seconds(6);
			CHECK(play.Tile({65, 64}, 0) == floor);
			CHECK(play.Tile({63, 64}) == block);
			CHECK(play.Tile({64, 65}) == object);
		}
	// The option is kept outside the play, so mode 1 would otherwise carry over into later tests.
	ItemOptionContent::GetItemOption("tool").SetOption(0);
}

TEST_CASE("tools: an aimed one is refused beyond its reach, and in a mode that there is none of") {
	Play play;
	const ItemInfo pickaxe("iron_pickaxe", 1);
	// Calls the server's logic directly, so that a pointer or mode can be tried that normal
	// controls would not produce.
	const auto use = [&](Vector2 pointer, int mode) {
		play.Player().input.pointerWorldPosition = pointer;
		return pickaxe.GetItem().ServerUseLogic({play.Caller(), pickaxe, mode}, Item::UseType::Default);
	};
	const Vector2 edge = play.Player().GetPosition() + Vector2{play.Player().GetStats().tileReach, 0};
	CHECK(use(edge, 1));
	CHECK_FALSE(use(edge + Vector2{0.01f, 0}, 1));
	// A comparison with NAN is always false, so a test for "further than the reach" alone would
	// let this pointer through.
	CHECK_FALSE(use({NAN, 64}, 1));
	CHECK_FALSE(use(edge, 2));
	CHECK_FALSE(use(edge, -1));
}

TEST_CASE("tools: a swing that also meets creatures strikes only the tiles") {
	Play play;
	const auto dummy = SpawnDummy(play, {64, 65});
	const ItemInfo hammer("starlement_hammer", 1);
	const auto &tool = dynamic_cast<const ItemCombatProjectileSpawnerItem &>(hammer.GetItem());
	play.Place("wooden_torch", {65, 64}).Steps();
	const std::int32_t health = dummy->health;
	// With -1 all bits of the mask are set, so the swing meets creatures as well as tiles. It has
	// to be widened before the first step moves it.
	tool.CreateProjectile({play.Caller(), hammer}).cast->layers = -1;
	// The broken torch proves that the swing did strike, without which the dummy's unchanged
	// health would mean nothing.
	CHECK(play.Steps(2).Tile({65, 64}) == "air");
	CHECK(dummy->health == health);
}

TEST_CASE("weapons: all hurt the beast that they are aimed at, but never their user") {
	// The distance is how far to the left the creature stands, chosen for each weapon's range.
	// Weapons without an entry for ammunition get none.
	const struct {
		const char *weapon;
		float distance;
		const char *ammunition = nullptr;
	} cases[] = {{"iron_sword", 1.4f}, {"excalibur", 2}, {"starlement_sword", 3}, {"iron_spear", 2},
		{"starlement_spear", 4}, {"double_blessing_sword", 6}, {"soul_javelin", 6}, {"merpitter", 6, "water_bottle"},
		{"ancient_basher", 1.5f}, {"havocmaker", 6, "havocmaker_rocket"}, {"iron_bow", 6, "wooden_arrow"},
		{"pistol", 6, "bullet"}, {"dune_tome", 6}, {"branch_whisperer", 3.5f}, {"starlement_staff", 5.5f},
		{"onyx_orb", 9}, {"tome_of_boor", 2}, {"staff_of_ice_spike", 3.5f}, {"galezing_tome", 6},
		{"atmosphere_shaterer", 6}};
	for (const auto &[weapon, distance, ammunition] : cases) {
		CAPTURE(std::string(weapon));
		Play play;
		if (ammunition)
			play.Give(ammunition);
		const auto dummy = SpawnDummy(play, {64 - distance, 64});
		play.Give(weapon).Steps();
		const std::int32_t own = play.Player().GetHealth(), before = dummy->health;
		play.Tap(dummy->position);
		CHECK(play.Until([&] { return dummy->health < before; }, 3));
		// Late hits, such as a blast or a returning shot, must be over before the player's own
		// health is compared.
		RestUntilAllIsOver(play);
		CHECK(play.Player().GetHealth() == own);
		// The one piece of ammunition must be used up. For the other weapons the count of bones is
		// 0 anyway, as none were given.
		CHECK(play.Count(ammunition ? ammunition : "bone") == 0);
	}
}

TEST_CASE("weapons: a sword spares whom a wall hides, and hits harder in a dash") {
	Play play;
	// The wall at x = 65 stands between the player at 64 and the creature at 66.2.
	const auto dummy = SpawnDummy(play, {66.2f, 64});
	play.Place("stone", {65, 64}).Give("excalibur").Steps();
	const std::int32_t before = dummy->health;
	CHECK(UseOnce(play).at(0)->attack.damage == 10);
	RestUntilAllIsOver(play);
	CHECK(dummy->health == before);

	play.Wear("athletic_equipment").Steps().Player().movement.TryDash({-1, 0});
	// Taken during the dash, when the damage is 15 instead of 10, half as much again.
	const Attack attack = UseOnce(play).at(0)->attack;
	CHECK(attack.damage == 15);
	CHECK(attack.knockback == 12);
}

TEST_CASE("weapons: a launcher takes one of the first ammunition, and adds its own hit") {
	Play play;
	// Bullets are no ammunition for a bow, so it does not shoot at all.
	CHECK(UseOnce(play.Give("bullet", 5).Give("wooden_bow")).empty());

	// The wooden arrow was given before the fire arrows, so it comes first and is the one that
	// goes.
	const Shots shots = UseOnce(play.Give("wooden_arrow").Give("fire_arrow", 2).Hold("wooden_bow"));
	REQUIRE(shots.size() == 1);
	CHECK(shots[0]->attack.damage == 4);
	CHECK(shots[0]->attack.knockback == 2);
	CHECK(shots[0]->speed == 8.25f);
	CHECK(play.Count("wooden_arrow") == 0);

	RestUntilAllIsOver(play);
	// The bow's own frostburn is first in the list, although the arrow is a fire_arrow.
	CHECK(UseOnce(play.Give("ice_bow")).at(0)->attack.inflicts.at(0).effect == "frostburn");
	CHECK(play.Count("fire_arrow") == 1);

	RestUntilAllIsOver(play);
	SpawnDummy(play, {64, 68});
	// One arrow makes two shots here. The first goes to the creature above, at 90 degrees,
	// although the pointer is to the right; the tolerance of 0.1 is relative and allows about nine
	// degrees.
	const Shots two = UseOnce(play.Give("starlement_bow"));
	REQUIRE(two.size() == 2);
	CHECK(two[0]->attack.damage == 7);
	CHECK(two[0]->rotation == doctest::Approx(90).epsilon(0.1));
	CHECK(two[1]->attack.damage == 11);
	CHECK(play.Count("fire_arrow") == 0);
}

TEST_CASE("weapons: a wall that one leans on ends only the shots that fly into it") {
	// The bones are a filler for weapons that need no ammunition.
	const std::pair<const char *, const char *> cases[] = {{"wooden_bow", "wooden_arrow"},
		{"pistol", "starlement_bullet"}, {"havocmaker", "havocmaker_rocket"}, {"dune_tome", "bone"},
		{"soul_javelin", "bone"}};
	for (const auto &[weapon, ammunition] : cases)
		for (int angle = 0; angle < 360; angle += 45) {
			CAPTURE(std::string(weapon));
			CAPTURE(angle);
			Play play;
			play.Fill("stone", {63, 60}, {63, 68}, WorldTilemap::BLOCK_INDEX).Give(ammunition).Give(weapon);
			play.Walk({-1, 0}).Seconds(0.5f);
			// Read after leaning on the wall, so that the directions and distances start from
			// where the player really stands.
			const Vector2 from = play.Player().GetPosition();
			play.Tap(from + Utility::GetDirection(angle) * 5).Steps(8);
			const bool gotAway = std::ranges::any_of(
				Flying(play), [from](const auto &shot) { return Distance(shot->position, from) > 1; });
			// The wall is on the left, so 135, 180 and 225 degrees fly into it. Straight along it,
			// at 90 and 270, still counts as getting away.
			CHECK(gotAway == (angle <= 90 || angle >= 270));
		}

	// Two blocks that touch only at their corners must stop a diagonal shot too. The player is
	// pressed into the corner, and the shot has to end within half a cell.
	Play play;
	play.Place("stone", {65, 64}).Place("stone", {64, 65}).Give("starlement_bullet").Give("pistol");
	const auto shot = UseOnce(play.Walk({1, 1}).Seconds(0.5f), {70, 70}).at(0);
	CHECK(play.Until([&] { return shot->isDead; }, 0.1f));
	CHECK(Distance(shot->position, play.Player().GetPosition()) < 0.5f);
}

TEST_CASE("weapons: an arrow that flies away from a wall gets away, after a dash and with recoil too") {
	Play play;
	play.Fill("stone", {63, 40}, {63, 88}, WorldTilemap::BLOCK_INDEX).Wear("athletic_equipment");
	play.Give("wooden_arrow", 99).Give("treasure_bow");
	// The recoil turns each arrow a little at random, so one shot would prove little.
	for (int arrow = 0; arrow < 40; arrow++) {
		// Leans on the wall first and then dashes along it, so that the shot starts as close to
		// the wall as a player can get.
		play.Teleport({64, 64}).Walk({-1, 0}).Seconds(1).Walk({0, -1}).Steps().Player().movement.ListenDash();
		const Vector2 from = play.Player().GetPosition();
		const auto shot = UseOnce(play, from + Vector2{0, 5}).at(0);
		play.Steps(10);
		CAPTURE(shot->rotation);
		// Aimed straight up, the recoil can tip the arrow to either side. Below 90 degrees it
		// points away from the wall and must get away; from 90 on it may hit. The extra brackets
		// are needed because CHECK cannot take apart an expression with ||.
		CHECK((Distance(shot->position, from) > 1 || shot->rotation >= 90));
	}
}

TEST_CASE("weapons: beside a wall only players' shots get slim") {
	Play play;
	play.Fill("stone", {63, 60}, {63, 68}, WorldTilemap::BLOCK_INDEX);
	const auto archer = SpawnDummy(play, {66, 66});
	play.Steps();
	// The same shot is fired twice, close along the wall, and only its owner differs.
	for (const CallerWorld &owner : {play.Caller(), CallerWorld::Create(*archer)}) {
		const auto &shot = CombatProjectileEntity::Shoot("onyx_orb_item_projectile", {63.6f, 64}, 90, 5, owner, {});
		// Keeps the shot alive for the check below, even if the world drops it within the five
		// steps.
		const auto kept = shot.shared_from_this();
		play.Steps(5);
		CHECK(shot.isDead == (owner.callerType == CallerWorldType::Entity));
	}
}

TEST_CASE("weapons: an orb beside a wall shoots away from it") {
	Play play;
	// The wall lies just below the orb's path, and the creature is well above it, so it is hurt
	// only if the orb shoots upwards.
	play.Fill("stone", {66, 64}, {70, 64}, WorldTilemap::BLOCK_INDEX).Teleport({64, 64.7f}).Give("onyx_orb");
	const auto dummy = SpawnDummy(play, {69, 70});
	play.Steps().Tap({74, 64.7f});
	CHECK(play.Until([&] { return dummy->health < 1000; }, 2));
}

TEST_CASE("weapons: ice spikes leap neither over a door nor between two corners") {
	// The first pointer lies beyond the door on the left, the second beyond the gap between the
	// two stones on the upper right.
	for (const Vector2 pointer : {Vector2{58, 63.8f}, {70, 70}}) {
		Play play;
		play.Place("wooden_door", {62, 64})
			.Place("stone", {65, 64})
			.Place("stone", {64, 65})
			.Give("staff_of_ice_spike");
		const auto spike = UseOnce(play.Teleport({63.8f, 63.8f}), pointer).at(0);
		REQUIRE(play.Until([&] { return spike->isDead; }, 2));
		// The door is 1.8 cells away, so a spike that leapt over it would end outside this limit.
		CHECK(Distance(spike->position, play.Player().GetPosition()) < 2);
	}
}

TEST_CASE("weapons: the merpitter leaves empty bottles, and stops without water") {
	Play play;
	// Pressing for 5 s is longer than two bottles last. Each shot turns one into an empty bottle,
	// and then the weapon falls silent although the press goes on.
	play.Give("water_bottle", 2).Give("merpitter").Press(toTheRight).Seconds(5);
	CHECK(play.Count("bottle") == 2);
	CHECK(play.Count("merpitter") == 1);
	CHECK(Flying(play).empty());
}

TEST_CASE("weapons: a charge grows with the press, slows its holder, and goes off by itself") {
	// A tap starts at 45% of the full speed, 25 * 0.45 = 11.25, and 100 steps, or 2 s, reach two
	// thirds. The last case gives the full charge and may go off before its 200 steps are over.
	const struct {
		int steps, damage;
		float speed;
	} cases[] = {{1, 20, 25 * 0.45f}, {100, 90, 25 * 2 / 3.f}, {200, 135, 25}};
	for (const auto &[steps, damage, speed] : cases) {
		CAPTURE(steps);
		Play play;
		play.Give("havocmaker_rocket").Give("havocmaker").Steps();
		const float pace = play.Player().GetStats().speed;
		play.Press(toTheRight).Steps(std::min(steps, 3));
		// The rocket is taken when the charge begins, before anything flies.
		CHECK(play.Count("havocmaker_rocket") == 0);
		if (steps > 1)
			CHECK(play.Player().GetStats().speed == pace - 1.5f);
		// Goes on from the three steps above and stops early if the charge goes off by itself.
		for (int step = 3; step < steps && Flying(play).empty(); step++)
			play.Steps();
		// Works for both endings: a shot that is already out fulfils it at once, otherwise the
		// release has 0.1 s to bring one.
		REQUIRE(play.Release().Until([&] { return !Flying(play).empty(); }, 0.1f));
		CHECK(std::abs(Flying(play)[0]->attack.damage - damage) <= 1);
		CHECK(Flying(play)[0]->speed == doctest::Approx(speed).epsilon(0.02));
		CHECK(play.Steps().Player().GetStats().speed == pace);
		CHECK(play.Until([&] { return !play.Entities("havocmaker_item_blow_projectile").empty(); }, 2));
	}
}

TEST_CASE("magic: costs its mana once, and spikes stop at a wall") {
	// The wall at x = 61 cuts the row short, 5 spikes to 3 and 16 to 13, while the mana stays the
	// same.
	const struct {
		const char *weapon;
		bool hasWall;
		std::size_t spikes;
		int mana;
	} cases[] = {{"branch_whisperer", false, 5, 7}, {"branch_whisperer", true, 3, 7},
		{"starlement_staff", false, 16, 9}, {"starlement_staff", true, 13, 9}};
	for (const auto &[weapon, hasWall, spikes, mana] : cases) {
		Play play;
		if (hasWall)
			play.Place("stone", {61, 64});
		const int before = play.Player().GetMana();
		const Shots shots = UseOnce(play.Teleport({63.8f, 64}).Give(weapon), {50, 64});
		CHECK(shots.size() == spikes);
		// The spikes stand upright even though the player aims to the left.
		CHECK(std::ranges::all_of(shots, [](const auto &shot) { return shot->rotation == 0; }));
		CHECK(play.Player().GetMana() == before - mana);

		RestUntilAllIsOver(play);
		// Leaves one mana less than the price: with a price of 7, all but 6 is spent. The shots
		// had to be gone first, or the empty result below could not be told from leftovers.
		play.Player().UseMana(play.Player().GetMana() - mana + 1, play.Caller());
		CHECK(UseOnce(play).empty());
	}
}

TEST_CASE("magic: the gale comes home, and a lobbed stone bursts at the pointer") {
	Play play;
	const auto gale = UseOnce(play.Give("galezing_tome")).at(0);
	// The gale has to be over before the next weapon is used, or at(0) would still be the gale.
	REQUIRE(play.Until([&] { return gale->isDead; }, 3));
	CHECK(Distance(gale->position, play.Player().GetPosition()) < 1);

	const auto stone = UseOnce(play.Give("atmosphere_shaterer")).at(0);
	REQUIRE(play.Until([&] { return stone->isDead; }, 3));
	CHECK(Distance(stone->position, toTheRight) < 0.5f);
	// The burst appears one step after the stone has ended.
	CHECK(Flying(play.Steps()).size() == 3);
}

TEST_CASE("weapons: shots outlive a player who leaves") {
	for (const char *weapon :
		{"galezing_tome", "onyx_orb", "double_blessing_sword", "atmosphere_shaterer", "iron_pickaxe"}) {
		Play play({.mode = hosting});
		Play::Guest &guest = play.FirstGuest();
		SpawnDummy(play, {67, 52});
		// The weapon is put straight into the guest's first slot, and the guest's controls hold
		// the press on the creature.
		guest.Player().inventory.SetItem(0, ItemInfo(weapon, 1));
		guest.controls = Controls{.pointer = {67, 52}, .isPressing = true};
		REQUIRE(play.Until([&] { return !Flying(play).empty(); }));
		// The guest leaves while the shots are in flight. They must run their course without their
		// owner and come to an end.
		RestUntilAllIsOver(play.Leave(guest));
	}
}

TEST_CASE("weapons: a guest sees a shot as its item shapes it") {
	Play play({.mode = hosting});
	// The look is copied, and the place noted below, before the replay, which replaces the host's
	// world.
	const ProjectileLook look = UseOnce(play.Give("fire_arrow").Give("wooden_bow")).at(0)->look;
	const Vector2 place = Flying(play.Steps(10)).at(0)->position;
	play.ReplayAsGuest();
	// The replay ends at the same step as the host, so the place must agree exactly and not just
	// nearly.
	const auto seen = Flying(play).at(0);
	CHECK(seen->look.picture == look.picture);
	CHECK(seen->look.light);
	CHECK(seen->position == place);
}

TEST_CASE("weapons: tooltips tell what there is to tell") {
	Play play;
	CHECK(TooltipKeys("cobalt_hammer").starts_with("hammer_damage hammer_power tool_info cooldown "));
	CHECK(TooltipKeys("pistol").starts_with("damage armor_penetration critical_chance knockback cooldown "));
	CHECK(TooltipKeys("rifle").starts_with("damage armor_penetration armor_penetration_percentage critical_chance "));
	CHECK(TooltipKeys("ice_arrow").starts_with("damage critical_chance knockback velocity effect_inflicts "));
	CHECK(TooltipKeys("dune_tome").starts_with("damage critical_chance knockback velocity mana_cost cooldown "));

	const ItemInfo sword("gold_sword", 1);
	// Set directly, and no step follows before the text is read, so the stats are not worked out
	// anew in between.
	play.Inventory().Stats().itemDamageMultiplier = 2;
	play.Inventory().Stats().itemCooldownMultiplier = 0.825f;
	play.Inventory().Stats().itemCriticalChanceMultiplier = 1.111f;
	const std::string text =
		DescriptionItem::GetDescription(sword.GetItem().GetDisplayDescription(sword, play.Caller()));
	// The text shows the values after the multipliers: a damage of 5 doubled is 10, 4% * 1.111 is
	// shown as 4.44%, and 0.35 s * 0.825 = 0.28875 is rounded to 0.289.
	CHECK(text.starts_with("10 "));
	CHECK(text.find("\n4.44% critical chance\n7 knockback\n") != std::string::npos);
	CHECK(text.find(">0.289 s ") != std::string::npos);
}
