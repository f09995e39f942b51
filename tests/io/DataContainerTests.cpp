/*
 * Checks the growing byte buffer that values are written to and read from at one shared position.
 * Writes move that position forward, so a test that reads back first calls SeekBegin and then
 * reads in the order of writing. Written gives the content up to the position, while GetBuffer
 * shows the whole storage with the header and whatever lies behind the position. The cases cover
 * byte order, growth, refused reads, counts filled in afterwards, packing and scrambling.
 */
#include "io/DataContainer.h"

#include "tests/io/Bytes.h"

#include <doctest/doctest.h>

#include <limits>
#include <numeric>

using namespace tolvaren;

namespace {

// Like a network message: three bytes in front of the content.
struct WithHeader : IDataContainer {
	WithHeader() : IDataContainer(Bytes(8), 3, 3) {}
};

} // namespace

TEST_CASE("data container: every value reads back as written") {
	const Guid guid = Guid::Parse("00112233-4455-6677-8899-aabbccddeeff");
	DataContainer container;
	container.WriteByte(200);
	container.WriteBool(true);
	container.WriteShort(-2);
	container.WriteUShort(0xABCD);
	container.WriteInt(std::numeric_limits<std::int32_t>::min());
	container.Write(std::uint32_t{0xFEDCBA98});
	container.Write(std::int64_t{-3});
	container.WriteFloat(1.5f);
	container.Write(-0.1);
	container.WriteString("Gr\xC3\xBC\xC3\x9F");
	container.WriteString("");
	container.WriteGuid(guid);
	container.WriteBytes(Bytes{1, 2, 3});

	// The bytes carry no mark of their kind, so the reads have to repeat the order and widths of
	// the writes.
	container.SeekBegin();
	CHECK(container.ReadByte() == 200);
	CHECK(container.ReadBool());
	CHECK(container.ReadShort() == -2);
	CHECK(container.ReadUShort() == 0xABCD);
	CHECK(container.ReadInt() == std::numeric_limits<std::int32_t>::min());
	CHECK(container.ReadUInt() == 0xFEDCBA98);
	CHECK(container.Read<std::int64_t>() == -3);
	CHECK(container.ReadFloat() == 1.5f);
	CHECK(container.ReadDouble() == -0.1);
	CHECK(container.ReadString() == "Gr\xC3\xBC\xC3\x9F");
	CHECK(container.ReadString().empty());
	CHECK(container.ReadGuid() == guid);
	CHECK(container.ReadBytes(3) == Bytes{1, 2, 3});
}

TEST_CASE("data container: stored bytes") {
	DataContainer container;
	container.WriteInt(0x01020304);
	container.WriteString("\xC3\xA4");
	container.WriteGuid(Guid::Parse("00112233-4455-6677-8899-aabbccddeeff"));
	// The text is preceded by its length in bytes, not in characters: one letter, two bytes of
	// UTF-8. The first three groups of the GUID are stored lowest byte first, 00112233 as 33 22 11
	// 00, and the last eight bytes in the order of the text.
	CHECK(Written(container) ==
		Bytes{4, 3, 2, 1, 2, 0, 0, 0, 0xC3, 0xA4, 0x33, 0x22, 0x11, 0x00, 0x55, 0x44, 0x77, 0x66, 0x88, 0x99, 0xAA,
			0xBB, 0xCC, 0xDD, 0xEE, 0xFF});
}

TEST_CASE("data container: grows from its position") {
	const auto lengthAfter = [](int length, int position, int written) {
		DataContainer container(length);
		container.position = position;
		container.WriteBytes(Bytes(written));
		return container.GetLength();
	};
	CHECK(lengthAfter(0, 0, 4) == 4);
	// A write that does not fit makes the length the larger of twice the position and the end of
	// the write: max(20, 14) here, max(6, 11) in the next check.
	CHECK(lengthAfter(12, 10, 4) == 20);
	CHECK(lengthAfter(4, 3, 8) == 11);
	CHECK(lengthAfter(12, 8, 4) == 12);
}

TEST_CASE("data container: a read beyond the end takes nothing") {
	DataContainer container(Bytes{0xFF, 0xFF, 0xFF});
	container.SeekBegin();
	CHECK_THROWS(container.ReadInt());
	CHECK(container.position == 0);
	CHECK_THROWS(container.ReadBytes(4));
	CHECK_THROWS(container.ReadBytes(-1));
	container.position = -1;
	CHECK_THROWS(container.ReadByte());

	// Only four bytes follow the count, so 5 is the smallest that is too long. The largest would
	// overflow 32 bits if it were added to the position.
	for (const std::int32_t count : {-1, 5, std::numeric_limits<std::int32_t>::max()}) {
		DataContainer text;
		text.WriteInt(count);
		text.WriteInt(0);
		text.SeekBegin();
		CHECK_THROWS(text.ReadString());
	}
}

TEST_CASE("data container: values filled in later") {
	WithHeader container;
	const std::int32_t start = container.GetPosition();
	container.WriteEmpty(4);
	container.WriteBytes(Bytes(10));
	// With true the count covers only what follows the four reserved bytes, 10; with false it
	// includes them, 14. The position counts from the start of the buffer, header included: 3 + 4
	// + 10 = 17.
	container.WriteCountStartPosition(start, true);
	CHECK(container.position == 17);
	container.SeekBegin();
	CHECK(container.ReadInt() == 10);
	container.position = 17;
	container.WriteCountStartPosition(start, false);
	CHECK(Written(container) == Bytes{14, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
	CHECK_THROWS(container.WriteIntAt(container.GetLength() - 3, 1));
	CHECK_THROWS(container.WriteIntAt(-1, 1));
}

TEST_CASE("data container: packs its content and leaves the header alone") {
	WithHeader container;
	container.WriteBytes(Bytes(1000, 7));
	container.WriteIntAt(0, 0x07090000); // little-endian: 0, 0 and 9 for the header, then the 7 that is there already
	container.Compress();
	CHECK(container.position < 30);
	container.Decompress();
	CHECK(container.GetBuffer()[2] == 9);
	CHECK(Written(container) == Bytes(1000, 7));
	CHECK_THROWS(container.Decompress());
	CHECK(Written(container) == Bytes(1000, 7));
}

TEST_CASE("data container: scrambled bytes come back") {
	Bytes all(256);
	std::iota(all.begin(), all.end(), std::uint8_t{0});
	for (int key = 0; key < 256; key++) {
		DataContainer container(all);
		container.position = 255;
		// Only the bytes before the position are scrambled, so the last of the 256 stays as it
		// was.
		container.Encrypt(static_cast<std::uint8_t>(key));
		CHECK(container.GetBuffer()[255] == 255);
		if (key == 3)
			CHECK(container.GetBuffer()[1] == 7); // (1 + 3) xor 3
		container.Decrypt(static_cast<std::uint8_t>(key), 255);
		CHECK(container.GetBuffer() == all);
	}
}
