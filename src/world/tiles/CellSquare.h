#pragma once

#include "foundation/Types.h"
#include "foundation/Vector2Int.h"

#include <iterator>

namespace tolvaren {

class World;

// The square of cells around a centre, column by column, each from bottom to top:
//     for (const Vector2Int cell : CellSquare(statue, 5).Within(world))
struct CellSquare {
	Vector2Int first;
	Vector2Int last; // included

	CellSquare(Vector2Int center, int reach)
		: first(center - Vector2Int{reach, reach}), last(center + Vector2Int{reach, reach}) {}

	// With its corners clamped to the map.
	CellSquare Within(const World &world) const;
	bool IsInside(const World &world) const;

	template<class Test> bool Any(Test test) const {
		for (const Vector2Int cell : *this)
			if (test(cell))
				return true;
		return false;
	}

	struct Iterator {
		const CellSquare &square;
		Vector2Int cell;

		Vector2Int operator*() const { return cell; }
		void operator++() {
			if (++cell.y > square.last.y)
				cell = {cell.x + 1, square.first.y};
		}
		bool operator==(std::default_sentinel_t) const { return cell.x > square.last.x; }
	};
	Iterator begin() const { return {*this, first}; }
	std::default_sentinel_t end() const { return {}; }
};

inline float Distance(Vector2Int a, Vector2Int b) {
	return Distance(CenterOf(a), CenterOf(b));
}

} // namespace tolvaren
