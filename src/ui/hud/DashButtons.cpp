/*
 * Offers the dash on one or two buttons and on the space bar. Both buttons call ListenDash on the
 * current player, and ListenKeys presses the small button, so that key and finger take the same
 * path. Update places the large button before it tests whether something covers it, because that
 * test uses the button's centre.
 */
#include "ui/hud/DashButtons.h"

#include "engine/system/Input.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"
#include "foundation/TolvarenInput.h"
#include "model/device/Settings.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInput.h"
#include "player/PlayerMovement.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/RadialImageControllerUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/Descriptions.h"

#include <algorithm>
#include <vector>

namespace tolvaren {

DashButtons::DashButtons(const HudFrame &hud)
	: _hud(hud), _small(Add("go_player_dash_button_ui", "UI/Inventory/s_dash_button_item", 18)),
	  _large(Add("go_player_dash_secondary_button_ui", "UI/Inventory/s_secondary_dash_button_item", 36)) {
	AddKeyHint(_small, "Space");
}

ExpandedButtonUI &DashButtons::Add(const char *name, const char *icon, int size) const {
	ExpandedButtonUI &button =
		AddIconButton(_hud.corners.bottomLeft->Object(), name, icon, {Vector2(1, 1) * static_cast<float>(size)});
	button.buttonItemImage->uv = ImageUI::fullRect; // the whole picture, because the dial chooses the cell
	// The icon must stay the last entry: Show changes its cell through images.back().
	button.Object().Add<RadialImageControllerUI>().images = {{button.buttonImage}, {button.buttonItemImage, 0, size}};
	button.onPointerDownAction.Add([this](auto &...) { _hud.Player().movement.ListenDash(); });
	return button;
}

void DashButtons::ListenKeys() const {
	if (engine::Input::KeyDown(engine::Key::Space)) {
		engine::Ui::Press(_small.Object());
		engine::Ui::Release(_small.Object());
	}
}

void DashButtons::Update(const Descriptions &descriptions) const {
	const float scale = _hud.PhoneScale(), pitch = (HudFrame::slotSize + 1) * scale;
	const bool canDash = _hud.Player().movement.CanDash();
	// On the right side, both buttons lie above the one that opens the skills.
	const float bottom = _hud.ButtonsBottom() + (Settings::SecondaryDashButtonRight() ? pitch : 0);
	Place(_small, {0, bottom}, scale);
	Show(_small, canDash);
	// Room for the key hint on the small button's upper rim, which is shown only without touch.
	const float keyHint = TolvarenInput::TouchSupported() ? 0 : 4;
	// The large button lies above the small one; on a phone, where the tutorial's text reaches further down, beside it.
	Place(_large, scale > 1 ? Vector2(pitch, bottom) : Vector2(0, bottom + pitch + keyHint), 1);
	// The hit test comes last, so it is skipped when one of the cheaper conditions already hides
	// the button.
	Show(_large,
		canDash && Settings::EnableSecondaryDashButton() && !descriptions.IsOver(_large.Object()) &&
			!IsBehindPanel(_large.Object()));
}

// Collects what lies at the button's centre and climbs from each hit through its parents. Reaching
// _hud.middle means that a panel is there; the button itself hangs on a corner, so it does not
// count.
bool DashButtons::IsBehindPanel(const engine::SceneObject &button) const {
	std::vector<engine::SceneObject *> found;
	engine::Ui::HitTest(engine::UiNode::Of(&button).Center(), found);
	return std::ranges::any_of(found, [this](const engine::SceneObject *object) {
		while (object && object != &_hud.middle)
			object = object->Parent();
		return object != nullptr;
	});
}

void DashButtons::Place(ExpandedButtonUI &button, Vector2 fromCorner, float scale) const {
	engine::SceneObject &object = button.Object();
	const bool isRight = Settings::SecondaryDashButtonRight();
	engine::SceneObject &corner = (isRight ? _hud.corners.bottomRight : _hud.corners.bottomLeft)->Object();
	// The setting can change while the game runs, so the side is checked on each call, but the
	// parent is set only after a change.
	if (object.Parent() != &corner)
		object.SetParent(&corner);
	// Half of the scaled size leads from the button's edge to its middle. For the small button at
	// scale 1 with `fromCorner` {0, 4}, that is {0 + 4 + 9, 4 + 9} = {13, 13}; on the right side x
	// becomes -13.
	const Vector2 middle = fromCorner + Vector2(HudFrame::margin, 0) + button.Rect().Size() * (scale / 2);
	button.Rect().SetAnchoredPosition({isRight ? -middle.x : middle.x, middle.y});
	object.SetLocalScale({scale, scale, 1});
}

void DashButtons::Show(ExpandedButtonUI &button, bool isShown) const {
	engine::SceneObject &object = button.Object();
	object.SetActive(isShown);
	if (!isShown)
		return;
	const PlayerCharacter &player = _hud.Player();
	// The icon has two cells: 1 for a player who is dead or has no direction to move in, 0
	// otherwise.
	const bool rests = player.IsDead() || player.input.moveNormalDirection == Vector2();
	RadialImageControllerUI &dial = object.Require<RadialImageControllerUI>();
	dial.images.back().textureId = rests ? 1 : 0;
	// The dial fills while the cooldown scale falls: 0.25 gives a fill of 0.75.
	dial.SetFill(1 - player.movement.DashCooldownScale());
}

} // namespace tolvaren
