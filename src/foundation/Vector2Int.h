#pragma once

#include "engine/base/Vector2.h"
#include "foundation/containers/Hash.h"

#include <cstdint>

namespace tolvaren {

// A cell, or another pair of whole numbers.
struct Vector2Int {
	std::int32_t x = 0;
	std::int32_t y = 0;

	constexpr bool operator==(const Vector2Int &) const = default;
};

constexpr Vector2Int operator+(Vector2Int a, Vector2Int b) {
	return {a.x + b.x, a.y + b.y};
}
constexpr Vector2Int operator-(Vector2Int a, Vector2Int b) {
	return {a.x - b.x, a.y - b.y};
}
// The middle of a cell has whole coordinates.
constexpr engine::Vector2 CenterOf(Vector2Int cell) {
	return {static_cast<float>(cell.x), static_cast<float>(cell.y)};
}
constexpr std::uint32_t HashOf(const Vector2Int &vector) {
	return HashNumbers(vector.x, vector.y);
}

} // namespace tolvaren
