#pragma once

#include "foundation/Errors.h"
#include "io/TagValue.h"
#include "io/TagValueSerializer.h"

#include <optional>
#include <string>
#include <typeinfo>

namespace tolvaren {

class ByteReader;
class ByteWriter;
class IDataContainer;

namespace detail {

template<class T> inline constexpr bool isShared = false;
template<class T> inline constexpr bool isShared<std::shared_ptr<T>> = true;

template<class T> inline constexpr bool isOptional = false;
template<class T> inline constexpr bool isOptional<std::optional<T>> = true;

template<class T> struct PlainType { using Type = T; };
template<class T> struct PlainType<std::shared_ptr<T>> { using Type = T; };
template<class T> using Plain = typename PlainType<T>::Type;

template<class T> inline constexpr bool isTagList = false;
template<class T> inline constexpr bool isTagList<std::shared_ptr<TagList<T>>> = true;

} // namespace detail

// Turns tag compounds into bytes and back, and the game's values into tag values and back.
//
// The layout has two forms: one for files such as worlds (ByteWriter, ByteReader), the other for messages and the small
// user files (IDataContainer). A compound is its entries and a byte 0; an entry is the id of its kind, the length of
// its name in one byte, the name and the value. Broken bytes are safe to read: they throw or give wrong values.
class TagSerializerIO {
public:
	static void WriteTag(ByteWriter &writer, const TagCompound &compound);
	static void WriteTag(IDataContainer &container, const TagCompound &compound);

	static std::shared_ptr<TagCompound> ReadTag(ByteReader &reader);
	static std::shared_ptr<TagCompound> ReadTag(IDataContainer &container);

	// A bool says whether a compound follows. An absent one reads as a null pointer.
	static void WriteOptionalTag(IDataContainer &container, const TagCompound *compound);
	static std::shared_ptr<TagCompound> ReadOptionalTag(IDataContainer &container);

	// Like ReadTag, but gives an empty compound if that throws.
	static std::shared_ptr<TagCompound> ReadTagOrCreate(ByteReader &reader);
	static std::shared_ptr<TagCompound> ReadTagOrCreate(IDataContainer &container);

	// How each type is stored:
	//  - the kinds of TagValue are kept as they are, so that shared ones stay shared;
	//  - a plain vector, table or byte buffer is copied to and from its shared form, if that is one of these kinds;
	//  - other types, given plainly or by shared_ptr, go through their serializer;
	//  - a TagList of such types becomes a list of their stored forms.
	// Throws for a null pointer and an empty optional.
	template<class T> static TagValue Serialize(const T &value);

	// When `stored` is null, gives the type's default: 0, an empty compound, array or buffer, but null for an array of
	// texts and for other shared types; for a list it throws. A stored number of another type throws, too.
	template<class T> static T Deserialize(const TagValue *stored);
	template<class T> static T Deserialize(const TagValue &stored) { return Deserialize<T>(&stored); }

	template<class T> static bool IsNone([[maybe_unused]] const T &value) {
		if constexpr (detail::isShared<T> || detail::isOptional<T>)
			return !value;
		else
			return false;
	}

	// For error texts: the name of the kind of tag that stores a T.
	template<class T> static const char *NameOf() { return NameOf(KindOf<T>()); }
	static const char *NameOf(std::uint8_t kind);

private:
	template<class T>
	static constexpr bool isCopied = tagId<std::shared_ptr<T>> != 0 || detail::isTagList<std::shared_ptr<T>>;

	template<class T> static const TagSerializerFor<T> &SerializerOf();
	template<class T> static std::uint8_t KindOf();
	template<class E> static TagValue SerializeList(const std::shared_ptr<TagList<E>> &list);
	template<class T> static T Default();
	template<class T> static T Convert(const TagValue &stored);
	template<class E> static std::shared_ptr<TagList<E>> ConvertList(const TagValue &stored);

