/*
 * Pins down the bytes of stored compounds in two forms: the file form, through ByteWriter and
 * ByteReader, and the buffer form, through DataContainer. They differ in how the length of a text
 * is written, in signed bytes, which only files have, and in which bytes count as true. The
 * helpers turn a compound into bytes and back, so a test can compare with bytes written out by
 * hand in FromHex notation. After the valid layouts come the limits of names and nesting, and the
 * input that is tolerated or refused. A change that breaks the table of cases also makes existing
 * data unreadable.
 */
#include "io/ByteReader.h"
#include "io/TagCompound.h"

#include "tests/io/Bytes.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

using Shared = std::shared_ptr<TagCompound>;

Bytes InFileForm(const TagCompound &compound) {
	ByteWriter writer;
	TagSerializerIO::WriteTag(writer, compound);
	return Written(writer.bytes);
}

Bytes InBufferForm(const TagCompound &compound) {
	DataContainer container;
	TagSerializerIO::WriteTag(container, compound);
	return Written(container);
}

Shared FromFileForm(const Bytes &bytes) {
	ByteReader reader(bytes);
	return TagSerializerIO::ReadTag(reader);
}

// SeekBegin is needed because a container made from bytes is not relied on to stand at their
// start.
Shared FromBufferForm(const Bytes &bytes) {
	DataContainer container(bytes);
	container.SeekBegin();
	return TagSerializerIO::ReadTag(container);
}

template<class T> std::shared_ptr<TagTable<T>> Table(int rows, int columns, std::vector<T> cells) {
	return std::make_shared<TagTable<T>>(TagTable<T>{rows, columns, std::move(cells)});
}

// Takes the value by copy and by its exact type, which decides the stored kind: 5 gives a 32-bit
// number, std::uint8_t{5} a single byte.
Shared CompoundWith(const char *tag, auto value) {
	auto compound = std::make_shared<TagCompound>();
	compound->SetSerialize(tag, value);
	return compound;
}

} // namespace

TEST_CASE("tag format: the bytes of values, in both forms") {
	// Has room for 16 bytes but only three written, and the expected bytes further down hold just
	// those three.
	const auto buffer = std::make_shared<DataContainer>(16);
	buffer->WriteBytes(Bytes{1, 2, 3});
	struct Case {
		Shared compound; // empty, or with one tag named "a"
		const char *file;
		const char *buffer; // null if the same as in the file
	};
	// A tag is its kind, the length of its name in one byte, the name and the value; a 00 in place
	// of a kind ends the compound. So "03 01 'a' 05 00 00 00 00" is kind 3, a name of one byte,
	// the number 5 in four bytes and the end. A list adds a 00, the kind of its elements and a
	// four-byte count. Compounds inside an array have neither kind nor name, but each has its own
	// end.
	const Case cases[] = {
		{std::make_shared<TagCompound>(), "00", nullptr},
		{CompoundWith("a", std::uint8_t{200}), "01 01 'a' C8 00", nullptr},
		{CompoundWith("a", std::int16_t{-2}), "02 01 'a' FE FF 00", nullptr},
		{CompoundWith("a", 5), "03 01 'a' 05 00 00 00 00", nullptr},
		{CompoundWith("a", std::int64_t{-1}), "04 01 'a' FF FF FF FF FF FF FF FF 00", nullptr},
		{CompoundWith("a", 1.5f), "05 01 'a' 00 00 C0 3F 00", nullptr},
		{CompoundWith("a", -2.0), "06 01 'a' 00 00 00 00 00 00 00 C0 00", nullptr},
		{CompoundWith("a", true), "07 01 'a' 01 00", nullptr},
		{CompoundWith("a", std::uint16_t{0xABCD}), "09 01 'a' CD AB 00", nullptr},
		{CompoundWith("a", std::uint32_t{1}), "0A 01 'a' 01 00 00 00 00", nullptr},
		{CompoundWith("a", std::uint64_t{1}), "0B 01 'a' 01 00 00 00 00 00 00 00 00", nullptr},
		{CompoundWith("a", "hi"), "0C 01 'a' 02 'hi' 00", "0C 01 'a' 02 00 00 00 'hi' 00"},
		{CompoundWith("a", ""), "0C 01 'a' 00 00", "0C 01 'a' 00 00 00 00 00"},
		{CompoundWith("a", CompoundWith("b", false)), "0D 01 'a' 07 01 'b' 00 00 00", nullptr},
		{CompoundWith("a", TagList<int>{}), "0E 01 'a' 00 03 00 00 00 00 00", nullptr},
		{CompoundWith("a", TagList<bool>{true, false}), "0E 01 'a' 00 07 02 00 00 00 01 00 00", nullptr},
		{CompoundWith("a", TagList<TagArray<std::string>>{std::make_shared<std::vector<std::string>>(1, "x")}),
			"0E 01 'a' 00 26 01 00 00 00 01 00 00 00 01 'x' 00",
			"0E 01 'a' 00 26 01 00 00 00 01 00 00 00 01 00 00 00 'x' 00"},
		{CompoundWith("a", Bytes{7, 8}), "0F 01 'a' 02 00 00 00 07 08 00", nullptr},
		{CompoundWith("a", Table<std::uint8_t>(2, 3, {1, 2, 3, 4, 5, 6})),
			"10 01 'a' 02 00 00 00 03 00 00 00 01 02 03 04 05 06 00", nullptr},
		{CompoundWith("a", std::vector<int>{1, 2}), "13 01 'a' 02 00 00 00 01 00 00 00 02 00 00 00 00", nullptr},
		{CompoundWith("a", Table<float>(0, 5, {})), "18 01 'a' 00 00 00 00 05 00 00 00 00", nullptr},
		{CompoundWith("a", std::vector<Shared>{CompoundWith("b", true), CompoundWith("c", true)}),
			"23 01 'a' 02 00 00 00 07 01 'b' 01 00 07 01 'c' 01 00 00", nullptr},
		{CompoundWith("a", buffer), "25 01 'a' 03 00 00 00 01 02 03 00", nullptr},
		{CompoundWith("a", std::vector<std::string>{"", "y"}), "26 01 'a' 02 00 00 00 00 01 'y' 00",
			"26 01 'a' 02 00 00 00 00 00 00 00 01 00 00 00 'y' 00"},
	};
	for (const Case &test : cases) {
		CAPTURE(test.file);
		const Bytes file = FromHex(test.file);
		const Bytes buffer = FromHex(test.buffer ? test.buffer : test.file);
		CHECK(InFileForm(*test.compound) == file);
		CHECK(InBufferForm(*test.compound) == buffer);
		// Comparing the bytes written again, and not the values, also shows that reading kept the
		// kind of each tag.
		CHECK(InFileForm(*FromFileForm(file)) == file);
		CHECK(InBufferForm(*FromBufferForm(buffer)) == buffer);
	}
}

