/*
 * A triple of whole numbers with componentwise sum and difference, usable as a key in the hash
 * tables.
 */
#pragma once

#include "foundation/containers/Hash.h"

#include <cstdint>

namespace tolvaren {

struct Vector3Int {
	std::int32_t x = 0;
	std::int32_t y = 0;
	std::int32_t z = 0;

	constexpr bool operator==(const Vector3Int &) const = default;
};

constexpr Vector3Int operator+(Vector3Int a, Vector3Int b) {
	return {a.x + b.x, a.y + b.y, a.z + b.z};
}
constexpr Vector3Int operator-(Vector3Int a, Vector3Int b) {
	return {a.x - b.x, a.y - b.y, a.z - b.z};
}
// Equal vectors must hash alike, so this reads the same fields that operator== compares.
constexpr std::uint32_t HashOf(const Vector3Int &vector) {
	return HashNumbers(vector.x, vector.y, vector.z);
}

} // namespace tolvaren
