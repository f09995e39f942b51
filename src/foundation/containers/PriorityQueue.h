#pragma once

#include "foundation/Errors.h"

#include <cstddef>
#include <functional>
#include <utility>
#include <vector>

namespace tolvaren {

// Gives the smallest of its values first. Which of two equal values comes first is fixed, too, so that a path is the
// same on every machine.
template<class T, class Less = std::less<T>> class PriorityQueue {
public:
	explicit PriorityQueue(int capacity = 0, Less less = {}) : _less(std::move(less)) {
		_heap.reserve(capacity < 1 ? 6 : capacity);
	}

	int Count() const { return static_cast<int>(_heap.size()); }

	const T &Top() {
		if (_heap.empty())
			throw OutOfRangeError("The queue is empty!");
		Heapify();
		return _heap.front();
	}

	void Push(T value) {
		_heap.push_back(std::move(value));
		if (_isHeap)
			SiftUp(_heap.size() - 1, 0);
	}

	void Pop() {
		if (_heap.empty())
			return;
		Heapify();
		T last = std::move(_heap.back());
		_heap.pop_back();
		if (!_heap.empty())
			Place(0, std::move(last));
	}

	void Clear() {
		_heap.clear();
		_isHeap = false;
	}

private:
	void Heapify() {
		if (_isHeap)
			return;
		for (std::size_t i = _heap.size() / 2; i-- > 0;) {
			T value = std::move(_heap[i]);
			Place(i, std::move(value));
		}
		_isHeap = true;
	}

	// The hole at `index` sinks to a leaf, and from there the value rises to its place. Most values belong near the
	// leaves, so this takes fewer comparisons than sinking the value.
	void Place(std::size_t index, T value) {
		const std::size_t boundary = index;
		for (std::size_t child = 2 * index + 1; child < _heap.size(); child = 2 * index + 1) {
			if (child + 1 < _heap.size() && _less(_heap[child + 1], _heap[child]))
				child++;
			_heap[index] = std::move(_heap[child]);
			index = child;
		}
		_heap[index] = std::move(value);
		SiftUp(index, boundary);
	}

	void SiftUp(std::size_t index, std::size_t boundary) {
		T value = std::move(_heap[index]);
		while (index > boundary) {
			const std::size_t parent = (index - 1) / 2;
			if (!_less(value, _heap[parent]))
				break;
			_heap[index] = std::move(_heap[parent]);
			index = parent;
		}
		_heap[index] = std::move(value);
	}

	std::vector<T> _heap;
	Less _less;
	bool _isHeap = false; // until the first Top or Pop, which orders all values at once
};

} // namespace tolvaren
