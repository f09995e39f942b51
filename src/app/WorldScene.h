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

// The scene in which a world is played. If the world throws, it is closed with a message, and the program goes on.
class WorldScene : public engine::Component {
public:
	static inline engine::Handle<WorldScene> instance;

	// The builder of "scene_game", for the world that Main is about to play.
	static void Build(engine::SceneObject &root);

	// Seconds until an advertisement would interrupt the game. Never runs down, because no device shows such
	// advertisements.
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

	std::shared_ptr<WorldSession> _session; // kept after the quit, because the scene's objects point into its world
	WorldCamera *_camera = nullptr;
	WorldControls *_controls = nullptr;
	WorldUI *_ui = nullptr;
	WorldSceneMenu *_menu = nullptr;
	PopupManager *_popupManager = nullptr;
};

} // namespace tolvaren
