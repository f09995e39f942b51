/*
 * Checks how a CallerWorld names an actor by number or GUID, finds it and its owner again, and
 * comes through messages and saves. TestActors is the world for this and holds a player and an
 * arrow that the player owns. BytesOf and FromBytes turn callers into message bytes and back, for
 * comparison with literal bytes.
 */
#include "model/actors/CallerWorld.h"

#include "foundation/Errors.h"
#include "io/DataContainer.h"
#include "io/TagCompound.h"
#include "model/actors/Actor.h"

#include "tests/io/Bytes.h"
#include "tests/model/TestWorld.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

struct TestActor : Actor {
	CallerWorldType type;
	std::int32_t id;
	Guid guid;
	Actor *owner = this; // for a projectile, its shooter

	TestActor(CallerWorldType type, std::int32_t id, Guid guid = {}) : type(type), id(id), guid(guid) {}
	CallerWorldType GetCallerType() const override { return type; }
	std::int32_t GetCallerId() const override { return id; }
	Guid GetCallerGuid() const override { return guid; }
	Actor &GetOwner() override { return *owner; }
	Actor *TryGetOwner() override { return owner; }
};

struct TestActors : test::TestWorld {
	TestActor player{CallerWorldType::Player, 3, Guid::New()};
	TestActor arrow{CallerWorldType::Entity, 8};

	// The arrow points at a member of the same object, so a copy of TestActors would still refer
	// to the player of the original.
	TestActors() { arrow.owner = &player; }
	Actor *FindPlayer(std::int32_t id) const override { return id == player.id ? Found(player) : nullptr; }
	Actor *FindPlayer(const Guid &guid) const override { return guid == player.guid ? Found(player) : nullptr; }
	Actor *FindEntity(std::int32_t id) const override { return id == arrow.id ? Found(arrow) : nullptr; }

private:
	// The lookups are const but must return a mutable Actor. Casting const away is allowed because
	// the test's own `actors` object is not const.
	static Actor *Found(const TestActor &actor) { return const_cast<TestActor *>(&actor); }
};

Bytes BytesOf(const CallerWorld &caller) {
	DataContainer bytes;
	caller.WriteMessage(bytes);
	return Written(bytes);
}

CallerWorld FromBytes(const Bytes &written) {
	DataContainer bytes(written);
	bytes.SeekBegin();
	return CallerWorld::ReadMessageCreate(bytes);
}

} // namespace

TEST_CASE("callers: found again, and whoever they act for") {
	TestActors actors;
	const CallerWorld arrow = CallerWorld::Create(actors.arrow);
	CHECK(&arrow.GetObject() == &actors.arrow);
	CHECK(&arrow.GetOwner() == &actors.player);
	CHECK(CallerWorld::CreateByGuid(actors.player).TryGetOwner() == &actors.player);
	CHECK(CallerWorld::Create(actors.player).ToText() == "Player:3");
	CHECK_THROWS_WITH(CallerWorld::CreateByGuid(actors.arrow), "Cannot create caller by guid from object!");

	// No entity has id 9, as the arrow is 8. The Try form returns null for it and the other
	// throws, whereas an unknown type, below, throws in the Try form too.
	const CallerWorld gone(CallerWorldType::Entity, 9, nullptr, false);
	CHECK(gone.TryGetOwner() == nullptr);
	CHECK_THROWS_AS(gone.GetOwner(), KeyNotFoundError);
	CHECK(CallerWorld::empty.TryGetOwner() == nullptr);
	CHECK_THROWS_WITH(CallerWorld::empty.GetOwner(), "Caller world type is empty!");
	const CallerWorld unknown(static_cast<CallerWorldType>(4), 0, nullptr, false);
	CHECK_THROWS_WITH(unknown.TryGetOwner(), "Error when getting object on caller, unknown caller type!");
}

TEST_CASE("callers: in messages") {
	const Guid guid = Guid::Parse("00112233-4455-6677-8899-aabbccddeeff");
	const auto tag = std::make_shared<TagCompound>();
	tag->SetSerialize("a", std::uint8_t{5});

	// The type comes first, then the id as four bytes with the lowest first, then a flag for
	// whether a tag follows. The entity has a tag but does not sync it, so its flag is 0.
	CHECK(BytesOf({}) == FromHex("00 00"));
	CHECK(BytesOf({CallerWorldType::Entity, 8, tag, false}) == FromHex("02 08 00 00 00 00"));
	CHECK(BytesOf({CallerWorldType::Player, 3, tag, true}) == FromHex("01 03 00 00 00 01  01 01 'a' 05 00"));
	// The first three groups of the GUID are written with their lowest byte first, 00112233 as 33
	// 22 11 00, and the last eight bytes in order. The final 00 says that no tag follows, since
	// there is none to sync.
	const Bytes byGuid = FromHex("03 33 22 11 00 55 44 77 66 88 99 AA BB CC DD EE FF 00");
	CHECK(BytesOf({CallerWorldType::PlayerByGuid, guid, nullptr, true}) == byGuid);

	CHECK(FromBytes(byGuid).guid == guid);
	const CallerWorld player = FromBytes(BytesOf({CallerWorldType::Player, 3, tag, true}));
	CHECK(player.callerId == 3);
	CHECK(player.callerTag->GetDeserialize<std::uint8_t>("a") == 5);
}

TEST_CASE("callers: only players by GUID come back from a save") {
	const Guid guid = Guid::New();
	const auto tag = std::make_shared<TagCompound>();
	const auto restored = [](const CallerWorld &caller) {
		return TagSerializerIO::Deserialize<CallerWorld>(TagSerializerIO::Serialize(caller));
	};
	CHECK(restored({CallerWorldType::Player, 3, nullptr, false}).callerType == CallerWorldType::Empty);
	const CallerWorld player = restored({CallerWorldType::PlayerByGuid, guid, tag, true});
	CHECK(player.guid == guid);
	CHECK(player.callerTag == tag);
	CHECK(player.syncCallerTag);
	// Without a tag, the sync flag comes back as false even though it was set.
	CHECK_FALSE(restored({CallerWorldType::PlayerByGuid, guid, nullptr, true}).syncCallerTag);
}
