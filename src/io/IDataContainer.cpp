/*
 * Moves values between memory and a byte buffer at one shared position. Writes first make sure of
 * room and grow the buffer if needed; reads check what is left and throw before the position moves
 * past the end. Packing and unpacking replace everything between the header and the position, and
 * leave the header as it is.
 */
#include "io/IDataContainer.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/Utf8.h"
#include "io/Deflate.h"

#include <algorithm>
#include <limits>

namespace tolvaren {

void IDataContainer::WriteString(std::string_view text) {
	// Makes room for the count and the text together, so that the buffer grows once at most.
	if (!HasLeft(static_cast<std::int64_t>(sizeof(std::int32_t) + text.size())))
		Resize(sizeof(std::int32_t) + text.size());
	WriteInt(static_cast<std::int32_t>(text.size()));
	WriteBytes({reinterpret_cast<const std::uint8_t *>(text.data()), text.size()});
}

// The bytes must not lie in this container's own buffer, because growing may move it.
void IDataContainer::WriteBytes(std::span<const std::uint8_t> bytes) {
	if (!HasLeft(static_cast<std::int64_t>(bytes.size())))
		Resize(bytes.size());
	std::copy(bytes.begin(), bytes.end(), buffer.begin() + position);
	position += static_cast<std::int32_t>(bytes.size());
}

engine::Vector2 IDataContainer::ReadPosition() {
	const auto place = Read<engine::Vector2>();
	// Put as a negation to catch NaN too, for which every comparison is false.
	if (!(place.Length() < 1e5f))
		throw Error(Format("Position outside of any world: {0}, {1}", place.x, place.y));
	return place;
}

std::int32_t IDataContainer::ReadCount() {
	const std::int32_t count = ReadInt();
	// With 10 bytes left, a count of 11 throws here, before a caller loops or allocates for it.
	if (!HasLeft(count))
		FailRead();
	return count;
}

std::string IDataContainer::ReadString() {
	const std::int32_t count = ReadCount();
	std::string text(reinterpret_cast<const char *>(buffer.data()) + position, count);
	position += count;
	// The repair may change the length of the text, so the position has already moved by the count
	// that was stored.
	return utf8::Repaired(std::move(text));
}

std::vector<std::uint8_t> IDataContainer::ReadBytes(std::int32_t count) {
	if (!HasLeft(count))
		FailRead();
	const auto first = buffer.begin() + position;
	position += count;
	return {first, first + count};
}

void IDataContainer::WriteEmpty(std::int32_t amount) {
	if (amount < 0)
		throw OutOfRangeError(Format("Cannot reserve {0} bytes", amount));
	if (!HasLeft(amount))
		Resize(amount);
	// The buffer may still hold older bytes here, for example after SeekBegin.
	std::fill_n(buffer.begin() + position, amount, std::uint8_t{0});
	position += amount;
}

// The parameter hides the member `position`, which stays where it is.
void IDataContainer::WriteIntAt(std::int32_t position, std::int32_t value) {
	std::memcpy(At(position, sizeof value), &value, sizeof value);
}

void IDataContainer::WriteCountStartPosition(std::int32_t writePosition, bool subtractIntLength) {
	// With the number at byte 10 and 20 bytes after it, `position` is 34: this writes 20 with
	// subtractIntLength, otherwise 24.
	WriteIntAt(writePosition, position - writePosition - (subtractIntLength ? 4 : 0));
}

void IDataContainer::Compress() {
	// The result is a vector of its own, finished before the buffer it was read from is
	// overwritten.
	CompressionWrite(DeflateCompress(ToArraySegment()));
}

void IDataContainer::Decompress() {
	CompressionWrite(DeflateDecompress(ToArraySegment()));
	buffer.resize(position); // so that a read beyond the content throws
}

void IDataContainer::CompressionWrite(const std::vector<std::uint8_t> &content) {
	// Only grows: after Compress, old bytes may remain beyond the position.
	if (buffer.size() < _headerLength + content.size())
		buffer.resize(_headerLength + content.size());
	std::copy(content.begin(), content.end(), buffer.begin() + _headerLength);
	position = _headerLength + static_cast<std::int32_t>(content.size());
}

std::span<const std::uint8_t> IDataContainer::ToArraySegment() const {
	// A position inside the header gives an empty span, and one beyond the buffer is cut to its
	// end.
	const std::int32_t end = std::clamp(position, _headerLength, GetLength());
	return std::span(buffer).subspan(_headerLength, end - _headerLength);
}

void IDataContainer::Resize(std::size_t minimumLength) {
	constexpr std::size_t largest = std::numeric_limits<std::int32_t>::max();
	// The sign is checked first, because the subtraction is unsigned and would turn a negative
	// position into a wrong limit.
	if (position < 0 || minimumLength > largest - position)
		throw OutOfRangeError(
			Format("Cannot write {0} bytes at byte {1} of a data container", minimumLength, position));
	const std::size_t start = position;
	// Doubling saves a copy on each small write: a full buffer of 100 bytes that needs 4 more
	// grows to 200. A large write gets just what it needs.
	if (buffer.size() < start + minimumLength)
		buffer.resize(std::min(std::max(2 * start, start + minimumLength), largest));
}

void IDataContainer::FailRead() const {
	throw OutOfRangeError(
		Format("Read beyond the end of the data container, from byte {0} of {1}", position, GetLength()));
}

std::uint8_t *IDataContainer::At(std::int32_t position, std::int32_t count) {
	// Subtracting the count, rather than adding it to the position, cannot overflow. In a buffer
	// shorter than the count, the limit is negative and every position throws.
	if (position < 0 || position > GetLength() - count)
		throw OutOfRangeError(Format("Cannot write at byte {0} of a data container of {1}", position, GetLength()));
	if (position < _headerLength)
		TolvarenDebug::Log("Warning : Writing at header is not recommended!");
	return buffer.data() + position;
}

} // namespace tolvaren
