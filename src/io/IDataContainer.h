#pragma once

#include "engine/base/Vector2.h"
#include "foundation/Guid.h"
#include "foundation/Vector2Int.h"

#include <bit>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace tolvaren {

// A growing byte buffer with one position, where the next value is written or read. Code that writes or reads values
// takes this base class, so that it works on a plain DataContainer and on a network Message, which keeps a header in
// front.
//
// Numbers are little-endian, a text is its byte count in 32 bits and then UTF-8. A read beyond the buffer throws. To
// read what was written, call SeekBegin first.
class IDataContainer {
public:
	// Index of the next byte in the buffer, header included. Only the bytes before it count as written.
	std::int32_t position;

	virtual ~IDataContainer() = default;

	void WriteByte(std::uint8_t value) { WriteRaw(value); }
	void WriteBool(bool value) { WriteRaw<std::uint8_t>(value ? 1 : 0); }
	void WriteShort(std::int16_t value) { WriteRaw(value); }
	void WriteUShort(std::uint16_t value) { WriteRaw(value); }
	void WriteInt(std::int32_t value) { WriteRaw(value); }
	void WriteFloat(float value) { WriteRaw(value); }
	void WriteString(std::string_view text);
	void WriteGuid(const Guid &guid) { WriteRaw(guid.bytes); }
	// Writes the bytes without their count.
	void WriteBytes(std::span<const std::uint8_t> bytes);
	// Only for numbers, and for records of numbers without padding.
	template<class T> void WriteRaw(const T &value) {
		static_assert(std::is_trivially_copyable_v<T>);
		if (!HasLeft(sizeof(T)))
			Resize(sizeof(T));
		std::memcpy(buffer.data() + position, &value, sizeof(T));
		position += sizeof(T);
	}

	std::uint8_t ReadByte() { return Take<std::uint8_t>(); }
	bool ReadBool() { return Take<std::uint8_t>() == 1; }
	std::int16_t ReadShort() { return Take<std::int16_t>(); }
	std::uint16_t ReadUShort() { return Take<std::uint16_t>(); }
	std::int32_t ReadInt() { return Take<std::int32_t>(); }
	std::uint32_t ReadUInt() { return Take<std::uint32_t>(); }
	float ReadFloat() { return Take<float>(); }
	double ReadDouble() { return Take<double>(); }
	std::string ReadString();
	// Reads an i32 that says how many entries follow. Throws when it is negative or above the number of bytes left.
	std::int32_t ReadCount();
	// Throws for NaN, and for a position far outside of any map.
	engine::Vector2 ReadPosition();
	Guid ReadGuid() { return {Take<decltype(Guid::bytes)>()}; }
	std::vector<std::uint8_t> ReadBytes(std::int32_t count);

	// Values one after the other, each in the form of its type: numbers, enums, texts, GUIDs, vectors (x, y), and
	// records with WriteMessage and ReadMessageCreate or with WriteData and ReadData. Write also takes functions, which
	// get the container and write into it. C++ evaluates the arguments of a call in any order: read each value in a
	// statement of its own, or between braces.
	template<class... Values> void Write(const Values &...values) { (WriteValue(values), ...); }
	template<class T> T Read();
	template<class... Values> void ReadInto(Values &...values) { ((values = Read<Values>()), ...); }

	// Reserves bytes, all 0, for a value that is known only later. The two functions below fill it in; they neither
	// move the position nor grow the buffer.
	void WriteEmpty(std::int32_t amount);
	void WriteIntAt(std::int32_t position, std::int32_t value);
	// Writes at writePosition how many bytes lie between there and `position`. subtractIntLength leaves out the four
	// bytes of the number itself.
	void WriteCountStartPosition(std::int32_t writePosition, bool subtractIntLength);

	// Both replace what was written. When Decompress throws, nothing has changed.
	void Compress();
	void Decompress();

	// What was written, without the header. Valid until a write grows the buffer.
	std::span<const std::uint8_t> ToArraySegment() const;

	// The size of the buffer, not the amount written.
	std::int32_t GetLength() const { return static_cast<std::int32_t>(buffer.size()); }
	std::int32_t GetPosition() const { return position; }
	void SeekBegin() { position = _headerLength; }

	// All bytes with the header, also those beyond the position.
	const std::vector<std::uint8_t> &GetBuffer() const { return buffer; }

protected:
	IDataContainer(std::vector<std::uint8_t> bytes, std::int32_t position, std::int32_t headerLength = 0)
		: position(position), buffer(std::move(bytes)), _headerLength(headerLength) {}
	IDataContainer(const IDataContainer &) = default;
	IDataContainer(IDataContainer &&) = default;
	IDataContainer &operator=(const IDataContainer &) = default;
	IDataContainer &operator=(IDataContainer &&) = default;

	// Makes room for at least that many bytes after `position`.
	void Resize(std::size_t minimumLength);

	std::vector<std::uint8_t> buffer;

private:
	static_assert(std::endian::native == std::endian::little, "Numbers are copied as they lie in memory.");

	[[noreturn]] void FailRead() const;

	template<class T> void WriteValue(const T &value);

	template<class T> T Take() {
		if (!HasLeft(sizeof(T)))
			FailRead();
		T value;
		std::memcpy(&value, buffer.data() + position, sizeof(T));
		position += sizeof(T);
		return value;
	}

	bool HasLeft(std::int64_t count) const {
		return position >= 0 && count >= 0 && position + count <= static_cast<std::int64_t>(buffer.size());
	}

	std::uint8_t *At(std::int32_t position, std::int32_t count);
	void CompressionWrite(const std::vector<std::uint8_t> &content);

	std::int32_t _headerLength;
};

template<class T> void IDataContainer::WriteValue(const T &value) {
	static_assert(!std::is_same_v<T, std::size_t>, "A size has no fixed width: cast it to the type of its count.");
	if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
		WriteRaw(value);
	else if constexpr (std::is_convertible_v<T, std::string_view>)
		WriteString(value);
	else if constexpr (std::is_same_v<T, Guid>)
		WriteGuid(value);
	else if constexpr (std::is_same_v<T, engine::Vector2> || std::is_same_v<T, Vector2Int>)
		Write(value.x, value.y);
	else if constexpr (std::is_invocable_v<const T &, IDataContainer &>)
		value(*this);
	else if constexpr (requires { value.WriteData(*this); })
		value.WriteData(*this);
	else
		value.WriteMessage(*this);
}

template<class T> T IDataContainer::Read() {
	if constexpr (std::is_same_v<T, bool>)
		return ReadBool();
	else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
		return Take<T>();
	else if constexpr (std::is_same_v<T, std::string>)
		return ReadString();
	else if constexpr (std::is_same_v<T, Guid>)
		return ReadGuid();
	else if constexpr (std::is_same_v<T, engine::Vector2> || std::is_same_v<T, Vector2Int>)
		return {Take<decltype(T::x)>(), Take<decltype(T::y)>()};
	else if constexpr (requires(T value) { value.ReadData(*this); }) {
		T value;
		value.ReadData(*this);
		return value;
	} else
		return T::ReadMessageCreate(*this);
}

} // namespace tolvaren
