/*
 * Follows a world through its life as a file: made, loaded, played, saved, repaired, migrated,
 * backed up and deleted, above all when one of these steps fails. The tests drive the game through
 * its menu or through Main, spoil files, folders or generation passes on purpose, and then compare
 * the message shown and the bytes on disk. The rule behind most of them is that a failure is told
 * to the player and leaves the last good file as it was. RunGame gives each scenario a game of its
 * own, so changed passes, file limits and data folders do not reach the next; StartAgain picks up
 * the folder of an earlier game.
 */
#include "app/MainCanvas.h"
#include "app/worlds/WorldSession.h"
#include "engine/Clock.h"
#include "engine/system/Files.h"
#include "io/Deflate.h"
#include "io/TagWorldSave.h"
#include "model/Assets.h"
#include "model/actors/EntityContent.h"
#include "model/device/Progress.h"
#include "model/device/Settings.h"
#include "model/items/Item.h"
#include "model/items/ItemData.h"
#include "model/world/WorldEventContent.h"
#include "model/world/WorldGenerationContent.h"
#include "tests/app/PlayGame.h"
#include "tests/world/ClosingView.h"
#include "world/WorldEventManager.h"
#include "world/WorldTime.h"

#include <csignal>
#include <doctest/doctest.h>
#include <fstream>
#include <sys/resource.h>

using namespace tolvaren;
using engine::Files;

namespace {

std::vector<std::string> Backups() {
	return Files::List(engine::App::DataFolder() + "/backups", "*");
}

// Rewrites a world file with a change that the game itself would not make. It touches this file
// alone; the second copy in tempsave stays as it was, which the repair test relies on.
void ChangeFile(const std::string &path, const std::function<void(TagWorldSave &)> &change) {
	TagWorldSave save;
	std::ifstream old(path, std::ios::binary);
	InflateReader reader(old);
	save.ReadReplaceAll(reader, true);
	change(save);
	// The change has to be made before the save is serialized, because WriteFile writes the bytes
	// collected here.
	ByteWriter compounds;
	save.SerializeAll();
	save.Write(compounds);
	// Opening the stream empties the file, so this must come after the old content has been read.
	std::ofstream file(path, std::ios::binary);
	save.WriteFile(file, compounds);
}

// From now on no world can be written, as on a full disk.
void BlockSaving() {
	const std::string folder = engine::App::DataFolder() + "/tempsave";
	// An empty file takes the place of the folder, so each save fails with "cannot make the
	// folder". Deleting that file lifts the block.
	std::filesystem::remove_all(folder);
	Files::Replace(folder, {});
}

// While this object lives, the data folder is gone, as if it were on a USB stick that was pulled out.
struct PulledOut {
	const std::string folder = engine::App::DataFolder();

	// The link leads nowhere, so files below it cannot be opened, and the folder cannot be created
	// anew either, because its name is taken.
	PulledOut() {
		std::filesystem::rename(folder, folder + ".away");
		std::filesystem::create_symlink("nowhere/at/all", folder);
	}
	// Removes the link itself, not its target. This has to come first, because a folder cannot be
	// renamed onto a link.
	~PulledOut() {
		std::filesystem::remove(folder);
		std::filesystem::rename(folder + ".away", folder);
	}
};

// From now on no file can grow beyond that size: the attempt fails if the reaction is SIG_IGN, and kills the process if
// it is SIG_DFL. Switches the log off, which may be a file too.
void LimitFiles(std::size_t bytes, void (*reaction)(int)) {
	// Soft and hard limit are the same, so the limit lasts for the rest of the process; use it
	// only inside a game that ends afterwards. The zero limit for core files keeps a kill from
	// leaving a dump.
	const rlimit size{bytes, bytes}, noCore{};
	Expect(std::freopen("/dev/null", "w", stdout) && std::freopen("/dev/null", "w", stderr) &&
			setrlimit(RLIMIT_CORE, &noCore) == 0 && setrlimit(RLIMIT_FSIZE, &size) == 0,
		"no limit");
	std::signal(SIGXFSZ, reaction);
}

// Records each stage it passes and throws in the chosen one. With an empty failingStage it never
// throws, since no stage has an empty name.
struct FailingPass : WorldGeneration {
	std::string failingStage, stages;

