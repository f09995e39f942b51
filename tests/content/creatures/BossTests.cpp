/*
 * Fights three bosses in a small arena and counts their shots, measures their timing and checks
 * what a guest sees. BossFight sets up player and boss; a test then sets the boss's health to
 * choose a phase and runs steps until something happens. Comparisons with a guest record the
 * host's state first, because replaying as a guest makes the Play show the guest's world from then
 * on.
 */
#include "ai/ItemDrawerControllerEntityAI.h"
#include "ai/MovingCombatDrawerCombatAI.h"
#include "content/creatures/bosses/DesertRogueControllerEntityAI.h"
#include "content/creatures/bosses/DezidovovControllerEntityAI.h"
#include "content/creatures/bosses/DezidovovJudgementEyeControllerEntityAI.h"
#include "content/creatures/bosses/DidedodezControllerEntityAI.h"
#include "foundation/Format.h"
#include "model/world/WorldEventContent.h"
#include "physics/ActorBox.h"
#include "player/PlayerMovement.h"
#include "world/WorldBoss.h"
#include "world/WorldEventManager.h"

#include "tests/entities/combat/Arena.h"

#include <doctest/doctest.h>
#include <set>

using namespace tolvaren;
using namespace tolvaren::test;

namespace {

using Rogue = DesertRogueControllerEntityAI;
using King = DidedodezControllerEntityAI;
using Idol = DezidovovControllerEntityAI;
using Eye = DezidovovJudgementEyeControllerEntityAI;

constexpr const char *arrowKey = "desert_rogue_arrow_projectile";
constexpr const char *slashKey = "desert_rogue_sword_projectile";
constexpr const char *swordKey = "didedodez_sword_projectile";
constexpr const char *eyeKey = "dezidovov_judgement_eye";
constexpr const char *bulletKey = "dezidovov_judgement_bullet_projectile";
constexpr const char *tearKey = "dezidovov_judgement_tear_projectile";
constexpr const char *laserKey = "dezidovov_laser_projectile_entity";

// A boss near a player who can neither die nor be pushed away. The first guest stands too far away to be its target.
class BossFight : public Arena {
public:
	explicit BossFight(std::string_view kind, PlayOptions options = {}) : Arena(options) {
		if (options.mode == hosting)
			FirstGuest().Player().movement.SetPosition({10, 10});
		boss = StandFirm().Creature(kind, {70, 64});
	}

	// Shares ownership, so a boss that has left the world stays readable through it.
	std::shared_ptr<CombatEntity> boss;

	void KillEyes() {
		for (const auto &eye : Entities(eyeKey))
			dynamic_cast<CombatEntity &>(*eye).Kill(Caller());
	}
	// A laser that is dead can still be among the entities, so those are left out.
	std::vector<std::shared_ptr<ProjectileEntity>> Burning() const {
		std::vector<std::shared_ptr<ProjectileEntity>> lasers;
		for (const auto &entity : Entities(laserKey))
			if (const auto laser = std::dynamic_pointer_cast<ProjectileEntity>(entity); !laser->isDead)
				lasers.push_back(laser);
		return lasers;
	}

	// What host and guest must both show.
	std::set<std::string> Looks() const {
		// One line of text for each creature, beginning with its id, health and direction. The
		// rogue adds his weapon's drawing, mark and aim, other creatures their picture, and
		// Dezidovov his shield. Projectiles are passed over. Being a set, it does not depend on
		// the order of the entities.
		std::set<std::string> looks;
		for (const auto &[id, entity] : GetWorld().Entities().All()) {
			const auto *creature = dynamic_cast<CombatEntity *>(entity.get());
			if (!creature)
				continue;
			std::string look = Format("{0} {1} {2} {3}", id, creature->idName, creature->health, creature->flipX);
			if (const Rogue *rogue = creature->TryGetAI<Rogue>())
				look += Format(" {0} {1} {2} {3}", creature->GetAI<MovingCombatDrawerCombatAI>().drawingIndexOffset,
					creature->GetAI<ItemDrawerControllerEntityAI>().animator.settings.drawSize.x,
					rogue->teleportMark.value_or(Vector2()).x, rogue->aim.x);
			else
				look += Format(" {0}", creature->GetAI<MovingCombatDrawerCombatAI>().controllerDrawingIndex.value());
			if (const Idol *idol = creature->TryGetAI<Idol>())
				look += Format(" {0}", idol->isShieldActive);
			looks.insert(look);
		}
		return looks;
	}
	// Digest and looks are both taken after the same step and before the replay, since Looks()
	// reads whichever world the Play shows at the time.
	void CheckGuestSeesTheSame() {
		LetGo();
		const tolvaren::Digest host = Steps().Digest();
		const std::set<std::string> looks = Looks();
		CHECK(ReplayAsGuest() == host);
		CHECK(Looks() == looks);
	}
};

} // namespace

