/*
 * Tells a short click, which raises onChange, from a long press, which shows a description.
 * OnPointerDown notes time and finger, OnFrame opens the description once the press has lasted
 * long enough, and OnPointerClick then ignores the click. The owner must set `describe` before a
 * long press can complete, because OnFrame calls it without a check.
 */
#include "ui/inventory/OptionButtonUI.h"

#include "engine/Clock.h"
#include "ui/ImageUI.h"
#include "ui/MovingAssetDescriptionUI.h"

namespace tolvaren {

OptionButtonUI &OptionButtonUI::Add(engine::SceneObject &parent, const std::string &name, const Place &place,
	engine::SceneObject &front, const std::string &descriptionName) {
	OptionButtonUI &button = MakeButton<OptionButtonUI>(AddGroup(parent, name, place));
	button.buttonItemImage = &AddImage(button.buttonImage->Object(), "icon", {""}, {{16, 16}});
	button._description = &AddDescription<MovingAssetDescriptionUI>(front, descriptionName, {{18, 18}});
	button._description->movingScalePositionOffsetMultiplier = {0, 0.9f};
	button._description->Object().SetActive(false);
	return button;
}

bool OptionButtonUI::IsExplaining() const {
	return _description->Object().ActiveSelf();
}

void OptionButtonUI::OnFrame() {
	if (!_pressTime || engine::Clock::UnscaledTime() - *_pressTime < longPressTime)
		return;
	// Ends the wait, so that the description is filled and activated once per press and not in
	// each later frame.
	_pressTime.reset();
	const auto [name, description] = describe();
	_description->Set(name, description);
	_description->Activate(_finger);
}

void OptionButtonUI::OnDisable() {
	ButtonUI::OnDisable();
	_pressTime.reset();
}

void OptionButtonUI::OnPointerDown(engine::PointerData &pointer) {
	ButtonUI::OnPointerDown(pointer);
	_pressTime = engine::Clock::UnscaledTime();
	_finger = pointer.finger;
}

void OptionButtonUI::OnPointerUp(engine::PointerData &pointer) {
	ButtonUI::OnPointerUp(pointer);
	// A release before 0.5 s leaves OnFrame nothing to wait for.
	_pressTime.reset();
}

void OptionButtonUI::OnPointerClick(engine::PointerData &) {
	// The click that ends a long press must not change the mode as well. This relies on the
	// description still being active when the click arrives.
	if (!IsExplaining())
		onChange.Raise();
}

} // namespace tolvaren