	void Enter(const std::string &stage) {
		// Noted before the throw, so the failing stage is part of the record: a failure in "pre"
		// reads "pre failed ", the second word coming from ExitGenerate.
		stages += stage + " ";
		if (stage == failingStage)
			throw Error("no luck");
	}
	void PreGenerate(World &, Reference<std::string> &) override { Enter("pre"); }
	void OnGenerate(World &, Reference<std::string> &) override { Enter("on"); }
	void PostGenerate(World &, Reference<std::string> &) override { Enter("post"); }
	void ExitGenerate(World &, bool succeed, Reference<std::string> &) override { Enter(succeed ? "done" : "failed"); }
};

void QuickSave() {
	// The callback refers to this local variable, so the function must not return before the
	// result is there. It is atomic in case the result comes from another thread.
	std::atomic<bool> isDone = false;
	Main::Session()->QuickSaveWorld([&isDone](bool) { isDone = true; });
	StepUntil([&isDone] { return isDone.load(); }, "the result");
	// Gives the game a step to react to the result, so that callers can look for a message at
	// once.
	Step(1);
}

// Starts the game for the player that StartInMenu has made.
void StartAgain() {
	// Needs a game in which StartInMenu has not run: the path is built from the current data
	// folder, and in a started game that is the player's own already.
	setenv("TOLVAREN_DATA", (engine::App::DataFolder() + "/player").c_str(), 1);
	StartGame();
	StepTo("scene_menu");
}

void OpenWorldList() {
	Click("tolvaren:ui.menu.single_player");
}

} // namespace

TEST_CASE("world life: a world is made in the menu, played, paused, left, and found as it was") {
	CHECK(RunGame([] {
		StartInMenu();
		OpenWorldList();
		Click("new world");
		Type("world name", "Home");
		Click("create world");
		// Escape while the world is being made must not break off the creation; the list still has
		// to appear with the new world in it.
		Hit(engine::Key::Escape);
		StepUntil([] { return IsShown("world list"); }, "the list");
		const WorldFileHeader made = WorldFiles::ReadWorldHeaders().at(0);
		// No seed was typed, so the form has to supply one of 12 characters.
		Expect(made.name == "Home" && made.width == 1024 && made.seed.size() == 12, "what the form said");

		Click("go_world_choose_button_ui");
		Click("yes");
		StepIntoWorld();
		Answer("/give 0 wood 5");
		Hit(engine::Key::Escape);
		const double pausedAt = World::MainTime().second;
		Click("graphics tab");
		// Changing a setting in the paused menu must not let the world move on.
		Settings::SetGraphicsLightQuality(0);
		Step(5);
		Expect(World::MainTime().second == pausedAt && engine::Clock::Scale() == 0, "the menu stops the world");
		Click("resume");
		Step(2);
		Expect(World::MainTime().second > pausedAt, "and it goes on");

		Click("open menu");
		// Read while the menu holds the clock, so the saved value must match it exactly and not
		// just roughly.
		const double leftAt = World::MainTime().second;
		Click("leave");
		StepOutOfWorld();
		Expect(engine::Clock::Scale() == 1 && !IsShown("message") && !IsShown("transition"), "a living menu");
		// Loading alone does not enter the world, so the clock is compared before play can move it
		// on.
		Expect(LoadWorld(made.path) && World::MainTime().second == leftAt, "the clock is kept");
		Main::SingleplayerOnActiveWorld();
		StepIntoWorld();
		Expect(WoodInBag() == 5, "and the bag");
	}) == 0);
}

TEST_CASE("world life: the form keeps what was typed until its world is made") {
	CHECK(RunGame([] {
		StartInMenu();
		FailingPass pass;
		pass.failingStage = "pre";
		// Replaces all generation passes by this one, so making a world takes no work and fails
		// exactly when the test says so. The list keeps a pointer to a local object, which must
		// outlive every generation.
		const_cast<std::vector<WorldGeneration *> &>(WorldGenerationContent::All()) = {&pass};
		const auto expectFields = [](const std::string &name, const std::string &seed) {
			Click("new world");
			for (const auto &[field, text] : {std::pair{"world name", name}, {"world seed", seed}})
				Expect(engine::Scenes::Require(field).Require<TextInputField>().text == text, field);
		};
		OpenWorldList();
		Click("new world");
		Type("world name", "Home");
		Type("world seed", "luck");
		// The text must survive going back and a failed creation. Only the success further below
		// empties both fields.
		Click("back");
		expectFields("Home", "luck");
		Click("create world");
		ExpectMessage("Error when generating world, ex : no luck");
		expectFields("Home", "luck");
		pass.failingStage.clear();
		Click("create world");
		StepUntil([] { return IsShown("world list"); }, "the list");
		expectFields("", "");
	}) == 0);
}

