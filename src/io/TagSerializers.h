#pragma once

#include "foundation/containers/UnsafeDictionary.h"
#include "io/ByteReader.h"
#include "io/TagCompound.h"

#include <tuple>

// Ready serializers for records and maps. To use one, define a constant in the source file of the type:
//
//     const RecordTagSerializer tilePositionTagSerializer{TagField{"x", &TilePosition::x},
//         TagField{"y", &TilePosition::y}, TagField{"layer", &TilePosition::layer}};
//     const PackedMapTagSerializer<TilePosition, std::uint8_t> tilePositionByteTagSerializer;
namespace tolvaren {

template<class V, class T> struct TagField {
	const char *tag;
	T V::*member;
};
template<class V, class T> TagField(const char *, T V::*) -> TagField<V, T>;

// A record as a compound of its fields. A missing tag reads as the default of its type.
template<class V, class... T> class RecordTagSerializer : public TagValueSerializer<V, std::shared_ptr<TagCompound>> {
public:
	explicit RecordTagSerializer(TagField<V, T>... fields) : _fields(fields...) {}

	std::shared_ptr<TagCompound> Serialize(const V &record) const override {
		auto tag = std::make_shared<TagCompound>();
		std::apply([&](const auto &...field) { (tag->SetSerialize(field.tag, record.*field.member), ...); }, _fields);
		return tag;
	}
	V Deserialize(const std::shared_ptr<TagCompound> &tag) const override {
		V record{};
		std::apply(
			[&](const auto &...field) { ((record.*field.member = tag->GetDeserialize<T>(field.tag)), ...); }, _fields);
		return record;
	}

private:
	std::tuple<TagField<V, T>...> _fields;
};

template<class E>
class ArrayTagSerializer : public TagValueSerializer<std::vector<E>, TagArray<std::shared_ptr<TagCompound>>> {
public:
	TagArray<std::shared_ptr<TagCompound>> Serialize(const std::vector<E> &records) const override {
		auto array = std::make_shared<std::vector<std::shared_ptr<TagCompound>>>();
		for (const E &record : records)
			array->push_back(TagSerializerIO::Serialize(record).template Get<std::shared_ptr<TagCompound>>());
		return array;
	}
	std::vector<E> Deserialize(const TagArray<std::shared_ptr<TagCompound>> &array) const override {
		std::vector<E> records;
		for (const std::shared_ptr<TagCompound> &tag : *array)
			records.push_back(TagSerializerIO::Deserialize<E>(tag));
		return records;
	}
};

// A large map in one byte buffer: the count in 32 bits, then each key and value as they lie in
// memory.
template<class Key, class Value>
class PackedMapTagSerializer : public TagValueSerializer<UnsafeDictionary<Key, Value>, std::shared_ptr<DataContainer>> {
public:
	static_assert(std::has_unique_object_representations_v<Key>, "A key with gaps has no fixed bytes.");
	static_assert(std::is_arithmetic_v<Value>);

	using Map = UnsafeDictionary<Key, Value>;

	std::shared_ptr<DataContainer> Serialize(const Map &map) const override {
		auto buffer = std::make_shared<DataContainer>(4 + map.Count() * static_cast<int>(sizeof(Key) + sizeof(Value)));
		buffer->WriteInt(map.Count());
		for (const auto &[key, value] : map) {
			buffer->WriteRaw(key);
			buffer->WriteRaw(value);
		}
		return buffer;
	}
	Map Deserialize(const std::shared_ptr<DataContainer> &buffer) const override {
		ByteReader reader(buffer->ToArraySegment());
		const auto count = reader.Read<std::int32_t>();
		reader.CheckLeft(count, sizeof(Key) + sizeof(Value));
		Map map(count);
		for (std::int32_t i = 0; i < count; i++) {
			const Key key = reader.Read<Key>();
			map.AddNew(key, reader.Read<Value>());
		}
		return map;
	}
};

// A map as two sequences, "keys" and "values", of the types Keys and Values, such as TagArray<std::string>.
template<class Key, class Value, class Keys, class Values>
class ParallelMapTagSerializer : public TagValueSerializer<UnsafeDictionary<Key, Value>, std::shared_ptr<TagCompound>> {
public:
	using Map = UnsafeDictionary<Key, Value>;

	std::shared_ptr<TagCompound> Serialize(const Map &map) const override {
		auto keys = std::make_shared<typename Keys::element_type>();
		auto values = std::make_shared<typename Values::element_type>();
		for (const auto &[key, value] : map) {
			keys->push_back(TagSerializerIO::Serialize(key).template Get<typename Keys::element_type::value_type>());
			values->push_back(
				TagSerializerIO::Serialize(value).template Get<typename Values::element_type::value_type>());
		}
		auto tag = std::make_shared<TagCompound>();
		tag->SetSerialize("keys", keys);
		tag->SetSerialize("values", values);
		return tag;
	}
	Map Deserialize(const std::shared_ptr<TagCompound> &tag) const override {
		const Keys keys = tag->GetDeserialize<Keys>("keys");
		const Values values = tag->GetDeserialize<Values>("values");
		if (!keys || !values || values->size() < keys->size())
			throw Error("A stored map has fewer values than keys");
		Map map;
		for (std::size_t i = 0; i < keys->size(); i++)
			map.AddNew(
				TagSerializerIO::Deserialize<Key>((*keys)[i]), TagSerializerIO::Deserialize<Value>((*values)[i]));
		return map;
	}
};

} // namespace tolvaren
