/*
 * Drives rewarded ads through the provider of the platform. Setup starts the provider, its first
 * successful answer attaches the handlers, and from then on these keep two flags, requesting and
 * showing, in step with the ad. A closed ad or one that failed to open leads to the next request,
 * and results for the game are raised on the main thread.
 */
#include "menu/AdsController.h"

#include "engine/system/Providers.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/threads/MainThread.h"

namespace tolvaren {

void AdsController::Setup(int userAge) {
	instance = this;
	_isInitialized = true;
	const std::lock_guard guard(_appStateLock);
	try {
		TolvarenDebug::Log("Setuping ads controller.");
		engine::RewardedAds &ads = *engine::Providers::ads;
		// Ages up to 12 set the first flag, ages from 16 the second, and 13 to 15 neither.
		ads.SetPrivacy(userAge <= 12, userAge > 15, false);
		ads.onStarted.Add([this](bool success, const std::string &message) { OnInitializeCallback(success, message); });
		ads.Start();
		TolvarenDebug::Log("Initializing ads controller.");
	} catch (const std::exception &error) {
		TolvarenDebug::LogWarning(Format("Failed to initialize ads manager, ex : {0}.", error.what()));
	}
}

void AdsController::OnInitializeCallback(bool success, const std::string &message) {
	TolvarenDebug::Log("Received ads initialize callback : " + message);
	const std::lock_guard guard(_appStateLock);
	// A repeated success must not attach the handlers again, or each report would arrive twice.
	if (!success || _initializeSucceed)
		return;
	InitializeRewardedAds();
	// Set only after the handlers are attached, because RequestRewardedAdIfEmpty starts loading
	// once it sees this flag.
	_initializeSucceed = true;
	TolvarenDebug::Log("Succesfully initialized ads controller.");
}

void AdsController::InitializeRewardedAds() {
	engine::RewardedAds &ads = *engine::Providers::ads;
	ads.onLoaded.Add([this] {
		EndRewardedAd();
		Report("loaded");
	});
	// Does not try to load again: without a network, that would never end.
	ads.onLoadFailed.Add([this](const std::string &error) {
		EndRewardedAd();
		Report("load failed, ex : " + error, &AdsController::onRewardedAdFailedLoaded);
	});
	ads.onOpened.Add([this] {
		_isRequestingRewardedAd = false;
		_isShowingRewardedAd = true;
		Report("opened");
	});
	ads.onOpenFailed.Add([this](const std::string &error) {
		EndRewardedAd();
		Report("open failed, ex : " + error);
		RequestRewardedAds();
	});
	ads.onClosed.Add([this] {
		// Both flags have to be cleared before the new request, which would otherwise return at
		// once.
		EndRewardedAd();
		Report("closed");
		RequestRewardedAds();
	});
	// This report may come before the video is closed, or only after the next video began to load.
	ads.onEarned.Add([] { Report("earned", &AdsController::onRewardedAdComplete); });
}

void AdsController::EndRewardedAd() {
	_isShowingRewardedAd = false;
	_isRequestingRewardedAd = false;
}

void AdsController::Report(const std::string &text, Event<> AdsController::*event) {
	TolvarenDebug::Log("Rewarded ad " + text);
	// Without an event the text is only logged. The posted call looks up instance when it runs,
	// not when it is posted.
	if (event)
		MainThread::Post([event] { ((*instance).*event).Raise(); });
}

bool AdsController::IsPresent() const {
	return engine::Providers::ads->IsPresent();
}

bool AdsController::RewardedAdReady() const {
	return engine::Providers::ads->IsLoaded();
}

void AdsController::RequestRewardedAds() {
	// The exchange stands last, so the flag is claimed only when the other checks pass; with an ad
	// ready it would otherwise stay set with no load to clear it. Of two calls at the same time,
	// one gets false and loads.
	if (_isShowingRewardedAd || RewardedAdReady() || _isRequestingRewardedAd.exchange(true))
		return;
	TolvarenDebug::Log("Requesting rewarded ad");
	engine::Providers::ads->Load();
}

bool AdsController::RequestRewardedAdIfEmpty() {
	if (!IsPresent() || !_initializeSucceed || _isShowingRewardedAd || _isRequestingRewardedAd || RewardedAdReady())
		return false;
	RequestRewardedAds();
	return true;
}

void AdsController::ShowRewardedAds(const std::string &placement) {
	if (RewardedAdReady())
		engine::Providers::ads->Show(placement);
}

void AdsController::OnDestroy() {
	if (!_isInitialized)
		return;
	// The handlers capture this, so they have to be gone before the controller is.
	engine::RewardedAds &ads = *engine::Providers::ads;
	ads.onStarted.Clear();
	for (Event<> *event : {&ads.onLoaded, &ads.onOpened, &ads.onClosed, &ads.onEarned})
		event->Clear();
	for (Event<std::string> *event : {&ads.onLoadFailed, &ads.onOpenFailed})
		event->Clear();
}

} // namespace tolvaren
