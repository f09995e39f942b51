/*
 * Checks the stored form of saved values, in which a changed tag name, type id or byte would make
 * older worlds unreadable. Values go through TagSerializerIO and are compared as a text of names
 * and type ids, or as raw bytes where a map is packed into a DataContainer. Most cases then read
 * the value back, so that both directions must agree. The last case leaves the tags aside and
 * checks the bytes of a hit in a network message.
 */
#include "components/TrapSaveData.h"
#include "entities/PersistentEntityType.h"
#include "foundation/Vector3Int.h"
#include "foundation/containers/OrderedSet.h"
#include "io/TagSerializers.h"
#include "model/Translation.h"
#include "model/actors/DamageProperties.h"
#include "model/items/ItemInfo.h"
#include "model/tiles/TilePosition.h"
#include "villages/ElfVillagerData.h"
#include "villages/VillageSave.h"

#include "tests/io/Bytes.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

using Tag = std::shared_ptr<TagCompound>;

// Only for values that are stored as a compound. Enums and packed maps have another form, so the
// tests below read those with Get directly.
template<class T> Tag StoredTag(const T &value) {
	const TagValue stored = TagSerializerIO::Serialize(value);
	return stored.Get<Tag>();
}

// The names of a compound's tags, each with the id of its type: "x:3 y:3 ".
std::string Layout(const Tag &tag) {
	std::string text;
	// The text follows the order in which the compound gives its tags, so the checks below fix
	// that order too.
	for (const auto &[name, value] : *tag)
		text += name + ":" + std::to_string(value.Id()) + " ";
	return text;
}

template<class Key, class Value> UnsafeDictionary<Key, Value> MapOf(Key key, Value value) {
	// One entry is enough for the checks, and with one the expected bytes cannot depend on the
	// order in which a map gives its entries.
	UnsafeDictionary<Key, Value> map;
	map.Add(std::move(key), std::move(value));
	return map;
}

template<class Map> Map RestoredMap(const Map &map) {
	return TagSerializerIO::Deserialize<Map>(TagSerializerIO::Serialize(map));
}

} // namespace

// Old worlds have to stay readable: these forms never change.
TEST_CASE("saved values: records keep their layout") {
	CHECK(Layout(StoredTag(TilePosition{1, 2, 0})) == "x:3 y:3 layer:3 ");
	CHECK(Layout(StoredTag(ItemData(5))) == "id:9 ");
	CHECK(Layout(StoredTag(ItemInfo(ItemData(5), -1))) == "id:9 count:2 ");
	CHECK(Layout(StoredTag(TrapSaveData())) == "f_t:5 c:5 i_f:7 t_f:6 t_c:6 ");
	// A village without data leaves the tag out instead of storing an empty one; the next check
	// shows that an empty compound does get its tag.
	CHECK(Layout(StoredTag(VillageSave{{1, 2}, nullptr})) == "position:13 ");
	CHECK(Layout(StoredTag(VillageSave{{1, 2}, std::make_shared<TagCompound>()})) == "position:13 data:13 ");
	CHECK(Layout(StoredTag(ElfVillagerData())) == "current_house:13 current_house_timeout:6 ");
	CHECK(Layout(StoredTag(Translation("key", "text"))) == "translation_id:12 fallback_translation:12 ");
	// The enum is stored as a bare byte, so the number of Chunk must stay 2 however the enum
	// grows.
	CHECK(TagSerializerIO::Serialize(PersistentEntityType::Chunk).Get<std::uint8_t>() == 2);

	CHECK(TagSerializerIO::Deserialize<ItemInfo>(StoredTag(ItemInfo(ItemData(5), -1))).count == -1);
	// An empty compound is still readable: a missing tag leaves its field at the default.
	CHECK_FALSE(TagSerializerIO::Deserialize<TrapSaveData>(std::make_shared<TagCompound>()).isFiring);
	CHECK(TagSerializerIO::Deserialize<Translation>(StoredTag(Translation("key", "text"))).GetTranslation() == "text");
}

