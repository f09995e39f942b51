/*
 * Serves the reads that the buffered bytes cannot: it copies what is there, fetches the next piece
 * and goes on, so one value may span several pieces.
 */
#include "io/ByteReader.h"

#include "foundation/Errors.h"

namespace tolvaren {

void ByteReader::ReadAcross(std::uint8_t *target, std::size_t count) {
	for (;;) {
		const std::size_t taken = std::min(count, Buffered());
		// An empty piece may have a null pointer, which memcpy must not get even for zero bytes.
		if (taken > 0)
			std::memcpy(target, _next, taken);
		_next += taken;
		target += taken;
		count -= taken;
		if (count == 0)
			return;
		TakeNextPiece();
		if (Buffered() == 0)
			FailAtEnd();
	}
}

bool ByteReader::IsAtEnd() {
	if (Buffered() == 0)
		TakeNextPiece();
	return Buffered() == 0;
}

void ByteReader::TakeNextPiece() {
	const std::span<const std::uint8_t> piece = NextPiece();
	_next = piece.data();
	_end = _next + piece.size();
}

void ByteReader::FailAtEnd() {
	throw EndOfInputError("Read beyond the end of the data");
}

} // namespace tolvaren
