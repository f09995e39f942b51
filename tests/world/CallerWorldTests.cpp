/*
 * Checks how a caller, which names an actor by type and by id or guid, is resolved to that actor
 * and its owner, and what of it survives messages and saves. Resolving goes through the active
 * `ActorFinder`, which `TestFinder` sets for as long as it lives. The second test has no finder,
 * so reading a caller back must work without looking up its actor.
 */
#include "world/CallerWorld.h"

#include "io/DataContainer.h"
#include "io/TagCompound.h"
#include "world/Actor.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

struct TestActor : Actor {
	CallerWorldType type = CallerWorldType::Player;
	Actor *owner = this;
	Guid guid = Guid::New();

	CallerWorldType GetCallerType() const override { return type; }
	std::int32_t GetCallerId() const override { return 3; }
	Guid GetCallerGuid() const override { return guid; }
	Actor &GetOwner() override { return *owner; }
	Actor *TryGetOwner() override { return owner; }
};

struct TestFinder : ActorFinder {
	// Player and arrow share the id 3, so only the caller's type tells which of them is meant.
	TestActor player;
	TestActor arrow;

	TestFinder() {
		arrow.type = CallerWorldType::Entity;
		arrow.owner = &player;
		active = this;
	}
	~TestFinder() override { active = nullptr; }

	Actor *FindPlayer(std::int32_t id) const override { return id == 3 ? const_cast<TestActor *>(&player) : nullptr; }
	Actor *FindPlayer(const Guid &guid) const override {
		return guid == player.guid ? const_cast<TestActor *>(&player) : nullptr;
	}
	Actor *FindEntity(std::int32_t id) const override { return id == 3 ? const_cast<TestActor *>(&arrow) : nullptr; }
};

} // namespace

TEST_CASE("callers: who is behind an action") {
	// Made and asked before there is a finder: the result is null rather than a failure. With the
	// finder in place it is null again, as nobody has the id 4.
	const CallerWorld stranger(CallerWorldType::Player, 4, nullptr, false);
	CHECK_FALSE(stranger.TryGetOwner());

	TestFinder world;
	const CallerWorld shot = CallerWorld::Create(world.arrow);
	CHECK(&shot.GetObject() == &world.arrow);
	CHECK(&shot.GetOwner() == &world.player);
	CHECK(CallerWorld::CreateByGuid(world.player).TryGetOwner() == &world.player);
	CHECK(CallerWorld::Create(world.player).ToText() == "Player:3");

	CHECK_FALSE(stranger.TryGetOwner());
	CHECK_THROWS_AS(stranger.GetOwner(), KeyNotFoundError);
	CHECK_FALSE(CallerWorld::empty.TryGetOwner());
	CHECK_THROWS_WITH(CallerWorld::empty.GetOwner(), "Caller world type is empty!");
	CHECK_THROWS_WITH(CallerWorld::CreateByGuid(world.arrow), "Cannot create caller by guid from object!");
	// A type outside of the known ones throws even from `TryGetOwner`, which returns null for an
	// actor that is merely not found.
	const CallerWorld unknown(static_cast<CallerWorldType>(4), Guid(), nullptr, false);
	CHECK_THROWS_WITH(unknown.TryGetOwner(), "Error when getting object on caller, unknown caller type!");
}

TEST_CASE("callers: in messages and in saves") {
	auto tag = std::make_shared<TagCompound>();
	tag->SetSerialize("ignore_drop", true);
	const Guid guid = Guid::New();
	const auto sent = [](const CallerWorld &caller) {
		DataContainer message;
		caller.WriteMessage(message);
		message.SeekBegin();
		return CallerWorld::ReadMessageCreate(message);
	};
	const CallerWorld player(CallerWorldType::Player, 7, tag, true);
	CHECK(sent(player).callerId == 7);
	CHECK(sent(player).callerTag->GetDeserialize<bool>("ignore_drop"));
	CHECK(sent({CallerWorldType::PlayerByGuid, guid, tag, false}).guid == guid);
	// The last argument decides whether the tag is sent along; with `false` the receiver gets
	// none.
	CHECK_FALSE(sent({CallerWorldType::PlayerByGuid, guid, tag, false}).callerTag);
	CHECK(sent(CallerWorld::empty).callerType == CallerWorldType::Empty);

	// Ids change from one load of a world to the next.
	CHECK(CallerWorld::Read(*player.Save()).callerType == CallerWorldType::Empty);
	const CallerWorld restored = CallerWorld::Read(*CallerWorld(CallerWorldType::PlayerByGuid, guid, tag, true).Save());
	CHECK(restored.guid == guid);
	// Compares pointers, so the save holds the very same tag and not a copy.
	CHECK(restored.callerTag == tag);
	CHECK(restored.syncCallerTag);
	// Without a tag there is nothing to sync, and the flag comes back as false although it was
	// set.
	CHECK_FALSE(
		CallerWorld::Read(*CallerWorld(CallerWorldType::PlayerByGuid, guid, nullptr, true).Save()).syncCallerTag);
}
