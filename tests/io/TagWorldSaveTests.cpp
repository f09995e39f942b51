/*
 * Checks saving and loading a whole world: a header compound, a content compound and a block with
 * the cells, packed together as one DEFLATE stream. Values are registered with PlaceHolder or
 * HeaderPlaceHolder, SerializeAll turns them into tags, and Write and WriteFile produce the file;
 * loading fills a fresh TagWorldSave from it. The tests fix the byte layout of the cells, the
 * treatment of shared values across several saves, and the rule that a failed load leaves the save
 * untouched. The last test covers the parallel packing on its own.
 */
#include "io/TagWorldSave.h"

#include "engine/system/Files.h"
#include "foundation/Vector2Int.h"
#include "io/Deflate.h"

#include "tests/io/Bytes.h"

#include <doctest/doctest.h>

#include <cstdlib>
#include <sstream>

using namespace tolvaren;

namespace {

// The order matters: SerializeAll takes the current values, Write puts the compounds into bytes,
// and WriteFile packs those bytes into the file along with the cells.
std::string SaveWorld(TagWorldSave &save) {
	save.SerializeAll();
	ByteWriter compounds;
	save.Write(compounds);
	std::ostringstream file;
	save.WriteFile(file, compounds);
	return file.str();
}

void LoadWorld(TagWorldSave &save, const std::string &file) {
	std::istringstream stream(file);
	InflateReader reader(stream);
	save.ReadReplaceAll(reader, true);
}

// Loading checks the size of the cell block against these two header values, so a world with cells
// has to place them itself.
void PlaceSize(TagWorldSave &save, int width, int height) {
	save.HeaderPlaceHolder("world_width", width);
	save.HeaderPlaceHolder("world_height", height);
}

} // namespace

