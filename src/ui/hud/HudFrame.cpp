#include "ui/hud/HudFrame.h"

#include "engine/draw/Material.h"
#include "engine/system/Input.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/UiRect.h"
#include "foundation/TolvarenInput.h"
#include "player/WorldPlayer.h"
#include "ui/BarUI.h"
#include "ui/ImageUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "world/World.h"
#include "world/WorldTime.h"

#include <algorithm>

namespace tolvaren {

namespace {

// Shows the text only while the player uses the mouse and the button can be pressed. Checks in each frame, because both
// can change.
class KeyHint : public engine::Component {
public:
	engine::Key letter = engine::Key::None; // the key whose printed letter is shown, if any

	void OnFrame() override {
		engine::SceneObject &text = Object().Child(0);
		text.SetActive(!TolvarenInput::TouchSupported() && Object().Parent()->Require<ButtonUI>().isInteractable);
		if (letter != engine::Key::None)
			text.Require<TextRendererUI>().text = engine::Input::PrintedLetter(letter);
	}
};

// A long key name lies on the button's upper rim, because in the corner it would hide the picture.
constexpr Place cornerOfKey{{18, 6}, {2.6f, -2}, atTopLeft}, rimOfKey{{24, 6}, {0, 4}, atTop};

KeyHint &AddKeyHint(ButtonUI &button, const std::string &key, const Place &place) {
	engine::SceneObject &holder = AddGroup(button.Object(), "key hint", {});
	TextRendererUI &text = AddText(holder, "key", key, place);
	text.color = {0.85f, 0.82f, 0.78f};
	text.wrap = false;
	return holder.Add<KeyHint>();
}

} // namespace

HudFrame::HudFrame(World &world, engine::SceneObject &canvasArea, engine::SceneObject &area)
	: world(world), area(area), hazes(AddGroup(canvasArea, "hazes", {{384, 216}})), corners(AddCorners(area)),
	  middle(AddGroup(area, "middle", {})), front(AddGroup(area, "front", {})) {
	hazes.SetParent(&canvasArea, 0);
	SetShown(false);
}

PlayerCharacter &HudFrame::Player() const {
	return world.Players().GetPlayer(world.Players().localPlayerId);
}

float HudFrame::EffectDelta() const {
	return world.Time().effectDeltaTime;
}

float HudFrame::SideWidth() const {
	return corners.topRight->LocalPosition().x - bagWidth / 2;
}

float HudFrame::BesideBagWidth() const {
	return std::min(SideWidth() - margin - 2, 104.f);
}

// Larger on a touch screen with enough room beside the bag, as in a window of 2:1.
float HudFrame::PhoneScale() const {
	return TolvarenInput::TouchSupported() && SideWidth() > 139 ? 1.4f : 1;
}

// On a touch screen the buttons are above the joysticks, which are smaller in a narrow window. With the mouse, the
// buttons are at the edge, or in a narrow window above the hand slots.
float HudFrame::ButtonsBottom() const {
	const bool isNarrow = SideWidth() < 90;
	if (TolvarenInput::TouchSupported())
		return isNarrow ? 56 : 74;
	return isNarrow ? margin + slotSize + 1 : margin;
}

void HudFrame::SetShown(bool isShown) const {
	area.SetActive(isShown);
	hazes.SetActive(isShown);
}

void HudFrame::FitToWindow() const {
	const Vector2 window = WindowSize();
	hazes.Require<engine::UiRect>().SetSize(window);
	// In a window higher than 216 units, the hand slots and the bag move down to the lower edge.
	for (engine::SceneObject *part : {&middle, &front})
		part->Require<engine::UiRect>().SetAnchoredPosition({0, (216 - window.y) / 2});
}

engine::SceneObject &AddSlotGrid(engine::SceneObject &parent, const std::string &name, Vector2 slots, Vector2 offset) {
	engine::SceneObject &grid = AddGroup(parent, name, {slots * HudFrame::slotSize, offset, atBottom});
	grid.Add<engine::GridLayout>().columns = static_cast<int>(slots.x);
	return grid;
}

void AddEmptySlots(engine::SceneObject &grid, int count) {
	for (int cell = 0; cell < count; cell++)
		AddImage(grid, "empty", {"UI/Inventory/s_inventory_slot"}, {{18, 18}}).color.a = 0.3f;
}

PropertyBarUI &AddNumberedBar(
	engine::SceneObject &parent, const std::string &name, const char *logo, Color color, const Place &place) {
	PropertyBarUI &bar = AddPropertyBar(parent, name, logo, color, place);
	const float logoWidth = *logo ? 10 : 0;
	engine::UiRect &track = bar.barUi->Object().Require<engine::UiRect>();
	track.SetWidth(place.size.x - logoWidth);
	track.SetAnchoredPosition({logoWidth / 2, 0});
	engine::UiRect &numbers = bar.propertyText->Object().Require<engine::UiRect>();
	numbers.SetWidth(track.Width());
	bar.propertyText->alignX = 0;
	return bar;
}

PropertyBarUI &AddStatusBar(
	engine::SceneObject &parent, const std::string &name, const char *logo, Color color, int row) {
	const Vector2 offset(HudFrame::margin, -HudFrame::margin - 9 * static_cast<float>(row));
	return AddNumberedBar(parent, name, logo, color, {{row == 0 ? 70.f : 58.f, 8}, offset, atTopLeft});
}

void ShowOnBar(PropertyBarUI &bar, int value, int maximum) {
	if (bar.MaxValue() == maximum && bar.Value() == value)
		return;
	bar.SetMaxValue(maximum);
	bar.SetValue(value);
}

void Flash(ImageUI &image, float &secondsLeft, float deltaTime) {
	image.OwnMaterial().SetColor("_AddColor", secondsLeft > 0 ? Color(1, 1, 1, 0) : engine::clear);
	secondsLeft = std::max(secondsLeft - deltaTime, 0.f);
}

void SetHazeAlpha(ImageUI &haze, float alpha) {
	haze.color.a = std::min(alpha, 1.f);
	haze.Object().SetActive(alpha > 0.004f);
}

void AddKeyHint(ButtonUI &button, const std::string &key) {
	AddKeyHint(button, key, key.size() == 1 ? cornerOfKey : rimOfKey);
}

void AddKeyHint(ButtonUI &button, engine::Key letter) {
	AddKeyHint(button, "", cornerOfKey).letter = letter;
}

} // namespace tolvaren
