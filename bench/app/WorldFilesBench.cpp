// A generated world of 2048 x 2048 in the real game: loading it, the main thread's share of an autosave, and the memory
// of playing it.
#include "app/worlds/WorldSession.h"
#include "bench/Bench.h"
#include "bench/app/BenchGame.h"
#include "engine/system/Files.h"
#include "io/TagWorldSave.h"
#include "model/actors/CallerWorld.h"
#include "tests/app/PlayGame.h"

#include <zlib.h>

#include <fstream>
#include <future>

namespace bench {

namespace {

using namespace tolvaren;

constexpr int bigSide = 2048;
// The multiplication starts as size_t, so it does not pass through int. It is the yardstick for
// memory, and sizes the buffer in InflateFile.
constexpr std::size_t cellBytes = std::size_t{bigSide} * bigSide * TagWorldSave::cellSize;

// The least that loading must do, as the baseline for MeasureLoading.
void InflateFile(const std::string &path) {
	std::vector<std::uint8_t> packed = engine::Files::Read(path);
	const std::size_t room = 2 * cellBytes; // unused memory costs nothing
	const auto unpacked = std::make_unique_for_overwrite<std::uint8_t[]>(room);
	z_stream stream{};
	stream.next_in = packed.data();
	stream.avail_in = static_cast<uInt>(packed.size());
	stream.next_out = unpacked.get();
	stream.avail_out = room;
	// Negative window bits mean raw deflate data, without a zlib or gzip header.
	inflateInit2(&stream, -MAX_WBITS);
	// Unpacks in a single call, so the output must fit into `room`; otherwise the stream's end is
	// not reached and this fails.
	Expect(inflate(&stream, Z_FINISH) == Z_STREAM_END, "the file does not inflate");
	inflateEnd(&stream);
}

// The process's peak of resident memory, converted from units of 1024 bytes to millions of bytes:
// 500000 becomes 512. A peak does not fall, so the menu's figure must be read before a world is
// opened.
double PeakMegabytes() {
	std::ifstream status("/proc/self/status");
	double kibibytes = 0;
	for (std::string word; status >> word;)
		if (word == "VmHWM:")
			status >> kibibytes;
	return kibibytes * 1024e-6;
}

void MeasurePlaying(const std::string &path) {
	const double menu = PeakMegabytes();
	PlayWorld(path);
	double handOver = 1e300;
	int column = 0;
	// Each round changes a tile in another column, so every save has something new to write.
	// `handOver` ends when the call returns, `whole` when the callback has reported. This thread
	// blocks until then, so the callback must come from another one.
	const double whole = BestOf(5, [&] {
		World::Main().ServerSetTile(column++, 0, 1, 1, {});
		std::promise<bool> saved;
		handOver = std::min(handOver,
			BestOf(1, [&] { Main::Session()->QuickSaveWorld([&](bool succeed) { saved.set_value(succeed); }); }));
		Expect(saved.get_future().get(), "the save failed");
	});
	Step(250);
	Main::QuitWorld();
	StepOutOfWorld();
	Report("the main thread's share of an autosave", handOver, "the whole save", whole, 0.1);
	Report("memory in play, above the menu's", PeakMegabytes() - menu, "the cells", cellBytes * 1e-6, 2.5, "MB");
}

void MeasureLoading(const std::string &path) {
	double loading = 1e300;
	for (int i = 0; i < 5; i++) {
		loading = std::min(loading, BestOf(1, [&] { Expect(LoadWorld(path), "the world does not load"); }));
		// Outside the timed call, but needed before the next load.
		Main::QuitWorld();
		StepOutOfWorld();
	}
	Report("loading", loading, "inflating its file", BestOf(5, [&] { InflateFile(path); }), 1.5);
}

const Benchmark worldFiles{"world files", [] {
							   const BenchGame game;
							   RunGame([] {
								   StartGame();
								   Agree(18);
								   StepTo("scene_menu");
								   MakeWorld("Big", bigSide);
							   });
							   // Measures in a new process, whose memory has never held a world.
							   RunGame([] {
								   // Needs no Agree, since both processes share the data folder in
								   // which the first one answered. The world "Big" is found there
								   // too.
								   StartGame();
								   StepTo("scene_menu");
								   MeasurePlaying(WorldFiles::GetWorldPath("Big"));
								   // Comes second, so that repeated loads cannot raise the peak
								   // that MeasurePlaying reads.
								   MeasureLoading(WorldFiles::GetWorldPath("Big"));
								   std::fflush(stdout);
							   });
						   }};

} // namespace

} // namespace bench
