/*
 * Checks that a Guid survives the way from text to bytes and back, that several spellings are read
 * and malformed ones refused, and that new ones differ.
 */
#include "foundation/Errors.h"
#include "foundation/Guid.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("guid: text and bytes") {
	const Guid guid = Guid::Parse("00112233-4455-6677-8899-aabbccddeeff");
	// The first three groups are stored with their lowest byte first, the last two in the order
	// they are written.
	const std::array<std::uint8_t, 16> bytes{
		0x33, 0x22, 0x11, 0x00, 0x55, 0x44, 0x77, 0x66, 0x88, 0x99, 0xaa, 0xbb, 0xcc, 0xdd, 0xee, 0xff};
	CHECK(guid.bytes == bytes);
	CHECK(guid.ToText() == "00112233-4455-6677-8899-aabbccddeeff");
	for (const char *text : {"00112233445566778899AABBCCDDEEFF", "{00112233-4455-6677-8899-AABBccddeeff}",
			 "(00112233-4455-6677-8899-aabbccddeeff)"})
		CHECK(Guid::Parse(text) == guid);
	// Refused are wrong lengths, a bracket closed by another kind, misplaced dashes and a letter
	// beyond f.
	for (const char *text : {"", "0011223344556677889", "{00112233-4455-6677-8899-aabbccddeeff)",
			 "0011223344-55-6677-8899-aabbccddeeff", "00112233-4455-6677-8899-aabbccddeefg"})
		CHECK_THROWS_AS(Guid::Parse(text), Error);
}

TEST_CASE("guid: new ones are random") {
	const Guid guid = Guid::New();
	CHECK(guid != Guid::New());
	// Index 14 is the first digit of the third group (8 + 1 + 4 + 1), where a random Guid carries
	// its version, 4.
	CHECK(guid.ToText()[14] == '4');
	CHECK(guid == Guid::Parse(guid.ToText()));
	CHECK((Guid().IsEmpty() && !guid.IsEmpty()));
}
