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

// The one object that outlives every scene. It starts the game, one step in each frame; from then on it
// runs what all scenes share, and hands the work of other threads to the main one. The world being played is its too.
class Main : public engine::Component, public WorldActions {
public:
	static inline engine::Handle<Main> instance;

	// Set with the scene. The loading screen is gone once the menu shows.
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
	bool Load(); // runs one step; false while there is nothing to do: before the player's consent, and in the end
	void Advance(const std::string &status = {});
	void ShowFailure(const std::string &reason);
	void LockDataFolder();
	static void TellOfDamagedFiles();
	void OnActiveSceneChanged();

	engine::FolderLock _dataLock;
	int _mainLoadIndex = 0; // the step to run next
	bool _isSetupCompleted = false;
	bool _hasFailed = false;
	bool _everythingReady = false;        // the menu is there, or on its way
	float _runtimeStartupWaitTimeout = 5; // seconds left for the advertising partner to answer
};

} // namespace tolvaren
