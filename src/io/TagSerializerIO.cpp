/*
 * Flattens a tree of tag values into bytes and rebuilds it. TagWriter and TagReader mirror each
 * other: the id of a kind selects a C++ type, overloading selects the method for it, and
 * containers call back for what they hold. Both write or read in the same order and widths, so a
 * change to one needs the same change in the other. The flag isFile selects the form, which
 * affects text lengths, signed bytes and how a bool is read.
 */
#include "io/TagSerializerIO.h"

#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/Utf8.h"
#include "io/ByteReader.h"
#include "io/TagCompound.h"

#include <array>

namespace tolvaren {

namespace {

// Reading recurses for each compound within another, so this bounds the stack that broken bytes
// can use. The outermost counts too: 256 levels pass, the 257th throws.
constexpr int deepestNesting = 256;

template<class T> constexpr bool isSignedByte = std::is_same_v<T, std::int8_t>;

// The form for messages has no signed bytes.
void RefuseSignedByte(std::uint8_t kind) {
	const std::string text = std::string("Tag fatal error ") + TagSerializerIO::NameOf(kind);
	TolvarenDebug::Log(text);
	throw NotSupportedError(text);
}

// Lengths are stored as signed 32-bit numbers. Without the check 3000000000 would turn into
// -1294967296, which ReadCount refuses.
std::int32_t CountOf(std::size_t size) {
	if (size > INT32_MAX)
		throw OutOfRangeError(Format("A stored value cannot have {0} elements", size));
	return static_cast<std::int32_t>(size);
}

struct TagWriter {
	IDataContainer &out;
	const bool isFile;

	void Write(const TagValue &value) {
		WithTagKind<void>(value.Id(), [&]<class T>() {
			const T &exact = value.Get<T>();
			// The overloads for lists, buffers and arrays dereference their pointer without a
			// check and rely on this one. Compounds check again, because elements of an array of
			// compounds do not pass through here.
			if (TagSerializerIO::IsNone(exact))
				throw Error(Format("Cannot write a missing {0}", TagSerializerIO::NameOf(value.Id())));
			Write(exact);
		});
	}

	template<class T>
	requires std::is_arithmetic_v<T>
	void Write(T number) {
		if (isSignedByte<T> && !isFile)
			RefuseSignedByte(tagId<T>);
		out.WriteRaw(number);
	}

	void Write(const std::string &text) {
		if (!isFile)
			return out.WriteString(text);
		// Packs seven bits a byte, the lowest first. 300 becomes AC 02: its low seven bits are 2C,
		// with 80 added as more follows, and 300 >> 7 is 2.
		std::uint32_t length = CountOf(text.size());
		for (; length >= 0x80; length >>= 7)
			out.WriteByte(static_cast<std::uint8_t>(length | 0x80));
		out.WriteByte(static_cast<std::uint8_t>(length));
		out.WriteBytes({reinterpret_cast<const std::uint8_t *>(text.data()), text.size()});
	}

	void Write(const std::shared_ptr<TagCompound> &compound) {
		if (!compound)
			throw Error("Cannot write a missing TagCompound");
		WriteEntries(*compound);
	}

	void WriteEntries(const TagCompound &compound) {
		// Bytes go straight to `out`, so a throw part way leaves the earlier entries there.
		for (const auto &[tag, value] : compound) {
			// The length has one byte: 256 would be stored as 0, and the name would then be read
			// as further entries.
			if (tag.size() > 255)
				throw OutOfRangeError("Tag string length cannot be higher than 255");
			out.WriteByte(value.Id());
			out.WriteByte(static_cast<std::uint8_t>(tag.size()));
			out.WriteBytes({reinterpret_cast<const std::uint8_t *>(tag.data()), tag.size()});
			Write(value);
		}
		// The reader takes this for the end, so no kind may have the id 0.
		out.WriteByte(0);
	}

