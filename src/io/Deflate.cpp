/*
 * Packs and unpacks raw DEFLATE streams with zlib, either whole in memory or piece by piece for
 * files. For a file, the data is cut into pieces that worker threads pack independently, and the
 * calling thread writes the results in their original order, so that they form one stream.
 * InflateReader goes the other way: ByteReader asks it for a piece whenever its bytes run out, and
 * it reads just enough of the file to fill its output buffer.
 */
#include "io/Deflate.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstring>
#include <future>
#include <istream>
#include <ostream>
#include <thread>

#include <zlib.h>

namespace tolvaren {

namespace {

constexpr int rawDeflate = -15; // the largest window, without header and checksum

// Packs one piece with a zlib state of its own, so that several threads can do this at once.
std::vector<std::uint8_t> DeflatePiece(std::span<const std::uint8_t> piece, int level, bool isLast) {
	z_stream stream{};
	if (deflateInit2(&stream, level, Z_DEFLATED, rawDeflate, 8, Z_DEFAULT_STRATEGY) != Z_OK)
		throw Error("Cannot start packing data");
	// The bound covers a finished stream; a flush adds up to five bytes. Most of the buffer is never written, and so
	// takes no memory.
	const std::size_t room = deflateBound(&stream, piece.size()) + 16;
	const auto output = std::make_unique_for_overwrite<std::uint8_t[]>(room);
	stream.next_in = const_cast<std::uint8_t *>(piece.data());
	stream.avail_in = static_cast<uInt>(piece.size());
	stream.next_out = output.get();
	stream.avail_out = static_cast<uInt>(room);
	// A full flush ends the piece on a byte boundary and without the mark of a final block, so the
	// next piece can simply follow. Only the last piece may finish the stream, because unpacking
	// stops there.
	const int result = deflate(&stream, isLast ? Z_FINISH : Z_FULL_FLUSH);
	deflateEnd(&stream);
	if (result != (isLast ? Z_STREAM_END : Z_OK) || stream.avail_in > 0)
		throw Error("Cannot pack data");
	return {output.get(), stream.next_out};
}

} // namespace

std::vector<std::uint8_t> DeflateCompress(std::span<const std::uint8_t> rawData) {
	return DeflatePiece(rawData, Z_DEFAULT_COMPRESSION, true);
}

std::vector<std::uint8_t> DeflateDecompress(std::span<const std::uint8_t> compressedData) {
	z_stream stream{};
	if (inflateInit2(&stream, rawDeflate) != Z_OK)
		throw Error("Cannot start unpacking data");
	// Frees the state of zlib on every way out, exceptions included.
	const std::unique_ptr<z_stream, int (*)(z_stream *)> end(&stream, inflateEnd);
	stream.next_in = const_cast<std::uint8_t *>(compressedData.data());
	stream.avail_in = static_cast<uInt>(compressedData.size());

	std::vector<std::uint8_t> output;
	while (output.size() < largestInflated) {
		// 100 packed bytes start with room for 464, then 928, 1856 and so on, up to the limit.
		output.resize(std::min(std::max(output.size() * 2, compressedData.size() * 4 + 64), largestInflated));
		// The resize may have moved the buffer, so the place to go on is worked out anew from the
		// total so far.
		stream.next_out = output.data() + stream.total_out;
		stream.avail_out = static_cast<uInt>(output.size() - stream.total_out);
		const int result = inflate(&stream, Z_NO_FLUSH);
		if (result == Z_STREAM_END) {
			output.resize(stream.total_out);
			return output;
		}
		// Room left over without the end of the stream means that the input was cut short. A full
		// buffer is no error: the loop enlarges it.
		if (stream.avail_out > 0 || (result != Z_OK && result != Z_BUF_ERROR))
			throw Error("The packed data is damaged");
	}
	throw Error(Format("The packed data unpacks to more than {0} bytes", largestInflated));
}

void DeflateInParallel(
	std::ostream &out, std::span<const std::span<const std::uint8_t>> parts, int level, std::size_t pieceSize) {
	std::vector<std::span<const std::uint8_t>> pieces;
	// Steps on by the size of the piece just added: a part of 600000 bytes gives two pieces of
	// 262144 and one of 75712.
	for (std::span<const std::uint8_t> part : parts)
		for (; !part.empty(); part = part.subspan(pieces.back().size()))
			pieces.push_back(part.first(std::min(part.size(), pieceSize)));
	// Even empty data needs a final block to be a valid stream, and the clamp below needs at least
	// one job.
	if (pieces.empty())
		pieces.emplace_back();

	std::vector<std::packaged_task<std::vector<std::uint8_t>()>> jobs;
	std::vector<std::future<std::vector<std::uint8_t>>> results;
	for (const std::span<const std::uint8_t> &piece : pieces) {
		// The jobs refer to the elements of `pieces`, which must not change from here on. The
		// address tells which piece is the last, even if others have the same content.
		jobs.emplace_back([&] { return DeflatePiece(piece, level, &piece == &pieces.back()); });
		results.push_back(jobs.back().get_future());
	}

	std::atomic<std::size_t> next = 0;
	// Declared after everything the threads use, and so destroyed first: a future from std::async
	// waits for its thread. This also holds when the writing below throws.
	std::vector<std::future<void>> workers(
		std::clamp<std::size_t>(std::thread::hardware_concurrency(), 1, jobs.size()));
	for (std::future<void> &worker : workers)
		worker = std::async(std::launch::async, [&] {
			// Each worker draws the next free index, so no job runs twice and quick workers take
			// more of them.
			for (std::size_t index; (index = next++) < jobs.size();)
				jobs[index]();
		});

	// Waits for the pieces in stream order, whichever is ready first, and writes while later ones
	// are still being packed. An exception from a job comes out of get().
	for (auto &result : results) {
		const std::vector<std::uint8_t> packed = result.get();
		if (!out.write(reinterpret_cast<const char *>(packed.data()), static_cast<std::streamsize>(packed.size())))
			throw Error(Format("Cannot write the file: {0}", std::strerror(errno)));
	}
}

// Stays at one address behind the unique_ptr, because zlib keeps a pointer back to its z_stream.
// The istream is only referred to and must outlive the reader.
struct InflateReader::Stream {
	std::istream &packed;
	z_stream state{};
	bool isEnded = false;
	std::vector<std::uint8_t> input = std::vector<std::uint8_t>(1 << 16);
	std::vector<std::uint8_t> output = std::vector<std::uint8_t>(1 << 18);

