#pragma once

#include "foundation/containers/LargePages.h"
#include "io/DataContainer.h"

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <span>
#include <type_traits>
#include <vector>

namespace tolvaren {

// Bytes on their way to a world file. A type of its own, so that WriteTag chooses the form for worlds.
class ByteWriter {
public:
	DataContainer bytes;
};

// Reads a buffer, or the content of a file as it is unpacked (InflateReader). A read beyond the end throws.
class ByteReader {
public:
	// The bytes have to outlive the reader.
	explicit ByteReader(std::span<const std::uint8_t> bytes) : _next(bytes.data()), _end(_next + bytes.size()) {}
	ByteReader(const ByteReader &) = delete;
	ByteReader &operator=(const ByteReader &) = delete;
	virtual ~ByteReader() = default;

	template<class T> T Read() {
		static_assert(std::is_trivially_copyable_v<T>);
		T value;
		Read(&value, sizeof value);
		return value;
	}

	void Read(void *target, std::size_t count) {
		if (count > Buffered())
			return ReadAcross(static_cast<std::uint8_t *>(target), count);
		std::memcpy(target, _next, count);
		_next += count;
	}

	// The count may be forged: memory is taken only as data arrives.
	template<class T> std::vector<T> ReadArray(std::uint64_t count) {
		CheckLeft(count, sizeof(T));
		// Address space for up to 128 MB; memory is taken only as it is filled.
		constexpr std::uint64_t reserved = (std::uint64_t{1} << 27) / sizeof(T);
		constexpr std::uint64_t step = (std::uint64_t{1} << 18) / sizeof(T);
		std::vector<T> numbers;
		numbers.reserve(std::min(count, std::max<std::uint64_t>(Buffered() / sizeof(T), reserved)));
		PreferLargePages(numbers.data(), numbers.capacity() * sizeof(T));
		while (numbers.size() < count) {
			const std::size_t start = numbers.size();
			numbers.resize(start + std::min(count - start, std::max<std::uint64_t>(Buffered() / sizeof(T), step)));
			Read(numbers.data() + start, (numbers.size() - start) * sizeof(T));
		}
		return numbers;
	}

	// Throws when a buffer has fewer than count * size bytes left. Does nothing for a file, whose length is unknown.
	void CheckLeft(std::uint64_t count, std::uint64_t size) const {
		if (!_mayGrow && count > Buffered() / size)
			FailAtEnd();
	}

	// How many bytes wait in memory: for a buffer, all that are left.
	std::size_t Buffered() const { return _end - _next; }

	// May unpack more to find out.
	bool IsAtEnd();

protected:
	ByteReader() : _mayGrow(true) {}

	// Empty at the end of the content.
	virtual std::span<const std::uint8_t> NextPiece() { return {}; }

private:
	void ReadAcross(std::uint8_t *target, std::size_t count);
	void TakeNextPiece();
	[[noreturn]] static void FailAtEnd();

	const std::uint8_t *_next = nullptr;
	const std::uint8_t *_end = nullptr;
	bool _mayGrow = false;
};

} // namespace tolvaren
