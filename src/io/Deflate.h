#pragma once

#include "io/ByteReader.h"

#include <iosfwd>
#include <memory>
#include <vector>

namespace tolvaren {

inline constexpr int worldFileLevel = 3;                 // much quicker than the usual 6, for slightly larger files
inline constexpr std::size_t deflatePiece = 1 << 18;     // bytes that a thread packs at a time
inline constexpr std::size_t largestInflated = 64 << 20; // bytes; no message of the game is that large

// One raw DEFLATE stream in memory. Unpacking ignores what follows the stream; it throws on data that is no such stream
// or would unpack to more than largestInflated. Other damage goes unnoticed, because there is no checksum.
std::vector<std::uint8_t> DeflateCompress(std::span<const std::uint8_t> rawData);
std::vector<std::uint8_t> DeflateDecompress(std::span<const std::uint8_t> compressedData);

// Packs the parts, one behind the other, into a single raw DEFLATE stream, on all cores.
void DeflateInParallel(std::ostream &out, std::span<const std::span<const std::uint8_t>> parts,
	int level = worldFileLevel, std::size_t pieceSize = deflatePiece);

// Unpacks a raw DEFLATE stream while reading it from a file. Ignores what follows the stream.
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
