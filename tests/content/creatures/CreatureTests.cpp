/*
 * Puts creatures into a test arena and compares what they do, leave behind and look like with
 * fixed expectations. The spawn tests go through one helper that turns whatever turned up into a
 * sorted string of names, so each expected list is plain text in alphabetical order. A world
 * remembers its hour, its events and its defeated bosses, so within a test the checks build on
 * each other and cannot be reordered freely. The last test leaves the arena aside and feeds faulty
 * content rows to the loader.
 */
#include "content/creatures/Assemblies.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "foundation/Format.h"
#include "model/Content.h"
#include "model/world/WorldEventContent.h"
#include "world/WorldEventManager.h"

#include "model/Assets.h"
#include "tests/content/UnseenDrawing.h"
#include "tests/entities/combat/Arena.h"
#include "tests/model/GameContent.h"

#include <doctest/doctest.h>
#include <set>

using namespace tolvaren;
using namespace tolvaren::test;

namespace {

// The set sorts the texts and drops repeats, so {"spider", "ent"} always gives "ent spider", and
// an empty set gives an empty string.
std::string Joined(const std::set<std::string> &texts) {
	std::string all;
	for (const std::string &text : texts)
		all += all.empty() ? text : " " + text;
	return all;
}

// The entity's id opens each line, so two creatures of one kind in the same state stay two lines
// in the set. Sorting makes the text independent of the order in which the world lists its
// entities, which lets host and guest be compared.
std::string DescribeCreatures(const Play &play) {
	std::set<std::string> lines;
	for (const auto &[id, entity] : play.GetWorld().Entities().All())
		if (auto *creature = dynamic_cast<CombatEntity *>(entity.get()))
			lines.insert(Format("{0} {1}: health {2}, speed {3}, {4} effects, flipped {5}\n", id, creature->idName,
				creature->health, creature->stats.speed, creature->Effects().All().size(), creature->flipX));
	return Joined(lines);
}

// The creatures that spawn naturally within a minute, at a high rate. With `among`, only those in it.
std::string WhoComes(Arena &play, double hour, const std::set<std::string> &among = {}) {
	play.GetWorld().Entities().spawnCycleChanceMultiplier = 0.003f; // a smaller value can round to no spawning at all
	std::set<std::string> kinds;
	// The minute is 3000 steps, so a step lasts 0.02 s. The range expression of the inner loop
	// runs once per step: it sets the hour again, so that the clock cannot drift away from it,
	// moves the world on and then lists the entities.
	for (int step = 0; step < 3000; step++)
		for (const auto &[id, entity] : play.SetHour(hour).Steps().GetWorld().Entities().All())
			if (dynamic_cast<CombatEntity *>(entity.get())) {
				// Creatures of the first step were queued before the hour was set.
				if (step > 0 && (among.empty() || among.contains(entity->idName)))
					kinds.insert(entity->idName);
				// Creatures that are not counted go too, so that none pile up over the 3000 steps.
				entity->Destroy();
			}
	return Joined(kinds);
}

} // namespace

TEST_CASE("creatures: each lives beside a player, is drawn and dies, and a guest sees the same") {
	Arena play({.mode = hosting, .buildScene = UnseenDrawing::Build});
	play.StandFirm();
	// The kinds come from the loaded content, so a new creature is tested without a change here.
	// The lower bound keeps the test from passing on an empty or shrunken list.
	std::vector<std::string> kinds;
	for (const Entity *entity : EntityContent::All())
		if (dynamic_cast<const CombatEntity *>(entity))
			kinds.push_back(entity->idName);
	CHECK(kinds.size() >= 32);

	for (const std::string &kind : kinds) {
		CAPTURE(kind);
		// Without the reset, hits by an earlier kind would satisfy the check for this one.
		play.hitsTaken = 0;
		const auto creature = play.Creature(kind, {68, 65});
		play.Seconds(10);
		// Some creatures are peaceful, or vanish without the one that they belong to.
		if (creature->TryGetAI<HostileTargeterCombatControllerEntityAI>() && !creature->isDestroying)
			CHECK(play.hitsTaken > 0);
		// Kills whatever combat entities are there, not just the creature under test, because it
		// may have brought others in its ten seconds. The two steps let the deaths play out, and
		// then what they left is destroyed as well.
		for (const auto &[id, entity] : play.GetWorld().Entities().All())
			if (auto *alive = dynamic_cast<CombatEntity *>(entity.get()))
				alive->Kill(play.Caller());
		play.Steps(2);
		for (const auto &[id, entity] : play.GetWorld().Entities().All())
			entity->Destroy();
		// Effects that this kind put on the player must not weigh on the next one.
		play.Player().Effects().ServerClearEffect();
		play.Steps(2);
	}

	// All kinds at once, to compare the guest with the host.
	for (const std::string &kind : kinds)
		play.Creature(kind, {68, 65});
	play.Seconds(1).Steps();
	play.LetGo();
	// The digest and the description must both be taken before ReplayAsGuest, because from then on
	// the same play shows the guest's world.
	const Digest host = play.Steps().Digest();
	const std::string creatures = DescribeCreatures(play);
	CHECK(play.ReplayAsGuest() == host);
	CHECK(DescribeCreatures(play) == creatures);
}

