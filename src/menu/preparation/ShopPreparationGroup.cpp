/*
 * Runs a shop tab whose one button loads or plays a rewarded video. Each frame the button's
 * caption, plate and usability are derived afresh from the ad controller and the remaining
 * credits, so the offer itself is never stored. A click shows a ready video or requests one, and
 * _askedLoadFailed remembers that the player waits for that request.
 */
#include "menu/preparation/ShopPreparationGroup.h"

#include "menu/AdsController.h"
#include "menu/MenuParts.h"
#include "menu/PopupManager.h"
#include "model/TranslationContainer.h"
#include "model/device/Progress.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

namespace {

std::string ShopText(const std::string &name) {
	return TranslationContainer::GetTranslationFormat(
		"tolvaren:shop_preparation_group#" + name, AdsController::elementalRuneRewardedAmount);
}

struct ShopOffer {
	const char *text;
	bool isUsable = false;
};

// The first obstacle that applies wins, so with no credits left but a request still running the
// text is loading_ads, not empty_ads. Both captions of the last line are usable, because a click
// can show a ready video as well as ask for one.
ShopOffer CurrentShopOffer() {
	const AdsController *ads = AdsController::instance.Get();
	if (!ads || !ads->IsPresent())
		return {"no_ads"};
	if (ads->IsRequestingRewardedAd())
		return {"loading_ads"};
	if (!ads->CanShowRewardedAds())
		return {"connecting_ads"};
	if (Progress::currentAvalaibleRuneRewarded < 1)
		return {"empty_ads"};
	return {ads->RewardedAdReady() ? "watch_ads" : "retry_watch_ads", true};
}

} // namespace

ShopPreparationGroup &ShopPreparationGroup::Build(engine::SceneObject &panel) {
	engine::SceneObject &object = AddImage(panel, "shop", board, belowTitle).Object();
	auto &shop = object.Add<ShopPreparationGroup>();
	for (const Place &place : {Place{{24, 24}, {-36, 28}}, Place{{24, 24}, {36, 28}}, Place{{40, 40}, {0, 36}}})
		AddImage(object, "rune", runePicture, place);
	AddText(object, "text", "tolvaren:ui.shop.description", {{120, 20}, {0, -8}}).size = captionSize;
	shop._rewardedAdButton = &AddPageButton(object, "watch video", "", {{170, 24}, {0, 16}, atBottom});
	shop._rewardedAdButton->onPointerClickAction.Add([&shop](auto &...) { shop.OnClickRewardedAdButton(); });
	return shop;
}

void ShopPreparationGroup::OnFrame() {
	// The flag is set as soon as ads can be shown, even without credits, so this automatic request
	// is tried at most once per component. Later requests come from clicks.
	if (!_firstTimeRequested && AdsController::instance && AdsController::instance->CanShowRewardedAds()) {
		_firstTimeRequested = true;
		if (Progress::currentAvalaibleRuneRewarded > 0)
			AdsController::instance->RequestRewardedAdIfEmpty();
	}
	// The advertising partner and the network's time can change the offer at any moment.
	UpdateRewardedAdDisplay();
}

void ShopPreparationGroup::OnClickRewardedAdButton() {
	AdsController &ads = *AdsController::instance;
	// If no video is ready and the request returns false, a message appears at once, unless
	// another request is already running, such as the one OnFrame made.
	if (ads.RewardedAdReady())
		ads.ShowRewardedAds("elemental_rune_10");
	else if (ads.RequestRewardedAdIfEmpty())
		_askedLoadFailed = ads.onRewardedAdFailedLoaded.Listen([this] {
			// Ends the listening after one failure, so that later failed loads the player did not
			// ask for stay silent.
			_askedLoadFailed = {};
			PopupManager::CallPopupMessage(ShopText("fail_load_ads"));
		});
	else if (!ads.IsRequestingRewardedAd())
		PopupManager::CallPopupMessage(ShopText("fail_load_ads"));
	// Without this the button would keep its old caption until the next OnFrame.
	UpdateRewardedAdDisplay();
}

void ShopPreparationGroup::UpdateRewardedAdDisplay() {
	const ShopOffer offer = CurrentShopOffer();
	CaptionOf(*_rewardedAdButton).text = ShopText(offer.text);
	SetPlate(*_rewardedAdButton, offer.isUsable ? greenButton : plainButton);
	SetUsable(*_rewardedAdButton, offer.isUsable);
}

} // namespace tolvaren
