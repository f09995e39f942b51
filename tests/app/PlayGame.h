#pragma once

#include "app/Main.h"
#include "app/worlds/WorldFiles.h"
#include "engine/system/Input.h"
#include "entities/WorldEntity.h"
#include "foundation/TolvarenDebug.h"
#include "menu/PopupManager.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "tests/app/RunGame.h"
#include "tests/net/Peer.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"
#include "world/World.h"
#include "world/WorldGenerationConfig.h"

#include <filesystem>

// Helpers for the functions that RunGame runs.

// Starts the game as a new player, whose empty data folder lies inside that of the tests.
inline void StartInMenu(const std::string &player = "player") {
	const std::string folder = engine::App::DataFolder() + "/" + player;
	std::filesystem::remove_all(folder);
	setenv(engine::App::Info().dataVariable.c_str(), folder.c_str(), 1);
	StartGame();
	Agree(18);
	StepTo("scene_menu");
}

// Steps until the condition is true. Throws on a time-out and on any error that the game has caught.
inline void StepUntil(const std::function<bool()> &isSo, const std::string &what) {
	Await([&] { return isSo() || (Step(1), false); }, what);
	if (!engine::App::CaughtErrors().empty())
		throw std::runtime_error(engine::App::CaughtErrors().front());
}

inline void Click(const std::string &object) {
	Expect(IsShown(object), object + " is not there to be clicked");
	engine::Ui::Click(engine::Scenes::Require(object));
	Step(1);
}

inline void Type(const std::string &field, const std::string &text) {
	engine::Scenes::Require(field).Require<tolvaren::TextInputField>().SetText(text);
}

inline void Hit(engine::Key key) {
	for (const auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp}) {
		engine::Input::Feed({kind, key});
		Step(1);
	}
}

// Waits for a message, which has to begin with this text, and closes it.
inline void ExpectMessage(const std::string &start) {
	StepUntil([] { return IsShown("message"); }, "a message: " + start);
	const std::string text = tolvaren::PopupManager::instance->popupMessageText->text;
	Expect(text.starts_with(start), "the message is: " + text);
	Click("continue");
}

// Runs a console command and returns the newest line, without its number.
inline std::string Answer(const std::string &command) {
	tolvaren::TolvarenDebug::Execute(command);
	const std::string lines = tolvaren::TolvarenDebug::VisibleText();
	const std::size_t start = lines.find(" : ") + 3;
	return lines.substr(start, lines.find('\n') - start);
}

// ---- Worlds

// Starts an action, waits for its callback and returns the result.
inline bool Finish(const std::function<bool(tolvaren::Main::Callback)> &start) {
	std::optional<bool> result;
	Expect(start([&result](bool succeed) { result = succeed; }), "the action was refused");
	StepUntil([&] { return result.has_value(); }, "the callback");
	return *result;
}

// Returns the path of the world's file.
inline std::string MakeWorld(const std::string &name, int side = 128) {
	Expect(Finish([&](auto done) {
		return tolvaren::Main::CreateWorld({side, side, "seed", name}, done);
	}),
		"no world");
	return tolvaren::WorldFiles::GetWorldPath(name);
}

inline bool LoadWorld(const std::string &path) {
	return Finish([&](auto done) { return tolvaren::Main::LoadWorld(path, done); });
}

inline tolvaren::PlayerCharacter &LocalPlayer() {
	return tolvaren::World::MainPlayer().GetPlayer(tolvaren::World::MainPlayer().localPlayerId);
}

inline int WoodInBag() {
	return LocalPlayer().inventory.GetItemCount(tolvaren::ItemData::Create("wood").id);
}

// Also switches natural spawning off.
inline void StepIntoWorld() {
	StepUntil(tolvaren::Main::IsPlayingWorld, "the scene of the world");
	tolvaren::World::MainEntity().spawnCycleChanceMultiplier = 0;
	StepUntil(
		[] {
			return tolvaren::Main::IsPlayingWorld() && !IsShown("transition") &&
				tolvaren::World::MainPlayer().GetLocalPlayer();
		},
		"the world");
}

inline void StepOutOfWorld() {
	StepUntil([] { return !tolvaren::Main::Session() && engine::Scenes::ActiveName() == "scene_menu"; }, "the menu");
}

inline void PlayWorld(const std::string &path) {
	Expect(LoadWorld(path), "the world does not load");
	tolvaren::Main::SingleplayerOnActiveWorld();
	StepIntoWorld();
}

inline void HostWorld(const std::string &path, int port, int maxPlayer = 6) {
	Expect(LoadWorld(path), "the world does not load");
	tolvaren::Main::HostOnActiveWorld(port, maxPlayer);
	StepIntoWorld();
}
