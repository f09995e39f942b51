#pragma once

#include "foundation/Errors.h"
#include "io/TagValue.h"

#include <typeinfo>

namespace tolvaren {

// How one type is stored; see TagValueSerializer.
template<class V> class TagSerializerFor {
public:
	virtual ~TagSerializerFor() {
		if (_registered == this)
			_registered = nullptr;
	}

	virtual std::uint8_t SerializedId() const = 0;
	virtual TagValue SerializeToTag(const V &value) const = 0;
	virtual V DeserializeFromTag(const TagValue &stored) const = 0;

	static const TagSerializerFor *Registered() { return _registered; }

protected:
	TagSerializerFor() {
		if (_registered)
			throw DuplicateKeyError(std::string("A type has two tag serializers: ") + typeid(V).name());
		_registered = this;
	}

private:
	static inline const TagSerializerFor *_registered = nullptr;
};

// Stores values of the type V as the kind S. The constructor registers the serializer, so each is a constant, mostly in
// the source file of its type:
//
//     struct GuidTagSerializer : TagValueSerializer<Guid, std::string> {
//         std::string Serialize(const Guid &guid) const override { return guid.ToText(); }
//         Guid Deserialize(const std::string &text) const override { return Guid::Parse(text); }
//     };
//     const GuidTagSerializer guidTagSerializer;
//
// io/TagSerializers.h has ready ones for plain records and for maps. V is always the plain type, also when callers pass
// a shared_ptr<V>.
template<class V, class S> class TagValueSerializer : public TagSerializerFor<V> {
public:
	static_assert(tagId<V> == 0, "Values of this type are stored as they are.");
	static_assert(tagId<S> != 0, "The stored form has to be one of the kinds of TagValue.");

	virtual S Serialize(const V &value) const = 0;
	virtual V Deserialize(const S &stored) const = 0;

	std::uint8_t SerializedId() const final { return tagId<S>; }
	TagValue SerializeToTag(const V &value) const final { return Serialize(value); }
	V DeserializeFromTag(const TagValue &stored) const final { return Deserialize(stored.Get<S>()); }
};

} // namespace tolvaren
