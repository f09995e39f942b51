#pragma once

#include "app/StartScene.h"
#include "app/WorldScene.h"
#include "engine/App.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Ui.h"
#include "menu/MenuScene.h"

#include <csignal>
#include <cstdio>
#include <functional>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

// The two halves of RunGame, for games that run side by side.
inline pid_t LaunchGame(const std::function<void()> &play) {
	std::fflush(nullptr);
	const pid_t game = fork();
	if (game == 0) {
		prctl(PR_SET_PDEATHSIG, SIGKILL);
		engine::Scenes::Register("scene_start", tolvaren::BuildStartScene);
		engine::Scenes::Register("scene_menu", tolvaren::BuildMenuScene);
		engine::Scenes::Register("scene_game", tolvaren::WorldScene::Build);
		int result = 0;
		try {
			play();
			engine::App::End();
		} catch (const std::exception &error) {
			std::fprintf(stderr, "The game did not go as expected: %s\n", error.what());
			result = 99;
		}
		_exit(result);
	}
	return game;
}

inline int AwaitGame(pid_t game) {
	int status = 0;
	waitpid(game, &status, 0);
	return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

// Runs the whole game in a process of its own, because a process loads the content and asks for consent only once:
//     CHECK(RunGame([] { StartGame(), AgreeIfAsked(), StepTo("scene_menu"); }) == 0);
// Returns the exit code of the process: 99 if the function threw, -1 if a signal ended it.
inline int RunGame(const std::function<void()> &play) {
	return AwaitGame(LaunchGame(play));
}

// ---- For the function that plays

inline void Expect(bool isSo, const std::string &what) {
	if (!isSo)
		throw std::runtime_error(what);
}

inline bool IsShown(const std::string &object) {
	const engine::SceneObject *found = engine::Scenes::Find(object);
	return found && found->ActiveInHierarchy();
}

inline void Step(int frames) {
	for (int i = 0; i < frames; i++)
		engine::App::StepFrame(0.02f);
}

inline void StartGame() {
	engine::App::Start(engine::AppMode::Headless, "scene_start");
}

// Throws if the scene is not active after `seconds`.
inline void StepTo(const std::string &scene, float seconds = 0.5f) {
	for (float passed = 0; passed < seconds && engine::Scenes::ActiveName() != scene; passed += 0.02f)
		Step(1);
	Expect(engine::Scenes::ActiveName() == scene, "no " + scene);
}

inline void Agree(float age) {
	Step(5);
	Expect(IsShown("game policy") && !IsShown("partner policy"), "the game's policy comes first");
	engine::Ui::Click(engine::Scenes::Require("agree game policy"));
	Step(2);
	Expect(IsShown("partner policy") && !IsShown("game policy"), "the partner's policy comes next");
	engine::Scenes::Require("age").Require<engine::Slider>().SetValue(age);
	Step(2);
	engine::Ui::Click(engine::Scenes::Require("agree partner policy"));
}

inline void AgreeIfAsked() {
	Step(5);
	if (IsShown("game policy"))
		Agree(18);
}
