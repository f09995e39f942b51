/*
 * Turns pointer events into a button's feedback and its own events. A press tints the picture,
 * plays the sound, starts the pop and then tells the listeners. The colour and scale at rest are
 * kept apart from what the picture shows, so the release, a pointer that leaves and OnEnable can
 * restore them.
 */
#include "ui/ButtonUI.h"

#include "audio/SoundPlayer.h"
#include "engine/Clock.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Ease.h"
#include "ui/ImageUI.h"
#include "ui/WidgetPart.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

constexpr float popSpeed = 10;          // rate for EaseShare
constexpr float popThreshold = 0.0001f; // difference in scale at which the animation ends
// Limit on the unscaled time that a pop may take, whatever the scale has reached.
constexpr float longestPop = 3;

} // namespace

// The scale and colour that the picture has at this moment become those at rest. OnAwake comes
// last because subclasses read GetColor in it.
void ButtonUI::OnCreate() {
	_buttonImageAwakeScale = RequirePart(buttonImage, *this).Object().LocalScale();
	_color = buttonImage->color;
	OnAwake();
}

// Resets the picture, because the button may have been hidden in the middle of a press.
void ButtonUI::OnEnable() {
	engine::StopRoutine(_pop);
	RequirePart(buttonImage, *this).Object().SetLocalScale(_buttonImageAwakeScale);
	if (colorChangeType != ButtonColorChangeType::None)
		SetColor(_color);
}

void ButtonUI::OnDisable() {
	onDisableAction.Raise(*this);
}

engine::UiRect &ButtonUI::Rect() const {
	return Object().Require<engine::UiRect>();
}

void ButtonUI::SetColor(Color color) {
	_color = color;
	buttonImage->color = color;
}

// Starts from the colour at rest, not from the one shown, so repeated calls don't add up: 0.5 at
// rest and a factor of 0.8 give 0.4 each time.
void ButtonUI::SetColorPointer(Color color) {
	buttonImage->color = _color * color;
}

void ButtonUI::OnPointerDown(engine::PointerData &pointer) {
	if (!isInteractable)
		return;
	if (colorChangeType == ButtonColorChangeType::OnPointerDown)
		SetColorPointer(colorChange);
	if (isPlayPointerSound)
		PlayPointerDownSound();
	PlayPointerDownAnimation();
	// Raised last, so a listener that disables the button doesn't cut off the feedback of this
	// press.
	onPointerDownAction.Raise(*this, pointer);
}

void ButtonUI::OnPointerUp(engine::PointerData &pointer) {
	// Restores the colour even if the press has disabled the button.
	if (colorChangeType == ButtonColorChangeType::OnPointerDown)
		SetColor(_color);
	RaiseIfInteractable(onPointerUpAction, pointer);
}

void ButtonUI::OnPointerClick(engine::PointerData &pointer) {
	RaiseIfInteractable(onPointerClickAction, pointer);
}

void ButtonUI::OnPointerEnter(engine::PointerData &) {
	if (isInteractable && colorChangeType == ButtonColorChangeType::OnPointerEnter)
		SetColorPointer(colorChange);
}

void ButtonUI::OnPointerExit(engine::PointerData &) {
	// Doesn't ask for isInteractable, so a button disabled under the pointer still gets its colour
	// back.
	if (colorChangeType == ButtonColorChangeType::OnPointerEnter)
		SetColor(_color);
}

void ButtonUI::OnBeginDrag(engine::PointerData &pointer) {
	RaiseIfInteractable(onBeginDragAction, pointer);
}

void ButtonUI::OnDrag(engine::PointerData &pointer) {
	RaiseIfInteractable(onDragAction, pointer);
}

void ButtonUI::OnEndDrag(engine::PointerData &pointer) {
	RaiseIfInteractable(onEndDragAction, pointer);
}

void ButtonUI::RaiseIfInteractable(PointerEvent &event, engine::PointerData &pointer) {
	if (isInteractable)
		event.Raise(*this, pointer);
}

void ButtonUI::PlayPointerDownSound() {
	SoundPlayer::Play(onPointerDownSound, SoundType::UI);
}

void ButtonUI::PlayPointerDownAnimation() {
	// A hidden button starts no pop; OnEnable restores the scale when it is shown again.
	if (!Object().ActiveInHierarchy())
		return;
	// Two pops at once would both write the picture's scale.
	engine::StopRoutine(_pop);
	_pop = engine::StartRoutine(Object(), Pop(*this));
}

// In real time, so that buttons pop in a paused game too.
engine::Routine ButtonUI::Pop(ButtonUI &button) {
	engine::SceneObject &image = button.buttonImage->Object();
	const Vector3 rest = button._buttonImageAwakeScale;
	Vector3 scale = rest * button.animPointerDownScaleMultiplier;
	for (float elapsed = 0; elapsed < longestPop; elapsed += engine::Clock::UnscaledDelta()) {
		const float share = EaseShare(popSpeed, engine::Clock::UnscaledDelta());
		// Moves x and y by the same share of what is left, so the steps shrink towards the end.
		// The first step comes before the first wait, so the full starting scale is never set.
		scale = {scale.x + (rest.x - scale.x) * share, scale.y + (rest.y - scale.y) * share, rest.z};
		image.SetLocalScale(scale);
		co_await engine::EndOfFrame();
		if (std::abs(scale.x - rest.x) + std::abs(scale.y - rest.y) <= popThreshold)
			break;
	}
	// Removes the small difference that the threshold or the time limit leaves.
	image.SetLocalScale(rest);
}

} // namespace tolvaren
