#pragma once

#include "io/ByteReader.h"

#include <iosfwd>
#include <memory>

namespace tolvaren {

// Packs the parts, one behind the other, into a single raw DEFLATE stream that any inflater reads.
// Pieces of about a megabyte are packed side by side on all cores and written in order. World files
// use level 3: half the time of the usual level for a tenth more bytes.
void DeflateInParallel(std::ostream &out, std::span<const std::span<const std::uint8_t>> parts, int level = 3);

// Reads what a raw DEFLATE stream unpacks to, while it comes from a file. Ignores what follows it.
class InflateReader : public ByteReader {
public:
	explicit InflateReader(std::istream &packed);
	~InflateReader() override;

protected:
	std::span<const std::uint8_t> NextPiece() override;

private:
	struct Stream;

	std::unique_ptr<Stream> _stream;
};

} // namespace tolvaren