TEST_CASE("world save: where a cell lies in the block") {
	TagWorldSave save;
	save.CreateTileData(1024, 1024);
	PlaceSize(save, 1024, 1024);
	const TagWorldSave::Cell cell{{{{0x0102, 3, 0x0405}, {0x0607, 8, 0x090A}, {0x0B0C, 13, -2}}}, 21, 22};
	save.WriteTileData(3, 5, cell);
	CHECK(save.ReadTileData(3, 5) == cell);
	CHECK(save.ReadTileData(5, 3) == TagWorldSave::Cell());

	std::istringstream file(SaveWorld(save));
	InflateReader reader(file);
	// The two compounds come before the block and have to be read first to reach it.
	TagSerializerIO::ReadTag(reader);
	TagSerializerIO::ReadTag(reader);
	// 1024 * 1024 cells of 17 bytes: three layers of 5 bytes each and 2 bytes at the end.
	const Bytes block = reader.ReadArray<std::uint8_t>(17'825'792);
	const auto at = [&](int start, int count) { return Bytes(block.begin() + start, block.begin() + start + count); };
	// The block holds one layer after the other. Cell (3, 5) has index 3 * 1024 + 5 = 3077, so it
	// starts at 3077 * 5 = 15,385 in the first layer, and 5,242,880 bytes later in each of the
	// next two. The pairs begin at 15,728,640, and 3077 * 2 = 6154 further on is 15,734,794.
	CHECK(at(15'385, 5) == Bytes{2, 1, 3, 5, 4});
	CHECK(at(5'258'265, 5) == Bytes{7, 6, 8, 10, 9});
	CHECK(at(10'501'145, 5) == Bytes{12, 11, 13, 0xFE, 0xFF});
	CHECK(at(15'734'794, 2) == Bytes{21, 22});
	CHECK_THROWS(reader.Read<std::uint8_t>());

	CHECK_THROWS(save.WriteTileData(1024, 0, cell));
	CHECK_THROWS(save.WriteTileData(0, -1, cell));
}

TEST_CASE("world save: a world that is not square keeps its cells apart") {
	TagWorldSave save;
	save.CreateTileData(3, 7);
	PlaceSize(save, 3, 7);
	// The ids run from 1 to 21 without repeating. If the width were used as the step instead of
	// the height, (0, 3) and (1, 0) would both have index 3 and overwrite each other.
	const auto cellOf = [](int x, int y) {
		const auto id = static_cast<std::uint16_t>(x * 7 + y + 1);
		return TagWorldSave::Cell{{{{id, 1, 2}, {id, 3, 4}, {id, 5, 6}}}, static_cast<std::uint8_t>(id), 7};
	};
	for (int x = 0; x < 3; x++)
		for (int y = 0; y < 7; y++)
			save.WriteTileData(x, y, cellOf(x, y));
	TagWorldSave loaded;
	LoadWorld(loaded, SaveWorld(save));
	for (int x = 0; x < 3; x++)
		for (int y = 0; y < 7; y++)
			CHECK(loaded.ReadTileData(x, y) == cellOf(x, y));
}

TEST_CASE("world save: live values are saved as they are, and nothing unasked is lost") {
	TagWorldSave save;
	const auto state = std::make_shared<std::vector<int>>(2, 1);
	const auto cells = std::make_shared<UnsafeDictionary<Vector2Int, std::int32_t>>();
	int number = 1;
	save.PlaceHolder("world_random", state);
	save.PlaceHolder("cells", cells);
	save.PlaceHolder("number", number);
	save.PlaceHolder("nothing", std::shared_ptr<TagCompound>());
	save.PlaceHolder("events", std::make_shared<TagList<std::shared_ptr<TagCompound>>>());
	save.HeaderPlaceHolder("world_name", "Home");
	// A first save before the changes shows that the second one serializes the shared values
	// again. The plain number was copied when it was placed, so its later change to 2 does not
	// reach the file.
	SaveWorld(save);
	state->at(1) = 2;
	cells->Add({1, 2}, 3);
	number = 2;
	const std::string file = SaveWorld(save);

	TagWorldSave loaded;
	LoadWorld(loaded, file);
	CHECK(loaded.HeaderGetDeserializeCompoundPlace<std::string>("world_name") == "Home");
	CHECK(loaded.GetDeserializeCompound<int>("number") == 1);
	CHECK(loaded.GetDeserializeCompound<UnsafeDictionary<Vector2Int, std::int32_t>>("cells").At({1, 2}) == 3);
	CHECK(loaded.GetDeserializeCompound<std::shared_ptr<TagList<std::shared_ptr<TagCompound>>>>("events")->empty());
	const auto read = loaded.GetDeserializeCompound<TagArray<int>>("world_random");
	CHECK(*read == std::vector<int>{1, 2});
	CHECK(loaded.GetDeserializeCompound<int>("nothing", 7) == 7);
	// No PlaceHolder call was made on this save, so the equal file shows that loaded tags are
	// carried over into the next save.
	CHECK(SaveWorld(loaded) == file);

	// The array handed out is the one the save holds, so changing it changes what is saved next.
	read->at(0) = 9;
	TagWorldSave again;
	LoadWorld(again, SaveWorld(loaded));
	CHECK(again.GetDeserializeCompound<std::vector<int>>("world_random")[0] == 9);
}

TEST_CASE("world save: a file that fails to load changes nothing") {
	const auto fileOfSize = [](int width, int height, int realSize) {
		TagWorldSave save;
		save.CreateTileData(realSize, realSize);
		PlaceSize(save, width, height);
		return SaveWorld(save);
	};
	TagWorldSave save;
	save.CreateTileData(2, 2);
	save.HeaderPlaceHolder("mine", 1);
	save.SerializeAll();
	const std::string good = fileOfSize(4, 4, 4);
	std::string damaged = good;
	damaged[0] = '\x07'; // no such kind of DEFLATE block
	// With sizes of 4 and 4 the block must have 16 * 17 = 272 bytes; 3 * 3 cells give 153 and 5 *
	// 5 give 425. Two sides of -1 multiply to a harmless 1, so each side needs its own check, and
	// INT32_MAX * 17 does not fit in 32 bits.
	for (const std::string &file : {fileOfSize(4, 4, 3), fileOfSize(4, 4, 5), fileOfSize(-1, 4, 4),
			 fileOfSize(-1, -1, 4), fileOfSize(INT32_MAX, INT32_MAX, 4), fileOfSize(INT32_MAX, 1, 4),
			 good.substr(0, good.size() / 2), damaged, std::string()}) {
		// All nine files go into the same save, so a trace left by one failure would also show in
		// the rounds after it.
		CHECK_THROWS(LoadWorld(save, file));
		CHECK(save.Width() == 2);
		CHECK(save.HeaderGetDeserializeCompound<int>("mine") == 1);
		save.SerializeAll(); // values left by the failed file would appear now
		CHECK(save.HeaderGetDeserializeCompound<int>("world_width") == 0);
	}
	LoadWorld(save, good);
	// A save that has loaded a world refuses a second load, even of the same file, so each load
	// needs its own TagWorldSave.
	CHECK_THROWS_AS(LoadWorld(save, good), DuplicateKeyError);
}

TEST_CASE("deflate: pieces join to one stream, and what follows it is ignored") {
	Bytes bytes(3'500'000);
	std::uint32_t random = 1;
	for (std::uint8_t &byte : bytes)
		byte = (random = random * 1664525 + 1013904223) >> 28; // 4 random bits, so it compresses to half
	const std::span<const std::uint8_t> all(bytes);
	// The empty piece must not end the stream early, and the cut after 10 bytes makes the pieces
	// very unequal.
	const std::span<const std::uint8_t> parts[] = {all.first(10), {}, all.subspan(10)};
	std::ostringstream out;
	DeflateInParallel(out, parts);
	CHECK(out.str().size() < bytes.size() * 6 / 10);
	std::istringstream in(out.str() + "an older, longer file");
	InflateReader reader(in);
	CHECK(reader.ReadArray<std::uint8_t>(bytes.size()) == bytes);
	CHECK_THROWS(reader.Read<std::uint8_t>());
}
