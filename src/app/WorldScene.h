#pragma once

#include "engine/scene/Component.h"

#include <memory>

namespace tolvaren {

class PopupManager;
class WorldCamera;
class WorldControls;
class WorldSceneMenu;
class WorldSession;
class WorldUI;

// The scene in which a world is played. It hands the world its camera and its HUD, and then drives it in every frame
// and step. Whatever fails in there ends the world with its text, and never the program.
class WorldScene : public engine::Component {
public:
	static inline engine::Handle<WorldScene> instance;

	// The builder of "scene_game", for the world that Main is about to play.
	static void Build(engine::SceneObject &root);

	// Seconds until an advertisement would interrupt the game. No device has those, so it stands still.
	float runtimeGameplayInterstitialAdDelay = 1230;

	void OnStart() override;
	void OnFixedStep() override;
	void OnFrame() override;

private:
	void Guard(const char *failure, void (WorldScene::*step)());
	bool IsRunning() const;
	void SetUp();
	void Tick();
	void Frame();
	void EscapeListen();

	std::shared_ptr<WorldSession> _session; // the scene's objects point into its world, also after the quit
	WorldCamera *_camera = nullptr;
	WorldControls *_controls = nullptr;
	WorldUI *_ui = nullptr;
	WorldSceneMenu *_menu = nullptr;
	PopupManager *_popupManager = nullptr;
};

} // namespace tolvaren
