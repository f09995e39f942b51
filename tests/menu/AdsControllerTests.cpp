/*
 * Drives the controller of rewarded videos against a partner that only writes down its orders.
 * Each test raises the partner's events by hand and then compares the log, so the order of those
 * events is part of what is checked.
 */
#include "menu/AdsController.h"

#include "engine/system/Providers.h"
#include "foundation/threads/MainThread.h"
#include "tests/engine/Headless.h"
#include "tests/menu/FakeAds.h"

#include <thread>

using namespace tolvaren;

namespace {

// The members are built in this order: the fake, the controller, then the owner of the fake, which
// the constructor swaps in as the game's provider. The game ends before the swap back, so the fake
// is still in place while it shuts down.
struct Advertising : Headless {
	Advertising() { engine::Providers::ads.swap(_provider); }
	~Advertising() {
		engine::App::End();
		engine::Providers::ads.swap(_provider);
	}

	FakeAds &ads = *new FakeAds;
	AdsController &controller = Object("ads").Add<AdsController>();

private:
	std::unique_ptr<engine::RewardedAds> _provider{&ads};
};

} // namespace

TEST_CASE("advertising: the player's age says what may be collected") {
	for (const auto &[age, privacy] :
		{std::pair{12, "child start "}, {13, "neither start "}, {15, "neither start "}, {16, "consent start "}}) {
		Advertising advertising;
		advertising.controller.Setup(age);
		CHECK(advertising.ads.log == privacy);
	}
}

TEST_CASE("advertising: one video at a time, and the next one loads by itself after a view") {
	Advertising advertising;
	FakeAds &ads = advertising.ads;
	AdsController &controller = advertising.controller;
	controller.Setup(18);
	ads.TakeLog();
	CHECK_FALSE(controller.RequestRewardedAdIfEmpty());
	ads.onStarted.Raise(true, "");
	CHECK(controller.RequestRewardedAdIfEmpty());
	CHECK_FALSE(controller.RequestRewardedAdIfEmpty());
	// Nothing is loaded yet, so this leaves no trace in the log checked below.
	controller.ShowRewardedAds("too early");
	ads.isLoaded = true;
	ads.onLoaded.Raise();
	CHECK_FALSE(controller.RequestRewardedAdIfEmpty());
	controller.ShowRewardedAds("elemental_rune_10");
	ads.isLoaded = false;
	CHECK(ads.TakeLog() == "load show elemental_rune_10 ");

	// The partner may report on any thread, but listeners are called on the main one.
	int earned = 0;
	controller.onRewardedAdComplete.Add([&] { earned++; });
	std::thread([&] {
		ads.onOpened.Raise();
		ads.onClosed.Raise();
		ads.onEarned.Raise();
	}).join();
	// The next load is ordered at once, while the payment waits for RunPosted.
	CHECK(ads.TakeLog() == "load ");
	CHECK(earned == 0);
	MainThread::RunPosted();
	CHECK(earned == 1);

	ads.onLoadFailed.Raise("no network");
	CHECK(ads.TakeLog().empty());
	CHECK(controller.RequestRewardedAdIfEmpty());
}
