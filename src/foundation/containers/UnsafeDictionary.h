#pragma once

#include "foundation/Format.h"
#include "foundation/containers/SlotTable.h"

namespace tolvaren {

template<class Key, class Value> struct DictionaryItem {
	Key key{};
	Value value{};

	static const Key &KeyOf(const DictionaryItem &item) { return item.key; }
};

// The game's own map, walked in a fixed order (see SlotTable): for (auto &[key, value] : map). A key's type needs ==
// and a function HashOf.
template<class Key, class Value>
class UnsafeDictionary : public SlotTable<Key, DictionaryItem<Key, Value>, &DictionaryItem<Key, Value>::KeyOf> {
public:
	using Item = DictionaryItem<Key, Value>;
	using Table = SlotTable<Key, Item, &Item::KeyOf>;
	using Table::begin;
	using Table::Table;

	// Replacing the value of a key keeps its place in the order.
	Value &Add(Key key, Value value) {
		const std::int32_t slot = this->FindSlot(key);
		if (slot < 0)
			return this->Insert({std::move(key), std::move(value)}).value;
		return this->ItemAt(slot).value = std::move(value);
	}
	// Throws when the key already has a value.
	Value &AddNew(Key key, Value value) {
		if (ContainsKey(key))
			Fail<DuplicateKeyError>("There is already an entry for the key ", key);
		return this->Insert({std::move(key), std::move(value)}).value;
	}

	bool ContainsKey(KeyArgument<Key> key) const { return this->FindSlot(key) >= 0; }
	bool ContainsValue(const Value &value) const {
		for (const Item &item : *this)
			if (item.value == value)
				return true;
		return false;
	}

	// The pointer is valid until the key is removed or another is inserted.
	Value *Find(KeyArgument<Key> key) {
		const std::int32_t slot = this->FindSlot(key);
		return slot < 0 ? nullptr : &this->ItemAt(slot).value;
	}
	const Value *Find(KeyArgument<Key> key) const { return const_cast<UnsafeDictionary *>(this)->Find(key); }

	bool TryGetValue(KeyArgument<Key> key, Value &value) const {
		const Value *found = Find(key);
		value = found ? *found : Value{};
		return found != nullptr;
	}
	Value GetValueOrDefault(KeyArgument<Key> key) const {
		const Value *found = Find(key);
		return found ? *found : Value{};
	}
	Value &At(KeyArgument<Key> key) {
		if (Value *found = Find(key))
			return *found;
		Fail<KeyNotFoundError>("There is no entry for the key ", key);
	}
	const Value &At(KeyArgument<Key> key) const { return const_cast<UnsafeDictionary *>(this)->At(key); }

	auto begin() { return typename Table::template Iterator<Table, Item>(*this); }

private:
	// A function of its own, so that its callers stay small enough to be inlined.
	template<class Kind> [[noreturn]] static void Fail(const char *text, KeyArgument<Key> key) {
		if constexpr (std::convertible_to<KeyArgument<Key>, FormatArgument>)
			throw Kind(text + FormatArgument(key).text);
		else if constexpr (requires { key.ToText(); })
			throw Kind(text + key.ToText());
		else if constexpr (requires { key.x + key.y; })
			throw Kind(text + Format("{0}, {1}", key.x, key.y));
		else
			throw Kind(std::string(text) + "given");
	}
};

} // namespace tolvaren
