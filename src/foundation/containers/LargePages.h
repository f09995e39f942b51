#pragma once

#include <cstddef>
#include <memory>
#include <type_traits>

namespace tolvaren {

// Asks the system for huge pages for a block that has not been written yet. On a virtual machine, the page faults of a
// world's cells could otherwise take longer than unpacking them. Does nothing to a small block.
void PreferLargePages(void *block, std::size_t bytes);

// For a large vector that is allocated once, at its full size.
template<class T> struct LargePageAllocator {
	using value_type = T;
	using propagate_on_container_move_assignment = std::true_type; // so that moving a vector moves no elements

	LargePageAllocator() = default;
	template<class Other> LargePageAllocator(const LargePageAllocator<Other> &) {}

	T *allocate(std::size_t count) {
		T *block = std::allocator<T>().allocate(count);
		PreferLargePages(block, count * sizeof(T));
		return block;
	}
	void deallocate(T *block, std::size_t count) { std::allocator<T>().deallocate(block, count); }
	bool operator==(const LargePageAllocator &) const = default;
};

} // namespace tolvaren
