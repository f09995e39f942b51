#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

namespace tolvaren {

class ButtonUI;

// The tab of the rune shop: one button, which shows a video while the player has credits for one. The runes are paid
// by Main, also when this tab is gone by then.
class ShopPreparationGroup : public engine::Component {
public:
	// Below the title of a page's panel.
	static ShopPreparationGroup &Build(engine::SceneObject &panel);

	void OnEnable() override { UpdateRewardedAdDisplay(); }
	void OnFrame() override;

private:
	void OnClickRewardedAdButton();
	void UpdateRewardedAdDisplay();

	ButtonUI *_rewardedAdButton = nullptr;
	bool _firstTimeRequested = false;
	Subscription _askedLoadFailed; // only a load that the player has asked for is worth a message
};

} // namespace tolvaren