TEST_CASE("bosses: each phase is fought through all its attacks, and a guest sees the same") {
	struct Case {
		const char *kind;
		int health;
		float seconds;
		std::set<std::string> shots;
		bool withoutEyes = false;
	};
	// The health values reach down through the phases. Several sit right on a limit that tests
	// below check from both sides, such as 650 for the rogue, 1000 for Didedodez and 2000 for
	// Dezidovov.
	const Case cases[] = {
		{"desert_rogue", 1250, 11, {arrowKey, slashKey}},
		{"desert_rogue", 1000, 11, {arrowKey, slashKey}},
		{"desert_rogue", 650, 17, {arrowKey, slashKey}},
		{"didedodez", 2350, 17, {swordKey}},
		{"didedodez", 1750, 28, {swordKey}},
		{"didedodez", 1000, 28, {swordKey}},
		{"dezidovov", 4850, 12, {bulletKey, tearKey}},
		{"dezidovov", 3850, 12, {bulletKey, tearKey, laserKey}},
		{"dezidovov", 2000, 24, {bulletKey, tearKey, laserKey}},
		{"dezidovov", 2000, 15, {bulletKey, tearKey, laserKey}, true},
	};
	for (const Case &each : cases) {
		INFO(std::string(each.kind), " ", each.health, " ", each.withoutEyes);
		BossFight play(each.kind, {.mode = hosting});
		play.boss->SetHealth(each.health);
		if (each.withoutEyes)
			play.KillEyes();
		// Keeps the kinds and drops the counts. The sets must be equal, so a shot of an unexpected
		// kind fails just like a missing one.
		std::set<std::string> shots;
		for (const auto &[kind, count] : play.CountFor(each.seconds))
			shots.insert(kind);
		CHECK(shots == each.shots);
		CHECK(play.hitsTaken > 3);
		play.CheckGuestSeesTheSame();
		// By now this is the guest's world, so the guest's own boss must show the health that was
		// set on the host.
		REQUIRE(play.GetWorld().Boss().CurrentListenedTickBoss());
		CHECK(play.GetWorld().Boss().CurrentListenedTickBoss()->GetBossHealth() == each.health);
	}
}

TEST_CASE("bosses: an item calls one, and its death leaves loot and is remembered") {
	// An empty prize means that no particular loot is checked.
	for (const auto &[item, kind, prize] : {std::tuple{"loaded_treasure", "desert_rogue", "steel_dust"},
			 {"mighty_crown", "didedodez", ""}, {"ancient_offering", "dezidovov", "atmospheric_talisman"}}) {
		INFO(std::string(kind));
		// A plain Arena, since BossFight would already have put a boss there and the item is to
		// call the first one.
		Arena play({.floor = "sand"});
		play.StandFirm().Give(item).Tap({68, 64}).Steps(2);
		CHECK(play.GetWorld().Boss().ActiveBossCount() == 1);
		play.TheOnly(kind).Kill(play.Caller());
		play.Steps(3);
		CHECK(play.GetWorld().Boss().ActiveBossCount() == 0);
		CHECK(play.GetWorld().Entities().IsEntityDefeated(kind));
		CHECK(play.Entities("experience").size() >= 4);
		CHECK((!*prize || play.Lying(prize) > 0));
		// Dezidovov's eyes must go with him. The other two bosses have none.
		CHECK(play.Entities(eyeKey).empty());
	}
}

TEST_CASE("bosses: without a player one vanishes in mid-attack, undefeated, and what it shot runs out") {
	// The seconds differ so that each boss is left in the middle of an attack.
	for (const auto &[kind, seconds] : {std::pair{"desert_rogue", 2.f}, {"didedodez", 12.f}, {"dezidovov", 2.2f}}) {
		INFO(std::string(kind));
		BossFight play(kind, {.mode = hosting});
		play.boss->SetHealth(600);
		play.Seconds(seconds);
		// Gives up this test's share of the boss, which would otherwise keep the object alive
		// after the world has let go of it.
		play.boss.reset();
		play.LetGo();
		play.Teleport({120, 120}).Steps(4);
		CHECK(play.Entities(kind).empty());
		CHECK_FALSE(play.GetWorld().Entities().IsEntityDefeated(kind));
		// Shots still in flight when the boss vanished must end by themselves until no entity is
		// left.
		CHECK(play.Until([&] { return play.GetWorld().Entities().EntityCount() == 0; }));
		play.CheckGuestSeesTheSame();
	}
}

