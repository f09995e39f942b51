#pragma once

#include "io/IDataContainer.h"

#include <cstdint>
#include <iterator>
#include <vector>

namespace tolvaren {

// The number of values as an i32, then the values.
template<class Values> void WriteCounted(IDataContainer &container, const Values &values) {
	container.Write(static_cast<std::int32_t>(std::size(values)));
	for (const auto &value : values)
		container.Write(value);
}

template<class Value> std::vector<Value> ReadCounted(IDataContainer &container) {
	std::vector<Value> values;
	for (std::int32_t left = container.ReadCount(); left > 0; left--)
		values.push_back(container.Read<Value>());
	return values;
}

} // namespace tolvaren
