#pragma once

#include "foundation/Errors.h"
#include "foundation/containers/Hash.h"
#include "foundation/containers/UnsafeHashHelpers.h"

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace tolvaren {

// Texts are looked up as a view, so that a literal needs no string.
template<class Key>
using KeyArgument = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key &>;

// The base of UnsafeDictionary and OrderedSet: a hash table that is walked in the order of insertion, except that a new
// item takes the slot freed last. An item keeps its slot for life. The same insertions and removals give the same order
// on every machine, so that random picks can be repeated. A copied, loaded or received table has no free slots, so its
// order may later differ from the original's. Items may be added and removed during a walk, which reaches new ones too,
// except in slots that it has passed. A reference to an item is valid until the next insertion or its removal.
template<class Key, class Item, const Key &(*KeyOf)(const Item &)> class SlotTable {
public:
	struct Slot {
		std::int32_t hashCode = 0; // -1 once freed
		std::int32_t next = 0;     // the next slot of the bucket, or the next freed one; -1 at the end
		Item item{};
	};

	template<class Table, class Value> class Iterator {
	public:
		using value_type = Item;
		using difference_type = std::ptrdiff_t;

		Iterator() = default;
		explicit Iterator(Table &table) : _table(&table) { SkipFree(); }

		Value &operator*() const { return Here().item; }
		Value *operator->() const { return &**this; }
		Iterator &operator++() {
			_index++;
			SkipFree();
			return *this;
		}
		Iterator operator++(int) { return std::exchange(*this, ++Iterator(*this)); }
		bool operator==(const Iterator &other) const { return _index == other._index; }
		bool operator==(std::default_sentinel_t) const { return _index >= _table->_count; }

	private:
		// Needs no bounds check: the walk has just compared the index with the count.
		auto &Here() const { return _table->_slots.data()[_index]; }
		void SkipFree() {
			while (_index < _table->_count && Here().hashCode < 0)
				_index++;
		}

		Table *_table = nullptr;
		std::int32_t _index = 0;
	};

	explicit SlotTable(std::int32_t capacity = 0) {
		if (capacity > 0)
			Resize(UnsafeHashHelpers::GetPrime(capacity));
	}
	SlotTable(const SlotTable &other) : SlotTable(other.Count()) {
		for (const Item &item : other)
			Insert(item);
	}
	SlotTable(SlotTable &&other) noexcept { Swap(other); }
	SlotTable &operator=(SlotTable other) noexcept {
		Swap(other);
		return *this;
	}

	std::int32_t Count() const { return _count - _freeCount; }
	bool IsEmpty() const { return Count() == 0; }

	bool Remove(KeyArgument<Key> key) {
		const std::int32_t index = FindSlot(key);
		if (index < 0)
			return false;
		Slot &slot = _slots[index];
		std::int32_t *link = &Bucket(slot.hashCode);
		while (*link != index)
			link = &_slots[*link].next;
		*link = slot.next;
		slot.hashCode = -1;
		slot.next = _freeCount > 0 ? _freeList : -1;
		_freeList = index;
		_freeCount++;
		// Destroyed last, when the table is consistent again, because the item's destructor may use the table.
		[[maybe_unused]] const Item removed = std::exchange(slot.item, Item{});
		return true;
	}

	void Clear() {
		const std::int32_t used = std::exchange(_count, 0);
		_freeCount = 0;
		_buckets.assign(_buckets.size(), -1);
		for (std::int32_t i = 0; i < used; i++)
			_slots[i] = Slot{};
	}

	// The item that a walk reaches after that many steps.
	const Item &ElementAt(std::int32_t index) const {
		if (index < 0 || index >= Count())
			throw OutOfRangeError("There is no item " + std::to_string(index) + " among " + std::to_string(Count()));
		if (_freeCount == 0)
			return _slots[index].item;
		return *std::next(begin(), index);
	}

	// Slots without an item hold a default one.
	const std::vector<Slot> &Slots() const { return _slots; }

	auto begin() const { return Iterator<const SlotTable, const Item>(*this); }
	std::default_sentinel_t end() const { return {}; }

protected:
	// -1 when the key is missing.
	std::int32_t FindSlot(KeyArgument<Key> key) const {
		if (_buckets.empty())
			return -1;
		const std::int32_t hashCode = HashCode(key);
		std::int32_t index = Bucket(hashCode);
		while (index >= 0 && !(_slots[index].hashCode == hashCode && KeyOf(_slots[index].item) == key))
			index = _slots[index].next;
		return index;
	}

	// The item's key must not be in the table yet.
	Item &Insert(Item item) {
		const std::int32_t hashCode = HashCode(KeyOf(item));
		std::int32_t index;
		if (_freeCount > 0) {
			index = _freeList;
			_freeList = _slots[index].next;
			_freeCount--;
		} else {
			if (_count == static_cast<std::int32_t>(_slots.size()))
				Resize(_count == 0 ? UnsafeHashHelpers::GetMinPrime() : UnsafeHashHelpers::ExpandPrime(_count));
			index = _count++;
		}
		Slot &slot = _slots[index];
		slot.hashCode = hashCode;
		slot.next = std::exchange(Bucket(hashCode), index);
		slot.item = std::move(item);
		return slot.item;
	}

	Item &ItemAt(std::int32_t slot) { return _slots[slot].item; }

private:
	static std::int32_t HashCode(KeyArgument<Key> key) { return static_cast<std::int32_t>(HashOf(key) & 0x7FFFFFFF); }

	// Picks the bucket by the high bits of the hash: a multiplication is quicker than a division.
	std::int32_t &Bucket(std::int32_t hashCode) {
		return _buckets[static_cast<std::uint64_t>(hashCode) * _buckets.size() >> 31];
	}
	const std::int32_t &Bucket(std::int32_t hashCode) const { return const_cast<SlotTable *>(this)->Bucket(hashCode); }

	void Resize(std::int32_t size) {
		_slots.resize(size);
		_buckets.assign(size, -1);
		for (std::int32_t i = 0; i < _count; i++)
			if (_slots[i].hashCode >= 0)
				_slots[i].next = std::exchange(Bucket(_slots[i].hashCode), i);
	}

	void Swap(SlotTable &other) noexcept {
		_buckets.swap(other._buckets);
		_slots.swap(other._slots);
		std::swap(_count, other._count);
		std::swap(_freeList, other._freeList);
		std::swap(_freeCount, other._freeCount);
	}

	std::vector<std::int32_t> _buckets; // the first slot of each chain, or -1
	std::vector<Slot> _slots;
	std::int32_t _count = 0; // slots in use or freed
	std::int32_t _freeList = -1;
	std::int32_t _freeCount = 0;
};

} // namespace tolvaren
