/*
 * Keeps the entries in a vector and finds them by name, through a scan at first and through an
 * index of places once there are many. The index has to follow each change of the vector, as
 * FindPlace relies on it alone once it exists.
 */
#include "io/TagCompound.h"

namespace tolvaren {

void TagCompound::Remove(std::string_view tag) {
	const int place = FindPlace(tag);
	if (place < 0)
		return;
	if (_places)
		_places->Remove(tag);
	// The last entry fills the gap, so the order can change: removing a from a, b, c leaves c, b.
	if (place + 1 < Count()) {
		_tagSerialized[place] = std::move(_tagSerialized.back());
		if (_places)
			_places->Add(_tagSerialized[place].tag, place);
	}
	_tagSerialized.pop_back();
}

void TagCompound::Clear() {
	_tagSerialized.clear();
	_places.reset();
}

const TagValue *TagCompound::GetStored(std::string_view tag) const {
	const int place = FindPlace(tag);
	return place < 0 ? nullptr : &_tagSerialized[place].value;
}

void TagCompound::SetStored(std::string_view tag, TagValue value) {
	const int place = FindPlace(tag);
	if (place >= 0) {
		_tagSerialized[place].value = std::move(value);
		return;
	}
	if (_tagSerialized.empty())
		_tagSerialized.reserve(4);
	_tagSerialized.push_back({std::string(tag), std::move(value)});
	if (_places)
		_places->Add(std::string(tag), Count() - 1);
	else if (_tagSerialized.size() > fewTags) {
		// The 17th tag builds the index. It stays when Remove lowers the count, until Clear.
		_places = std::make_unique<UnsafeDictionary<std::string, std::int32_t>>();
		for (int i = 0; i < Count(); i++)
			_places->Add(_tagSerialized[i].tag, i);
	}
}

int TagCompound::FindPlace(std::string_view tag) const {
	if (_places) {
		const std::int32_t *place = _places->Find(tag);
		return place ? *place : -1;
	}
	for (int i = 0; i < Count(); i++)
		if (_tagSerialized[i].tag == tag)
			return i;
	return -1;
}

} // namespace tolvaren
