#pragma once

#include "foundation/containers/UnsafeDictionary.h"
#include "io/TagSerializerIO.h"

namespace tolvaren {

// Values under names, for saves and messages. TagSerializerIO says how each type is kept. A shared value that is kept
// as it is (a compound, an array of numbers, a buffer) is not copied: what its owner changes later is saved, too.
class TagCompound {
public:
	TagCompound() = default;
	TagCompound(const TagCompound &) = delete;
	TagCompound &operator=(const TagCompound &) = delete;

	int Count() const { return static_cast<int>(_tagSerialized.size()); }
	bool ContainsTag(std::string_view tag) const { return FindPlace(tag) >= 0; }
	void Remove(std::string_view tag);
	void Clear();

	// A null shared_ptr or an empty optional removes the tag.
	template<class T> void SetSerialize(const std::string &tag, const T &value) {
		if constexpr (!std::is_same_v<T, std::string> && std::is_convertible_v<const T &, std::string_view>)
			SetStored(tag, std::string(std::string_view(value)));
		else if (TagSerializerIO::IsNone(value))
			Remove(tag);
		else
			SetStored(tag, TagSerializerIO::Serialize(value));
	}

	// An absent tag gives defaultValue or, without one, the type's default (see TagSerializerIO::Deserialize).
	template<class T> T GetDeserialize(std::string_view tag) const { return Convert<T>(GetStored(tag)); }
	template<class T> T GetDeserialize(std::string_view tag, std::type_identity_t<T> defaultValue) const {
		const TagValue *stored = GetStored(tag);
		return stored ? Convert<T>(stored) : std::move(defaultValue);
	}

	// When the tag is absent or cannot be read as a T, returns false and sets `value` to defaultValue.
	template<class T>
	bool TryGetDeserialize(std::string_view tag, T &value, std::type_identity_t<T> defaultValue = {}) const {
		value = std::move(defaultValue);
		const TagValue *stored = GetStored(tag);
		if (!stored)
			return false;
		try {
			value = TagSerializerIO::Deserialize<T>(stored);
			return true;
		} catch (const std::exception &) {
			return false;
		}
	}

	struct Entry {
		std::string tag;
		TagValue value;
	};

	// The values as they are stored. The result of GetStored is valid until the next change.
	const TagValue *GetStored(std::string_view tag) const;
	void SetStored(std::string_view tag, TagValue value);
	auto begin() const { return _tagSerialized.begin(); }
	auto end() const { return _tagSerialized.end(); }

private:
	template<class T> static T Convert(const TagValue *stored) {
		try {
			return TagSerializerIO::Deserialize<T>(stored);
		} catch (const std::exception &error) {
			throw Error(std::string("Cannot get deserialized value ") + TagSerializerIO::NameOf<T>() +
				", ex : " + error.what());
		}
	}

	int FindPlace(std::string_view tag) const;

	// A few tags are found fastest by a linear search. Compounds with more than this also have an index, _places.
	static constexpr std::size_t fewTags = 16;

	std::vector<Entry> _tagSerialized;
	std::unique_ptr<UnsafeDictionary<std::string, std::int32_t>> _places;
};

} // namespace tolvaren