TEST_CASE("world life: a damaged file is never overwritten by its load, and can be repaired") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Home");
		// Writes a tile value with which the load fails but the repair can cope, unlike the other
		// files here, which are no whole worlds.
		ChangeFile(path, [](TagWorldSave &save) { save.WriteTileData(3, 3, {.layers = {{{9999}}}}); });
		const std::vector<std::uint8_t> damaged = Files::Read(path);
		Files::Replace(WorldFiles::GetWorldPath("garbage"), {1, 2, 3, 4, 5});
		Files::Replace(WorldFiles::GetWorldPath("empty"), {});
		// The link points to itself, so opening it fails although the name exists; listing the
		// worlds has to get past it.
		std::filesystem::create_symlink("loop.world", WorldFiles::GetWorldPath("loop"));
		const std::string half = WorldFiles::GetWorldPath("half");
		// The first half of the bytes, as if the file had been cut off.
		Files::Replace(half, {damaged.begin(), damaged.begin() + std::ssize(damaged) / 2});
		for (const std::string &bad :
			{half, WorldFiles::GetWorldPath("garbage"), WorldFiles::GetWorldPath("missing")}) {
			Expect(!LoadWorld(bad), "it loads");
			ExpectMessage("Error loading world, ex : ");
		}
		Expect(!Finish([&](auto done) { return Main::FixWorld(half, done); }), "half a world is repaired");
		ExpectMessage("Error fixing world, ex : ");
		// The failed load has marked the file for repair, and a failed repair must not take the
		// mark away.
		Expect(WorldFiles::IsWorldNeedFixing(half), "the offer stays");
		// Sets the mark back by the full time span, which makes it expire without waiting.
		WorldFiles::AddWorldNeedFixing(half, DateTime::UtcNow() - WorldFiles::fixingTimeSpan);
		Expect(!WorldFiles::IsWorldNeedFixing(half), "but not for ever");
		// Takes the cut-off world out of the way, so that the list holds Home alone and the clicks
		// below meet the right entry.
		WorldFiles::DeleteWorld(half);

		OpenWorldList();
		Click("go_world_choose_button_ui");
		Click("yes");
		ExpectMessage("Error loading world, ex : ");
		Expect(Files::Read(path) == damaged, "the file is untouched");
		// The garbage, the empty file and the link are still in the folder at this point, yet only
		// Home may be counted.
		Expect(WorldFiles::ReadWorldHeaders().size() == 1, "garbage is not listed");
		Click("properties");
		Click("repair world");
		Click("yes");
		StepUntil([] { return IsShown("world list"); }, "the list");
		Expect(!IsShown("message") && !WorldFiles::IsWorldNeedFixing(path), "it is repaired");
		PlayWorld(path);
	}) == 0);
}

TEST_CASE("world life: a repair first keeps the file and its second copy, and never empties much of a world") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Home"), folder = engine::App::DataFolder();
		const auto removeTiles = [&](int count) {
			ChangeFile(path, [count](TagWorldSave &save) {
				// Each i gives a cell of its own: 0 to 999 fill ten columns of 100 cells, and 1000
				// falls on (10, 0).
				for (int i = 0; i < count; i++)
					save.WriteTileData(i / 100, i % 100, {.layers = {{{9999}}}});
			});
			return Files::Read(path);
		};
		const auto repair = [&] { return Finish([&](auto done) { return Main::FixWorld(path, done); }); };
		// The second copy that each save keeps in tempsave, next to the file in the folder of the
		// worlds.
		const auto copy = [&] { return Files::Read(folder + "/tempsave/Home.world"); };
		const std::vector<std::uint8_t> good = copy(), damaged = removeTiles(1000);
		// A file in place of the backup folder makes the backup fail, and then neither the world
		// nor its second copy may be changed.
		Files::Replace(folder + "/backups", {});
		Expect(!repair(), "it is repaired without a backup");
		ExpectMessage("Error fixing world, ex : cannot make the folder");
		Expect(Files::Read(path) == damaged && copy() == good, "something is written");

		Files::Delete(folder + "/backups");
		const std::string copyPath = folder + "/tempsave/Home.world";
		Files::Delete(copyPath);
		// With a folder in the place of the second copy, only the world file itself can be backed
		// up. The repair must then give up and remove the backup it has already made.
		Files::MakeFolder(copyPath);
		Expect(!repair() && Backups().empty(), "half a backup stays");
		ExpectMessage("Error fixing world, ex : cannot write");

		Files::Delete(copyPath);
		Files::Replace(copyPath, good);
		using std::filesystem::perms;
		// The second copy may only be read now. The repair has to succeed all the same and leave a
		// copy that its owner can write, or later saves would fail on it.
		std::filesystem::permissions(copyPath, perms::owner_read);
		Expect(repair() && Backups().size() == 2, "it is repaired");
		// Root could save in any case, so this looks at what its owner may do now.
		Expect(std::filesystem::status(copyPath).permissions() == (perms::owner_read | perms::owner_write),
			"its second copy stays write-protected");
		// Here the first entry of the list is the damaged file and the second its older copy, so
		// neither state is lost through the repair.
		Expect(Files::Read(Backups()[0]) == damaged && Files::Read(Backups()[1]) == good, "both are kept");

		// The previous repair emptied 1000 cells and was allowed. One cell more crosses the limit,
		// so this one must be refused before anything is written.
		const std::vector<std::uint8_t> repaired = copy(), ruined = removeTiles(1001);
		Expect(!repair(), "a ruin is repaired");
		ExpectMessage("Error fixing world, ex : More than 1000 cells would be emptied");
		Expect(Files::Read(path) == ruined && copy() == repaired && Backups().size() == 2, "something is written");
	}) == 0);
}

