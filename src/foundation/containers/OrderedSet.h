#pragma once

#include "foundation/containers/SlotTable.h"

namespace tolvaren {

template<class T> const T &ItemItself(const T &item) {
	return item;
}

// A set that is walked in a fixed order (see SlotTable).
template<class T> class OrderedSet : public SlotTable<T, T, &ItemItself<T>> {
public:
	using SlotTable<T, T, &ItemItself<T>>::SlotTable;

	bool Add(T item) {
		if (Contains(item))
			return false;
		this->Insert(std::move(item));
		return true;
	}

	bool Contains(KeyArgument<T> item) const { return this->FindSlot(item) >= 0; }
};

} // namespace tolvaren