TEST_CASE("bosses: no dash and no teleport leads off the map") {
	for (const char *kind : {"desert_rogue", "didedodez", "dezidovov"}) {
		INFO(std::string(kind));
		Arena play;
		// Puts the player in a corner of the map, so that attacks aimed at him lead towards the
		// edge.
		play.Teleport({1, 1}).Steps();
		const auto boss = play.StandFirm().Creature(kind, {4, 3});
		boss->SetHealth(600);
		int steps = 0;
		// The condition also counts its own calls. It ends the wait after 1250 of them or as soon
		// as the boss is off the map, so the check for 1250 afterwards tells the two endings
		// apart.
		CHECK(play.Until([&] {
			const Vector2Int cell = World::GetWorldPositionIndex(boss->position);
			return ++steps == 1250 || !play.GetWorld().WithinBounds(cell.x, cell.y);
		}));
		CHECK(steps == 1250);
		CHECK_FALSE(boss->isDestroying);
	}
}

// ---- The Desert Rogue

TEST_CASE("bosses: the rogue is faster outside of the desert, and only there drops his stone") {
	for (const auto &[floor, arrows, slashes, stones] : {std::tuple{"sand", 13, 3, 0}, {"dirt", 22, 6, 1}}) {
		INFO(std::string(floor));
		BossFight play("desert_rogue", {.floor = floor});
		const Rogue &rogue = play.boss->GetAI<Rogue>();
		// The second count starts where the first one stopped, so the melee has to follow the
		// shooting directly, or no slashes would be counted.
		CHECK(play.CountWhile([&] { return rogue.attackMode == Rogue::AttackMode::Range; })[arrowKey] == arrows);
		CHECK(play.CountWhile([&] { return rogue.attackMode == Rogue::AttackMode::Melee; })[slashKey] == slashes);
		play.LetGo();
		play.Teleport({80, 64}).Steps();
		play.boss->Kill(play.Caller());
		CHECK(play.Steps(2).Lying("desert_stone") == stones);
	}
}

TEST_CASE("bosses: the enraged rogue comes to his mark a second later") {
	BossFight play("desert_rogue", {.floor = "sand"});
	const Rogue &rogue = play.boss->GetAI<Rogue>();
	// One point above the limit: no mark appears within three seconds. At 650 it does.
	play.boss->SetHealth(651);
	CHECK_FALSE(play.Until([&] { return rogue.teleportMark.has_value(); }, 3));
	play.boss->SetHealth(650);
	REQUIRE(play.Until([&] { return rogue.teleportMark.has_value(); }, 3));
	// A copy, as the rogue's own mark may be cleared or replaced before he arrives.
	const Vector2 mark = *rogue.teleportMark;
	CHECK(Distance(mark, {64, 64}) == doctest::Approx(6));
	// Not there after 0.9 seconds but there after 1.1, so he arrives about one second after the
	// mark.
	play.Seconds(0.9f);
	CHECK(play.boss->position != mark);
	play.Seconds(0.2f);
	CHECK(Distance(play.boss->position, mark) < 0.1f);
}

TEST_CASE("bosses: the rogue flies over walls and never stays in one") {
	BossFight play("desert_rogue");
	// A block of 7 x 7 walls with a single free cell in the middle, at (64, 64).
	play.Wall({61, 61}, {67, 67}).Place("air", {64, 64});
	play.boss->SetHealth(650);
	const Rogue &rogue = play.boss->GetAI<Rogue>();
	int resting = 0;
	for (int step = 0; step < 1000; step++) {
		play.Steps();
		// Steps since the last attack ended. The first two may still find him inside a wall; from
		// the third on he must be out.
		resting = rogue.isAttacking ? 0 : resting + 1;
		REQUIRE((resting < 3 || !play.IsInWall(*play.boss)));
	}
	CHECK(play.hitsTaken > 0);
}

