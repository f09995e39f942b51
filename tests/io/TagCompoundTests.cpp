/*
 * Checks the in-memory compound that maps names to values of a fixed set of kinds. SetSerialize
 * turns a value into a stored kind, directly or through the serializer registered for its type,
 * and GetDeserialize goes the opposite way. The tests pin down what an absent tag gives, what a
 * tag of the wrong kind does, which values are shared with the caller and which are copied. A
 * serializer has to be registered before the first value of its type is stored.
 */
#include "io/TagCompound.h"

#include "foundation/Types.h"
#include "io/DataContainer.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

struct Badge {
	int number = 0;
};
struct BadgeTagSerializer : TagValueSerializer<Badge, std::int32_t> {
	std::int32_t Serialize(const Badge &badge) const override { return badge.number; }
	Badge Deserialize(const std::int32_t &number) const override {
		if (number < 0)
			throw Error("no such badge");
		return {number};
	}
};
// Constructing a serializer registers it for its type, so this object is never named again. As a
// global it is ready before the test cases run, and a second one is refused with
// DuplicateKeyError.
const BadgeTagSerializer badgeTagSerializer;

// Has no serializer, so a compound must refuse to store it.
struct Unknown {};

} // namespace

TEST_CASE("tag compound: an absent tag gives the type's default") {
	const TagCompound compound;
	CHECK(compound.GetDeserialize<int>("a") == 0);
	CHECK(compound.GetDeserialize<int>("a", 7) == 7);
	CHECK(compound.GetDeserialize<std::string>("a").empty());
	CHECK(!compound.GetDeserialize<std::optional<std::string>>("a"));
	CHECK(compound.GetDeserialize<std::shared_ptr<TagCompound>>("a")->Count() == 0);
	CHECK(compound.GetDeserialize<TagArray<int>>("a")->empty());
	// Defaults differ by type: an absent array of numbers is an empty array, an absent array of
	// texts is a null pointer, and an absent list throws unless the caller passes a fallback.
	CHECK(!compound.GetDeserialize<TagArray<std::string>>("a"));
	CHECK(compound.GetDeserialize<std::shared_ptr<DataContainer>>("a")->GetLength() == 0);
	CHECK(compound.GetDeserialize<Badge>("a").number == 0);
	CHECK(!compound.GetDeserialize<std::shared_ptr<Badge>>("a"));
	CHECK_THROWS(compound.GetDeserialize<TagList<int>>("a"));
	CHECK(compound.GetDeserialize<TagList<int>>("a", {1}).size() == 1);
}

TEST_CASE("tag compound: numbers are not widened, failures change nothing") {
	TagCompound compound;
	compound.SetSerialize("a", std::uint8_t{5});
	CHECK_THROWS_WITH(compound.GetDeserialize<int>("a"),
		"Cannot get deserialized value signed 32-bit, ex : Error when deserializing from unsigned 8-bit to signed "
		"32-bit, ex : The stored value is of another kind");
	CHECK_THROWS_WITH(compound.GetDeserialize<std::optional<Badge>>("a"), doctest::Contains("to signed 32-bit, ex"));
	// The fallback is for absent tags only; a tag of another kind still throws. TryGetDeserialize
	// returns false in both cases and sets the value to the fallback, or to the type's default if
	// none is given.
	CHECK_THROWS(compound.GetDeserialize<int>("a", 7));
	int value = 1;
	CHECK(!compound.TryGetDeserialize("a", value, 7));
	CHECK(value == 7);
	CHECK(!compound.TryGetDeserialize("b", value));
	CHECK(value == 0);

	// Each of these is refused before the tag is touched, so the 5 stored at the start is still
	// there afterwards.
	CHECK_THROWS(compound.SetSerialize("a", Unknown()));
	CHECK_THROWS(compound.SetSerialize("a", std::vector<bool>{true}));
	CHECK_THROWS(compound.SetSerialize("a", TagList<std::shared_ptr<TagList<int>>>{}));
	CHECK(compound.GetDeserialize<std::uint8_t>("a") == 5);

	// Storing a null pointer removes the tag that was there.
	compound.SetSerialize("a", std::shared_ptr<TagCompound>());
	CHECK(!compound.ContainsTag("a"));
}

TEST_CASE("tag compound: finds its tags, few or many, while some go") {
	for (const int count : {5, 100}) {
		TagCompound compound;
		for (int i = 0; i < count; i++)
			compound.SetSerialize(std::to_string(i), i);
		for (int i = 0; i < count; i += 2)
			compound.Remove(std::to_string(i));
		compound.Remove("none");
		compound.SetSerialize("1", -1);
		// The odd names remain: 1 and 3 for a count of 5. Storing "1" again replaces its value and
		// adds no tag, and removing a name that is absent does nothing.
		CHECK(compound.Count() == count / 2);
		for (int i = 0; i < count; i++)
			CHECK(compound.GetDeserialize<int>(std::to_string(i), -2) == (i == 1 ? -1 : i % 2 ? i : -2));
	}
}

TEST_CASE("tag compound: shared values stay shared, plain ones are copies") {
	TagCompound compound;
	const auto array = std::make_shared<std::vector<int>>(2, 1);
	const auto list = std::make_shared<TagList<std::shared_ptr<TagCompound>>>();
	compound.SetSerialize("shared", array);
	compound.SetSerialize("copy", *array);
	compound.SetSerialize("list", list);
	// The compound holds the same array as the caller, so this third element shows in "shared",
	// while "copy" keeps the two it had when it was stored.
	array->push_back(3);
	list->push_back(std::make_shared<TagCompound>());
	CHECK(compound.GetDeserialize<TagArray<int>>("shared") == array);
	CHECK(compound.GetDeserialize<std::vector<int>>("copy").size() == 2);
	CHECK(compound.GetDeserialize<std::shared_ptr<TagList<std::shared_ptr<TagCompound>>>>("list") == list);
}

TEST_CASE("tag compound: records of the game go through their serializer") {
	TagCompound compound;
	compound.SetSerialize("badge", Badge{3});
	compound.SetSerialize("badges", TagList<std::shared_ptr<Badge>>{std::make_shared<Badge>(Badge{4})});
	CHECK(compound.GetDeserialize<int>("badge") == 3);
	CHECK(compound.GetDeserialize<std::shared_ptr<Badge>>("badge")->number == 3);
	// A list is converted element by element, so a list of badges is stored as a plain list of
	// numbers and can be read as either.
	CHECK(compound.GetDeserialize<TagList<int>>("badges") == TagList<int>{4});
	CHECK(compound.GetDeserialize<TagList<Badge>>("badges").front().number == 4);

	// The number itself is stored without complaint; the serializer refuses it only when a Badge
	// is asked for.
	compound.SetSerialize("badge", -1);
	CHECK_THROWS(compound.GetDeserialize<Badge>("badge"));
	CHECK_THROWS_AS(BadgeTagSerializer(), DuplicateKeyError);
	compound.SetSerialize("badge", Badge{5}); // the refused serializer has not replaced the first
}