TEST_CASE("world life: an old world is migrated after a backup, a newer one is left alone, and both can be deleted") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Home");
		ChangeFile(path, [](TagWorldSave &save) { save.HeaderPlaceHolder("world_version_id", 1); });
		const std::vector<std::uint8_t> old = Files::Read(path);
		const std::string backups = engine::App::DataFolder() + "/backups";
		// Blocks the backup folder with a file, because a migration without a backup must not
		// begin.
		Files::Replace(backups, {});
		Expect(!Finish([&](auto done) { return Main::MigrateWorld(path, done); }), "it is migrated without a backup");
		ExpectMessage("Error migrating world, ex : cannot make the folder");
		Expect(Files::Read(path) == old, "something is written");
		Files::Delete(backups);

		OpenWorldList();
		Click("go_world_choose_button_ui");
		Click("yes");
		// Saying yes to an old world migrates it and leads back to the list, not into the world.
		StepUntil([] { return IsShown("world list"); }, "the list");
		Expect(WorldFiles::ReadWorldHeaders().at(0).worldVersionId == Assets::versionId, "it is up to date");
		Expect(Backups().size() == 1 && Files::Read(Backups()[0]) == old, "the old file is kept");

		ChangeFile(path, [](TagWorldSave &save) { save.HeaderPlaceHolder("world_version_id", 3); });
		// Leaves the page and opens it again, so that the list reads the changed header.
		Click("back");
		OpenWorldList();
		Click("go_world_choose_button_ui");
		Click("properties");
		Click("migrate world");
		Expect(!IsShown("question"), "nothing is offered for a newer world");
		// The first answer must keep the file, which is checked at the start of the second turn;
		// the second deletes it.
		for (const char *answer : {"no", "yes"}) {
			Expect(Files::Exists(path), "it is still there");
			Click("delete world");
			Click(answer);
		}
		Expect(!Files::Exists(path) && IsShown("no worlds"), "it is gone");
		Expect(Files::List(engine::App::DataFolder() + "/tempsave", "*").empty(), "its second copy is left");
		// Deleting a world takes its second copy along, but the backup from the migration has to
		// stay.
		Expect(Backups().size() == 1, "the backup is gone too");
	}) == 0);
}

TEST_CASE("world life: an error saves nothing, keeps a copy inside the backups, and says each reason once") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Home");
		// The name in the header leads out of the folder, while the file is called Home. The
		// backup must stay inside the backup folder and go by Home.
		ChangeFile(path, [](TagWorldSave &save) { save.HeaderPlaceHolder("world_name", std::string("../../x")); });
		const std::vector<std::uint8_t> good = Files::Read(path);
		PlayWorld(path);
		// Added after the local player has spawned, so it first throws for the player that is
		// spawned next, inside the update of the world.
		World::MainPlayer().onPlayerSpawn.Add([](int) { throw KeyNotFoundError("no luck"); });
		World::MainPlayer().ServerSpawnPlayer(1, Guid::New(), 0, Progress::CreateGameplayGameData());
		Step(1);
		// The error has already asked for a quit. Further reasons are added to its message, and a
		// repeated one is dropped, so the text ends in a single "More".
		Main::QuitWorld("More");
		Main::QuitWorld("More");
		ExpectMessage("Error when tick updating world, KeyNotFoundError, ex no luck.\nMore");
		Expect(PopupManager::instance->popupMessageText->text.ends_with("luck.\nMore"), "a reason twice");
		Expect(Files::Read(path) == good, "the file is untouched");
		Expect(Backups().size() == 1 && Backups()[0].find("backups/Home") != std::string::npos, "the copy");
	}) == 0);
}

