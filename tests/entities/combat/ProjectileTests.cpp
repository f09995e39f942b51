/*
 * Shoots projectiles at standing creatures and checks whom they hit, how often, and what stops
 * them. A shot waits in a queue until the next step, so a scene can still set its pierce, target
 * or sight through the pointer that ShootRight returns. Then time passes and the health of the
 * creatures is compared. Where hits are counted by health, the attack is TrueDamage of 1, because
 * a normal hit varies.
 */
#include "engine/physics/PhysicsWorld.h"
#include "entities/combat/CombatProjectileEntity.h"

#include "tests/entities/combat/Arena.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

namespace {

constexpr const char *testArrow = "troll_archer_arrow_projectile";

// The returned pointer shares ownership with the entity but has the derived type. It keeps the
// shot readable after the world has removed it, which the checks of isDead and position need.
std::shared_ptr<CombatProjectileEntity> ShootRight(
	std::string_view kind, Vector2 from, const CallerWorld &owner, float speed = 10, Attack attack = {8}) {
	CombatProjectileEntity &shot = CombatProjectileEntity::Shoot(kind, from, 0, speed, owner, attack);
	return {shot.shared_from_this(), &shot};
}

bool IsHurt(const CombatEntity &creature) {
	return creature.health < creature.stats.maxHealth;
}

} // namespace

TEST_CASE("projectiles: one passes through as many as it pierces, and never its owner") {
	for (const int pierce : {0, 1, -1}) {
		CAPTURE(pierce);
		Arena play;
		const auto row = {play.Dummy("mummy", {67, 64}), play.Dummy("mummy", {70, 64}), play.Dummy("mummy", {73, 64})};
		const auto arrow =
			ShootRight(testArrow, {64, 64}, play.Caller(), 10, {.damage = 8, .inflicts = {{"webbed", 9}}});
		// The pierce time of 5 seconds is longer than the flight, which must end within 2.1, so no
		// mummy is hit twice. Webbed lasts 9 seconds and is therefore still there to be checked.
		arrow->pierce = {.count = pierce, .frameTime = 5};
		REQUIRE(play.Until([&] { return arrow->isDead; }, 2.1f));

		int left = pierce < 0 ? 3 : pierce + 1;
		for (const auto &mummy : row) {
			const bool isHit = left-- > 0;
			CHECK(IsHurt(*mummy) == isHit);
			CHECK(mummy->health > 60);
			CHECK((EffectOn(*mummy, "webbed") != nullptr) == isHit);
		}
		CHECK(play.Player().GetHealth() == 100);
	}
}

TEST_CASE("projectiles: one that stays on its target hits again after the pierce time") {
	Arena play;
	play.StandFirm();
	const auto mummy = play.Dummy("mummy", {70, 64});
	const auto beam = ShootRight(testArrow, {70, 64}, play.Caller(), 0, {1, DamageType::TrueDamage});
	// Hits come at about 0, 0.5 and 1 second. The fourth would be due at 1.5, after the end.
	beam->pierce = {.count = -1, .frameTime = 0.5f};
	play.Seconds(1.3f);
	CHECK(mummy->health == 70 - 3);
}

TEST_CASE("projectiles: those of a beast pass its kin, but not the gunner, who has none") {
	Arena play;
	const auto archer = play.Dummy("troll_archer", {70, 70}), kin = play.Dummy("mummy", {73, 70});
	const auto gunner = play.Dummy("troll_gunner", {76, 70});
	ShootRight(testArrow, archer->position, CallerWorld::Create(*archer));
	play.Steps();
	// The arrow knows its owner even after the owner is gone.
	archer->Destroy();
	// The gunner stands 6 units away behind the mummy, 0.6 seconds of flight. That he is hurt
	// proves that the arrow did reach the mummy and went on.
	play.Seconds(1);
	CHECK_FALSE(IsHurt(*kin));
	CHECK(IsHurt(*gunner));
}

TEST_CASE("projectiles: a wall stops an arrow, but neither a mage's ball nor a lob") {
	for (const auto &[kind, arrives] : {std::pair{testArrow, false}, {"ice_mage_ice_ball_projectile", true},
			 {"troll_alchemist_brew_projectile", true}}) {
		CAPTURE(kind);
		Arena play;
		play.Wall({68, 62}, {68, 66});
		const auto mummy = play.Dummy("mummy", {72, 64});
		const auto shot = ShootRight(kind, {64, 64}, play.Caller());
		// This must be set before the first step, as a lob needs to know where to come down.
		shot->spawnTargetPointer = mummy->position;
		CHECK(play.Until([&] { return shot->isDead; }, 1.5f));
		CHECK(IsHurt(*mummy) == arrives);
	}
}

