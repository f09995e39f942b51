/*
 * Plays short scenes in a simulated world and checks what becomes of creatures after hits, knocks,
 * effects, saving and the way to a guest. In a typical scene an Arena provides the world, Dummy
 * adds a creature that stays put, a call changes it, and Steps or Seconds lets time pass before
 * the checks. Scenes with guests replay the messages that a guest has got, and then look for the
 * creature in the world that the replay has built.
 */
#include "entities/combat/Attack.h"
#include "entities/combat/CreatureMessage.h"
#include "io/TagCompound.h"

#include "tests/entities/combat/Arena.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

TEST_CASE("combat: a hit varies by a quarter, a critical one is about double") {
	Arena play;
	for (const auto &[chance, least, most] : {std::tuple{0.f, 8, 12}, {100.f, 15, 25}}) {
		int lowest = 1000, highest = 0;
		// The checks compare with the exact ends, so there must be enough rolls for both to come
		// up. A quarter around 10 is 7.5 to 12.5, in whole numbers 8 to 12; doubled, it is 15 to
		// 25.
		for (int i = 0; i < 500; i++) {
			const DamageProperties hit = Attack{.damage = 10, .criticalChance = chance}.Roll();
			lowest = std::min(lowest, hit.damage);
			highest = std::max(highest, hit.damage);
		}
		CHECK(lowest == least);
		CHECK(highest == most);
	}
}

TEST_CASE("combat: a kill drops loot once, and counts for the killer") {
	Arena play({.mode = hosting});
	int counted = 0;
	const Subscription quest =
		EntityContent::killEntityListener.Listen([&](const std::string &, int n) { counted += n; });
	const auto own = play.Dummy("chupacabra", {80, 64}), guests = play.Dummy("mummy", {80, 70});

	CHECK(own->Damage({.damage = 999}, {}, {}, play.Caller()));
	CHECK(own->health == 0);
	CHECK_FALSE(own->Damage({.damage = 999}, {}, {}, play.Caller()));
	own->Kill(play.Caller());
	guests->Kill(play.FirstGuest().Player().Caller());
	play.Steps(2);

	CHECK(play.Entities("chupacabra").empty());
	CHECK(own->GetPosition() == Vector2(80, 64));
	CHECK(play.Lying("chupacabra_meat") >= 1);
	CHECK(play.Lying("chupacabra_meat") <= 2);
	CHECK(counted == 1);
	CHECK(play.GetWorld().Entities().IsEntityDefeated("mummy"));
	CHECK(EntityContent::IsDefeated("chupacabra"));
	CHECK_FALSE(EntityContent::IsDefeated("mummy"));

	// The digest has to be taken before the replay, because afterwards play shows the guest's
	// world. There the mummy is the guest's own kill, which the same listener hears, so the count
	// rises to 2.
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
	CHECK(counted == 2);
}

TEST_CASE("combat: a knock fades from step to step") {
	Arena play;
	const auto golem = play.Dummy("ice_mage", {80, 64});
	golem->Knock({10, 0}, {});
	// A step leaves 15 percent of the speed: 10, 1.5, 0.225. The next value, about 0.034, is cut
	// to 0. The way is the sum of these speeds times a step of 0.02 seconds, 0.2345.
	for (const float speed : {10.f, 1.5f, 0.225f, 0.f}) {
		play.Steps();
		CHECK(golem->GetVelocity().x == doctest::Approx(speed));
	}
	CHECK(golem->GetPosition().x == doctest::Approx(80 + 11.725 * 0.02));
}

TEST_CASE("combat: the hardest knock throws nobody through a wall") {
	// At speed 50 a creature covers 50 * 0.02 = 1 unit in a step, so starts a tenth apart make it
	// meet the wall at different points within a step.
	for (float x = 79.5f; x < 80.5f; x += 0.1f) {
		CAPTURE(x);
		Arena play;
		const auto mummy = play.Wall({82, 60}, {82, 68}).Dummy("mummy", {x, 64});
		mummy->Knock({50, 0}, {});
		mummy->Knock({50, 0}, {});
		play.Steps(5);
		CHECK(mummy->GetPosition().x < 81.5f);
	}
}

