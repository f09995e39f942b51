/*
 * Checks how types of the game are turned into storable values and back. Small records become
 * compounds, GUIDs become texts, and maps take one of three shapes: a single packed buffer, a
 * buffer with a separate count, or two arrays of keys and values. Most tests use Restored for the
 * round trip and then look into the stored value, since saved worlds depend on its exact shape.
 * Several then alter that value to see which damage is refused.
 */
#include "io/TagSerializers.h"

#include "foundation/Guid.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "foundation/Vector3Int.h"
#include "foundation/containers/OrderedSet.h"

#include "tests/io/Bytes.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

using Tag = std::shared_ptr<TagCompound>;

// Creating these two registers them for their types before the tests run. The first packs maps
// from cells to bytes, the second stores vectors of Vector2Int; neither is used by name.
const PackedMapTagSerializer<Vector3Int, std::uint8_t> cellByteTagSerializer;
const ArrayTagSerializer<Vector2Int> cellArrayTagSerializer;

// No bytes are written in between, so a shared pointer inside the value can come back as the very
// same object.
template<class T> T Restored(const T &value) {
	return TagSerializerIO::Deserialize<T>(TagSerializerIO::Serialize(value));
}

} // namespace

TEST_CASE("tag serializers: vectors, GUIDs and sets of texts") {
	CHECK(Restored(Vector2(1.5f, -2)) == Vector2(1.5f, -2));
	CHECK(Restored(Vector3Int{1, 2, -3}) == Vector3Int{1, 2, -3});
	CHECK(Restored(std::vector{Vector2Int{1, 2}, Vector2Int{3, 4}})[1] == Vector2Int{3, 4});
	const auto stored = TagSerializerIO::Serialize(Vector2Int{4, 5}).Get<Tag>();
	CHECK(stored->GetDeserialize<int>("x") == 4);
	CHECK(stored->GetDeserialize<int>("y") == 5);

	const Guid guid = Guid::Parse("00112233-4455-6677-8899-aabbccddeeff");
	CHECK(TagSerializerIO::Serialize(guid).Get<std::string>() == "00112233-4455-6677-8899-aabbccddeeff");
	// Reading also accepts upper case and a missing hyphen, while writing gives lower case with
	// hyphens.
	CHECK(TagSerializerIO::Deserialize<Guid>(TagValue(std::string("00112233445566778899AABBCCDDEEFF"))) == guid);
	CHECK_THROWS(TagSerializerIO::Deserialize<Guid>(TagValue(std::string("no guid"))));

	const TagValue texts = std::make_shared<std::vector<std::string>>(std::vector<std::string>{"b", "a", "b"});
	const auto set = TagSerializerIO::Deserialize<OrderedSet<std::string>>(texts);
	// The repeated "b" is dropped on reading, and the first occurrence sets the order.
	CHECK(set.Count() == 2);
	CHECK(set.ElementAt(0) == "b");
}

TEST_CASE("tag serializers: packed maps") {
	using Map = UnsafeDictionary<Vector3Int, std::uint8_t>;
	Map map;
	const auto bytesOf = [](const TagValue &value) { return Written(*value.Get<std::shared_ptr<DataContainer>>()); };
	CHECK(bytesOf(TagSerializerIO::Serialize(map)) == Bytes{0, 0, 0, 0});
	map.Add({1, 2, 0}, 7);
	const TagValue stored = TagSerializerIO::Serialize(map);
	// Four bytes of count, three numbers of four bytes for the key and one byte for the value: 4 +
	// 12 + 1 = 17.
	CHECK(bytesOf(stored) == FromHex("01 00 00 00 01 00 00 00 02 00 00 00 00 00 00 00 07"));
	CHECK(TagSerializerIO::Deserialize<Map>(stored).At({1, 2, 0}) == 7);
	// Written stops at the container's position, so a reader that moved the position of the stored
	// buffer would change this size.
	CHECK(bytesOf(stored).size() == 17); // reading does not use up the bytes

	// In turn: a count cut short, a count of -1, a count far beyond the bytes, and a count of 2
	// with a single entry behind it.
	for (const char *broken :
		{"01 00", "FF FF FF FF", "FF FF FF 7F 00", "02 00 00 00 01 00 00 00 02 00 00 00 00 00 00 00 07"})
		CHECK_THROWS(TagSerializerIO::Deserialize<Map>(TagValue(std::make_shared<DataContainer>(FromHex(broken)))));
}

TEST_CASE("tag serializers: maps of cells with a count beside the buffer") {
	UnsafeDictionary<Vector2Int, Vector2Int> claims;
	claims.Add({1, 2}, {3, 4});
	CHECK(Restored(claims).At({1, 2}) == Vector2Int{3, 4});

	UnsafeDictionary<Vector2Int, OrderedSet<Vector2Int>> houses;
	// The first Add returns the set just added, so the second puts {3, 4} into that set and not
	// into the map.
	houses.Add({1, 2}, {}).Add({3, 4});
	houses.Add({5, 6}, {});
	const auto restored = Restored(houses);
	CHECK(restored.At({1, 2}).Contains({3, 4}));
	CHECK(restored.At({5, 6}).IsEmpty());

	const auto stored = TagSerializerIO::Serialize(houses).Get<Tag>();
	CHECK(stored->GetDeserialize<int>("count") == 2);
	// Each entry is its key, the size of its set and the cells of the set: 1, 2, then 1, then 3,
	// 4; and 5, 6, then 0. The number of entries is not in the buffer but in "count", so raising
	// it to 3 makes the reader run out of bytes.
	CHECK(Written(*stored->GetDeserialize<std::shared_ptr<DataContainer>>("data")) ==
		FromHex("01 00 00 00 02 00 00 00 01 00 00 00 03 00 00 00 04 00 00 00 05 00 00 00 06 00 00 00 00 00 00 00"));
	stored->SetSerialize("count", 3);
	CHECK_THROWS(TagSerializerIO::Deserialize<decltype(houses)>(TagValue(stored)));
}

TEST_CASE("tag serializers: maps as keys and values") {
	using Slots = UnsafeDictionary<Vector2Int, std::int32_t>;
	Slots slots;
	slots.Add({1, 2}, 3);
	slots.Add({4, 5}, 6);
	const auto stored = TagSerializerIO::Serialize(slots).Get<Tag>();
	CHECK(stored->GetDeserialize<std::vector<Vector2Int>>("keys")[1] == Vector2Int{4, 5});
	stored->SetSerialize("values", std::vector<int>{3, 6, 9}); // a value without a key is ignored
	CHECK(TagSerializerIO::Deserialize<Slots>(TagValue(stored)).At({4, 5}) == 6);
	// The key {4, 5} now has no value. The two arrays are matched by index, so this cannot be made
	// up for and has to fail.
	stored->SetSerialize("values", std::vector<int>{3});
	CHECK_THROWS(TagSerializerIO::Deserialize<Slots>(TagValue(stored)));

	UnsafeDictionary<Guid, Tag> chunks;
	const auto chunk = std::make_shared<TagCompound>();
	chunks.Add(Guid::New(), chunk);
	CHECK(Restored(chunks).ElementAt(0).value == chunk);
	// An empty compound is not taken for an empty map: without its arrays the map is refused.
	CHECK_THROWS(TagSerializerIO::Deserialize<decltype(chunks)>(TagValue(std::make_shared<TagCompound>())));
}
