#pragma once

#include <set>

namespace tolvaren {

// A read-only view of a sorted set, which may go on changing and must outlive the view.
template<class T> class ReadSortedSet {
public:
	explicit ReadSortedSet(const std::set<T> &set) : _set(&set) {}

	int Count() const { return static_cast<int>(_set->size()); }
	bool Contains(const T &item) const { return _set->contains(item); }

	auto begin() const { return _set->begin(); }
	auto end() const { return _set->end(); }

private:
	const std::set<T> *_set;
};

} // namespace tolvaren
