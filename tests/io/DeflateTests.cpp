/*
 * Round-trips byte sequences through DEFLATE and checks that cut, invalid and oversized streams
 * raise an Error instead of passing for good data.
 */
#include "foundation/Errors.h"
#include "foundation/TolvarenRandom.h"
#include "io/Deflate.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <fstream>

using namespace tolvaren;

TEST_CASE("deflate: packs any bytes, refuses damaged ones") {
	TolvarenRandom random(1);
	for (const int size : {0, 1, 1000, 3'000'000}) {
		std::vector<std::uint8_t> bytes(size);
		std::generate_n(bytes.begin(), size / 2, [&] { return random.NextByte(); });
		std::vector<std::uint8_t> packed = DeflateCompress(bytes);
		// The random half cannot shrink and the half of zeros nearly vanishes: 1000 bytes may take
		// 500 + 10 + 40.
		CHECK(packed.size() <= bytes.size() / 2 + bytes.size() / 100 + 40);
		packed.push_back(7); // what follows the stream is ignored
		CHECK(DeflateDecompress(packed) == bytes);
		packed.resize(packed.size() / 2);
		CHECK_THROWS_AS(DeflateDecompress(packed), Error);
	}
	// The low three bits of 0xFF announce a block of the reserved type 3.
	CHECK_THROWS_AS(DeflateDecompress(std::vector<std::uint8_t>{0xFF, 0xFF, 1}), Error);
	const std::vector<std::uint8_t> bomb = DeflateCompress(std::vector<std::uint8_t>(largestInflated + (1 << 20)));
	CHECK_THROWS_AS(DeflateDecompress(bomb), Error);
}

TEST_CASE("deflate: a file that cannot be read is not taken for one that ends") {
	// On Linux a directory can be opened like a file, and only reading it fails.
	std::ifstream folder("/");
	InflateReader reader(folder);
	CHECK_THROWS_WITH(reader.IsAtEnd(), "Cannot read the file: Is a directory");
}
