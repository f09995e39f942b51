/*
 * Keeps a description at a finger by looking the finger up among the touches in each frame. Losing
 * it deactivates the object, and OnDisable tells the listeners.
 */
#include "ui/MovingAssetDescriptionUI.h"

#include "engine/scene/SceneObject.h"
#include "foundation/TolvarenInput.h"

#include <algorithm>

namespace tolvaren {

void MovingAssetDescriptionUI::Activate(int finger) {
	const std::vector<TolvarenInput::Touch> touches = TolvarenInput::Touches();
	fingerId = finger == newestFinger && !touches.empty() ? touches.back().fingerId : finger;
	const bool wasShown = Object().ActiveInHierarchy();
	// Placed before it is activated, so the panel doesn't first appear at its old position.
	const bool isShown = FollowFinger();
	Object().SetActive(isShown);
	// A panel that was hidden already gets no OnDisable from SetActive(false), so the event is
	// raised here.
	if (!isShown && !wasShown)
		onDisableAction.Raise(*this);
}

void MovingAssetDescriptionUI::Deactivate() {
	Object().SetActive(false);
}

void MovingAssetDescriptionUI::OnFrame() {
	if (!FollowFinger())
		Deactivate();
}

void MovingAssetDescriptionUI::OnDisable() {
	onDisableAction.Raise(*this);
}

bool MovingAssetDescriptionUI::FollowFinger() {
	const std::vector<TolvarenInput::Touch> touches = TolvarenInput::Touches();
	const auto touch = std::ranges::find(touches, fingerId, &TolvarenInput::Touch::fingerId);
	if (touch == touches.end())
		return false;
	MoveTo(touch->position, movingScalePositionOffsetMultiplier);
	return true;
}

} // namespace tolvaren
