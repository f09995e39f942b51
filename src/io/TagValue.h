#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace tolvaren {

class DataContainer;
class TagCompound;
class TagListBase;

// Numbers or compounds in rows of the same length.
template<class T> struct TagTable {
	std::int32_t rows = 0;
	std::int32_t columns = 0;
	std::vector<T> cells; // row by row

	T &At(std::int32_t row, std::int32_t column) { return cells.at(static_cast<std::size_t>(row) * columns + column); }
};

template<class T> using TagArray = std::shared_ptr<std::vector<T>>;
template<class T> using TagArray2D = std::shared_ptr<TagTable<T>>;

// A value as it is stored. The place in this list is its id in files and messages, counted from 1,
// so that nothing here may ever change its place. What can change is shared: a compound keeps the
// very object that was put into it, and hands out the same one.
using TagValue = std::variant<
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

inline constexpr std::uint8_t tagKinds = std::variant_size_v<TagValue>;
static_assert(tagKinds == 38);

inline std::uint8_t TagId(const TagValue &value) {
	return static_cast<std::uint8_t>(value.index() + 1);
}

namespace detail {

template<class T, std::size_t... I> constexpr std::uint8_t FindTagId(std::index_sequence<I...>) {
	return static_cast<std::uint8_t>(
		((std::is_same_v<T, std::variant_alternative_t<I, TagValue>> ? I + 1 : 0) + ... + 0));
}

} // namespace detail

// The id under which values of a type are stored as they are; 0 for all others.
template<class T> inline constexpr std::uint8_t tagId = detail::FindTagId<T>(std::make_index_sequence<tagKinds>());

// Any number of stored values of one kind. Lists differ from arrays only in their stored form,
// and in that a list of the game's own records is converted record by record.
class TagListBase {
public:
	virtual ~TagListBase() = default;
	virtual std::uint8_t ElementId() const = 0;
	virtual std::int32_t Count() const = 0;
	virtual TagValue Get(std::int32_t index) const = 0;
	virtual void Add(TagValue value) = 0;

	// An empty one for values of that id, which is neither 0 nor that of a list.
	static std::shared_ptr<TagListBase> Create(std::uint8_t elementId);
};

// The list as its owner uses it.
template<class T>
class TagList : public std::conditional_t<tagId<T> != 0, TagListBase, std::monostate>, public std::vector<T> {
public:
	using std::vector<T>::vector;

	std::uint8_t ElementId() const { return tagId<T>; }
	std::int32_t Count() const { return static_cast<std::int32_t>(this->size()); }
	TagValue Get(std::int32_t index) const { return TagValue(std::in_place_type<T>, this->at(index)); }
	void Add(TagValue value) { this->push_back(std::get<T>(std::move(value))); }
};

} // namespace tolvaren