	void Write(const std::shared_ptr<TagListBase> &list) {
		out.WriteByte(0); // how deep lists are nested in this one: always 0, as a list holds no lists
		// The kind is written once for the whole list, and the elements follow as bare values. An
		// empty list keeps its kind this way.
		out.WriteByte(list->ElementId());
		out.WriteInt(list->Count());
		for (std::int32_t i = 0; i < list->Count(); i++)
			Write(list->Get(i));
	}

	void Write(const std::shared_ptr<DataContainer> &buffer) {
		const std::span<const std::uint8_t> bytes = buffer->ToArraySegment();
		out.WriteInt(CountOf(bytes.size()));
		out.WriteBytes(bytes);
	}

	template<class T> void Write(const TagArray<T> &array) {
		out.WriteInt(CountOf(array->size()));
		WriteElements(*array);
	}

	template<class T> void Write(const TagArray2D<T> &table) {
		// The number of cells is not stored; the reader works it out as rows times columns, so a
		// mismatch would shift everything behind the table. The product needs 64 bits: 65536 times
		// 65536 no longer fits in 32.
		if (static_cast<std::uint64_t>(table->rows) * table->columns != table->cells.size())
			throw OutOfRangeError(Format("A table of {0} rows and {1} columns cannot have {2} cells", table->rows,
				table->columns, table->cells.size()));
		out.WriteInt(table->rows);
		out.WriteInt(table->columns);
		WriteElements(table->cells);
	}

	template<class T> void WriteElements(const std::vector<T> &elements) {
		// Stands before the elements, so that even an empty array is refused.
		if (isSignedByte<T> && !isFile)
			RefuseSignedByte(tagId<TagArray<T>>);
		// Numbers go out in one block, just as they lie in memory, so their byte order is that of
		// the machine. Texts and compounds have no fixed size and are written one by one.
		if constexpr (std::is_arithmetic_v<T>)
			out.WriteBytes({reinterpret_cast<const std::uint8_t *>(elements.data()), elements.size() * sizeof(T)});
		else
			for (const T &element : elements)
				Write(element);
	}
};

// Memory is taken only as data arrives, whatever a count says.
struct TagReader {
	ByteReader &in;
	const bool isFile;
	// The compounds open at this moment, including those inside lists and arrays.
	int depth = 0;

	template<class T>
	requires std::is_arithmetic_v<T>
	void Read(T &number) {
		if (isSignedByte<T> && !isFile)
			RefuseSignedByte(tagId<T>);
		number = in.Read<T>();
	}

	void Read(bool &value) {
		const auto byte = in.Read<std::uint8_t>();
		// A byte of 2 is true in a file but false in a message.
		value = isFile ? byte != 0 : byte == 1;
	}

	void Read(std::string &text) { ReadText(text, isFile ? ReadPackedLength() : ReadCount()); }

	void ReadText(std::string &text, std::uint32_t length) {
		in.CheckLeft(length, 1);
		// Text that is already buffered is copied directly, which reuses the memory of `text` from
		// one tag name to the next. The resize cannot exceed what is buffered, whatever the length
		// claims.
		if (length <= in.Buffered()) {
			text.resize(length);
			in.Read(text.data(), length);
		} else {
			const auto bytes = in.ReadArray<char>(length);
			text.assign(bytes.begin(), bytes.end());
		}
		// ASCII is valid UTF-8 as it stands, so the repair is skipped for it.
		const auto isPlain = [](char character) { return static_cast<unsigned char>(character) < 0x80; };
		if (!std::all_of(text.begin(), text.end(), isPlain))
			text = utf8::Repaired(std::move(text));
	}

	// Seven bits a byte, the lowest first; the highest bit says that another follows.
	std::uint32_t ReadPackedLength() {
		// Five bytes carry 35 bits, hence the 64-bit sum. AC 02 gives 2C + (2 << 7) = 44 + 256 =
		// 300. Four bytes stay below INT32_MAX, so only the fifth can exceed it, and the loop ends
		// there: a length that is too large and one that goes on too long both reach the throw.
		std::uint64_t length = 0;
		for (int shift = 0; shift < 35; shift += 7) {
			const auto byte = in.Read<std::uint8_t>();
			length |= static_cast<std::uint64_t>(byte & 0x7F) << shift;
			if (byte < 0x80 && length <= INT32_MAX)
				return static_cast<std::uint32_t>(length);
		}
		throw OutOfRangeError(Format("A stored text has an impossible length: {0}", length));
	}

