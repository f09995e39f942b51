#pragma once

#include "ui/AssetDescriptionUI.h"

namespace tolvaren {

// A description that follows the finger which asked for it, and hides when that finger is gone.
class MovingAssetDescriptionUI : public AssetDescriptionUI {
public:
	static constexpr int newestFinger = -1;

	int fingerId = newestFinger;
	Vector2 movingScalePositionOffsetMultiplier; // how far it stands from the finger, in its own sizes
	Event<MovingAssetDescriptionUI &> onDisableAction;

	// Without that finger it stays hidden, and says so at once: whoever waits for its end goes on.
	void Activate(int finger);
	void Deactivate();

	void OnFrame() override;
	void OnDisable() override;

private:
	// False when the finger is gone.
	bool FollowFinger();
};

} // namespace tolvaren
