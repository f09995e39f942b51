// Our tags against the binary form of a well-known JSON library, and packing a world on all cores against packing it on
// one.
#include "bench/Bench.h"
#include "io/Deflate.h"
#include "io/TagCompound.h"
#include "io/TagWorldSave.h"

#include <nlohmann/json.hpp>

#include <random>
#include <sstream>

namespace bench {

namespace {

using namespace tolvaren;

// Ten megabytes, half of them in small records such as creatures.
constexpr int bufferCount = 40;
// The 40 buffers take 2.6 MB, and the 40 arrays of 16 Ki four-byte numbers take as much again.
constexpr int bufferSize = 64 * 1024;
constexpr int arrayCount = 40;
constexpr int arraySize = 16 * 1024;
constexpr int recordCount = 50'000;

// Must hold the same names and values as MakeJson, or the two libraries would be timed on
// different work.
std::shared_ptr<TagCompound> MakeCompound() {
	auto compound = std::make_shared<TagCompound>();
	for (int i = 0; i < bufferCount; i++)
		compound->SetSerialize("buffer" + std::to_string(i), DataContainer(std::vector<std::uint8_t>(bufferSize, 7)));
	for (int i = 0; i < arrayCount; i++)
		compound->SetSerialize("array" + std::to_string(i), std::vector<std::int32_t>(arraySize, 100'000 + i));
	TagList<std::shared_ptr<TagCompound>> records;
	for (int i = 0; i < recordCount; i++) {
		auto record = std::make_shared<TagCompound>();
		record->SetSerialize("id", i);
		record->SetSerialize("type", std::uint8_t{2});
		record->SetSerialize("x", i * 0.25f);
		record->SetSerialize("y", i * 0.5f);
		record->SetSerialize("health", 100'000);
		record->SetSerialize("name", "tolvaren:wolf");
		record->SetSerialize("is_tamed", true);
		record->SetSerialize("last_attack_time", i * 0.1);
		records.push_back(record);
	}
	compound->SetSerialize("records", records);
	return compound;
}

// The counterpart of MakeCompound. CBOR picks the width of an integer by its value, so the type 2
// takes a single byte here too, without a cast.
nlohmann::json MakeJson() {
	nlohmann::json json;
	for (int i = 0; i < bufferCount; i++)
		json["buffer" + std::to_string(i)] = nlohmann::json::binary(std::vector<std::uint8_t>(bufferSize, 7));
	for (int i = 0; i < arrayCount; i++)
		json["array" + std::to_string(i)] = std::vector<std::int32_t>(arraySize, 100'000 + i);
	nlohmann::json &records = json["records"] = nlohmann::json::array();
	// Every inner pair begins with a string, so the library turns the outer braces into an object
	// rather than an array of arrays.
	for (int i = 0; i < recordCount; i++)
		records.push_back({{"id", i}, {"type", 2}, {"x", i * 0.25f}, {"y", i * 0.5f}, {"health", 100'000},
			{"name", "tolvaren:wolf"}, {"is_tamed", true}, {"last_attack_time", i * 0.1}});
	return json;
}

const Benchmark tags{"tags", [] {
						 const std::shared_ptr<TagCompound> compound = MakeCompound();
						 const nlohmann::json json = MakeJson();
						 DataContainer buffer;
						 ByteWriter file;
						 std::vector<std::uint8_t> cbor;

						 // Like the JSON library, each call writes into new memory while the last result still exists.
						 const auto write = [&](auto &result) {
							 // The parameter is a reference, so decltype gives a reference type;
							 // without stripping it, no new DataContainer or ByteWriter could be
							 // made here.
							 std::remove_reference_t<decltype(result)> written;
							 TagSerializerIO::WriteTag(written, *compound);
							 result = std::move(written);
						 };
						 // The writes come first because the reads below use what the last of them
						 // left in buffer, file and cbor.
						 const double writeBuffer = BestOf(5, [&] { write(buffer); });
						 const double writeFile = BestOf(5, [&] { write(file); });
						 const double writeJson = BestOf(5, [&] { cbor = nlohmann::json::to_cbor(json); });
						 const double readBuffer = BestOf(5, [&] {
							 // Both writing and reading move the position, so each run has to go
							 // back to the start.
							 buffer.SeekBegin();
							 TagSerializerIO::ReadTag(buffer);
						 });
						 const double readFile = BestOf(5, [&] {
							 // A new reader starts at the first byte, so nothing needs rewinding.
							 ByteReader reader(file.bytes.ToArraySegment());
							 TagSerializerIO::ReadTag(reader);
						 });
						 const double readJson = BestOf(5, [&] { return nlohmann::json::from_cbor(cbor); });

						 // The last read has left the position at the end of the tags, so it
						 // serves as their size.
						 std::printf("  %.1f MB of tags, %.1f MB of CBOR\n", buffer.position / 1e6, cbor.size() / 1e6);
						 // Goal 0.5 asks for at most half of the JSON library's time.
						 Report("write tags, buffer form", writeBuffer, "nlohmann::json to CBOR", writeJson, 0.5);
						 Report("write tags, file form", writeFile, "nlohmann::json to CBOR", writeJson, 0.5);
						 Report("read tags, buffer form", readBuffer, "nlohmann::json from CBOR", readJson, 0.5);
						 Report("read tags, file form", readFile, "nlohmann::json from CBOR", readJson, 0.5);
					 }};

// Patches of ground with some trees and stones, like a young world.
std::vector<std::uint8_t> MakeTileBlock(int size) {
	// The fixed seed gives the same block in each run. The order of the random() calls is part of
	// that: moving one changes every cell after it.
	TagWorldSave save;
	save.CreateTileData(size, size);
	std::mt19937 random(1);
	// One more patch in each direction covers a size that 16 does not divide. For 2048 that makes
	// 129 x 129 patches.
	std::vector<std::uint8_t> patches((size / 16 + 1) * (size / 16 + 1));
	for (std::uint8_t &patch : patches)
		patch = random() % 12;
	for (int x = 0; x < size; x++)
		for (int y = 0; y < size; y++) {
			TagWorldSave::Cell cell;
			// Cells of a 16 x 16 square share a patch: x = 40, y = 20 gives 2 * 129 + 1 = 259.
			const std::uint8_t patch = patches[x / 16 * (size / 16 + 1) + y / 16];
			cell.layers[0] = {patch, static_cast<std::uint8_t>(random() % 4), 100};
			// Patches 0 to 2, about a quarter of them, fill layer 1 in every cell. Elsewhere about
			// one cell in twelve gets something in layer 2, with a random offset.
			if (patch < 3)
				cell.layers[1] = {
					static_cast<std::uint16_t>(patch + 20), static_cast<std::uint8_t>(random() % 16), 250};
			else if (random() % 12 == 0) {
				cell.layers[2] = {static_cast<std::uint16_t>(random() % 30 + 40), 0, 50};
				cell.offsetX = random() % 256;
				cell.offsetY = random() % 256;
			}
			save.WriteTileData(x, y, cell);
		}
	return save.GetTileData();
}

const Benchmark packing{"packing a world", [] {
							const std::vector<std::uint8_t> block = MakeTileBlock(2048);
							// Only a view, so block has to outlive all the packing.
							const std::span<const std::uint8_t> parts[] = {block};
							std::string packed, packedByOne;
							const auto pack = [&](std::string &result, std::size_t pieceSize) {
								std::ostringstream out;
								DeflateInParallel(out, parts, worldFileLevel, pieceSize);
								// Moving the stream lets str() hand over its buffer instead of
								// copying it.
								result = std::move(out).str();
							};
							const double all = BestOf(3, [&] { pack(packed, deflatePiece); });
							// With a piece as large as the whole block there is just one piece,
							// and so work for one thread only.
							const double one = BestOf(2, [&] { pack(packedByOne, block.size()); });
							std::printf("  %.1f MB, packed %.3f MB, by one thread %.3f MB: %.2f %% more\n",
								block.size() / 1e6, packed.size() / 1e6, packedByOne.size() / 1e6,
								100. * packed.size() / packedByOne.size() - 100);
							// Goal 0.25 asks for packing at least four times as fast as with one
							// thread.
							Report("pack 2048 x 2048 tiles on all cores", all, "one thread, same level", one, 0.25);

							// Unpacks the result of the parallel packing. Copying the packed
							// string into the stream counts in the time.
							const double unpack = BestOf(2, [&] {
								std::istringstream in(packed);
								InflateReader(in).ReadArray<std::uint8_t>(block.size());
							});
							Report("unpack it", unpack, "packing", all);
						}};

} // namespace

} // namespace bench