	std::uint32_t ReadCount() {
		const auto count = in.Read<std::int32_t>();
		// Unchecked, -1 would be returned as 4294967295.
		if (count < 0)
			throw OutOfRangeError(Format("A stored value has a negative length: {0}", count));
		return count;
	}

	void Read(std::shared_ptr<TagCompound> &compound) {
		if (depth == deepestNesting)
			throw OutOfRangeError("Tag compounds are nested too deeply");
		depth++;
		compound = std::make_shared<TagCompound>();
		std::string tag;
		for (;;) {
			const auto id = in.Read<std::uint8_t>();
			// An unknown id ends the compound just as 0 does, since the size of its value cannot
			// be known. The entries read so far are kept.
			if (id == 0 || id > tagKinds)
				break;
			ReadText(tag, in.Read<std::uint8_t>());
			// ReadText repairs broken UTF-8, which can make a name too long to be written again.
			if (tag.size() > 255)
				throw OutOfRangeError("Tag string length cannot be higher than 255");
			// When a name occurs twice, the later value replaces the earlier one.
			compound->SetStored(tag, ReadValue(id));
		}
		depth--;
	}

	void Read(std::shared_ptr<TagListBase> &list) {
		const auto listsBelow = in.Read<std::uint8_t>();
		const auto elementId = in.Read<std::uint8_t>();
		const auto count = in.Read<std::int32_t>();
		if (listsBelow > 0)
			throw NotSupportedError("Serializing nested list is not recommended!");
		list = TagListBase::Create(elementId);
		// A count of zero or below gives an empty list. An element takes at least one byte, so the
		// count can be held against the bytes left.
		if (count > 0)
			in.CheckLeft(count, 1);
		for (std::int32_t i = 0; i < count; i++)
			list->Add(ReadValue(elementId));
	}

	void Read(std::shared_ptr<DataContainer> &buffer) {
		buffer = std::make_shared<DataContainer>(in.ReadArray<std::uint8_t>(ReadCount()));
	}

	template<class T> void Read(TagArray<T> &array) {
		const std::uint32_t count = ReadCount();
		array = std::make_shared<std::vector<T>>(ReadElements<T>(count));
	}

	template<class T> void Read(TagArray2D<T> &table) {
		table = std::make_shared<TagTable<T>>();
		table->rows = ReadCount();
		table->columns = ReadCount();
		// Each factor is at most 2147483647, so the product fits in 64 bits.
		table->cells = ReadElements<T>(static_cast<std::uint64_t>(table->rows) * table->columns);
	}

	template<class T> std::vector<T> ReadElements(std::uint64_t count) {
		if (isSignedByte<T> && !isFile)
			RefuseSignedByte(tagId<TagArray<T>>);
		if constexpr (std::is_arithmetic_v<T>)
			return in.ReadArray<T>(count);
		else {
			in.CheckLeft(count, 1);
			std::vector<T> elements;
			// Grows step by step without reserving, as `count` comes from the bytes and may be
			// false.
			for (std::uint64_t i = 0; i < count; i++)
				Read(elements.emplace_back());
			return elements;
		}
	}