	[[noreturn]] static void FailConversion(const TagValue &stored, const char *wanted, const char *reason);
};

template<class T> const TagSerializerFor<T> &TagSerializerIO::SerializerOf() {
	static_assert(!std::is_arithmetic_v<T>, "Numbers are stored in a fixed width, such as std::int32_t.");
	if (const TagSerializerFor<T> *serializer = TagSerializerFor<T>::Registered())
		return *serializer;
	throw NotSupportedError(std::string("Unsupported serialization of ") + typeid(T).name());
}

template<class T> std::uint8_t TagSerializerIO::KindOf() {
	if constexpr (tagId<T> != 0)
		return tagId<T>;
	else if constexpr (detail::isTagList<T> || detail::isTagList<std::shared_ptr<T>>)
		return tagId<std::shared_ptr<TagListBase>>;
	else if constexpr (isCopied<T>)
		return tagId<std::shared_ptr<T>>;
	else if constexpr (detail::isShared<T>)
		return KindOf<typename T::element_type>();
	else if constexpr (detail::isOptional<T>)
		return KindOf<typename T::value_type>();
	else
		return SerializerOf<T>().SerializedId();
}

template<class T> TagValue TagSerializerIO::Serialize(const T &value) {
	if (IsNone(value))
		throw Error("A missing value cannot be stored");
	if constexpr (tagId<T> != 0 || std::is_same_v<T, TagValue>)
		return value;
	else if constexpr (detail::isTagList<T>)
		return SerializeList(value);
	else if constexpr (detail::isShared<T> || detail::isOptional<T>)
		return Serialize(*value);
	else if constexpr (isCopied<T>)
		return Serialize(std::make_shared<T>(value));
	else
		return SerializerOf<T>().SerializeToTag(value);
}

template<class E> TagValue TagSerializerIO::SerializeList(const std::shared_ptr<TagList<E>> &list) {
	if constexpr (detail::isTagList<E> || std::is_same_v<E, std::shared_ptr<TagListBase>>)
		throw NotSupportedError("Serializing nested list is not recommended!");
	else if constexpr (tagId<E> != 0)
		return std::shared_ptr<TagListBase>(list);
	else {
		const std::shared_ptr<TagListBase> stored =
			TagListBase::Create(SerializerOf<detail::Plain<E>>().SerializedId());
		for (const E &element : *list)
			stored->Add(Serialize(element));
		return stored;
	}
}

template<class T> T TagSerializerIO::Deserialize(const TagValue *stored) {
	if (!stored)
		return Default<T>();
	try {
		return Convert<T>(*stored);
	} catch (const std::exception &error) {
		FailConversion(*stored, NameOf<T>(), error.what());
	}
}

template<class T> T TagSerializerIO::Default() {
	constexpr bool isList = detail::isTagList<T> || detail::isTagList<std::shared_ptr<T>> ||
		std::is_same_v<T, std::shared_ptr<TagListBase>>;
	constexpr bool isSharedKind = tagId<T> != 0 && detail::isShared<T> && !std::is_same_v<T, TagArray<std::string>>;
	if constexpr (isList)
		throw NotSupportedError("Cannot deserialize a null value! and can't find default value!");
	else if constexpr (isSharedKind)
		return std::make_shared<typename T::element_type>();
	else
		return T{};
}

template<class T> T TagSerializerIO::Convert(const TagValue &stored) {
	if constexpr (tagId<T> != 0)
		return stored.Get<T>();
	else if constexpr (detail::isTagList<T>)
		return ConvertList<typename T::element_type::value_type>(stored);
	else if constexpr (detail::isShared<T>)
		return std::make_shared<typename T::element_type>(Convert<typename T::element_type>(stored));
	else if constexpr (detail::isOptional<T>)
		return Convert<typename T::value_type>(stored);
	else if constexpr (isCopied<T>)
		return *Convert<std::shared_ptr<T>>(stored);
	else
		return SerializerOf<T>().DeserializeFromTag(stored);
}

template<class E> std::shared_ptr<TagList<E>> TagSerializerIO::ConvertList(const TagValue &stored) {
	const auto list = Convert<std::shared_ptr<TagListBase>>(stored);
	if constexpr (tagId<E> != 0) {
		if (auto exact = std::dynamic_pointer_cast<TagList<E>>(list))
			return exact;
		throw BadCastError(std::string("The stored list holds values of the kind ") + NameOf(list->ElementId()));
	} else {
		const auto result = std::make_shared<TagList<E>>();
		for (std::int32_t i = 0; i < list->Count(); i++)
			result->push_back(Convert<E>(list->Get(i)));
		return result;
	}
}

} // namespace tolvaren
