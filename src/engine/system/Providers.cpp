/*
 * Supplies default services that do no outside work, so that callers can use both pointers without
 * a null check until others are put in their place.
 */
#include "engine/system/Providers.h"

namespace engine {

namespace {

struct NoAds : RewardedAds {
	bool IsPresent() override { return false; }
	void SetPrivacy(bool, bool, bool) override {}
	void Start() override { onStarted.Raise(true, ""); }
	bool IsLoaded() override { return false; }
	void Load() override { onLoadFailed.Raise("There are no advertisements on this device"); }
	void Show(const std::string &) override { onOpenFailed.Raise("There are no advertisements on this device"); }
};

struct NoAnalytics : Analytics {
	void Start() override {}
	bool IsStarted() override { return false; }
};

} // namespace

// Filled during static initialisation, so initialisers in other source files may run earlier.
std::unique_ptr<RewardedAds> Providers::ads = std::make_unique<NoAds>();
std::unique_ptr<Analytics> Providers::analytics = std::make_unique<NoAnalytics>();

} // namespace engine