	TagValue ReadValue(std::uint8_t id) {
		return WithTagKind<TagValue>(id, [this]<class T>() {
			// Shared kinds start as null here, and the chosen Read creates the object.
			T value{};
			Read(value);
			return TagValue(std::move(value));
		});
	}
};

template<class Source> std::shared_ptr<TagCompound> ReadOrCreate(Source &source) {
	try {
		return TagSerializerIO::ReadTag(source);
	} catch (const std::exception &) {
		// After a failure a ByteReader stands where the reading broke off, whereas an
		// IDataContainer keeps its position, which ReadTag moves only on success.
		return std::make_shared<TagCompound>();
	}
}

} // namespace

void TagSerializerIO::WriteTag(ByteWriter &writer, const TagCompound &compound) {
	// The outermost compound has neither id nor name, so the bytes begin with its first entry.
	TagWriter{writer.bytes, true}.WriteEntries(compound);
}

void TagSerializerIO::WriteTag(IDataContainer &container, const TagCompound &compound) {
	TagWriter{container, false}.WriteEntries(compound);
}

std::shared_ptr<TagCompound> TagSerializerIO::ReadTag(ByteReader &reader) {
	std::shared_ptr<TagCompound> compound;
	TagReader{reader, true}.Read(compound);
	return compound;
}

std::shared_ptr<TagCompound> TagSerializerIO::ReadTag(IDataContainer &container) {
	// Checked first because subspan is undefined for an offset beyond the end.
	if (container.position < 0 || container.position > container.GetLength())
		throw OutOfRangeError(
			Format("Cannot read at byte {0} of a data container of {1}", container.position, container.GetLength()));
	ByteReader reader(std::span(container.GetBuffer()).subspan(container.position));
	std::shared_ptr<TagCompound> compound;
	TagReader{reader, false}.Read(compound);
	// Moves past what was read, so that the next value can follow: with a length of 100 and 30
	// bytes left over, the position becomes 70.
	container.position = container.GetLength() - static_cast<std::int32_t>(reader.Buffered());
	return compound;
}

std::shared_ptr<TagCompound> TagSerializerIO::ReadTagOrCreate(ByteReader &reader) {
	return ReadOrCreate(reader);
}

std::shared_ptr<TagCompound> TagSerializerIO::ReadTagOrCreate(IDataContainer &container) {
	return ReadOrCreate(container);
}

void TagSerializerIO::WriteOptionalTag(IDataContainer &container, const TagCompound *compound) {
	// A null compound is just this false, while an empty one is true and the end byte, so the two
	// stay distinct.
	container.WriteBool(compound != nullptr);
	if (compound)
		WriteTag(container, *compound);
}

std::shared_ptr<TagCompound> TagSerializerIO::ReadOptionalTag(IDataContainer &container) {
	return container.ReadBool() ? ReadTag(container) : nullptr;
}

const char *TagSerializerIO::NameOf(std::uint8_t kind) {
	static constexpr std::array names = {"unsigned 8-bit", "signed 16-bit", "signed 32-bit", "signed 64-bit",
		"32-bit float", "64-bit float", "bool", "signed 8-bit", "unsigned 16-bit", "unsigned 32-bit", "unsigned 64-bit",
		"string", "TagCompound", "list", "array of unsigned 8-bit", "2D array of unsigned 8-bit",
		"array of signed 16-bit", "2D array of signed 16-bit", "array of signed 32-bit", "2D array of signed 32-bit",
		"array of signed 64-bit", "2D array of signed 64-bit", "array of 32-bit float", "2D array of 32-bit float",
		"array of 64-bit float", "2D array of 64-bit float", "array of signed 8-bit", "2D array of signed 8-bit",
		"array of unsigned 16-bit", "2D array of unsigned 16-bit", "array of unsigned 32-bit",
		"2D array of unsigned 32-bit", "array of unsigned 64-bit", "2D array of unsigned 64-bit",
		"array of TagCompound", "2D array of TagCompound", "byte buffer", "array of strings"};
	// Checks only how many names there are. Their order must follow the ids, which start at 1.
	static_assert(names.size() == tagKinds);
	return names.at(kind - 1);
}

// Does not return, so Deserialize can end with this call. `wanted` names the kind that would store
// the requested type, as in "from signed 64-bit to signed 32-bit".
void TagSerializerIO::FailConversion(const TagValue &stored, const char *wanted, const char *reason) {
	throw BadCastError(
		Format("Error when deserializing from {0} to {1}, ex : {2}", NameOf(stored.Id()), wanted, reason));
}

} // namespace tolvaren