TEST_CASE("projectiles: a blow hits all around it once, but may need to see them") {
	Arena play;
	play.Wall({65, 63}, {65, 65});
	const auto open = play.Dummy("mummy", {62.5f, 64}), hidden = play.Dummy("mummy", {66, 64});
	const auto blow =
		ShootRight("troll_brute_blow_projectile", {64, 64}, play.Caller(), 0, {1, DamageType::TrueDamage});
	play.Seconds(1);
	CHECK(open->health == 69);
	CHECK(hidden->health == 69);

	ShootRight("troll_brute_blow_projectile", {64, 64}, play.Caller(), 0, {1, DamageType::TrueDamage})
		->cast->needsSight = true;
	play.Seconds(1);
	CHECK(open->health == 68);
	CHECK(hidden->health == 69);
}

TEST_CASE("projectiles: solar goo bursts into five burning drops, evenly spread") {
	Arena play({.mode = hosting});
	const auto goo = ShootRight("solar_spitter_goo_projectile", {80, 80}, play.Caller(), 8.5f, {50});
	goo->spawnTargetPointer = Vector2{86, 80};
	REQUIRE(play.Until([&] { return goo->isDead; }));
	// The epsilon is relative: 0.005 * (1 + 86) allows about 0.44 units, while the goo moves 8.5 *
	// 0.02 = 0.17 in a step.
	CHECK(goo->position.x == doctest::Approx(86).epsilon(0.005));
	play.Steps();

	const auto drops = play.Entities("solar_lava_projectile_entity");
	REQUIRE(drops.size() == 5);
	Vector2 sum;
	for (const auto &drop : drops) {
		const auto &lava = dynamic_cast<CombatProjectileEntity &>(*drop);
		sum += Utility::GetDirection(lava.rotation);
		CHECK(lava.attack.damage == 50);
		CHECK(lava.attack.inflicts.at(0).effect == "on_fire");
	}
	// Five directions that lie 72 degrees apart cancel each other out.
	CHECK(sum.Length() < 0.001f);
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
}

TEST_CASE("projectiles: one that is killed in the queue never appears") {
	Arena play({.mode = hosting});
	ShootRight("solar_spitter_goo_projectile", {80, 80}, play.Caller())->Kill();
	play.Steps(3);
	CHECK(play.FirstGuest().Received(ClientActions::SpawnEntity).empty());
	CHECK(play.ReplayAsGuest().entities.empty());
}

TEST_CASE("projectiles: those of a closed world do not keep their owner alive") {
	// The arrow is declared outside the block and so outlives the world. The weak pointer to the
	// archer expires only if the arrow holds no owning pointer to it.
	std::shared_ptr<CombatProjectileEntity> arrow;
	std::weak_ptr<CombatEntity> archer;
	{
		Arena play;
		archer = play.Dummy("troll_archer", {70, 70});
		arrow = ShootRight(testArrow, {70, 70}, CallerWorld::Create(*archer.lock()));
		play.Steps(2);
	}
	CHECK(archer.expired());
}

TEST_CASE("projectiles: one that flies on in a closed world minds no contact") {
	Arena play({.width = 64});
	const auto arrow = ShootRight(testArrow, {61, 10}, play.Caller());
	play.Steps(2).GetWorld().Close();
	// Physics goes on without the world: 30 steps carry the arrow 6 units, from about 61 past the
	// width of 64. Without the contact required below, the last check would prove nothing.
	for (int step = 0; step < 30; step++)
		engine::PhysicsWorld::Step(0.02f);
	REQUIRE(arrow->PhysicsBody().IsTouching(engine::Physics::allLayers));
	CHECK_FALSE(arrow->isDead);
}

TEST_CASE("projectiles: a guest takes none that cannot have been shot") {
	Arena play({.mode = hosting});
	play.ReplayAsGuest();
	const auto spawn = [&](std::int32_t id, std::int32_t shooter, float rotation) {
		play.Hand(ClientActions::SpawnEntity, id, EntityContent::GetID(testArrow), Vector2{70, 70},
			CallerWorld(CallerWorldType::Entity, shooter, nullptr, false), rotation, 10.f);
	};
	// A shooter that the guest does not know is accepted here. So in the last subcase it is the
	// rotation that is refused, and in the second one the circle of 1 and 2.
	spawn(1, 2, 0);
	play.Steps();
	SUBCASE("by itself") {
		spawn(2, 2, 0);
	}
	SUBCASE("by the one that it has shot") {
		spawn(2, 1, 0);
	}
	SUBCASE("in no direction") {
		spawn(2, 3, NAN);
	}
	CHECK_THROWS_WITH(play.Steps(), doctest::Contains("Projectile 2 cannot have been shot by "));
}
