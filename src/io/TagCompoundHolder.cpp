/*
 * Moves values between the holders, which say what to save, and the compounds, which have what was
 * last read or serialized. Write puts out the compounds alone, so SerializeAll must run first for
 * newly placed values to be included.
 */
#include "io/TagCompoundHolder.h"

#include "io/ByteReader.h"

namespace tolvaren {

void TagCompoundHolder::SerializeAll() {
	// Values that were read without addToHolder are dropped here, as only placed ones are put
	// back.
	_headerCompound->Clear();
	for (const auto &[tag, value] : _headerBuffer)
		value.SerializeTo(*_headerCompound, tag);
	_mainCompound->Clear();
	for (const auto &[tag, value] : _mainBuffer)
		value.SerializeTo(*_mainCompound, tag);
}

void TagCompoundHolder::Write(ByteWriter &writer) const {
	TagSerializerIO::WriteTag(writer, *_headerCompound);
	TagSerializerIO::WriteTag(writer, *_mainCompound);
}

void TagCompoundHolder::ReadReplaceAll(ByteReader &reader, bool addToHolder) {
	// The header comes first in the bytes, so ReadReplaceHeader can stop after it. Both are read
	// before anything is replaced.
	Compound header = TagSerializerIO::ReadTag(reader);
	Compound main = TagSerializerIO::ReadTag(reader);
	ReplaceAll(std::move(header), std::move(main), addToHolder);
}

void TagCompoundHolder::ReadReplaceHeader(ByteReader &reader, bool addToHolder) {
	Compound header = TagSerializerIO::ReadTag(reader);
	if (addToHolder) {
		CheckNew(_headerBuffer, *header);
		AddAll(_headerBuffer, *header);
	}
	_headerCompound = std::move(header);
}

void TagCompoundHolder::ReplaceAll(Compound header, Compound main, bool addToHolder) {
	if (addToHolder) {
		// Both checks precede both additions, so a duplicate in the main compound leaves the
		// header's holder untouched.
		CheckNew(_headerBuffer, *header);
		CheckNew(_mainBuffer, *main);
		AddAll(_headerBuffer, *header);
		AddAll(_mainBuffer, *main);
	}
	_headerCompound = std::move(header);
	_mainCompound = std::move(main);
}

void TagCompoundHolder::CheckNew(const Buffer &buffer, const TagCompound &compound) {
	for (const auto &[tag, value] : compound)
		if (buffer.ContainsKey(tag))
			throw DuplicateKeyError("The document already holds a value for " + tag);
}

void TagCompoundHolder::AddAll(Buffer &buffer, const TagCompound &compound) {
	for (const auto &[tag, value] : compound)
		buffer.Add(tag, PlacedValue(value));
}

} // namespace tolvaren