TEST_CASE("world life: a save that fails says so, and leaves the last good file") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Home");
		const std::vector<std::uint8_t> good = Files::Read(path);
		BlockSaving();
		// Creating a world includes its first save, so a failing save must make the whole creation
		// fail and leave nothing in the list.
		Expect(!Finish([](auto done) { return Main::CreateWorld({64, 64, "", "Lost"}, done); }), "it is made");
		ExpectMessage("Error on world saving.\ncannot make the folder");
		Expect(WorldFiles::ReadWorldHeaders().size() == 1, "it is listed");
		Expect(!Finish([&](auto done) { return Main::FixWorld(path, done); }), "it is repaired");
		ExpectMessage("Error fixing world, ex : Error on world saving.\ncannot make the folder");

		bool hasQuit = false;
		const Subscription quit = engine::App::onQuit.Listen([&] { hasQuit = true; });
		PlayWorld(path);
		// Closing the window saves first. Since that fails, the program has to stay until the
		// message has been read; ExpectMessage dismisses it, and only then may onQuit come.
		engine::App::closeHandler();
		StepUntil([] { return IsShown("message"); }, "the message");
		Expect(!hasQuit && Files::Read(path) == good, "the window stays for it");
		ExpectMessage("Error on world saving.\ncannot make the folder");
		Expect(hasQuit, "and then closes");
	}) == 0);
}

TEST_CASE("world life: that saving fails is told in the world, once until it has worked again, and the play goes on") {
	CHECK(RunGame([] {
		StartInMenu();
		PlayWorld(MakeWorld("Home"));
		const std::string folder = engine::App::DataFolder();
		// The second turn proves that the successful save at the end of the first makes the game
		// tell a new failure again.
		for (int times = 0; times < 2; times++) {
			BlockSaving();
			QuickSave();
			ExpectMessage("The world could not be saved:\ncannot ");
			World::Main().name = std::to_string(times); // so that another backup would have a name of its own
			QuickSave();
			Expect(!IsShown("message"), "it is told again");
			Expect(Backups().size() == 1, "the same file is kept again");
			Files::Delete(Backups()[0]);
			QuickSave();
			// Saving still fails here, so the missing backup has to be made anew, although no
			// message is shown for it.
			Expect(Backups().size() == 1, "a removed backup is not made again");
			Files::Delete(Backups()[0]);
			// Removes the file that blocks the folder, so the next save works and ends the series
			// of failures.
			Files::Delete(folder + "/tempsave");
			QuickSave();
		}
		const double before = World::MainTime().second;
		Step(1);
		Expect(World::MainTime().second > before && !Main::Session()->IsQuitRequested(), "the world stands still");
	}) == 0);
}

