/*
 * Encodes a picture as a PNG file in memory. The pixels become rows of bytes, zlib packs them, and
 * the chunks follow the signature in the order the format demands. No date is stored, so equal
 * pixels packed by the same zlib give equal bytes, which lets WriteIfChanged leave the file alone.
 */
#include "Picture.h"

#include <zlib.h>

#include <cstring>
#include <stdexcept>

namespace forge {

namespace {

void AppendNumber(std::vector<std::uint8_t> &bytes, std::uint32_t number) {
	// Highest byte first, as PNG requires: 258 becomes 0, 0, 1, 2.
	for (int shift = 24; shift >= 0; shift -= 8)
		bytes.push_back(static_cast<std::uint8_t>(number >> shift));
}

void AppendChunk(std::vector<std::uint8_t> &bytes, const char *type, const std::vector<std::uint8_t> &content) {
	AppendNumber(bytes, static_cast<std::uint32_t>(content.size()));
	// The checksum covers type and content but not the length, so it starts after that.
	const std::size_t start = bytes.size();
	bytes.insert(bytes.end(), type, type + 4);
	bytes.insert(bytes.end(), content.begin(), content.end());
	AppendNumber(
		bytes, static_cast<std::uint32_t>(crc32(0, bytes.data() + start, static_cast<uInt>(bytes.size() - start))));
}

} // namespace

std::vector<std::uint8_t> EncodePng(const Picture &picture) {
	std::vector<std::uint8_t> rows;
	rows.reserve(static_cast<std::size_t>(picture.Height()) * (picture.Width() * 4 + 1));
	for (int y = 0; y < picture.Height(); y++) {
		rows.push_back(0); // no filter: flat colours pack best as they are
		for (int x = 0; x < picture.Width(); x++) {
			const Color color = picture.Get(x, y);
			rows.insert(rows.end(), {color.r, color.g, color.b, color.a});
		}
	}
	// First the room available, in the worst case; compress2 replaces it with the length used, and
	// the buffer is cut to that.
	uLongf size = compressBound(static_cast<uLong>(rows.size()));
	std::vector<std::uint8_t> packed(size);
	if (compress2(packed.data(), &size, rows.data(), static_cast<uLong>(rows.size()), 6) != Z_OK)
		throw std::runtime_error("cannot pack a picture");
	packed.resize(size);

	std::vector<std::uint8_t> header;
	AppendNumber(header, static_cast<std::uint32_t>(picture.Width()));
	AppendNumber(header, static_cast<std::uint32_t>(picture.Height()));
	header.insert(header.end(), {8, 6, 0, 0, 0}); // 8 bits per channel; red, green, blue, alpha

	std::vector<std::uint8_t> bytes{0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'};
	AppendChunk(bytes, "IHDR", header);
	AppendChunk(bytes, "IDAT", packed);
	AppendChunk(bytes, "IEND", {});
	return bytes;
}

} // namespace forge
