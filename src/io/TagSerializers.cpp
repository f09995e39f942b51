/*
 * Turns small vectors, Guids, string sets and several maps into stored values and back. Each
 * constant registers itself in its constructor as the one serializer of its type, and a second one
 * for the same type would throw there. The two maps from cells pack their entries into a raw
 * buffer wrapped by CountedBuffer, while the two maps at the end store keys and values as parallel
 * arrays and rely on the serializers of their elements.
 */
#include "io/TagSerializers.h"

#include "foundation/Guid.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "foundation/Vector3Int.h"
#include "foundation/containers/OrderedSet.h"

// The serializers of basic types. Other types have theirs in their own source files.
namespace tolvaren {

namespace {

using Compounds = TagArray<std::shared_ptr<TagCompound>>;

// The tags belong to the stored form: after a renaming, values saved under the old tag would read
// as the default.
const RecordTagSerializer vector2TagSerializer{TagField{"x", &Vector2::x}, TagField{"y", &Vector2::y}};
const RecordTagSerializer vector2IntTagSerializer{TagField{"x", &Vector2Int::x}, TagField{"y", &Vector2Int::y}};
const RecordTagSerializer vector3IntTagSerializer{
	TagField{"x", &Vector3Int::x}, TagField{"y", &Vector3Int::y}, TagField{"z", &Vector3Int::z}};

struct GuidTagSerializer : TagValueSerializer<Guid, std::string> {
	std::string Serialize(const Guid &guid) const override { return guid.ToText(); }
	Guid Deserialize(const std::string &text) const override { return Guid::Parse(text); }
};
const GuidTagSerializer guidTagSerializer;

struct HashsetStringTagSerializer : TagValueSerializer<OrderedSet<std::string>, TagArray<std::string>> {
	TagArray<std::string> Serialize(const OrderedSet<std::string> &set) const override {
		auto texts = std::make_shared<std::vector<std::string>>();
		for (const std::string &text : set)
			texts->push_back(text);
		return texts;
	}
	OrderedSet<std::string> Deserialize(const TagArray<std::string> &texts) const override {
		OrderedSet<std::string> set(static_cast<std::int32_t>(texts->size()));
		for (const std::string &text : *texts)
			set.Add(text);
		return set;
	}
};
const HashsetStringTagSerializer hashsetStringTagSerializer;

// Maps from cells to cells are saved with their count beside the buffer, not in it.
struct CountedBuffer {
	static std::shared_ptr<TagCompound> Write(std::int32_t count, std::shared_ptr<DataContainer> data) {
		auto tag = std::make_shared<TagCompound>();
		tag->SetSerialize("count", count);
		tag->SetSerialize("data", data);
		return tag;
	}

	std::int32_t count;
	std::shared_ptr<DataContainer> data;
	// Has to stay declared after data, because members are initialized in the order of their
	// declaration and the reader is built from data.
	ByteReader reader;

	CountedBuffer(const TagCompound &tag, std::size_t smallestEntry)
		: count(tag.GetDeserialize<std::int32_t>("count")),
		  data(tag.GetDeserialize<std::shared_ptr<DataContainer>>("data")), reader(data->ToArraySegment()) {
		// The count comes from the stored tag, so it is held against the bytes left before a
		// caller sizes a map by it: 3 entries of 16 bytes need 48.
		reader.CheckLeft(count, smallestEntry);
	}
};

using CellToCell = UnsafeDictionary<Vector2Int, Vector2Int>;

struct DictionaryVector2IntVector2IntTagSerializer : TagValueSerializer<CellToCell, std::shared_ptr<TagCompound>> {
	std::shared_ptr<TagCompound> Serialize(const CellToCell &map) const override {
		auto data = std::make_shared<DataContainer>(map.Count() * 16);
		for (const auto &[key, value] : map) {
			data->WriteRaw(key);
			data->WriteRaw(value);
		}
		return CountedBuffer::Write(map.Count(), data);
	}
	CellToCell Deserialize(const std::shared_ptr<TagCompound> &tag) const override {
		CountedBuffer stored(*tag, 16);
		CellToCell map(stored.count);
		for (std::int32_t i = 0; i < stored.count; i++) {
			// The key is read in a statement of its own, since C++ leaves the order of evaluating
			// arguments open and the value might otherwise be read first.
			const auto key = stored.reader.Read<Vector2Int>();
			map.AddNew(key, stored.reader.Read<Vector2Int>());
		}
		return map;
	}
};
const DictionaryVector2IntVector2IntTagSerializer dictionaryVector2IntVector2IntTagSerializer;

using CellToCells = UnsafeDictionary<Vector2Int, OrderedSet<Vector2Int>>;

struct DictionaryVector2IntHashsetVector2IntTagSerializer
	: TagValueSerializer<CellToCells, std::shared_ptr<TagCompound>> {
	std::shared_ptr<TagCompound> Serialize(const CellToCells &map) const override {
		// A key takes 12 bytes, 8 for itself and 4 for the number of its cells, and each cell 8
		// more. Two keys with 1 and 3 cells give 24 + 32 = 56 bytes.
		std::int32_t size = map.Count() * 12;
		for (const auto &[key, cells] : map)
			size += cells.Count() * 8;
		auto data = std::make_shared<DataContainer>(size);
		for (const auto &[key, cells] : map) {
			data->WriteRaw(key);
			data->WriteInt(cells.Count());
			for (const Vector2Int cell : cells)
				data->WriteRaw(cell);
		}
		return CountedBuffer::Write(map.Count(), data);
	}
	CellToCells Deserialize(const std::shared_ptr<TagCompound> &tag) const override {
		// The smallest entry is a key with an empty set, 12 bytes; the cells are checked per set
		// below.
		CountedBuffer stored(*tag, 12);
		CellToCells map(stored.count);
		for (std::int32_t i = 0; i < stored.count; i++) {
			const auto key = stored.reader.Read<Vector2Int>();
			const auto count = stored.reader.Read<std::int32_t>();
			stored.reader.CheckLeft(count, 8);
			OrderedSet<Vector2Int> &cells = map.AddNew(key, OrderedSet<Vector2Int>(count));
			for (std::int32_t j = 0; j < count; j++)
				cells.Add(stored.reader.Read<Vector2Int>());
		}
		return map;
	}
};
const DictionaryVector2IntHashsetVector2IntTagSerializer dictionaryVector2IntHashsetVector2IntTagSerializer;

// Vector2Int keys become compounds through vector2IntTagSerializer, and Guid keys become strings
// through guidTagSerializer, which fixes the array types named here.
const ParallelMapTagSerializer<Vector2Int, std::int32_t, Compounds, TagArray<std::int32_t>>
	dictionaryVector2IntIntTagSerializer;
const ParallelMapTagSerializer<Guid, std::shared_ptr<TagCompound>, TagArray<std::string>, Compounds>
	dictionaryGuidTagCompoundTagSerializer;

} // namespace

} // namespace tolvaren