TEST_CASE("tag format: signed bytes exist in files only") {
	const Shared cases[] = {
		CompoundWith("a", std::int8_t{-1}),
		CompoundWith("a", std::vector<std::int8_t>{-1}),
		CompoundWith("a", Table<std::int8_t>(1, 1, {-1})),
	};
	for (const Shared &compound : cases) {
		const Bytes file = InFileForm(*compound);
		CHECK(InFileForm(*FromFileForm(file)) == file);
		CHECK_THROWS_AS(InBufferForm(*compound), NotSupportedError);
		// The two forms agree up to the kind of the first tag, so the buffer reader gets as far as
		// that kind and refuses it.
		CHECK_THROWS_AS(FromBufferForm(file), NotSupportedError);
	}
}

TEST_CASE("tag format: long texts and names") {
	// The length of a text takes seven bits a byte in a file: 127 is the last that fits in one
	// byte, 128 the first that needs two, and 70,000 needs three.
	for (const std::size_t length : {127, 128, 300, 70'000}) {
		const std::string text(length, 'x');
		CHECK(FromFileForm(InFileForm(*CompoundWith("a", text)))->GetDeserialize<std::string>("a") == text);
	}
	// Index 3 is the first byte of the length, after the kind, the length of the name and the 'a'.
	CHECK(InFileForm(*CompoundWith("a", std::string(300, 'x')))[3] == 0xAC); // 300 is AC 02, seven bits a byte

	TagCompound compound;
	compound.SetSerialize(std::string(255, 'n'), 1);
	CHECK(FromFileForm(InFileForm(compound))->GetDeserialize<int>(std::string(255, 'n')) == 1);
	// The compound itself accepts a name of any of these lengths. Only writing refuses 256,
	// because the length of a name has a single byte.
	compound.SetSerialize(std::string(256, 'n'), 1);
	CHECK_THROWS_WITH(InFileForm(compound), "Tag string length cannot be higher than 255");
}

TEST_CASE("tag format: a reader is lenient where writers differed") {
	// An unknown kind ends the compound, and what follows is left to the next reader.
	const Bytes unknown = FromHex("07 01 'a' 02 27 99");
	ByteReader reader(unknown);
	const Shared compound = TagSerializerIO::ReadTag(reader);
	CHECK(compound->GetDeserialize<bool>("a")); // true is any value but 0 in a file, and only 1 in a message
	CHECK(reader.Read<std::uint8_t>() == 0x99);
	CHECK(!FromBufferForm(unknown)->GetDeserialize<bool>("a"));

	// A name that occurs twice is no error: the later value replaces the earlier one.
	const Shared twice = FromFileForm(FromHex("01 01 'a' 05 01 01 'a' 06 00"));
	CHECK(twice->Count() == 1);
	CHECK(twice->GetDeserialize<std::uint8_t>("a") == 6);

	// The tag has an empty name. The FF is not valid UTF-8 and is read as U+FFFD, which is EF BF
	// BD.
	const Shared broken = FromFileForm(FromHex("0C 00 03 'x' FF 'y' 00"));
	CHECK(broken->GetDeserialize<std::string>("") == "x\xEF\xBF\xBDy");
	// A list with a count of -1 reads as empty, unlike the arrays in the next test, where a
	// negative length fails.
	CHECK(FromFileForm(FromHex("0E 01 'a' 00 03 FF FF FF FF 00"))->GetDeserialize<TagList<int>>("a").empty());
}

TEST_CASE("tag format: broken bytes fail and take nothing") {
	// The same bytes go to both readers. FF FF FF FF is -1 and FF FF FF 7F is 2147483647, the
	// largest signed count; two of those multiplied do not fit in 32 bits. In the last case the
	// buffer reader takes the first four bytes of the text's length as -1.
	const char *const cases[] = {
		"",
		"01 01 'a' 05",                            // no end
		"0F 01 'a' FF FF FF FF 00",                // negative lengths
		"25 01 'a' FF FF FF FF 00",                //
		"10 01 'a' FF FF FF FF FF FF FF FF 00",    //
		"0F 01 'a' FF FF FF 7F 00",                // lengths beyond the end
		"21 01 'a' FF FF FF 1F 00",                //
		"22 01 'a' FF FF FF 7F FF FF FF 7F 00",    //
		"23 01 'a' FF FF FF 7F 00",                //
		"26 01 'a' FF FF FF 7F 00",                //
		"0E 01 'a' 00 03 FF FF FF 7F 00",          //
		"0E 01 'a' 00 00 01 00 00 00 00",          // lists of nothing, of lists, of an unknown kind
		"0E 01 'a' 00 0E 00 00 00 00 00",          //
		"0E 01 'a' 01 03 00 00 00 00 00",          //
		"0E 01 'a' 00 27 00 00 00 00 00",          //
		"0C 01 'a' FF FF FF FF FF FF FF 00 00 00", // a text of impossible length
	};
	for (const char *hex : cases) {
		CAPTURE(hex);
		const Bytes bytes = FromHex(hex);
		CHECK_THROWS(FromFileForm(bytes));
		DataContainer container(bytes);
		container.SeekBegin();
		CHECK_THROWS(TagSerializerIO::ReadTag(container));
		// A failed read puts the position back where it began, so the caller can still treat the
		// bytes in another way. ReadTagOrCreate turns the same failure into an empty compound.
		CHECK(container.position == 0);
		CHECK(TagSerializerIO::ReadTagOrCreate(container)->Count() == 0);
	}

	// A name of 255 bytes that are not UTF-8. Reading makes three bytes of each, which is too long for a name.
	Bytes name = FromHex("01 FF");
	// The compound is kind 1, a name of length 255, the value 5 and the end. Each FF becomes the
	// three bytes of U+FFFD, and 255 * 3 = 765.
	name.insert(name.end(), 255, 0xFF);
	name.insert(name.end(), {5, 0});
	CHECK_THROWS(FromFileForm(name));
}

TEST_CASE("tag format: nesting has a limit") {
	// Each pair 13, 0 opens a compound with an empty name inside the one before, and the zeros at
	// the end close them all. For two levels that gives 13, 0, 0, 0. The outermost compound counts
	// as a level, so 256 is the deepest that is read.
	const auto nested = [](int levels) {
		Bytes bytes;
		for (int i = 1; i < levels; i++)
			bytes.insert(bytes.end(), {13, 0});
		bytes.insert(bytes.end(), levels, 0);
		return bytes;
	};
	CHECK(FromBufferForm(nested(256))->Count() == 1);
	CHECK_THROWS(FromBufferForm(nested(257)));
	// Deep enough to exhaust the stack if the reader went down without counting levels.
	CHECK_THROWS(FromBufferForm(nested(1'000'000)));
}
