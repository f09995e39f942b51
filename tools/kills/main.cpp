// Kills the whole game again and again, at random moments while it plays and saves a small world.
//     tools/setup release kills && build/release/kills NEW_FOLDER [COUNT [SEED]]
// The next game then has to load that world, and its file has to be, byte by byte, the last one that was reported as
// saved or the one that was being written. The exit code is 0 when all of this held.
#include "app/worlds/WorldSession.h"
#include "engine/system/Files.h"
#include "foundation/Format.h"
#include "io/Deflate.h"
#include "net/NtpManager.h"
#include "tests/Play.h"
#include "tests/app/PlayGame.h"
#include "tests/chaos/Mischief.h"

#include <csignal>
#include <iostream>
#include <sys/mman.h>
#include <sys/prctl.h>

using namespace tolvaren;
using namespace std::chrono_literals;

namespace {

constexpr const char *worldName = "Mortal";

// What the killed games have saved, in memory that they share with this program.
struct Ledger {
	struct Save {
		std::size_t file, tiles; // hashes
	};

	Save saves[2];                    // the last two; save N is at N % 2
	std::atomic<int> begun, finished; // each the N of a save
	std::atomic<bool> isPlaying;
	int unreported; // complete saves whose game was killed before it could report them
} * ledger;

std::size_t HashOf(const std::vector<std::uint8_t> &bytes) {
	return std::hash<std::string>()({bytes.begin(), bytes.end()});
}

std::size_t HashOfTiles() {
	return std::hash<std::string>()(Digest::Of(World::Main()).tiles);
}

void BeginSave() {
	World &world = World::Main();
	world.Save();
	const int number = ledger->finished + 1;
	ledger->saves[number % 2] = {HashOf(Play::BytesOf(world.CachedSave())), HashOfTiles()};
	ledger->begun = number;
	Main::Session()->QuickSaveWorld([number](bool succeed) {
		if (!succeed)
			_exit(1);
		ledger->finished = number;
	});
}

void MakeFirstSave() {
	PlayWorld(MakeWorld(worldName));
	BeginSave();
	Await([] { return ledger->finished == 1; }, "the first save");
}

void LoadAndCheck() {
	const std::string path = WorldFiles::GetWorldPath(worldName);
	Expect(WorldFiles::ReadWorldHeaders().size() == 1, "the menu does not list just the one world");
	const std::size_t file = HashOf(DeflateDecompress(engine::Files::Read(path)));
	const int number = ledger->saves[ledger->finished % 2].file == file ? ledger->finished : ledger->begun;
	Expect(ledger->saves[number % 2].file == file, "the file is none of the last saves");
	Expect(LoadWorld(path), "the world does not load");
	Expect(ledger->saves[number % 2].tiles == HashOfTiles(), "the tiles are not those that were saved");
	ledger->unreported += number - ledger->finished;
	ledger->begun = ledger->finished = number;
}

// The world goes on changing while its file is written.
[[noreturn]] void PlayAndSave(std::int32_t seed) {
	Main::SingleplayerOnActiveWorld();
	StepIntoWorld();
	World &world = World::Main();
	Mischief mischief(world, seed);
	TolvarenRandom random(seed);
	const std::uint16_t blocks[] = {
		Play::TileId("air", WorldTilemap::BLOCK_INDEX), Play::TileId("stone", WorldTilemap::BLOCK_INDEX)};
	for (ledger->isPlaying = true;; Step(1)) {
		mischief.Act();
		const Vector2Int cell{random.NextInt(world.Width()), random.NextInt(world.Height())};
		world.LimitedServerSetTile(
			cell.x, cell.y, WorldTilemap::BLOCK_INDEX, blocks[random.NextInt(2)], CallerWorld::empty);
		if (ledger->begun == ledger->finished)
			BeginSave();
	}
}

pid_t Launch(const std::string &folder, const std::function<void()> &play) {
	return LaunchGame([&] {
		prctl(PR_SET_PDEATHSIG, SIGKILL);
		Expect(std::freopen((folder + "/game.log").c_str(), "w", stderr), "No log");
		StartGame();
		AgreeIfAsked();
		StepTo("scene_menu");
		play();
	});
}

// Waits for the game's first save, then `lifeInSaves` times as long as that took, and kills the game. False when the
// game has ended by itself.
bool Kill(pid_t game, double lifeInSaves) {
	int status = 0;
	const auto livesUntil = [&](const std::function<bool()> &isSo) {
		for (; !isSo(); std::this_thread::sleep_for(1ms))
			if (waitpid(game, &status, WNOHANG) != 0)
				return false;
		return true;
	};
	if (!livesUntil([] { return ledger->isPlaying.exchange(false); }))
		return false;
	const auto start = std::chrono::steady_clock::now();
	if (!livesUntil([before = ledger->finished.load()] { return ledger->finished != before; }))
		return false;
	std::this_thread::sleep_for((std::chrono::steady_clock::now() - start) * lifeInSaves);
	kill(game, SIGKILL);
	waitpid(game, &status, 0);
	return WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
}

bool KillAgainAndAgain(const std::string &folder, int count, std::int32_t seed) {
	if (AwaitGame(Launch(folder, MakeFirstSave)) != 0)
		return false;
	TolvarenRandom random(seed);
	int amidSave = 0;
	for (int kills = 0; kills < count; kills++) {
		const pid_t game = Launch(folder, [seed = random.NextInt()] {
			LoadAndCheck();
			PlayAndSave(seed);
		});
		if (!Kill(game, 2 * random.NextDouble()))
			return false;
		amidSave += ledger->begun != ledger->finished;
	}
	if (AwaitGame(Launch(folder, LoadAndCheck)) != 0)
		return false;
	std::cout << Format("{0} kills round {1} saves; {2} amid a save, of which {3} left the new file\n", count,
		ledger->finished.load(), amidSave, ledger->unreported);
	return true;
}

} // namespace

int main(int count, char **arguments) {
	int kills = 1000, seed = 1;
	if (count < 2 || (count > 2 && !TryParse(arguments[2], kills)) || (count > 3 && !TryParse(arguments[3], seed)) ||
		!std::filesystem::create_directories(arguments[1])) {
		std::cerr << "kills NEW_FOLDER [COUNT [SEED]]\n";
		return 2;
	}
	const std::string folder = std::filesystem::absolute(arguments[1]);
	setenv("TOLVAREN_DATA", folder.c_str(), 1);
	engine::App::Configure({.name = "Tolvaren", .version = "1.0", .dataVariable = "TOLVAREN_DATA"});
	NtpManager::server.clear(); // nothing leaves this machine
	ledger = new (mmap(nullptr, sizeof(Ledger), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Ledger();

	const bool isWell = KillAgainAndAgain(folder, kills, seed);
	std::cout << (isWell ? "The world has survived\n" : "A game has failed: see " + folder + "/game.log\n");
	return !isWell;
}
