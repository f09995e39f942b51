/*
 * Starts the whole game again and again, each time in a process of its own, and checks what the
 * player sees and what stays on disk. The games of one test share the data folder of the tests, so
 * a later game finds what an earlier one has saved. ForgetPlayer therefore has to come first
 * wherever a new player is expected. The other tests cover a second start object, a silent
 * advertising partner, damaged files, a taken folder, signals and a failing step.
 */
#include "app/Main.h"
#include "engine/system/Files.h"
#include "engine/system/FolderLock.h"
#include "engine/system/Providers.h"
#include "engine/widgets/Text.h"
#include "io/FileUtility.h"
#include "menu/AdsController.h"
#include "model/device/Consent.h"
#include "model/device/Progress.h"
#include "model/device/Settings.h"
#include "tests/app/RunGame.h"

#include <doctest/doctest.h>

#include <filesystem>

#include <linux/capability.h>
#include <sys/stat.h>
#include <sys/syscall.h>

using namespace tolvaren;
using engine::Files;

namespace {

constexpr const char *smallFiles[] = {"agreement.dat", "game.dat", "settings.json"};

std::string PathOf(const std::string &file) {
	return engine::App::DataFolder() + "/" + file;
}

// Uses remove_all because it accepts missing files and also removes a folder, which one test puts
// in the place of game.dat.
void ForgetPlayer() {
	for (const std::string file : smallFiles) {
		std::filesystem::remove_all(PathOf(file));
		std::filesystem::remove_all(PathOf(file + ".damaged"));
	}
	// Games are forked from this process and copy its memory, so nothing noted here about damaged
	// files may remain.
	FileUtility::TakeDamagedFiles();
}

// Drops the capabilities of root, who could otherwise write any file.
void HeedRightsOfFiles() {
	// The 0 means the calling thread. Powers given up like this do not come back, so this may run
	// only in the process of a game, never in that of the tests.
	__user_cap_header_struct self{_LINUX_CAPABILITY_VERSION_3, 0};
	const __user_cap_data_struct none[_LINUX_CAPABILITY_U32S_3] = {};
	Expect(syscall(SYS_capset, &self, none) == 0, "root keeps its powers");
}

} // namespace

TEST_CASE("start: a new player agrees once, and all is kept from then on") {
	ForgetPlayer();
	CHECK(RunGame([] {
		StartGame();
		Step(10);
		Expect(IsShown("game policy"), "without consent nothing goes on");
	}) == 0);
	// The first game ended while it was still asking, and must not have saved an agreement.
	CHECK_FALSE(Files::Exists(PathOf("agreement.dat")));

	CHECK(RunGame([] {
		StartGame();
		Agree(18);
		StepTo("scene_menu");
		Progress::SetElementalRunes(7);
		Settings::SetAudioMusicVolume(-12); // written when the game ends
	}) == 0);

	CHECK(RunGame([] {
		StartGame();
		// Nobody agrees here, so reaching the menu shows that the game did not ask again.
		StepTo("scene_menu");
		Expect(Consent::UserAge() == 18, "the age is kept");
		Expect(Progress::ElementalRunes() == 7, "progress is kept");
		Expect(Settings::AudioMusicVolume() == -12, "settings are kept");
		Step(100);
		Expect(!engine::Scenes::Find("loading screen"), "the loading screen fades away");
		Expect(engine::App::CaughtErrors().empty(), "no errors");
	}) == 0);
}

TEST_CASE("start: a second start object, brought in by a later scene, removes itself") {
	CHECK(RunGame([] {
		StartGame();
		AgreeIfAsked();
		StepTo("scene_menu");
		const Main *first = Main::instance.Get();
		// Brings a second Main into the running game, which has to give way to the first.
		engine::Scenes::Load("scene_start");
		Step(100);
		Expect(Main::instance == first, "the first one stays");
		Expect(!engine::Scenes::Find("loading screen"), "nothing is left of the second");
		bool isEarned = false;
		AdsController::instance->onRewardedAdComplete.Add([&] { isEarned = true; });
		// Reports a reward as the partner would. The removal of the second object must not have
		// cut this connection.
		engine::Providers::ads->onEarned.Raise();
		Step(1);
		Expect(isEarned, "the advertising partner still reports to the first");
		engine::Scenes::Load("scene_menu");
		Step(2);
		Expect(IsShown("first page"), "the game goes on");
		Expect(engine::App::CaughtErrors().empty(), "no errors");
	}) == 0);
}

