#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

namespace tolvaren {

class ButtonUI;

// The tab of the rune shop. Its button loads or shows a video, as long as the player has credits for videos. Main pays
// the runes, because the tab may be gone when the video ends.
class ShopPreparationGroup : public engine::Component {
public:
	static ShopPreparationGroup &Build(engine::SceneObject &panel);

	void OnEnable() override { UpdateRewardedAdDisplay(); }
	void OnFrame() override;

private:
	void OnClickRewardedAdButton();
	void UpdateRewardedAdDisplay();

	ButtonUI *_rewardedAdButton = nullptr;
	bool _firstTimeRequested = false;
	Subscription _askedLoadFailed; // shows a message at the next failed load after the player asked for a video
};

} // namespace tolvaren
