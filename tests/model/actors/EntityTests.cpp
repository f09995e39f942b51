/*
 * Checks that an entity made from a catalogue definition keeps the definition's name and field
 * values while taking its world id and position from the call. It also checks that a behaviour
 * part is notified when its active state really changes.
 */
#include "entities/combat/CombatControllerEntityAI.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/EntityContent.h"

#include "tests/model/TestCatalogue.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

TEST_CASE("entities: the definition is cloned for each life") {
	struct Beast : Entity {
		struct Values {
			int legs;
		};
		int legs;
		explicit Beast(const Values &values) : legs(values.legs) {}
	};
	const PrivateContent<Beast> beasts[] = {{"Wolf", 0, "wolf", {4}}, {"Spider", 1, "spider", {8}}};
	LoadTestCatalogue({&beasts[0], &beasts[1]});
	const std::shared_ptr<Entity> wolf = EntityContent::GetEntity("wolf").CreateNewInstance(7, {1, 2});
	CHECK(wolf->idName == "wolf");
	CHECK(wolf->GetDisplayName() == EntityContent::GetEntity(0).GetDisplayName());
	CHECK(wolf->worldId == 7);
	CHECK(wolf->position == Vector2(1, 2));
	CHECK(dynamic_cast<Beast &>(*wolf).legs == 4);
	// Both definitions share one class and differ in their Values, so 4 and 8 legs show that each
	// clone follows its own definition.
	CHECK(dynamic_cast<Beast &>(*EntityContent::GetEntity("spider").CreateNewInstance(8, {})).legs == 8);
	CHECK(&wolf->GetOwner() == wolf.get());
	CHECK(CallerWorld::Create(*wolf).ToText() == "Entity:7");
}

TEST_CASE("entities: a part of their behaviour hears when it is switched") {
	struct Part : CombatControllerEntityAI {
		std::vector<bool> changes;
		void OnActivateChange(bool isActive) override { changes.push_back(isActive); }
	} part;
	part.SetActive(true);
	part.SetActive(false);
	part.SetActive(false);
	// Three calls leave one entry: the part already counts as active before the first, and the
	// second false changes nothing.
	CHECK(part.changes == std::vector{false});
	CHECK_FALSE(part.IsActive());
}