TEST_CASE("saved values: maps of single tiles") {
	const TilePosition cell{1, 2, 0};
	const auto bytesOf = [](const auto &map) {
		const TagValue stored = TagSerializerIO::Serialize(map);
		return Written(*stored.Get<std::shared_ptr<DataContainer>>());
	};
	// Sixteen bytes come before the value: a four-byte 1, then the cell as the little-endian
	// integers 1, 2 and 0. Only the width of the value differs after that, from one byte to eight.
	const std::string start = "01 00 00 00  01 00 00 00 02 00 00 00 00 00 00 00 ";
	CHECK(bytesOf(MapOf(cell, std::uint8_t{7})) == FromHex(start + "07"));
	CHECK(bytesOf(MapOf(cell, std::int32_t{7})) == FromHex(start + "07 00 00 00"));
	CHECK(bytesOf(MapOf(cell, 1.5f)) == FromHex(start + "00 00 C0 3F"));
	CHECK(bytesOf(MapOf(cell, 1.5)) == FromHex(start + "00 00 00 00 00 00 F8 3F"));
	CHECK(RestoredMap(MapOf(cell, 1.5)).At(cell) == 1.5);
}

TEST_CASE("saved values: maps as keys and values") {
	const TilePosition cell{1, 2, 0};
	const auto layoutOf = [](const auto &map) { return Layout(StoredTag(map)); };

	// 14 is a list; 35 and 38 are arrays of compounds and of texts.
	const auto chests = MapOf(Vector3Int{1, 2, 3}, ItemInfo(ItemData(5), 6));
	CHECK(layoutOf(chests) == "keys:14 values:14 ");
	CHECK(RestoredMap(chests).At({1, 2, 3}).count == 6);

	const auto players = MapOf(std::string("guid"), cell);
	CHECK(layoutOf(players) == "keys:38 values:35 ");
	CHECK(RestoredMap(players).At("guid") == cell);

	OrderedSet<std::string> names;
	names.Add("a");
	const auto fountains = MapOf(cell, names);
	CHECK(layoutOf(fountains) == "keys:35 values:14 ");
	CHECK(RestoredMap(fountains).At(cell).Contains("a"));

	const auto traps = MapOf(cell, TrapSaveData{1, 2, true, 3, 4});
	CHECK(layoutOf(traps) == "keys:35 values:35 ");
	CHECK(RestoredMap(traps).At(cell).targetCooldown == 4);

	const auto villages = MapOf(Vector2Int{1, 2}, VillageSave{{1, 2}, std::make_shared<TagCompound>()});
	CHECK(layoutOf(villages) == "keys:35 values:35 ");
	// Compares the pointers and not the contents: the restored village holds the very compound
	// that was put in.
	CHECK(RestoredMap(villages).At({1, 2}).data == villages.At({1, 2}).data);

	const Guid elf = Guid::New();
	const auto villagers = MapOf(elf, ElfVillagerData{{3, 4}, 25});
	CHECK(layoutOf(villagers) == "keys:38 values:35 ");
	CHECK(RestoredMap(villagers).At(elf).currentHouse == Vector2Int{3, 4});
}

TEST_CASE("saved values: a hit in a message") {
	DamageProperties hit{.damage = 10, .isCritical = true, .armorPenetration = 3};
	hit.otherProperties = std::make_shared<TagCompound>();
	DataContainer bytes;
	hit.WriteMessage(bytes);
	// Damage 10 comes first as 0A 00 00 00 and the penetration 3 starts at the seventh byte. The
	// compound is set but not sent, because syncOtherProperties is still false.
	CHECK(Written(bytes) == FromHex("0A 00 00 00 01 00 03 00 00 00 00 00 00 00 01 00 00"));
	hit.syncOtherProperties = true;
	hit.WriteMessage(bytes);
	// Both messages now lie one after the other in the same container. The second can only be read
	// if the first read stops exactly after its 17 bytes.
	bytes.SeekBegin();
	CHECK(DamageProperties::ReadMessageCreate(bytes).otherProperties == nullptr);
	CHECK(DamageProperties::ReadMessageCreate(bytes).otherProperties != nullptr);
}
