/*
 * Throws a spawned body to the left and counts the contacts its owner hears of, first with the
 * owner alive and then with it gone.
 */
#include "model/actors/Entity.h"
#include "physics/ActorBody.h"
#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("bodies: start as they were turned, and tell their owner of contacts for as long as there is one") {
	struct Bumper : Entity, ICollision {
		explicit Bumper(int &contacts) : contacts(contacts) {}
		void OnCollisionEnter(const engine::Contact &) override { contacts++; }
		void OnCollisionExit(const engine::Contact &) override {}
		int &contacts;
	};
	Play play({.width = 64});
	for (const bool ownerStays : {true, false}) {
		int contacts = 0;
		auto owner = std::make_shared<Bumper>(contacts);
		EntityBody &body = EntityBody::Spawn(*owner, {1, 10}, 180);
		CHECK(body.attachedBody->Rotation() == 180);
		if (!ownerStays)
			owner.reset();
		body.attachedBody->SetVelocity({-5, 0});
		play.Seconds(1);
		CHECK(contacts == (ownerStays ? 1 : 0));
		// With the owner gone, owner.get() is null, so the collider must give no owner instead of
		// a dangling one.
		CHECK(ActorPart::OwnerOf<Bumper>(*body.collider) == owner.get());
		body.Destroy();
	}
}
