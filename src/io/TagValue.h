#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <memory>
#include <string>
#include <tuple>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace tolvaren {

class DataContainer;
class TagCompound;
class TagListBase;

template<class T> struct TagTable {
	std::int32_t rows = 0;
	std::int32_t columns = 0;
	std::vector<T> cells; // row by row

	T &At(std::int32_t row, std::int32_t column) { return cells.at(static_cast<std::size_t>(row) * columns + column); }
};

template<class T> using TagArray = std::shared_ptr<std::vector<T>>;
template<class T> using TagArray2D = std::shared_ptr<TagTable<T>>;

// The kinds of stored values. A kind's id in files and messages is its place in this list, counted from 1, so no kind
// may ever change its place.
using TagKinds = std::tuple<
	// 1 to 11
	std::uint8_t, std::int16_t, std::int32_t, std::int64_t, float, double, bool, std::int8_t, std::uint16_t,
	std::uint32_t, std::uint64_t,
	// 12 to 14
	std::string, std::shared_ptr<TagCompound>, std::shared_ptr<TagListBase>,
	// 15 to 34
	TagArray<std::uint8_t>, TagArray2D<std::uint8_t>, TagArray<std::int16_t>, TagArray2D<std::int16_t>,
	TagArray<std::int32_t>, TagArray2D<std::int32_t>, TagArray<std::int64_t>, TagArray2D<std::int64_t>, TagArray<float>,
	TagArray2D<float>, TagArray<double>, TagArray2D<double>, TagArray<std::int8_t>, TagArray2D<std::int8_t>,
	TagArray<std::uint16_t>, TagArray2D<std::uint16_t>, TagArray<std::uint32_t>, TagArray2D<std::uint32_t>,
	TagArray<std::uint64_t>, TagArray2D<std::uint64_t>,
	// 35 to 38
	TagArray<std::shared_ptr<TagCompound>>, TagArray2D<std::shared_ptr<TagCompound>>, std::shared_ptr<DataContainer>,
	TagArray<std::string>>;

inline constexpr std::uint8_t tagKinds = std::tuple_size_v<TagKinds>;
static_assert(tagKinds == 38);

namespace detail {

template<class T, class... Kinds> constexpr std::uint8_t FindTagId(std::type_identity<std::tuple<Kinds...>>) {
	std::uint8_t place = 0, id = 0;
	((place++, id = std::is_same_v<T, Kinds> ? place : id), ...);
	return id;
}

template<class Result, class Call, class T> Result CallWithType(Call &call) {
	return call.template operator()<T>();
}

template<class Result, class Call, class... Kinds>
Result CallWithKind(std::uint8_t id, Call &call, std::type_identity<std::tuple<Kinds...>>) {
	static constexpr Result (*calls[])(Call &) = {&CallWithType<Result, Call, Kinds>...};
	return calls[id - 1](call);
}

} // namespace detail

// 0 for types that are not in TagKinds.
template<class T> inline constexpr std::uint8_t tagId = detail::FindTagId<T>(std::type_identity<TagKinds>());

// Calls a generic lambda with the type of that id as template argument. The id must be from 1 to tagKinds.
template<class Result, class Call> Result WithTagKind(std::uint8_t id, Call &&call) {
	return detail::CallWithKind<Result>(id, call, std::type_identity<TagKinds>());
}

// A value as it is stored, of one of the kinds above. What a shared_ptr holds is shared, not copied.
class TagValue {
public:
	template<class T>
	requires(tagId<T> != 0) TagValue(T value) : _content(ToContent(std::move(value))), _id(tagId<T>) {}

	std::uint8_t Id() const { return _id; }
	template<class T> bool Is() const { return _id == tagId<T>; }

	// Throws when the value is of another kind.
	template<class T> std::conditional_t<std::is_same_v<T, std::string>, const T &, T> Get() const {
		if (!Is<T>())
			FailKind();
		if constexpr (std::is_arithmetic_v<T>) {
			T number;
			std::memcpy(&number, std::get_if<std::uint64_t>(&_content), sizeof number);
			return number;
		} else if constexpr (std::is_same_v<T, std::string>)
			return *std::get_if<std::string>(&_content);
		else
			return std::static_pointer_cast<typename T::element_type>(*std::get_if<std::shared_ptr<void>>(&_content));
	}

private:
	// All numbers share one type and all objects another: a variant of 38 types would take long to compile.
	using Content = std::variant<std::uint64_t, std::string, std::shared_ptr<void>>;

	template<class T> static Content ToContent(T value) {
		if constexpr (std::is_arithmetic_v<T>) {
			std::uint64_t bits = 0;
			std::memcpy(&bits, &value, sizeof value);
			return bits;
		} else if constexpr (std::is_same_v<T, std::string>)
			return value;
		else
			return std::shared_ptr<void>(std::move(value));
	}

	[[noreturn]] static void FailKind();

	Content _content;
	std::uint8_t _id;
};

// Any number of stored values of one kind, which can be any kind but a list.
class TagListBase {
public:
	virtual ~TagListBase() = default;
	virtual std::uint8_t ElementId() const = 0;
	virtual std::int32_t Count() const = 0;
	virtual TagValue Get(std::int32_t index) const = 0;
	virtual void Add(const TagValue &value) = 0;

	// Throws for an unknown id, and for the id of lists.
	static std::shared_ptr<TagListBase> Create(std::uint8_t elementId);
};

// A vector that can be stored as a list.
template<class T>
class TagList : public std::conditional_t<tagId<T> != 0, TagListBase, std::monostate>, public std::vector<T> {
public:
	using std::vector<T>::vector;

	std::uint8_t ElementId() const { return tagId<T>; }
	std::int32_t Count() const { return static_cast<std::int32_t>(this->size()); }
	TagValue Get(std::int32_t index) const { return T(this->at(index)); }
	void Add(const TagValue &value) { this->push_back(value.Get<T>()); }
};

} // namespace tolvaren
