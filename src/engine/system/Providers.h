#pragma once

#include "engine/base/Event.h"

#include <memory>
#include <string>

namespace engine {

struct RewardedAds {
	virtual ~RewardedAds() = default;
	virtual bool IsPresent() { return true; } // false where the device has no ads
	virtual void SetPrivacy(bool child, bool consent, bool doNotSell) = 0;
	virtual void Start() = 0; // raises onStarted once
	virtual bool IsLoaded() = 0;
	virtual void Load() = 0;
	virtual void Show(const std::string &placement) = 0;

	Event<bool, std::string> onStarted; // success, message
	Event<> onLoaded, onOpened, onClosed, onEarned;
	Event<std::string> onLoadFailed, onOpenFailed;
};

struct Analytics {
	virtual ~Analytics() = default;
	virtual void Start() = 0;
	virtual bool IsStarted() = 0;
};

// Outside services, by default those of a desktop: ads report success before Start returns, their Load fails at once,
// and analytics never start. A phone needs others; tests set their own.
struct Providers {
	static std::unique_ptr<RewardedAds> ads;
	static std::unique_ptr<Analytics> analytics;
};

} // namespace engine
