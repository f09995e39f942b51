#pragma once

#include "io/PlacedValue.h"

namespace tolvaren {

// A document of two compounds: a small header, which can be read alone, and the main one. Each has a holder: the values
// for the next save. What is placed by shared_ptr is saved with all later changes. Any other value, even a map, is
// copied: place it again after each change.
class TagCompoundHolder {
public:
	virtual ~TagCompoundHolder() = default;

	template<class T> void HeaderPlaceHolder(const std::string &tag, T value) {
		_headerBuffer.Add(tag, PlacedValue(std::move(value)));
	}
	template<class T> void PlaceHolder(const std::string &tag, T value) {
		_mainBuffer.Add(tag, PlacedValue(std::move(value)));
	}

	// Rebuilds both compounds from the placed values. Call this and Write on the thread that changes these values.
	void SerializeAll();
	void Write(ByteWriter &writer) const;

	// addToHolder also places the values in the holders, so that they are saved again unless they are replaced. The
	// holders must not have these tags yet. A failure changes nothing.
	virtual void ReadReplaceAll(ByteReader &reader, bool addToHolder);
	void ReadReplaceHeader(ByteReader &reader, bool addToHolder);

	// These give the values as last read or saved. The Place forms also put the result into the holder, for the next
	// save.
	template<class T> T HeaderGetDeserializeCompound(const std::string &tag) const {
		return _headerCompound->GetDeserialize<T>(tag);
	}
	template<class T>
	T HeaderGetDeserializeCompound(const std::string &tag, std::type_identity_t<T> defaultValue) const {
		return _headerCompound->GetDeserialize<T>(tag, std::move(defaultValue));
	}
	template<class T> T HeaderGetDeserializeCompoundPlace(const std::string &tag) {
		T value = HeaderGetDeserializeCompound<T>(tag);
		HeaderPlaceHolder(tag, value);
		return value;
	}
	template<class T> T GetDeserializeCompound(const std::string &tag) const {
		return _mainCompound->GetDeserialize<T>(tag);
	}
	template<class T> T GetDeserializeCompound(const std::string &tag, std::type_identity_t<T> defaultValue) const {
		return _mainCompound->GetDeserialize<T>(tag, std::move(defaultValue));
	}
	template<class T> T GetDeserializeCompoundPlace(const std::string &tag) {
		T value = GetDeserializeCompound<T>(tag);
		PlaceHolder(tag, value);
		return value;
	}
	template<class T> T GetDeserializeCompoundPlace(const std::string &tag, std::type_identity_t<T> defaultValue) {
		T value = GetDeserializeCompound<T>(tag, std::move(defaultValue));
		PlaceHolder(tag, value);
		return value;
	}

protected:
	using Compound = std::shared_ptr<TagCompound>;
	using Buffer = UnsafeDictionary<std::string, PlacedValue>;

	void ReplaceAll(Compound header, Compound main, bool addToHolder);

private:
	static void CheckNew(const Buffer &buffer, const TagCompound &compound);
	static void AddAll(Buffer &buffer, const TagCompound &compound);

	Compound _headerCompound = std::make_shared<TagCompound>();
	Compound _mainCompound = std::make_shared<TagCompound>();
	Buffer _headerBuffer;
	Buffer _mainBuffer;
};

} // namespace tolvaren
