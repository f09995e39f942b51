/*
 * Starts the program: configures the application, reads the command line, loads the interface
 * font, registers the scene builders and runs the scene held by StartArguments. The exit code is 2
 * when reading the arguments returns false, 1 without the font, and otherwise what Run returns.
 */
#include "app/StartArguments.h"
#include "app/StartScene.h"
#include "app/WorldScene.h"
#include "dev/Demo.h"
#include "dev/DeveloperScenes.h"
#include "dev/WidgetScene.h"
#include "engine/App.h"
#include "engine/Resources.h"
#include "engine/scene/Scenes.h"
#include "foundation/Utility.h"
#include "menu/MenuScene.h"

int main(int count, char **arguments) {
	engine::App::Configure({.name = "Tolvaren",
		.version = "0.1.0",
		.dataVariable = "TOLVAREN_DATA",
		.icon = "Content/Items/s_iron_pickaxe_item",
		.unitWidth = 384, // a page of the interface has 384 x 216 units
		.unitHeight = 216});
	if (!tolvaren::StartArguments::Read(count, arguments))
		return 2;
	// Without a font, no other error could be shown.
	if (!engine::Resources::LoadFont("Fonts/f_interface"))
		return 1;
	// All builders are registered before Run, so the first scene can already be any of them.
	engine::Scenes::Register("scene_start", tolvaren::BuildStartScene);
	engine::Scenes::Register(tolvaren::Utility::menuSceneName, tolvaren::BuildMenuScene);
	engine::Scenes::Register(tolvaren::Utility::gameSceneName, tolvaren::WorldScene::Build);
	engine::Scenes::Register("demo", engine::BuildDemo);
	tolvaren::RegisterDeveloperScenes();
	tolvaren::RegisterWidgetScene();
	return engine::App::Run(tolvaren::StartArguments::scene);
}
