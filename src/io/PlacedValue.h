#pragma once

#include "io/TagCompound.h"

#include <any>

namespace tolvaren {

// A live value that its owner has put into a document. It becomes a stored value whenever the
// document is saved.
class PlacedValue {
public:
	PlacedValue() = default;
	template<class T> explicit PlacedValue(T value) : _value(std::move(value)), _store(&Store<T>) {}
	explicit PlacedValue(const char *text) : PlacedValue(std::string(text)) {}

	// No value leaves the compound without the tag.
	void SerializeTo(TagCompound &compound, const std::string &tag) const { _store(compound, tag, _value); }

	template<class T> T Get() const {
		if (const T *exact = std::any_cast<T>(&_value))
			return *exact;
		// Read from a file: only what is stored as it is can be had alive.
		if (const auto *stored = std::any_cast<TagValue>(&_value)) {
			if constexpr (tagId<T> != 0)
				return stored->Get<T>();
			else if constexpr (detail::isTagList<T>)
				if (const auto list = std::dynamic_pointer_cast<typename T::element_type>(
						stored->Get<std::shared_ptr<TagListBase>>()))
					return list;
		}
		throw BadCastError("The placed value is not of the type " + TagSerializerIO::NameOf(typeid(T)));
	}

private:
	template<class T> static void Store(TagCompound &compound, const std::string &tag, const std::any &value) {
		compound.SetSerialize(tag, *std::any_cast<T>(&value));
	}

	std::any _value;
	void (*_store)(TagCompound &, const std::string &, const std::any &) = nullptr;
};

} // namespace tolvaren
