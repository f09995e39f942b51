// Frames of the real game: a host in the forest at night, with 30 creatures that hunt the player. Nothing is drawn: a
// frame ends where its meshes would go to the graphics card.
#include "bench/Bench.h"
#include "bench/app/BenchGame.h"
#include "engine/system/Screen.h"
#include "foundation/Utility.h"
#include "io/TagSerializerIO.h"
#include "model/Assets.h"
#include "model/actors/Entity.h"
#include "model/actors/EntityContent.h"
#include "model/device/Progress.h"
#include "model/world/BiomeContent.h"
#include "net/Protocol.h"
#include "player/PlayerMovement.h"
#include "tests/app/PlayGame.h"
#include "world/WorldBiome.h"
#include "world/WorldTime.h"

#include <algorithm>
#include <array>
#include <ctime>
#include <numeric>

namespace bench {

namespace {

using namespace tolvaren;

constexpr int framesPerSecond = 60;
// About 16.67 ms, the yardstick of the reports below and the pace that Frame keeps.
constexpr double frameMs = 1000.0 / framesPerSecond;

// Plays in real time, so that caches cool and workers sleep as they do for a player.
class NightInTheForest {
public:
	// Needs a world that is already hosted. Sets the clock to 22 hours in seconds and plays 120
	// frames, whose times stay in `_times` until somebody takes them.
	NightInTheForest() {
		engine::Screen::SetSize(1280, 720);
		World::MainTime().second = 22 * 3600;
		Frames(2 * framesPerSecond);
		Expect(World::Main().Biomes().GetLocalBiomeId() == BiomeContent::GetID("forest"), "this is no forest");
	}

	// Milliseconds of each frame since the last call.
	std::vector<double> TakeTimes() { return std::exchange(_times, {}); }

	void Frames(int count) {
		for (int i = 0; i < count; i++)
			Frame();
	}
	// The comma plays a frame before it asks, so at least one frame passes even if the condition
	// already holds. These frames are timed like the others.
	void FramesUntil(const std::function<bool()> &isSo, const std::string &what) {
		Await([&] { return Frame(), isSo(); }, what);
	}

private:
	// Only the game's own frame and its interface picture are timed. Healing and respawning happen
	// before that clock starts, and come out of the time left for sleeping. After a frame that
	// took too long the sleep ends at once, and the next one starts its own count, so no frames
	// are hurried to catch up.
	void Frame() {
		const auto start = std::chrono::steady_clock::now();
		// Refilled before each frame, so that the hunters' damage cannot add up to a death, which
		// would end the measurement below.
		LocalPlayer().SetHealth(LocalPlayer().GetStats().maxHealth);
		ReplaceLostCreatures();
		_times.push_back(BestOf(1, [] {
			engine::App::StepFrame(1.f / framesPerSecond);
			engine::BuildUiPicture(); // a headless renderer skips this
		}));
		Expect(Main::IsPlayingWorld() && engine::App::CaughtErrors().empty(), "the world has failed");
		Expect(!LocalPlayer().IsDead(), "the player has died");
		std::this_thread::sleep_until(start + std::chrono::duration<double, std::milli>(frameMs));
	}

	// Keeps the load constant. A slot is filled when it is empty, as all 30 are at first, or when
	// its creature is being destroyed.
	void ReplaceLostCreatures() {
		constexpr const char *kinds[] = {"skeleton", "elf_zombie", "spider", "troll_warrior", "troll_archer"};
		for (std::size_t i = 0; i < _creatures.size(); i++) {
			std::shared_ptr<Entity> &creature = _creatures[i];
			if (creature && !creature->isDestroying)
				continue;
			// Slots are 12 degrees apart, so 30 of them close the circle: slot 0 at 0 degrees,
			// slot 29 at 348. A replacement appears around the player's present position.
			const Vector2 place = LocalPlayer().GetPosition() + Utility::GetDirection(12.f * static_cast<float>(i)) * 8;
			Entity *queued =
				World::MainEntity().ServerQueueSpawnEntity(EntityContent::GetID(kinds[i % std::size(kinds)]), place);
			// Shares ownership with the queued object but points to it as an Entity. This keeps
			// the object alive, so that `isDestroying` can still be read after the world has let
			// go of it.
			creature = {queued->shared_from_this(), queued};
		}
	}