TEST_CASE("world life: what fails while the data folder is away is told, and works once it is back") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Home");
		// emplace starts an outage and reset ends it, because the constructor and destructor of
		// PulledOut move the folder.
		std::optional<PulledOut> outage;
		struct : WorldGeneration {
			std::function<void()> onExit;
			void ExitGenerate(World &, bool, Reference<std::string> &) override { onExit(); }
		} lastPass;
		// The folder vanishes when the last pass exits, after the generation and before the save,
		// so it is the save that fails.
		lastPass.onExit = [&] { outage.emplace(); };
		auto &passes = const_cast<std::vector<WorldGeneration *> &>(WorldGenerationContent::All());
		passes.push_back(&lastPass);
		const auto make = [](auto done) { return Main::CreateWorld({64, 64, "", "New"}, done); };
		Expect(!Finish(make), "a world is made of nothing");
		ExpectMessage("Error on world saving.");
		// The pass must go before the next creation, or it would pull the folder out again.
		passes.pop_back();

		for (const auto &[action, message] :
			{std::pair{&Main::LoadWorld, "Error loading world, ex : "}, {&Main::FixWorld, "Error fixing world, ex : "},
				{&Main::MigrateWorld, "Error migrating world, ex : "}}) {
			Expect(!Finish([&](auto done) { return action(path, done, {}); }), message);
			ExpectMessage(message);
		}
		std::string reason;
		// Even the check of a new world's settings looks at the disk, so it has to give a reason
		// and not throw.
		Expect(!WorldFiles::ConfigIsValid({64, 64, "", "New"}, reason) && reason.starts_with("cannot "), reason);
		outage.reset();
		Expect(Finish(make), "no world is made any more");

		PlayWorld(path);
		const std::vector<std::uint8_t> before = Files::Read(path);
		outage.emplace();
		QuickSave();
		ExpectMessage("The world could not be saved:\ncannot ");
		outage.reset();
		QuickSave();
		// Play has moved on since the file was read, so changed bytes show that this save has gone
		// through after the failed one.
		Expect(Files::Read(path) != before, "no save works any more");

		// Quits with an error while the folder is away. The reason must still be shown, and the
		// world must open again afterwards.
		outage.emplace();
		Main::QuitWorld("no luck", true);
		ExpectMessage("no luck");
		outage.reset();
		PlayWorld(path);
	}) == 0);
}

TEST_CASE("world life: a full disk or a kill in the middle of a save leaves the last good file, and no half one") {
	const std::string path = engine::App::DataFolder() + "/player/worlds/Home.world";
	// REQUIRE, not CHECK, because everything below needs this file. The paths in this test contain
	// "/player" since they are built outside the game that StartInMenu starts.
	REQUIRE(RunGame([] { StartInMenu(), MakeWorld("Home"); }) == 0);
	const std::vector<std::uint8_t> good = Files::Read(path);
	const auto quitWithoutRoom = [&](void (*reaction)(int)) {
		return RunGame([&] {
			StartAgain();
			PlayWorld(path);
			// Half the size of the good file, so the write begins and breaks off in the middle.
			// The limit comes after the world has been entered and therefore strikes the save on
			// quitting.
			LimitFiles(good.size() / 2, reaction);
			Main::QuitWorld();
			ExpectMessage("Error on world saving.");
		});
	};
	CHECK(quitWithoutRoom(SIG_IGN) == 0);
	// The backup could not be written in full either, and a partial one must not stay.
	CHECK(Files::List(engine::App::DataFolder() + "/player/backups", "*").empty());
	// Here the signal kills the game during the write, which RunGame reports as -1. No code of the
	// game can clean up after that.
	CHECK(quitWithoutRoom(SIG_DFL) == -1);
	CHECK(Files::Read(path) == good);

	CHECK(RunGame([&] {
		StartAgain();
		PlayWorld(path);
		Main::QuitWorld();
		StepOutOfWorld();
		// Remains of the killed save must neither stop the next one nor show up as a second world.
		Expect(Files::Read(path) != good && WorldFiles::ReadWorldHeaders().size() == 1, "what was left is in the way");
	}) == 0);
}

TEST_CASE("world life: a generation pass that fails ends the creation, and not the next one") {
	CHECK(RunGame([] {
		StartInMenu();
		FailingPass pass;
		// Added behind the real passes, so these run as well. The pass is a local object and has
		// to outlive the creations below.
		const_cast<std::vector<WorldGeneration *> &>(WorldGenerationContent::All()).push_back(&pass);
		for (const auto &[stage, stages, message] : {
				 std::tuple{"pre", "pre failed ", "Error when generating world, ex : no luck"},
				 {"on", "pre on failed ", "Error when generating world, ex : no luck"},
				 {"done", "pre on post done ", "Error when exiting world generation, ex : no luck"},
			 }) {
			pass.failingStage = stage;
			Expect(!Finish([](auto done) { return Main::CreateWorld({64, 64, "", "Home"}, done); }), "it is made");
			ExpectMessage(message);
			// exchange hands out the record and empties it for the next case in one go.
			Expect(std::exchange(pass.stages, "") == stages, "other stages have run");
			Expect(WorldFiles::ReadWorldHeaders().empty(), "half a world is saved");
		}
		pass.failingStage.clear();
		PlayWorld(MakeWorld("Home"));
	}) == 0);
}