TEST_CASE("start: it waits five seconds for the advertising partner, and no longer") {
	struct SilentAds : engine::RewardedAds {
		void SetPrivacy(bool, bool, bool) override {}
		void Start() override {}
		bool IsLoaded() override { return false; }
		void Load() override {}
		void Show(const std::string &) override {}
	};
	ForgetPlayer();
	CHECK(RunGame([] {
		// Has to be in place before the start, which would otherwise use another partner.
		engine::Providers::ads = std::make_unique<SilentAds>();
		StartGame();
		Agree(18);
		// 200 steps of 0.02 s are 4 s, so it still waits; the next 1.5 s reach to 5.5 s and
		// enclose the limit of five.
		Step(200);
		Expect(engine::Scenes::ActiveName() == "scene_start", "it waits");
		StepTo("scene_menu", 1.5f);
	}) == 0);
}

TEST_CASE("start: with every small file damaged the game begins anew") {
	ForgetPlayer();
	// These four bytes are no valid content for any of the files, and are easy to recognise in the
	// copies below.
	for (const std::string file : smallFiles)
		Files::Replace(PathOf(file), {200, 1, 2, 3});
	CHECK(RunGame([] {
		StartGame();
		Agree(18);
		StepTo("scene_menu");
		Step(1);
		Expect(IsShown("message"), "the player is told");
	}) == 0);
	for (const std::string file : smallFiles)
		CHECK(Files::Read(PathOf(file + ".damaged")) == std::vector<std::uint8_t>{200, 1, 2, 3});
	// Nobody agrees this time either: the first game has written good files in place of the
	// damaged ones.
	CHECK(RunGame([] {
		StartGame();
		StepTo("scene_menu");
		Step(1);
		Expect(!IsShown("message"), "all is well again");
	}) == 0);
}

TEST_CASE("start: a folder belongs to one game, until that one ends") {
	ForgetPlayer();
	auto other = std::make_unique<engine::FolderLock>();
	// The process of the tests plays the other game. Taking the lock also creates the file whose
	// rights are changed below.
	REQUIRE(other->TryTake(engine::App::DataFolder()));
	for (const int rights : {0644, 0444}) { // 0444: as if another user had made the lock
		REQUIRE(chmod(PathOf("lock").c_str(), rights) == 0);
		CHECK(RunGame([] {
			HeedRightsOfFiles();
			StartGame();
			Step(5);
			const std::string &status = engine::Scenes::Require("status").Require<engine::Text>().text;
			Expect(status.find("Another Tolvaren") != std::string::npos, "it does not say why, but: " + status);
		}) == 0);
	}
	// Destroying the lock frees the folder, as the end of the other game would.
	other.reset();
	CHECK(RunGame([] {
		StartGame();
		Agree(18);
		StepTo("scene_menu");
	}) == 0);
}

TEST_CASE("start: the end of the terminal is one more way to close the game, unless it was to outlive that") {
	struct Terminal : engine::Component {
		int frames = 0;
		void OnFrame() override {
			// Left to its default, either signal would end the process, and RunGame would return
			// -1 instead of an exit code.
			std::raise(SIGPIPE);
			std::raise(SIGHUP);
			if (++frames == 5)
				engine::App::Quit(5);
		}
	};
	// By default the hangup has to reach closeHandler, which quits with 1. Where it was ignored
	// before the start, as nohup does, the game runs on to its fifth frame and quits with 5.
	for (const auto &[reaction, exitCode] : {std::pair{SIG_DFL, 1}, {SIG_IGN, 5}})
		CHECK(RunGame([reaction = reaction] {
			std::signal(SIGTERM, SIG_DFL); // doctest has set a handler
			std::signal(SIGHUP, reaction);
			engine::Scenes::Register("terminal", [](engine::SceneObject &root) { root.Add<Terminal>(); });
			engine::App::closeHandler = [] { engine::App::Quit(1); };
			// Passes on the code that Run returns; after a normal return LaunchGame would exit
			// with 0.
			_exit(engine::App::Run("terminal", engine::AppMode::Offscreen));
		}) == exitCode);
}

TEST_CASE("start: a step that fails is named on the loading screen, and the start ends there") {
	std::filesystem::remove_all(PathOf("game.dat"));
	// A folder cannot be read as a file, not even by root, for whom missing rights would be no
	// obstacle.
	std::filesystem::create_directory(PathOf("game.dat")); // progress cannot be read
	CHECK(RunGame([] {
		StartGame();
		AgreeIfAsked();
		Step(30);
		Expect(IsShown("loading screen"), "the loading screen stays");
		const std::string &status = engine::Scenes::Require("status").Require<engine::Text>().text;
		Expect(status.find("game.dat") != std::string::npos, "it does not say why, but: " + status);
	}) == 0);
	// Without a window, the exit code tells of the failure.
	CHECK(RunGame([] { _exit(engine::App::Run("scene_start", engine::AppMode::Headless)); }) == 1);
	// Removes the folder, on which every later start would fail as well.
	ForgetPlayer();
}
