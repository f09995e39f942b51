#pragma once

#include "app/worlds/WorldActions.h"
#include "engine/scene/Component.h"
#include "engine/system/FolderLock.h"

#include <string>

namespace engine {
class SceneObject;
class Slider;
class Text;
} // namespace engine

namespace tolvaren {

class AdsController;
class ComplyCanvas;
class LoadingListenerUI;
class MainCanvas;
class SoundPlayer;

// Starts the game, one step in each frame, and exists until the program ends. Updates what all scenes share and the
// world's network; WorldScene runs the world.
class Main : public engine::Component, public WorldActions {
public:
	static inline engine::Handle<Main> instance;

	// Set by BuildStartScene. The loading screen is destroyed once it has faded.
	engine::Handle<ComplyCanvas> complyCanvas;
	engine::Handle<LoadingListenerUI> loadingListener;
	engine::Handle<engine::Text> loadingSceneTextRenderer;
	engine::Handle<engine::Slider> loadingScreenSliderUI;
	engine::Handle<AdsController> adsController;
	engine::Handle<MainCanvas> mainCanvas;
	engine::Handle<SoundPlayer> soundPlayer;

	void OnCreate() override;
	void OnFixedStep() override;
	void OnFrame() override;

private:
	void StartUp();
	bool Load(); // runs one step; false while it waits for the player's consent, and after the last step
	void Advance(const std::string &status = {});
	void ShowFailure(const std::string &reason);
	void LockDataFolder();
	static void TellOfDamagedFiles();
	void OnActiveSceneChanged();

	engine::FolderLock _dataLock;
	int _mainLoadIndex = 0;
	bool _isSetupCompleted = false;
	bool _hasFailed = false;
	bool _everythingReady = false;        // the menu's scene has been requested
	float _runtimeStartupWaitTimeout = 5; // time left for the advertising partner to start
};

} // namespace tolvaren