TEST_CASE("creatures: some leave others behind") {
	Arena play;
	const auto mother = play.Dummy("mother_spider", {80, 64});
	// The second Kill comes before any step and must not bring a second brood: two broods of 3
	// would already break the upper limit of 5.
	mother->Kill({});
	mother->Kill({});
	// The size of the brood is random, so it is kept and the next count is checked against it.
	const std::size_t brood = play.Steps(2).Entities("spider").size();
	CHECK(brood >= 2);
	CHECK(brood <= 5);

	play.Dummy("cryoed_spider", {80, 64})->Kill({});
	play.Dummy("solar_banshee", {80, 80})->Kill({});
	// The two deaths together add exactly one spider to the brood, whatever its size was.
	CHECK(play.Steps(2).Entities("spider").size() == brood + 1);
	CHECK(play.Entities("solar_lava_projectile_entity").size() == 5);

	// An ice mage comes by chance. Over 200 deaths the limits of 1 and 25 stand for 0.5% and
	// 12.5%, wide enough for luck, yet they still notice a chance that is gone or far too high.
	for (int i = 0; i < 200; i++)
		play.Dummy("snowman", {90, 90})->Kill({});
	CHECK(play.Entities("ice_mage").size() >= 1);
	CHECK(play.Entities("ice_mage").size() <= 25);
}

TEST_CASE("creatures: days and nights bring them by their rules") {
	Arena play({.width = 320});

	// The player stands where players begin. Bare ground brings the creatures of the forest.
	CHECK(WhoComes(play, 12) == "ent troll_warrior");
	CHECK(WhoComes(play, 23) == "elf_zombie ent skeleton spider");

	// Only the place changes here, not the ground or the rules: by day it adds the troll_archer,
	// by night the banshee, the chupacabra and the skeleton_thrower.
	play.Teleport({260, 260});
	CHECK(WhoComes(play, 12) == "ent troll_archer troll_warrior");
	CHECK(WhoComes(play, 23) == "banshee chupacabra elf_zombie ent skeleton skeleton_thrower spider");

	// The defeat stays registered for the rest of the test, so the checks for the early game have
	// to come before it.
	play.GetWorld().Entities().RegisterDefeatedEntity("didedodez");
	play.GetWorld().Events().ServerQueueCreateWorldEvent(WorldEventContent::GetID("rain"));
	CHECK(WhoComes(play, 12) ==
		"ent merfolk solar_banshee solar_elemental solar_golem solar_spitter "
		"symbrum_abomination troll_archer troll_brute troll_warrior");

	play.GetWorld().Entities().RegisterDefeatedEntity("desert_rogue");
	// The filter keeps the expected strings short. Other kinds still come but are not reported,
	// while a creature of the night that came by day would show up, as both groups are in the set.
	const std::set<std::string> late = {
		"mother_spider", "mutated_elf_zombie", "troll_alchemist", "troll_assasin", "troll_gunner", "venus_spitter"};
	CHECK(WhoComes(play, 12, late) == "troll_alchemist troll_assasin troll_gunner venus_spitter");
	CHECK(WhoComes(play, 23, late) == "mother_spider mutated_elf_zombie");
}

