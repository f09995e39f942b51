#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

#include <atomic>
#include <mutex>
#include <string>

namespace tolvaren {

// Lets players earn runes with videos of the advertising partner.
//
// The partner may report on any thread; the events here are raised on the main one.
class AdsController : public engine::Component {
public:
	static constexpr int elementalRuneRewardedAmount = 10; // for each video

	static inline engine::Handle<AdsController> instance;

	// The player's age decides which data the partner may collect.
	void Setup(int userAge);
	bool InitializeSucceed() const { return _initializeSucceed; }

	bool IsPresent() const; // whether this device has a partner
	bool CanShowRewardedAds() const { return _initializeSucceed; }
	bool RewardedAdReady() const;
	bool IsRequestingRewardedAd() const { return _isRequestingRewardedAd; }
	// Loads a video. False without a partner, before it has started, and while a video is loading, loaded or shown.
	bool RequestRewardedAdIfEmpty();
	// `placement` is the name under which the partner counts the video. Does nothing without a loaded video.
	void ShowRewardedAds(const std::string &placement);

	Event<> onRewardedAdFailedLoaded;
	Event<> onRewardedAdComplete; // the player has earned the runes

	void OnDestroy() override;

private:
	void OnInitializeCallback(bool success, const std::string &message);
	void InitializeRewardedAds();
	void RequestRewardedAds();
	// Notes that no video is loading or being shown.
	void EndRewardedAd();
	// Logs the text, and raises the event on the main thread.
	static void Report(const std::string &text, Event<> AdsController::*event = nullptr);

	std::recursive_mutex _appStateLock; // makes a report from another thread wait for the end of Setup
	bool _isInitialized = false;        // Setup was called
	std::atomic<bool> _initializeSucceed = false;
	std::atomic<bool> _isShowingRewardedAd = false;
	std::atomic<bool> _isRequestingRewardedAd = false;
};

} // namespace tolvaren
