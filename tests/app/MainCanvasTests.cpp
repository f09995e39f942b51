/*
 * Plays the developer tools and the console in whole games, each in its own process through
 * RunGame. The first test walks one path: keys do nothing without the start argument, then open
 * the tools, type a command and finally share Escape with the menu of a world. The second sends
 * commands from the main menu, where no world is active, and compares the newest line of the
 * console.
 */
#include "app/MainCanvas.h"

#include "app/StartArguments.h"
#include "engine/system/Input.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Text.h"
#include "foundation/TolvarenDebug.h"
#include "model/device/Progress.h"
#include "tests/app/PlayGame.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("developer tools: F3 shows them, after the start argument alone") {
	CHECK(RunGame([] {
		StartGame();
		AgreeIfAsked();
		StepTo("scene_menu");
		Hit(engine::Key::F3);
		Expect(!IsShown("developer button"), "players never meet them");

		// Changes only the process of this game, so later tests start without it.
		StartArguments::isDeveloper = true;
		Hit(engine::Key::F3);
		Expect(IsShown("developer button"), "F3 shows the button");
		engine::Ui::Click(engine::Scenes::Require("developer button"));
		Expect(IsShown("developer tools"), "which opens the tools");
		// 59 frames of 0.018 s last a little over a second, and 1 / 0.018 = 55.6 is shown as 56.
		for (int i = 0; i < 59; i++)
			engine::App::StepFrame(0.018f);
		const std::string &fps = MainCanvas::instance->fpsText->text;
		Expect(fps == "Fps : 56", fps);

		engine::InputField &line = *MainCanvas::instance->consoleInputField;
		line.Focus();
		line.SetText("/setElementalRune 25");
		Hit(engine::Key::Enter);
		Expect(line.text.empty() && line.IsFocused(), "the next line can be typed");
		Hit(engine::Key::F3);
		Expect(!engine::InputField::Focused(), "the keys are the game's again");

		PlayWorld(MakeWorld("Home"));
		Hit(engine::Key::F3);
		engine::Ui::Click(engine::Scenes::Require("developer button"));
		// The line needs the focus, so that the first Escape has a console to close before the
		// second reaches the menu.
		line.Focus();
		Hit(engine::Key::Escape);
		Expect(!IsShown("developer tools") && !IsShown("menu"), "Escape closes the console alone");
		Hit(engine::Key::Escape);
		Expect(IsShown("menu"), "and then opens the menu");
		// Brings the tools back first, so that the command has something to hide.
		MainCanvas::instance->SetIsDebugActive(true);
		TolvarenDebug::Execute("/hideDebug");
		Expect(!IsShown("developer button") && !IsShown("developer tools"), "nothing stays");
	}) == 0);
}

TEST_CASE("console: every command answers with one line") {
	CHECK(RunGame([] {
		StartGame();
		AgreeIfAsked();
		StepTo("scene_menu");
		// Both arguments of Expect are evaluated even when all is well, so each command runs
		// twice. An entry must therefore give the same answer when it is repeated.
		for (const auto &[command, answer] : {
				 std::pair{"/give 0 wood 5", "No active world for give command!"},
				 {"/setEntitySpawnCycleChanceMultiplier 2", "No active world for setEntitySpawnCycleChance command!"},
				 {"/setElementalRune 25", "Elemental runes count set to 25"},
				 {"/setElementalRune", "Invalid tokens count for setElementalRune command!"},
				 {"/setElementalRune many", "Invalid count specified for setElementalRune command!"},
				 {"/hideDebug now", "Invalid tokens count for hideDebug command!"},
				 {"/checkAnalytics", "Analytics initialized : False"},
				 {"/setGameInterstitial soon", "Invalid time specified for setGameInterstitial command!"},
				 {"/setGameInterstitial 5", "Cannot set game interstitial cooldown, currently not playing!"},
			 })
			Expect(Answer(command) == answer, Answer(command));
		// The two faulty commands came after the valid one, and must have left its 25 alone.
		Expect(Progress::ElementalRunes() == 25, "the runes are there");
	}) == 0);
}