TEST_CASE("creatures: snow, desert and rock have their own") {
	// The same filter serves all three lands, so a mummy on snow would be noticed. The ent, the
	// symbrum_abomination and the venus_spitter are in no expected string, which checks that they
	// stay away from these floors.
	const std::set<std::string> natives = {"cryoed_spider", "dense_rock_golem", "ent", "executioner", "ice_mage",
		"ice_spirit", "mummy", "rock_golem", "snowman", "symbrum_abomination", "troll_cultist", "venus_spitter"};
	// The names within a string must be in alphabetical order, as Joined puts them. The first two
	// columns are both taken at hour 23.
	const struct {
		std::string floor, atStart, farOut, afterBossesByDay, afterBossesByNight;
	} lands[] = {
		{"snow", "snowman", "ice_mage snowman troll_cultist", "ice_mage snowman",
			"cryoed_spider ice_mage ice_spirit snowman troll_cultist"},
		{"sand", "mummy", "executioner mummy", "executioner mummy", "executioner mummy"},
		{"stone", "rock_golem", "rock_golem", "dense_rock_golem rock_golem", "dense_rock_golem rock_golem"},
	};
	for (const auto &land : lands) {
		CAPTURE(land.floor);
		// Each land needs a new arena, because the defeats registered below would otherwise carry
		// over into its first two checks.
		Arena play({.width = 320, .floor = land.floor});
		CHECK(WhoComes(play.StandFirm(), 23, natives) == land.atStart);

		play.Teleport({260, 260});
		CHECK(WhoComes(play.StandFirm(), 23, natives) == land.farOut);

		play.GetWorld().Entities().RegisterDefeatedEntity("desert_rogue");
		play.GetWorld().Entities().RegisterDefeatedEntity("didedodez");
		CHECK(WhoComes(play, 12, natives) == land.afterBossesByDay);
		CHECK(WhoComes(play, 23, natives) == land.afterBossesByNight);
	}
}

TEST_CASE("creatures: a misspelt key in a row stops the loading") {
	using namespace assembly;
	// Each row has a single wrong key in a different field and leaves the rest at its defaults, so
	// each lookup has to be refused on its own account.
	const CreatureValues rows[] = {
		{.killSound = "wodo"},
		{.spawn = SpawnRule{.after = "wodo"}},
		{.ai = Walker({.touch = {.inflicts = {{"wodo", 1}}}})},
		{.ai = Ranger({.cycle = {.spawns = "wodo"}})},
		{.ai = Ranger({.cycle = {.attackSound = "wodo"}})},
		{.ai = Mage({.cycle = {}, .ball = "wodo", .figure = {}})},
	};
	LoadGameContent();
	// Taken after loading, so that the count covers the game's own kinds and gives the newcomer
	// the id after them.
	const auto nextId = static_cast<std::uint16_t>(EntityContent::All().size());
	// Each call extends its own copy of the catalogue, so the newcomers can share one id. The list
	// holds only a pointer, which stays valid because the temporary passed in lives until the call
	// is over.
	const auto checkRefused = [](const ContentType &newcomer) {
		ContentTypes types = TypeCatalogue::All();
		types.push_back(&newcomer);
		// The message has to name the key, or a load that failed for another reason would pass.
		CHECK_THROWS_WITH(Assets::LoadContent(types), doctest::Contains("with the key wodo"));
	};
	// The row is copied so that it can be given a picture that exists; then the misspelt key is
	// the only thing left to refuse.
	for (CreatureValues row : rows) {
		row.picture = "s_skeleton_entity";
		checkRefused(PrivateContent<CombatEntity>("Newcomer", nextId, "newcomer", row));
	}
	for (const ProjectileValues &row : {ProjectileValues{.look = {.killParticle = "wodo"}},
			 {.look = {.spawnSound = "wodo"}}, {.attack = {.inflicts = {{"wodo", 1}}}}, {.burst = {{"wodo"}}}})
		checkRefused(PrivateContent<CombatProjectileEntity>("Newcomer", nextId, "newcomer", row));
}
