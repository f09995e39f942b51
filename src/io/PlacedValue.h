#pragma once

#include "io/TagCompound.h"

#include <functional>
#include <string>
#include <utility>

namespace tolvaren {

// A value that a TagCompoundHolder stores at each save.
class PlacedValue {
public:
	PlacedValue() = default;
	template<class T>
	explicit PlacedValue(T value)
		: _store([value = std::move(value)](
					 TagCompound &compound, const std::string &tag) { compound.SetSerialize(tag, value); }) {}
	explicit PlacedValue(const char *text) : PlacedValue(std::string(text)) {}

	// Removes the tag if the value is null.
	void SerializeTo(TagCompound &compound, const std::string &tag) const { _store(compound, tag); }

private:
	std::function<void(TagCompound &, const std::string &)> _store;
};

} // namespace tolvaren
