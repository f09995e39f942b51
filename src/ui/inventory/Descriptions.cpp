/*
 * Shows texts in two fading panels, of which SetBagOpen leaves one active: _beside for the open
 * bag, _floating for the closed one. Showing a text makes its panel opaque and starts a delay;
 * Update counts this down and then fades the panel. For the mouse, OnHover attaches a callback to
 * a widget, and FollowMouse calls it on entry and again whenever the delay has run out.
 */
#include "ui/inventory/Descriptions.h"

#include "engine/system/Input.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"
#include "foundation/TolvarenInput.h"
#include "model/items/Item.h"
#include "model/items/Recipe.h"
#include "player/PlayerCharacter.h"
#include "ui/AssetDescriptionUI.h"
#include "ui/ButtonUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

// What the mouse can point at.
struct Described : engine::Component {
	std::function<void()> describe;
};

Described *FindUnderMouse() {
	if (!engine::Input::IsMouseInside())
		return nullptr;
	// Climbs from the topmost widget to its parents, so a picture inside a slot counts as the
	// slot. A widget that covers others hides their descriptions, since only its own line of
	// parents is searched.
	for (const engine::SceneObject *hit = engine::Ui::TopAt(engine::Input::MousePosition()); hit; hit = hit->Parent())
		if (auto *described = hit->Get<Described>())
			return described;
	return nullptr;
}

} // namespace

Descriptions::Descriptions(const HudFrame &hud)
	: _hud(hud),
	  _beside(Add(hud, "go_asset_description_inventory_pivot_group_ui", "go_asset_description_inventory_ui")),
	  _floating(Add(hud, "go_floating_asset_description_group_ui", "go_floating_asset_description_ui")) {
	_beside.panel->displayNameHorizontalScaleMultiplier = 3.5f;
}

Descriptions::Fading Descriptions::Add(const HudFrame &hud, const char *groupName, const char *name) {
	engine::CanvasGroup &group = AddGroup(hud.front, groupName, {}).Add<engine::CanvasGroup>();
	group.alpha = 0;
	AssetDescriptionUI &panel = AddDescription(group.Object(), name, {{18, 18}});
	panel.displayName->color = captionGold;
	return {&group, &panel};
}

// Forgets the button of the former text, so SetButtonDescription has to set its button after this
// call.
void Descriptions::Fading::Show() {
	button = nullptr;
	delay = 2;
	group->alpha = 1;
}

void Descriptions::SetAssetDescription(const ItemInfo &stack) {
	if (!stack.IsValid() || !_beside.group->Object().ActiveSelf())
		return;
	const CallerWorld caller = _hud.Player().Caller();
	const Item &item = stack.GetItem();
	SetAssetDescription(
		item.GetDisplayName(stack, caller), DescriptionItem::GetDescription(item.GetDisplayDescription(stack, caller)));
}

void Descriptions::SetAssetDescription(const IRecipePart &part) {
	const auto [name, description] = part.GetAssetDescription(_hud.Player().Caller());
	SetAssetDescription(name, description);
}

// Puts the text to the left of the buttons that choose a panel, or below them in a narrow window.
void Descriptions::SetAssetDescription(std::string name, std::string description) {
	constexpr float rims = 10, gap = 2, chooserPitch = HudFrame::slotSize + 1, top = 100;
	const float room = _hud.SideWidth() - 2 * gap;
	const Vector2 choosers =
		_hud.HasWideSides() ? Vector2(chooserPitch, 0) : Vector2(0, chooserPitch - HudFrame::margin);
	// Moves the text aside for the choosers only while they are shown.
	const Vector2 kept = avoidsChoosers ? choosers : Vector2();
	AssetDescriptionUI &panel = *_beside.panel;
	// With a side width of 100 and no choosers, the room is 96 and the text gets 86. From 134 on
	// it stays at 120.
	panel.widthOverflowMax = std::min(room - kept.x, 130.f) - rims;

	// A name has one line: words that do not fit become the first line of the description.
	const auto letters = static_cast<std::size_t>(panel.widthOverflowMax / panel.displayNameHorizontalScaleMultiplier);
	// The multiplier serves as the width of a letter: 120 / 3.5 allows 34. A longer name is cut at
	// its last space up to position 34, and one without such a space stays whole. The rest must be
	// copied before the name is shortened.
	if (const std::size_t cut = name.rfind(' ', letters); name.size() > letters && cut != std::string::npos) {
		description = InGold(name.substr(cut + 1)) + "\n" + description;
		name.resize(cut);
	}
	panel.Set(name, description);

	const Vector2 corner = Vector2(-HudFrame::bagWidth / 2 - gap, top) - kept;
	// Anchoring the panel first turns the corner into a point on the screen, which MoveTo takes.
	panel.Rect().SetAnchoredPosition(corner);
	panel.MoveTo(panel.Rect().ScreenPosition(), {-0.5f, -0.5f});
	_beside.Show();
}

