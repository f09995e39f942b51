#pragma once

#include "ui/AssetDescriptionUI.h"

namespace tolvaren {

// A description that follows the finger that asked for it, and hides when that finger is lifted.
class MovingAssetDescriptionUI : public AssetDescriptionUI {
public:
	static constexpr int newestFinger = -1;

	int fingerId = newestFinger;
	Vector2 movingScalePositionOffsetMultiplier; // offset from the finger, in panel sizes
	Event<MovingAssetDescriptionUI &> onDisableAction;

	// If the finger is not on the screen, hides the panel instead, and raises onDisableAction at once.
	void Activate(int finger);
	void Deactivate();

	void OnFrame() override;
	void OnDisable() override;

private:
	// False if the finger is not on the screen.
	bool FollowFinger();
};

} // namespace tolvaren
