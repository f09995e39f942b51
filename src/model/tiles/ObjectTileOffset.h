#pragma once

#include "foundation/Types.h"

#include <cstdint>

namespace tolvaren {

// Shifts an object a little, so that a forest does not grow in rows.
struct alignas(2) ObjectTileOffset {
	// Without a shift, x and y are 128.
	std::uint8_t x = 0;
	std::uint8_t y = 0;

	static const ObjectTileOffset NoOffset;

	constexpr bool operator==(const ObjectTileOffset &) const = default;

	constexpr Vector2 ToVector() const {
		return {static_cast<float>(x - 128) / 1024, static_cast<float>(y - 128) / 1024};
	}
};

inline constexpr ObjectTileOffset ObjectTileOffset::NoOffset{128, 128};

} // namespace tolvaren