void Descriptions::SetFloatingAssetDescription(const std::string &name, const std::string &description, Vector2 point) {
	_floating.panel->Set(name, description);
	_floating.panel->MoveTo(point, {0.5f, -0.5f});
	_floating.Show();
}

void Descriptions::SetButtonDescription(
	const ButtonUI &button, const std::string &name, const std::string &description) {
	if (_beside.group->Object().ActiveSelf()) {
		SetAssetDescription(name, description);
		_beside.button = &button;
	} else {
		_floating.panel->Set(name, description);
		// Above the hand slots, because the dash buttons may stand on the other side.
		_floating.panel->MoveTo(engine::UiNode::Of(&button.Object()).Center(), {0.5f, 0.9f});
		_floating.Show();
		_floating.button = &button;
	}
}

// Hides at once, without fading. The comparison keeps a text that another button or an item has
// put in its place.
void Descriptions::HideButtonDescription(const ButtonUI &button) {
	for (Fading *fading : {&_beside, &_floating})
		if (fading->button == &button)
			fading->group->alpha = fading->delay = 0;
}

void Descriptions::OnHover(engine::SceneObject &widget, std::function<void()> describe) {
	widget.Add<Described>().describe = std::move(describe);
}

bool Descriptions::IsOver(const engine::SceneObject &widget) const {
	if (!_beside.group->Object().ActiveSelf() || _beside.group->alpha <= 0)
		return false;
	const engine::UiNode text = engine::UiNode::Of(&_beside.panel->Object()), other = engine::UiNode::Of(&widget);
	// Compares twice the distance of the centres with the sum of both sizes. Widths of 40 and 20
	// overlap at a distance of 25, as 50 < 60, but not at 30, where they just touch.
	const Vector2 apart = (text.Center() - other.Center()) * 2;
	return std::abs(apart.x) < text.right.x * text.size.x + other.right.x * other.size.x &&
		std::abs(apart.y) < text.up.y * text.size.y + other.up.y * other.size.y;
}

void Descriptions::SetBagOpen(bool isOpen) {
	_beside.group->Object().SetActive(isOpen);
	_floating.group->Object().SetActive(!isOpen);
	// Clears both panels, so that an old text does not reappear when its group is switched on
	// again.
	for (Fading *fading : {&_beside, &_floating})
		fading->group->alpha = fading->delay = 0;
}

void Descriptions::FollowMouse() {
	if (TolvarenInput::TouchSupported())
		return;
	const Described *described = FindUnderMouse();
	engine::SceneObject *widget = described ? &described->Object() : nullptr, *former = _pointedAt.Get();
	_pointedAt = widget;
	Fading &shown = _beside.group->Object().ActiveSelf() ? _beside : _floating;
	// An empty slot's callback may show nothing; the delay then stays at 0, and the callback is
	// tried again at each update.
	if (described && (widget != former || shown.delay <= 0))
		described->describe();
	// A key may change an option while the mouse is elsewhere. Only then does its text have the full time.
	const engine::SceneObject *option = shown.button ? &shown.button->Object() : nullptr;
	// The short delay, set after the callback has started the full one, brings the next call soon
	// and lets the text fade shortly after the mouse has left. The former widget is included for
	// the update in which the mouse leaves it.
	if (!option || option == widget || option == former)
		shown.delay = std::min(shown.delay, 0.25f);
}

void Descriptions::Update() {
	// Comes before the countdown, so that a text under a resting mouse is renewed when its delay
	// has run out and does not begin to fade.
	FollowMouse();
	for (Fading *fading : {&_beside, &_floating})
		if (fading->delay > 0)
			fading->delay -= _hud.EffectDelta();
		else
			fading->group->alpha = std::max(fading->group->alpha - _hud.EffectDelta(), 0.f);
}

} // namespace tolvaren