TEST_CASE("bosses: a guest sees the rogue's sword when phase and weapon change together") {
	BossFight play("desert_rogue", {.mode = hosting, .floor = "sand"});
	const Rogue &rogue = play.boss->GetAI<Rogue>();
	// After these steps the rogue is about to change from the bow to the sword.
	play.Steps(250);
	// This and the checks after the next step guard the premise. If the timing shifts, the test
	// stops here instead of passing without the double change.
	REQUIRE(rogue.attackMode == Rogue::AttackMode::Range);
	play.boss->SetHealth(1000);
	play.Steps();
	REQUIRE(rogue.phase == 1);
	REQUIRE(rogue.attackMode == Rogue::AttackMode::Melee);
	play.CheckGuestSeesTheSame();
}

TEST_CASE("bosses: a guest who joins while the rogue strikes sees his sword") {
	BossFight play("desert_rogue", {.mode = hosting, .floor = "sand"});
	const Rogue &rogue = play.boss->GetAI<Rogue>();
	REQUIRE(play.Until([&] { return rogue.attackMode == Rogue::AttackMode::Melee; }));
	// This guest did not see the change to the sword and must learn of it on joining. The check
	// after three seconds makes sure that the same strike is still going on.
	const Play::Guest &late = play.SeatGuest();
	play.Seconds(3);
	REQUIRE(rogue.attackMode == Rogue::AttackMode::Melee);
	play.LetGo();
	play.Steps();
	const std::set<std::string> looks = play.Looks();
	play.ReplayAsGuest(late);
	CHECK(play.Looks() == looks);
}

// ---- Didedodez

TEST_CASE("bosses: Didedodez throws more swords in each phase, and his ring lasts as long as his dashes") {
	using enum King::AttackMode;
	// Health 1001 and 1000 lie on either side of a limit: one point less raises the floating
	// swords from 30 to 120 and the targeted ones from 27 to 70.
	for (const auto &[health, floating, targeted] : {std::tuple{1751, 13, 0}, {1001, 30, 27}, {1000, 120, 70}}) {
		CAPTURE(health);
		BossFight play("didedodez");
		const King &king = play.boss->GetAI<King>();
		// Runs the fight for as long as the mode lasts and returns the swords thrown in that time.
		// The calls below must therefore follow the order of his attacks.
		const auto swordsOf = [&](King::AttackMode mode) {
			return play.CountWhile([&] { return king.attackMode == mode; })[swordKey];
		};
		play.boss->SetHealth(health);
		CHECK(swordsOf(FloatingSwords) == floating);
		// Exact equality, because he does not move at all while the swords float.
		CHECK(play.boss->position == Vector2(70, 64));

		play.Seconds(2);
		CHECK(play.boss->position.x < 62);
		// Takes all swords and drops those further than 1.6 from him, which leaves the six of the
		// ring.
		std::vector<std::shared_ptr<Entity>> ring = play.Entities(swordKey);
		std::erase_if(ring, [&](const auto &sword) { return Distance(sword->position, play.boss->position) > 1.6f; });
		CHECK(ring.size() == 6);
		// The ring was there before this count began, so 0 means that dashing throws no swords.
		CHECK(swordsOf(Dash) == 0);
		play.Steps();
		// The pointers held in ring keep the swords readable after the world begins to remove
		// them.
		CHECK(std::ranges::all_of(ring, &Entity::isDestroying));
		CHECK(swordsOf(TargetSwords) == targeted);
	}
}

// ---- Dezidovov

TEST_CASE("bosses: Dezidovov is shielded from 2000 health until both eyes are dead") {
	BossFight play("dezidovov");
	const Idol &idol = play.boss->GetAI<Idol>();
	const auto eyes = play.Steps(2).Entities(eyeKey);
	REQUIRE(eyes.size() == 2);
	// Relies on the left eye coming first; the check of the distance in x confirms it.
	auto &left = dynamic_cast<CombatEntity &>(*eyes[0]), &right = dynamic_cast<CombatEntity &>(*eyes[1]);
	const auto canBeHit = [](const CombatEntity &creature) { return creature.hitbox->collider->Enabled(); };
	CHECK(right.position.x - left.position.x == doctest::Approx(2));

	play.boss->SetHealth(2001);
	play.Steps(2);
	// Boss and eyes take turns: while he can be hit they cannot, and from 2000 health on it is the
	// reverse.
	CHECK((canBeHit(*play.boss) && !canBeHit(left) && !idol.isShieldActive));
	play.boss->SetHealth(2000);
	play.Steps(2);
	CHECK((!canBeHit(*play.boss) && canBeHit(left) && idol.isShieldActive));

	// The stage changes at 500 and at 150, each tried one point above as well. 350 already belongs
	// to stage 3, which lasts down to 151.
	for (const auto &[health, stage] : {std::pair{501, 1}, {500, 2}, {350, 3}, {151, 3}, {150, 4}}) {
		left.SetHealth(health);
		play.Steps();
		CHECK(left.GetAI<Eye>().damageStage == stage);
	}
	left.Kill(play.Caller());
	play.Steps(2);
	// One eye is enough to hold the shield.
	CHECK(idol.isShieldActive);
	right.Kill(play.Caller());
	play.Steps(2);
	CHECK((canBeHit(*play.boss) && !idol.isShieldActive && idol.phase == 3));
}

