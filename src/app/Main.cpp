/*
 * Starts the game in small steps spread over frames, then drives the updates of each frame.
 * OnFrame calls StartUp until everything is ready; StartUp runs one step of Load per frame, waits
 * a limited time for the ads, and then opens the menu. An exception in Load leads to ShowFailure,
 * after which the start does not go on. The members for the load index, setup, failure and
 * readiness together decide what a frame does.
 */
#include "app/Main.h"

#include "app/ComplyCanvas.h"
#include "app/MainCanvas.h"
#include "audio/SoundAssets.h"
#include "audio/SoundPlayer.h"
#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/scene/Scenes.h"
#include "engine/system/Screen.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/StringUtility.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/Utility.h"
#include "foundation/threads/MainThread.h"
#include "io/FileUtility.h"
#include "menu/AdsController.h"
#include "menu/LoadingListenerUI.h"
#include "menu/PopupManager.h"
#include "model/Assets.h"
#include "model/TranslationContainer.h"
#include "model/device/Consent.h"
#include "model/device/NetworkTime.h"
#include "model/device/Progress.h"
#include "model/device/Settings.h"

namespace tolvaren {

namespace {

constexpr int playFps = 60;
constexpr int loadingFps = 1000; // so that the steps of the start follow each other at once

} // namespace

void Main::OnCreate() {
	// A second Main, such as one from a scene loaded again, removes itself before it can add the
	// handlers twice.
	if (instance) {
		engine::Scenes::Destroy(Object());
		return;
	}
	instance = this;
	engine::Scenes::KeepAcrossScenes(Object());
	engine::App::SetVSync(false);
	engine::App::SetTargetFps(loadingFps);
	adsController->onRewardedAdComplete.Add(
		[] { Progress::PayRewardedAd(AdsController::elementalRuneRewardedAmount); });
	engine::App::closeHandler = QuitApplication;
	engine::App::onQuit.Add([] {
		if (Settings::NeedSaving())
			Settings::WriteSettings();
		ForceQuit();
		Assets::FreeOtherResources();
	});
	engine::Scenes::onActiveChanged.Add([this](const auto &...) { OnActiveSceneChanged(); });
}

void Main::OnFixedStep() {
	ExecutePacket();
}

void Main::OnFrame() {
	// The updates below need objects that the start sets up, so they wait until it is done.
	if (!_everythingReady) {
		StartUp();
		return;
	}
	soundPlayer->InternalUpdate();
	mainCanvas->InternalUpdate();
	Settings::InternalUpdate();
	MainThread::RunPosted();
	StartRequestedQuit();
}

void Main::StartUp() {
	if (_hasFailed)
		return;
	try {
		// Load returns false when it waits for the player or has finished, and frames need not
		// follow at full speed then.
		if (!_isSetupCompleted)
			engine::App::SetTargetFps(Load() ? loadingFps : playFps);
	} catch (const std::exception &error) {
		ShowFailure(error.what());
	}
	if (!_isSetupCompleted)
		return;
	// Counts only once setup is complete. Ads that do not initialize delay the menu until this
	// runs out, but do not block it.
	_runtimeStartupWaitTimeout -= engine::Clock::UnscaledDelta();
	if (!adsController->InitializeSucceed() && _runtimeStartupWaitTimeout > 0)
		return;
	engine::Scenes::Load(Utility::menuSceneName);
	_everythingReady = true;
	loadingListener->startFading = true;
	// Posted work runs from OnFrame's ready branch, so the message comes in a later frame than
	// this one.
	MainThread::Post(TellOfDamagedFiles);
}

// Does one step per call. A break moves on to the next step, while a return comes back to the same
// one.
bool Main::Load() {
	switch (_mainLoadIndex) {
	case 0:
		mainCanvas->Setup();
		LockDataFolder();
		SoundAssets::LoadAudioMixer(); // for the sounds of the consent screen's buttons
		soundPlayer->Setup();
		Advance("Getting Ready");
		break;
	case 1:
		SetupWorlds();
		// Shown while the content loads.
		Advance("Loading Contents");
		break;
	case 2: {
		const bool complies = Consent::ComplyWithRegulation(*complyCanvas);
		complyCanvas->Object().SetActive(!complies);
		// Keeps the index at 2, so consent is asked about again in each frame, and the ads are set
		// up only once the age is known.
		if (!complies)
			return false;
		adsController->Setup(Consent::UserAge());
		break;
	}
	case 3:
		// True means that more content is left, and the bar moves by one for each such call.
		if (Assets::LoadAssetManager()) {
			Advance();
			return true; // the next frame comes back here
		}
		break;
	case 4:
		Settings::ReadSettings();
		Advance("Finishing Loading");
		_isSetupCompleted = true;
		// The index stays, but the completed flag keeps StartUp from calling again.
		return false;
	}
	_mainLoadIndex++;
	return true;
}

// Two games in one folder would overwrite each other's worlds. Called before anything is written there.
void Main::LockDataFolder() {
	const std::string folder = engine::App::DataFolder();
	// The lock is a member, so the folder stays taken after this returns.
	if (!_dataLock.TryTake(folder))
		throw Error(Format("Another Tolvaren is running, and keeps its worlds in the same folder: {0}", folder));
}

void Main::Advance(const std::string &status) {
	// Moves the bar by one at each call; an empty status keeps the text that is shown.
	loadingScreenSliderUI->SetValue(loadingScreenSliderUI->Value() + 1);
	if (!status.empty())
		loadingSceneTextRenderer->text = status;
}

// Lets the player know why runes are missing, for example.
void Main::TellOfDamagedFiles() {
	std::string files;
	for (const std::string &file : FileUtility::TakeDamagedFiles())
		StringUtility::AppendEndLine(files, file);
	if (!files.empty())
		PopupManager::CallPopupMessage(
			Format(TranslationContainer::GetTranslation("tolvaren:ui.menu.damaged_files"), files));
}

// Ends the start, because a half-loaded game would fail later in stranger ways.
void Main::ShowFailure(const std::string &reason) {
	TolvarenDebug::LogWarning("Cannot start, ex : " + reason);
	_hasFailed = true;
	complyCanvas->Object().SetActive(false);
	loadingScreenSliderUI->Object().SetActive(false);
	loadingSceneTextRenderer->text = "Tolvaren cannot start:\n" + reason;
	engine::UiRect &text = loadingSceneTextRenderer->Object().Require<engine::UiRect>();
	engine::UiRect &panel = text.Object().Parent()->Require<engine::UiRect>();
	constexpr float margin = 8;
	// The text must be set before it is measured. With a panel 400 wide, it wraps at 384, and a
	// text 60 high gives a panel of 76.
	panel.SetHeight(loadingSceneTextRenderer->PreferredHeight(panel.Width() - 2 * margin) + 2 * margin);
	text.Stretch(margin);
	engine::App::SetTargetFps(playFps);
	// Replaces the usual way of quitting, so closing the window now ends with exit code 1.
	engine::App::closeHandler = [] { engine::App::Quit(1); };
	if (!engine::Screen::IsSeen())
		engine::App::Quit(1); // without a window, nobody can read the reason
}

void Main::OnActiveSceneChanged() {
	// Scene changes during the start ask for no network time.
	if (_everythingReady)
		NetworkTime::RequestNTPCurrentUTC();
}

} // namespace tolvaren
