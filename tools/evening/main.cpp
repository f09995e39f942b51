// An evening: a host and five guests, each the whole game in a process of its own, played by random players.
//     tools/setup release evening && build/release/evening NEW_FOLDER [MINUTES [SEED [LOSS_PERCENT DELAY_MS]]]
// After each minute the host stops its world, and then every guest has to see the same world. All guests but the first
// leave and come back at random. NEW_FOLDER gets the logs and the world. The exit code is 0 when no process has logged
// a warning or an error, nobody was thrown out, all have seen the same, and nobody's memory has kept growing (not
// judged in an evening of less than ten minutes).
#include "app/worlds/WorldSession.h"
#include "engine/base/Log.h"
#include "foundation/Format.h"
#include "model/device/Progress.h"
#include "model/items/ItemContent.h"
#include "net/Discovery.h"
#include "net/NtpManager.h"
#include "net/Sync.h"
#include "tests/app/Notes.h"
#include "tests/app/PlayGame.h"
#include "tests/chaos/DescribeWorld.h"
#include "tests/chaos/Mischief.h"
#include "tools/evening/Relay.h"
#include "tools/evening/Seat.h"
#include "world/sync/ChunkStreaming.h"

#include <csignal>
#include <deque>
#include <fstream>
#include <iostream>

using namespace tolvaren;
using namespace std::chrono_literals;