TEST_CASE("world life: a quit that fails ends the program, in the menu after a message") {
	// The same failure is tried in a world being played and in one that is only loaded behind the
	// menu, since the two end differently.
	for (const bool isPlayed : {true, false})
		CHECK(RunGame([isPlayed] {
			StartInMenu();
			const std::string path = MakeWorld("Home");
			isPlayed ? PlayWorld(path) : Expect(LoadWorld(path), "it does not load");
			bool hasQuit = false;
			const Subscription quit = engine::App::onQuit.Listen([&] { hasQuit = true; });
			ClosingView broken([] { throw Error("no luck"); });
			World::Main().view = &broken;
			Main::QuitWorld();
			// In the menu the player is told first, and the program ends when the window is
			// closed. In play it ends without any further action.
			if (!isPlayed) {
				StepUntil([] { return IsShown("message"); }, "the message");
				Expect(PopupManager::instance->popupMessageText->text.starts_with("Fatal error") && !hasQuit, "told");
				engine::App::closeHandler();
			}
			StepUntil([&] { return hasQuit; }, "the end");
		}) == 0);
}

TEST_CASE("world life: the key H saves in play, and closing the window saves first") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Home");
		const std::vector<std::uint8_t> fresh = Files::Read(path);
		PlayWorld(path);
		Hit(engine::Key::H);
		// Changed bytes prove that the key has saved, and the wait makes sure of it before wood is
		// given, so the wood depends on the save at closing.
		StepUntil([&] { return Files::Read(path) != fresh; }, "the quick save");
		Answer("/give 0 wood 7");
		bool hasQuit = false;
		const Subscription quit = engine::App::onQuit.Listen([&] { hasQuit = true; });
		engine::App::closeHandler();
		StepUntil([&] { return hasQuit; }, "the end");
	}) == 0);
	CHECK(RunGame([] {
		// A new game on the same folder can know the wood only from the file, so 7 pieces show
		// that closing has saved.
		StartAgain();
		PlayWorld(WorldFiles::GetWorldPath("Home"));
		Expect(WoodInBag() == 7, "the wood is lost");
	}) == 0);
}

TEST_CASE("world life: one thing at a time, and a quit waits for the loader") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Home");
		const std::vector<std::uint8_t> good = Files::Read(path);
		// A taken name must not overwrite the existing world, and one with "../" must not lead out
		// of the folder.
		for (const char *name : {"Home", "../Out", ""}) {
			Expect(!Finish([&](auto done) { return Main::CreateWorld({64, 64, "", name}, done); }), "a bad name");
			ExpectMessage("Error when setupping world generation, ex : ");
		}
		Expect(Files::Read(path) == good, "the namesake is untouched");

		std::optional<bool> isMade;
		Main::CreateWorld({256, 256, "", "Second"}, [&](bool succeed) { isMade = succeed; });
		// Asked for while the creation is still running. It has to wait, and the finished world
		// must be whole.
		Main::QuitWorld();
		StepUntil(
			[&] {
				// As long as the creation runs, loading, repairing and joining must each refuse by
				// returning false. Once isMade is set, the short circuit keeps them from being
				// called and so from starting for real.
				Expect(isMade ||
						!(Main::LoadWorld(path, {}) || Main::FixWorld(path, {}) || Main::JoinWorld("127.0.0.1", 1, {})),
					"another action began");
				return isMade.has_value();
			},
			"the creation");
		Expect(*isMade && LoadWorld(WorldFiles::GetWorldPath("Second")), "the new world is whole");
		Main::QuitWorld();
		StepOutOfWorld();

		// Quits at each stage of the way into the world.
		for (int frames = 0; frames < 6; frames++) {
			Expect(LoadWorld(path), "it does not load");
			Main::SingleplayerOnActiveWorld();
			Step(frames);
			Main::QuitWorld();
			StepOutOfWorld();
			// A scene change that was already under way could still take over the screen, so some
			// more steps pass before the menu is checked.
			Step(5);
			Expect(IsShown("first page") && !IsShown("transition") && !IsShown("message"), "the menu is back");
		}
	}) == 0);
}