	std::array<std::shared_ptr<Entity>, 30> _creatures;
	std::vector<double> _times;
};

// Covers the frames since the times were last taken, and takes them in turn. At least one frame
// must have been played, because an empty range has no maximum.
void ReportSlowest(const char *what, NightInTheForest &night) {
	Report(what, std::ranges::max(night.TakeTimes()), "the time of a frame", frameMs, 1);
}

void MeasureCommonFrames(NightInTheForest &night) {
	constexpr int count = 10 * framesPerSecond;
	// Drops the frames of the start, so that exactly `count` times are left for the average and
	// the index below.
	night.TakeTimes();
	// Counts the processor time of the whole process, so workers add to it and sleep does not.
	// With several busy threads it can exceed the time that passed.
	const std::clock_t start = std::clock();
	night.Frames(count);
	const double processorMs = 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
	std::vector<double> times = night.TakeTimes();
	std::ranges::sort(times);
	Report("a frame, on average", std::reduce(times.begin(), times.end()) / count, "the time of a frame", frameMs, 0.1);
	// 600 * 99 / 100 = 594 in the sorted times, which leaves five slower frames.
	Report("  one in a hundred", times[count * 99 / 100], "the time of a frame", frameMs);
	Report("  processor time of all threads", processorMs / count, "the time of a frame", frameMs);
}

// Sets the player's position, because a hill could stop a walk.
void MeasureChunkBorders(NightInTheForest &night) {
	// A quarter of a cell in each of 60 frames is 15 cells a second. Quarters are exact in a
	// float, so `gone` gathers no rounding error.
	constexpr float cellsPerFrame = 0.25f, way = 2 * WorldTilemap::CHUNK_SIZE;
	const Vector2 start = LocalPlayer().GetPosition();
	for (float gone = 0; gone < way; gone += cellsPerFrame) {
		LocalPlayer().movement.SetPosition(start + Vector2{gone, 0});
		night.Frames(1);
	}
	ReportSlowest("the slowest on a run through two chunks", night);
}

void MeasureAutosave(NightInTheForest &night, const std::string &path) {
	// With an error code a missing file does not throw: the call then returns the earliest
	// possible time, which is not later than `before`, and the waiting goes on.
	const auto written = [&path] {
		std::error_code whileReplaced;
		return std::filesystem::last_write_time(path, whileReplaced);
	};
	const auto before = written();
	// The key starts the same save as the autosave's timer.
	for (const auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp})
		engine::Input::Feed({kind, engine::Key::H});
	night.FramesUntil([&] { return written() > before; }, "the save");
	// Half a second more, to catch slow frames that follow the replacing of the file.
	night.Frames(framesPerSecond / 2);
	ReportSlowest("the slowest during an autosave", night);
}

// The guest lives in the same process and listens inside the wait conditions. Those run after a
// frame's clock has stopped, so the guest's own work on this thread is not counted as the host's.
void MeasureJoin(NightInTheForest &night, int port) {
	Peer guest(port);
	night.FramesUntil([&] { return guest.Listen().connection != nullptr; }, "a connection");
	Message setup = HandshakeMessage();
	setup.Write(Guid::New().ToText(), Assets::networkVersionId, Progress::DefaultPlayerCharacterType());
	TagSerializerIO::WriteTag(setup, *Progress::CreateGameplayGameData());
	guest.Send(setup);
	night.FramesUntil([&] { return !guest.Listen().handshake.empty(); }, "the snapshot");

	const Vector2Int middle = World::GetChunkIndexPosition(World::Main().Width() / 2, World::Main().Height() / 2);
	// The four chunks that meet at the corner of the middle one.
	for (const Vector2Int offset : {Vector2Int{0, 0}, {-1, 0}, {0, -1}, {-1, -1}}) {
		Message request(ServerActions::RequestWorldChunk);
		request.Write(middle + offset);
		guest.Send(request);
	}
	constexpr auto chunk = static_cast<std::uint16_t>(ClientActions::WorldChunk);
	// Waits for exactly four, one for each request above.
	night.FramesUntil(
		[&] { return std::ranges::count(guest.Listen().world, chunk, &Message::FunctionId) == 4; }, "the chunks");
	night.Frames(framesPerSecond / 2);
	Expect(World::MainPlayer().PlayerCount() == 2, "the guest is not there");
	ReportSlowest("the slowest while a guest joins", night);
}

void MeasureFrames() {
	const BenchGame game;
	RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Forest", 1024);
		const int port = FreePort();
		HostWorld(path, port);
		// One night serves all measurements, so creatures and times carry over. The common frames
		// come first because they discard the times of the start; each measurement then leaves the
		// list empty for the next.
		NightInTheForest night;
		MeasureCommonFrames(night);
		MeasureChunkBorders(night);
		MeasureAutosave(night, path);
		MeasureJoin(night, port);
		std::fflush(stdout);
	});
}

const Benchmark frames{"frame", MeasureFrames};

} // namespace

} // namespace bench