TEST_CASE("combat: immunity swallows hits, unless they ignore it") {
	Arena play;
	const CreatureValues row{.health = 100, .imunityFrames = 1};
	// This creature is not spawned and no step runs between the hits, so its immunity cannot run
	// out.
	CombatEntity creature(row);
	CHECK(creature.Damage({.damage = 10}, {}, {}, {}));
	CHECK_FALSE(creature.Damage({.damage = 10}, {}, {}, {}));
	CHECK(creature.Damage({.damage = 10, .ignoreImunityFrames = true}, {}, {}, {}));
	CHECK(creature.health == 80);
	creature.Heal({50}, {}, {});
	CHECK(creature.health == 100);
}

TEST_CASE("combat: creatures vanish far from all players") {
	Arena play;
	const auto near = play.Dummy("skeleton", {94, 64}), between = play.Dummy("skeleton", {104, 64});
	play.Dummy("mummy", {114, 64});
	CHECK(play.Entities("mummy").empty());
	CHECK(play.Until([&] { return between->isDestroying; }, 300));
	CHECK_FALSE(between->isDead);
	CHECK_FALSE(near->isDestroying);
}

TEST_CASE("effects: poison passes armour in its rhythm, and its kill is the poisoner's") {
	Arena play;
	const auto spider = play.Dummy("cryoed_spider", {80, 64});
	// Poison takes 5 health once a second, so 3.5 seconds hold three beats, 15 in all.
	Inflict(*spider, "poison", 3.5f);
	play.Seconds(5);
	CHECK(spider->health == 85);
	CHECK_FALSE(EffectOn(*spider, "poison"));

	spider->SetHealth(5);
	Inflict(*spider, "poison", 8);
	// The shorter dose does not cut the 8 seconds that are left, but it brings its caller along,
	// so the beat that takes the last 5 health is the player's kill.
	Inflict(*spider, "poison", 5, play.Caller());
	CHECK(EffectOn(*spider, "poison")->duration == 8);
	play.Seconds(1.1f);
	CHECK(EntityContent::IsDefeated("cryoed_spider"));
}

TEST_CASE("effects: creatures get their share of a change, players all of it") {
	Arena play;
	const auto ent = play.Dummy("ent", {80, 64});
	for (IEffectUser *user : std::initializer_list<IEffectUser *>{ent.get(), &play.Player()})
		for (const char *effect : {"wintry_protection", "webbed", "empower"})
			Inflict(*user, effect, 1);
	play.Steps();
	CHECK(ent->stats.defense == 10);
	CHECK(ent->stats.maxHealth == 45);
	CHECK(ent->stats.speed == doctest::Approx(1.55));
	CHECK(play.Player().GetStats().maxHealth == 125);
	CHECK(play.Player().GetStats().itemDamageMultiplier == doctest::Approx(1.45));

	play.Seconds(1.1f);
	CHECK(ent->stats.defense == 0);
	CHECK(ent->stats.speed == 2);
}

TEST_CASE("effects: aqua saturation does not last on another hero") {
	Arena play;
	// An endless duration cannot run out, so something other than time must have ended the effect.
	Inflict(play.Player(), "aqua_saturation", INFINITY);
	play.Steps(2);
	CHECK_FALSE(EffectOn(play.Player(), "aqua_saturation"));
}

