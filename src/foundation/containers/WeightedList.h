/*
 * Keeps items in insertion order with running totals of their weights, so that a pick is a binary
 * search over the totals. Add extends the last total, and RemoveAt lowers those behind the gap.
 */
#pragma once

#include "foundation/Errors.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace tolvaren {

// Get(random.NextInt(0, list.WeightCount())) picks a random item, one of weight 2 twice as often as one of weight 1.
template<class T> class WeightedList {
public:
	struct WeightItem {
		T value;
		std::int32_t weight;
		std::int32_t cumulative; // its weight plus those of all items before it
	};

	explicit WeightedList(int capacity = 0) { _items.reserve(capacity < 1 ? 1 : capacity); }

	int Count() const { return static_cast<int>(_items.size()); }
	std::int32_t WeightCount() const { return _items.empty() ? 0 : _items.back().cumulative; }

	void Add(T item, std::int32_t weight) {
		if constexpr (std::is_pointer_v<T> || requires { typename T::element_type; })
			if (!item)
				throw Error("Item cannot be null!");
		if (weight < 1)
			throw Error("Weight cannot be zero or lower!");
		// Weights of at least 1 keep the totals strictly rising, which the search in Get needs.
		_items.push_back({std::move(item), weight, WeightCount() + weight});
	}

	const T &Get(std::int32_t weightIndex) const {
		if (weightIndex < 0 || weightIndex >= WeightCount())
			throw OutOfRangeError("weight index cannot be less than 0 or greater equals of weight count");
		// Finds the first total above the index. Weights 2, 1 and 3 give totals 2, 3 and 6, so
		// indices 0 and 1 pick the first item, 2 the second and 3 to 5 the third.
		return std::upper_bound(_items.begin(), _items.end(), weightIndex,
			[](std::int32_t index, const WeightItem &item) { return index < item.cumulative; })
			->value;
	}

	// Removes just the first equal item; duplicates behind it stay.
	bool Remove(const T &item) {
		for (int i = 0; i < Count(); i++)
			if (_items[i].value == item) {
				RemoveAt(i);
				return true;
			}
		return false;
	}

	void RemoveAt(int index) {
		if (index < 0 || index >= Count())
			throw OutOfRangeError("There is no item " + std::to_string(index) + " among " + std::to_string(Count()));
		const std::int32_t weight = _items[index].weight;
		// Erasing returns the item that followed, the first whose total included the removed
		// weight.
		for (auto later = _items.erase(_items.begin() + index); later != _items.end(); ++later)
			later->cumulative -= weight;
	}

	auto begin() const { return _items.begin(); }
	auto end() const { return _items.end(); }

private:
	std::vector<WeightItem> _items;
};

} // namespace tolvaren