	explicit Stream(std::istream &packed) : packed(packed) {
		if (inflateInit2(&state, rawDeflate) != Z_OK)
			throw Error("Cannot start unpacking data");
	}
	~Stream() { inflateEnd(&state); }
};

InflateReader::InflateReader(std::istream &packed) : _stream(std::make_unique<Stream>(packed)) {}

InflateReader::~InflateReader() = default;

// The piece lies in the output buffer, which the next call overwrites. ByteReader asks for another
// only after using up the last one.
std::span<const std::uint8_t> InflateReader::NextPiece() {
	z_stream &state = _stream->state;
	state.next_out = _stream->output.data();
	state.avail_out = static_cast<uInt>(_stream->output.size());
	while (state.avail_out > 0 && !_stream->isEnded) {
		const int result = inflate(&state, Z_NO_FLUSH);
		_stream->isEnded = result == Z_STREAM_END;
		// The very first call ends up here too, as no input has been read yet.
		if (result == Z_BUF_ERROR) { // inflate needs more input
			_stream->packed.read(reinterpret_cast<char *>(_stream->input.data()), _stream->input.size());
			state.next_in = _stream->input.data();
			state.avail_in = static_cast<uInt>(_stream->packed.gcount());
			if (_stream->packed.bad())
				throw Error(Format("Cannot read the file: {0}", std::strerror(errno)));
			// The file has ended before its stream: what was unpacked so far is returned, and the
			// next call gives an empty piece.
			if (state.avail_in == 0)
				break;
		} else if (result != Z_OK && result != Z_STREAM_END)
			throw Error("The packed data is damaged");
	}
	return std::span(_stream->output).first(_stream->output.size() - state.avail_out);
}

} // namespace tolvaren