namespace {

using Time = Seat::Time;

constexpr int guestCount = 5, worldSide = 512;
constexpr auto patience = 60s;

struct Plan {
	std::string folder;
	int rounds = 20; // each a minute of play and a pause to compare the worlds
	std::int32_t seed = 1;
	std::optional<Relay::Line> line;
	int port = FreePort();
} plan;

std::string NameOf(int seat) {
	return seat == 0 ? "host" : Format("guest{0}", seat);
}

// ---- Notes between the processes, and reports

Notes notes;

std::string NoteOf(const char *what, int round, int seat) {
	return Format("{0}-{1}-{2}", round, what, NameOf(seat));
}

bool HaveAllTold(const char *note, int round) {
	for (int seat = 1; seat <= guestCount; seat++)
		if (!notes.Has(NoteOf(note, round, seat)))
			return false;
	return true;
}

void Report(const std::string &text) {
	engine::Log::Info("evening: " + text);
}

void ReportFault(const std::string &text) {
	engine::Log::Warning(text);
}

// Returns false after the time-out.
bool Repeat(const std::function<void()> &frame, const std::function<bool()> &isDone) {
	for (const Time::time_point end = Time::now() + patience; !isDone(); frame())
		if (Time::now() > end)
			return false;
	return true;
}

// Memory may grow in the first half of the evening, when everything happens for the first time.
void JudgeMemory(const std::vector<std::int64_t> &byRound) {
	std::string figures;
	for (const std::int64_t bytes : byRound)
		figures += Format(" {0}", bytes >> 20);
	Report("megabytes at each rest:" + figures);
	if (byRound.size() >= 10 && byRound.back() > byRound[byRound.size() / 2] * 11 / 10)
		ReportFault("Memory keeps growing");
}

// ---- The host

void HostRound(Seat &seat, Mischief &mischief, int round) {
	for (const Time::time_point end = Time::now() + 1min; Time::now() < end; seat.Play())
		mischief.Act();

	notes.Tell(NoteOf("rest", round, 0));
	Expect(Repeat([&] { seat.Rest(); }, [&] { return HaveAllTold("ready", round); }), "A guest does not come to rest");
	// The host runs no frames now: its world stands still, while the network delivers what is on its way.
	notes.Tell(NoteOf("world", round, 0), DescribeWorld());
	Await([&] { return HaveAllTold("done", round); }, "the guests' verdicts");
	notes.Tell(NoteOf("go on", round, 0));
}

void PlayHost() {
	Expect(Finish([](auto done) {
		return Main::CreateWorld({worldSide, worldSide, ToText(plan.seed), "Ours"}, done);
	}),
		"No world");
	const std::string path = WorldFiles::GetWorldPath("Ours");
	HostWorld(path, plan.port, 1 + guestCount);
	World::MainEntity().spawnCycleChanceMultiplier = 1;
	notes.Tell(NoteOf("open", 0, 0));
	{
		Seat seat(plan.seed);
		Mischief mischief(World::Main(), plan.seed);
		std::vector<std::int64_t> memory;
		for (int round = 0; round < plan.rounds; round++) {
			HostRound(seat, mischief, round);
			memory.push_back(engine::App::UsedMemory());
		}
		Expect(Repeat([&] { seat.Rest(); }, [] { return HaveAllTold("gone", 0); }), "A guest stays");
		Report(Format("{0} of {1} items used, {2} crafts, {3} creatures sent, {4} deaths, {5} joins, {6} own trades",
			mischief.usedItems.size(), ItemContent::All().size() - 1, mischief.crafts, mischief.creatures,
			mischief.deaths, mischief.joins, seat.Trades()));
		Report(Format("{0} bosses summoned, {1} changes of hero", mischief.summons, mischief.heroChanges));
		JudgeMemory(memory);
	}
	Main::QuitWorld();
	StepOutOfWorld();
	Expect(!IsShown("message") && LoadWorld(path), "The world of the evening does not load");
}

// ---- A guest

// On a bad line, each attempt has a relay of its own. The previous relay stays, because it may still have to deliver
// the guest's disconnect message.
bool TryJoin(std::deque<Relay> &relays, std::int32_t seed) {
	if (relays.size() > 1)
		relays.pop_front();
	const int port = plan.line ? relays.emplace_back(plan.port, *plan.line, seed).Port() : plan.port;
	return Finish([port](auto done) { return Main::JoinWorld("127.0.0.1", port, done); });
}

// A guest whose disconnect message was lost counts as present until the host's time-out, so the host may be full.
void Join(std::deque<Relay> &relays, std::int32_t seed) {
	for (const Time::time_point end = Time::now() + patience; !TryJoin(relays, seed++);) {
		Expect(plan.line && Time::now() < end, "The host does not let it in");
		ExpectMessage(GetReason(DisconnectId::SERVER_FULL, "127.0.0.1", relays.back().Port()));
		Report("the host was full");
		std::this_thread::sleep_for(3s);
	}
	StepIntoWorld();
}

void Leave() {
	Main::QuitWorld();
	StepOutOfWorld();
}

// The host sends only the chunks that the guest lacks.
void FetchAllChunks(Seat &seat) {
	const World &world = World::Main();
	std::vector<Vector2Int> chunks;
	for (int x = 0; x < world.GetWorldChunkWidth(); x++)
		for (int y = 0; y < world.GetWorldChunkHeight(); y++)
			AskHost(ServerActions::RequestWorldChunk, PacketFlag::Reliable, chunks.emplace_back(Vector2Int{x, y}));
	const auto isLoaded = [&world](Vector2Int chunk) { return world.Streaming().IsChunkLoaded(chunk); };
	Expect(Repeat([&] { seat.Rest(); }, [&] { return std::ranges::all_of(chunks, isLoaded); }), "Chunks do not come");
}

bool AgreesAtRest(Seat &seat, int number, int round) {
	FetchAllChunks(seat);
	notes.Tell(NoteOf("ready", round, number));
	Expect(Repeat([&] { seat.Rest(); }, [&] { return notes.Has(NoteOf("world", round, 0)); }),
		"The host does not come to rest");
	const std::string ofHost = notes.Read(NoteOf("world", round, 0));
	const Time::time_point end = Time::now() + 15s;
	while (DescribeWorld() != ofHost) {
		if (Time::now() > end) {
			notes.Tell(NoteOf("world", round, number), DescribeWorld());
			ReportFault("Another world than the host's: " + notes.PathOf(NoteOf("world", round, number)));
			return false;
		}
		for (int frame = 0; frame < 10; frame++)
			seat.Rest();
	}
	return true;
}

void PlayGuest(int number) {
	const std::int32_t seed = plan.seed * 100 + number;
	TolvarenRandom random(seed + 50);
	std::deque<Relay> relays;
	Await([] { return notes.Has(NoteOf("open", 0, 0)); }, "the host");
	Join(relays, random.NextInt());

	Seat seat(seed);
	std::vector<std::int64_t> memory;
	int agreements = 0;
	for (int round = 0; round < plan.rounds; round++) {
		for (; !notes.Has(NoteOf("rest", round, 0)); seat.Play())
			if (number > 1 && random.NextBool(3000)) {
				Leave();
				Join(relays, random.NextInt());
			}
		agreements += AgreesAtRest(seat, number, round);
		memory.push_back(engine::App::UsedMemory());
		notes.Tell(NoteOf("done", round, number));
		Expect(Repeat([&] { seat.Rest(); }, [&] { return notes.Has(NoteOf("go on", round, 0)); }),
			"The host does not go on");
	}
	Leave();
	notes.Tell(NoteOf("gone", 0, number));
	Report(Format("the same world at {0} of {1} rests, {2} trades", agreements, plan.rounds, seat.Trades()));
	JudgeMemory(memory);
}

// ---- All six

std::string LogPath(int seat) {
	return Format("{0}/{1}.log", plan.folder, NameOf(seat));
}

void UnlockAllHeroes() {
	for (const Progress::PlayerCharacterTypeStoreItem &hero : Progress::PlayerCharacterStoreItems()) {
		Progress::AddElementalRunes(hero.cost);
		Progress::SummonPlayerCharacter(hero.id);
	}
}

pid_t Launch(int seat) {
	return LaunchGame([seat] {
		Expect(std::freopen(LogPath(seat).c_str(), "w", stderr), "No log");
		std::setbuf(stderr, nullptr);
		StartInMenu(NameOf(seat));
		UnlockAllHeroes();
		seat == 0 ? PlayHost() : PlayGuest(seat);
	});
}

// When one game fails, the others are killed.
bool AwaitAll(std::vector<pid_t> games) {
	bool isWell = true;
	for (int status; !games.empty();) {
		std::erase(games, wait(&status));
		if (status == 0 || !std::exchange(isWell, false))
			continue;
		std::cout << "A game has failed"
				  << (WIFSIGNALED(status) ? Format(": {0}\n", strsignal(WTERMSIG(status))) : "\n");
		std::this_thread::sleep_for(1s); // so that the others can log what they notice
		for (const pid_t game : games)
			kill(game, SIGKILL);
	}
	return isWell;
}

// Prints the reports and the faults of a log; false if there is a fault.
bool ShowLog(int seat) {
	// Not all faults are logged as warnings, so each line with one of these words is a fault. Harmless failures, of the
	// sound card or the time server, cannot occur: these games use neither.
	const char *faultWords[] = {"arning", "rror", "Failed", "Overflow", "as expected", "succeed : False"};
	bool isWell = true;
	std::ifstream log(LogPath(seat));
	for (std::string line; std::getline(log, line);) {
		const auto has = [&line](const char *words) { return line.find(words) != std::string::npos; };
		const bool isFault = std::ranges::any_of(faultWords, has);
		if (isFault || line.starts_with("evening: "))
			std::cout << NameOf(seat) << ": " << line << "\n";
		isWell &= !isFault;
	}
	return isWell;
}

bool ReadPlan(const std::vector<std::string> &words) {
	int numbers[] = {plan.rounds, plan.seed, 0, 0};
	if (words.empty() || words.size() > 1 + std::size(numbers))
		return false;
	for (std::size_t i = 1; i < words.size(); i++)
		if (!TryParse(words[i], numbers[i - 1]))
			return false;
	plan.folder = std::filesystem::absolute(words[0]);
	plan.rounds = numbers[0];
	plan.seed = numbers[1];
	if (words.size() > 3)
		plan.line = {numbers[2], std::chrono::milliseconds(numbers[3])};
	notes.folder = plan.folder + "/notes";
	return std::filesystem::create_directories(notes.folder);
}

} // namespace

int main(int count, char **arguments) {
	if (!ReadPlan({arguments + 1, arguments + count})) {
		std::cerr << "evening NEW_FOLDER [MINUTES [SEED [LOSS_PERCENT DELAY_MS]]]\n";
		return 2;
	}
	setenv("TOLVAREN_DATA", plan.folder.c_str(), 1);
	engine::App::Configure({.name = "Tolvaren", .version = "1.0", .dataVariable = "TOLVAREN_DATA"});
	NtpManager::server.clear(); // nothing leaves this machine
	Discovery::address = "127.0.0.1";
	Discovery::port = FreePort();

	std::vector<pid_t> games;
	for (int seat = 0; seat <= guestCount; seat++)
		games.push_back(Launch(seat));
	bool isWell = AwaitAll(games);
	for (int seat = 0; seat <= guestCount; seat++)
		isWell &= ShowLog(seat);
	std::cout << (isWell ? "A good evening\n" : "A bad evening\n");
	return !isWell;
}