TEST_CASE("bosses: a laser is aimed before it fires and follows slowly, and no other attack cuts it short") {
	BossFight play("dezidovov");
	const Idol &idol = play.boss->GetAI<Idol>();
	play.Seconds(5);
	play.boss->SetHealth(3850);
	play.Seconds(1.7f);
	play.LetGo();
	const Vector2 from = play.boss->position;
	// Straight along y from the boss, so a laser at 90 degrees would point at the player. The
	// laser was aimed before this move and must start more than 60 degrees away from that.
	play.Teleport(from + Vector2{0, 10}).Steps();
	play.StandFirm();
	REQUIRE(play.Until([&] { return !play.Burning().empty(); }, 1));
	const auto laser = play.Burning().front();
	const float first = laser->rotation;
	CHECK(std::abs(first - 90) > 60);
	play.Seconds(1);
	// The remainder brings the difference into the range from -180 to 180, so passing 360 does no
	// harm: from 350 to 40 is -310, which becomes 50. In one second it turns about 50 degrees.
	CHECK(std::abs(std::remainder(laser->rotation - first, 360.f)) == doctest::Approx(50).epsilon(0.05));
	// The next attack has been due for half a second, but waits for the laser.
	CHECK(idol.attackType == 0);
	play.Seconds(1.1f);
	// 2.1 seconds after it was found burning the laser is over, and the attack that was waiting
	// takes its turn.
	CHECK(laser->isDead);
	CHECK(idol.attackType == 1);
}

TEST_CASE("bosses: four lasers spin, and end with their attack") {
	BossFight play("dezidovov");
	const Idol &idol = play.boss->GetAI<Idol>();
	play.boss->SetHealth(2000);
	// The eyes have to be dead, as in the last case of the table above, to bring him to the phase
	// with four lasers.
	play.KillEyes();
	REQUIRE(play.Until([&] { return play.Burning().size() == 4; }));
	std::set<long> angles;
	play.Seconds(2);
	for (const auto &laser : play.Burning())
		angles.insert(std::lround(laser->rotation / 10) * 10);
	CHECK(angles == std::set<long>{20, 110, 200, 290});
	REQUIRE(play.Until([&] { return play.Burning().empty(); }));
	CHECK(idol.attackType == 1);
	play.Seconds(0.6f);
	CHECK(idol.attackType == 0);
}

TEST_CASE("bosses: a laser that is still queued when Dezidovov dies never reaches a guest") {
	BossFight play("dezidovov", {.mode = hosting});
	play.boss->SetHealth(3850);
	// A pause and a charge of 51 steps each come before the laser.
	CHECK(play.Steps(102).Entities(laserKey).empty());
	// doctest runs the whole test case again for each subcase, so both start from a fresh fight at
	// the same step.
	SUBCASE("he lives") {
		CHECK(play.Steps().Entities(laserKey).size() == 1);
	}
	SUBCASE("he dies") {
		// Killed just before the step that would bring the laser into the world.
		play.boss->Kill(play.Caller());
		CHECK(play.Steps().Entities(laserKey).empty());
		play.CheckGuestSeesTheSame();
	}
}

TEST_CASE("bosses: it rains for as long as Dezidovov is there") {
	BossFight play("dezidovov");
	const auto rains = [&] { return play.GetWorld().Events().HasWorldEvent(WorldEventContent::GetID("rain")); };
	play.Steps(2);
	// Waits for a gap in the rain and expects none for seven seconds.
	CHECK_FALSE(play.Until([&] { return !rains(); }, 7));
	play.boss->Kill(play.Caller());
	// The rain may outlast him for a while, but must be over within 5.5 seconds.
	CHECK(play.Until([&] { return !rains(); }, 5.5f));
}