TEST_CASE("combat: guests have the health, stats and effects of the host's creature, also those who come late") {
	Arena play({.mode = hosting});
	const auto ent = play.Dummy("ent", {80, 64});
	ent->Damage({.damage = 7}, {}, {5, 0}, play.Caller());
	Inflict(*ent, "gooed", 2);
	Inflict(*ent, "gooed", 60);
	Inflict(*ent, "webbed", INFINITY);
	Inflict(*ent, "wind_vigor", 0.1f);
	play.Steps();
	// The late guest joins while webbed still runs, so it has to learn of the end from a later
	// message.
	const Play::Guest &late = play.SeatGuest();
	ent->Effects().EndEffect(EffectContent::GetID("webbed"));
	ent->Heal({2}, {}, {});
	play.Seconds(1);

	for (const Play::Guest *guest : {&std::as_const(play.FirstGuest()), &late}) {
		play.ReplayAsGuest(*guest);
		CombatEntity &seen = play.TheOnly("ent");
		// 45 health minus 7 plus 2 is 40. More than 59 seconds of gooed show that the dose of 60
		// has won over the one of 2.
		CHECK(seen.health == 40);
		CHECK(seen.stats.defense == -10);
		CHECK(seen.stats.speed == 1.5f);
		CHECK(Distance(seen.GetPosition(), ent->GetPosition()) < 0.01f);
		REQUIRE(seen.Effects().All().size() == 1);
		CHECK(EffectOn(seen, "gooed")->duration > 59);
	}
}

TEST_CASE("combat: a guest sees a creature that has jumped a wall on the far side") {
	Arena play({.mode = hosting});
	// The wall is right beside the guest, so that it is solid on the guest's device, too.
	const auto spider = play.Wall({65, 50}, {65, 54}).Dummy("spider", {65.7f, 52});
	play.Steps(5);
	spider->SetPosition({64.3f, 52});
	play.Steps(5).ReplayAsGuest();
	CHECK(play.TheOnly("spider").GetPosition().x == doctest::Approx(64.3));
}

TEST_CASE("combat: a guest takes no wrong word about a creature") {
	Arena play({.mode = hosting});
	const std::int32_t id = play.Dummy("ent", {80, 64})->worldId;
	play.ReplayAsGuest();
	// This first message must pass, as an exception here would fail the test. doctest runs the
	// body anew for each subcase, so the wrong messages do not meet each other's traces.
	play.Hand(ClientActions::SyncEntity, id, std::uint8_t{200}).Steps();
	SUBCASE("a controller that it lacks") {
		play.Hand(ClientActions::SyncEntity, id, CreatureMessage::ControllerSync, 5, std::uint8_t{0});
	}
	SUBCASE("the end of an effect that does not run") {
		play.Hand(ClientActions::SyncEntity, id, std::uint8_t{11}, std::uint16_t{0});
	}
	SUBCASE("an effect that does not exist") {
		play.Hand(
			ClientActions::SyncEntity, id, CreatureMessage::NewEffect, std::uint16_t{999}, 1.f, CallerWorld::empty);
	}
	SUBCASE("a place that is none") {
		play.Hand(ClientActions::SyncEntityOptional, id, CreatureOptionalMessage::Update, Vector2{NAN, 0}, Vector2{},
			Vector2{});
	}
	CHECK_THROWS(play.Steps());
}

TEST_CASE("combat: a saved creature keeps its health, its effects and its village") {
	Arena play;
	const auto ent = play.Dummy("ent", {80, 64});
	Inflict(*ent, "poison", 10);
	Inflict(*ent, "webbed", 10);
	ent->villagePosition = Vector2Int{3, 4};
	play.Seconds(1.5f);
	TagCompound saved;
	ent->OnSavingEntity(saved);

	auto *back = play.GetWorld().Entities().ServerQueueSpawnEntity<CombatEntity>(ent->id, {80, 70});
	back->OnReadingSaveEntity(saved);
	CHECK(back->health == 40);
	CHECK(back->villagePosition == Vector2Int{3, 4});
	CHECK(EffectOn(*back, "poison")->duration == doctest::Approx(8.5));
	// One more beat of poison falls into this time. The lower speed shows that webbed acts on the
	// stats again and is not merely listed.
	play.Seconds(1.1f);
	CHECK(back->health == 35);
	CHECK(back->stats.speed < back->baseStats.speed);
}