TEST_CASE("console: no kind of entity and no odd number ends the world") {
	CHECK(RunGame([] {
		StartInMenu();
		PlayWorld(MakeWorld("Home"));
		const auto survive = [](const std::string &command, int frames) {
			TolvarenDebug::Execute(command);
			Step(frames);
			// Three ways to fail: the session is gone, it is about to quit, or an error was caught
			// on the way. The command is the message, so the culprit is named.
			Expect(
				Main::Session() && !Main::Session()->IsQuitRequested() && engine::App::CaughtErrors().empty(), command);
		};
		for (const Entity *kind : EntityContent::All())
			survive("/spawnEntity " + kind->idName + " 70 64", 3);
		// Moves the player and then lets the spawned creatures act for 100 steps, since three
		// steps each show little more than their arrival.
		survive("/setPosition 0 40 40", 100);
		for (const char *command :
			{"/give 0 wood {0}", "/give {0} wood 1", "/give 0 {1} 1", "/setTime {0}", "/addTime {0}",
				"/spawnEntity skeleton {0} {0}", "/setEntitySpawnCycleChanceMultiplier {0}", "/setPosition 0 {0} {0}",
				"/addExperience 0 {0}", "/setElementalRune {0}", "/setDebugStart {0}", "/setGameInterstitial {0}"})
			for (const char *number : {"0", "-0.4", "127.4", "1e-40", "-1", "999", "2147483647", "2147483647",
					 "-2147483648", "3e38", "-3e38", "inf", ""})
				survive(Format(command, number, ItemData::empty.GetItem().idName), 2);
		// The world is saved with whatever the odd numbers have left in it, and it must load
		// again.
		Main::QuitWorld();
		StepOutOfWorld();
		PlayWorld(WorldFiles::GetWorldPath("Home"));
	}) == 0);
}

TEST_CASE("console: commands change the world being played, and bad lines change nothing") {
	CHECK(RunGame([] {
		StartInMenu();
		PlayWorld(MakeWorld("Home"));
		// The order matters: the time is set to 1000 and then raised by 0.5, which gives the
		// 1000.5 expected below. Only one of the lines for wood is valid, so the bag must hold 5.
		for (const auto &[command, answer] : {
				 std::pair{"/give 0 wood", "Invalid tokens count for give command!"},
				 {"/give me wood 5", "Cannot parse player id for give command!"},
				 {"/give 3 wood 5", "Cannot find player for give command!"},
				 {"/give 0 luck 5", "Cannot find item id for give command!"},
				 {"/give 0 wood 40000", "Invalid item count for give command!"},
				 {"/give 0 wood 5", "Gave player id : 0 x5 of Wood"},
				 {"/setTime nan", "Invalid time specified for setTime command!"},
				 {"/setTime 1000", "Time set to 1000"},
				 {"/addTime 0.5", "Time added by 0.5"},
				 {"/spawnEntity luck 1 1", "Invalid entity id for spawnEntity command!"},
				 {"/spawnEntity skeleton 1 1e9", "Invalid y position for spawnEntity command!"},
				 {"/spawnEntity skeleton 30 20", "Spawned entity of Skeleton at (30, 20)"},
				 {"/setEntitySpawnCycleChanceMultiplier 0", "Entity spawn cycle change set to 0"},
				 {"/startWorldEvent luck", "Unknown world event type of luck"},
				 {"/startWorldEvent rain", "Started world event : rain"},
				 {"/setPosition 3 1 1", "Cannot player id for setPosition command!"},
				 {"/setPosition 0 20 20.5", "Setted position of 0 at (20, 20.5)"},
				 {"/addExperience 0 much", "Invalid amount for addExperience command!"},
				 {"/setGameInterstitial 5", "Set game interstitial cooldown : 5!"},
			 }) {
			const std::string answered = Answer(command);
			// Uses the actual answer as the message, so a failure shows what the console has said.
			Expect(answered == answer, answered);
		}
		Expect(WoodInBag() == 5 && World::MainTime().second == 1000.5, "bag and clock");
		Expect(LocalPlayer().GetPosition() == Vector2(20, 20.5f), "the place");
		const int level = LocalPlayer().GetExperienceLevel();
		Answer("/addExperience 0 1000");
		// The overlay gets two steps to fill in its text before it is read.
		MainCanvas::instance->SetIsDebugActive(true);
		Step(2);
		const std::uint16_t rain = WorldEventContent::GetID("rain");
		Expect(
			LocalPlayer().GetExperienceLevel() > level && World::Main().Events().HasWorldEvent(rain), "level and rain");
		// Of the lines that spawn something, only the skeleton at (30, 20) was accepted, so one
		// entity is counted.
		Expect(MainCanvas::instance->entityCountText->text == "Entity count : 1", "the overlay");
		Answer("/stopWorldEvent rain");
		Step(1);
		Expect(!World::Main().Events().HasWorldEvent(rain), "the rain has stopped");
	}) == 0);
}
