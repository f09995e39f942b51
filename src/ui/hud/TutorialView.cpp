/*
 * Presents the tutorial's text, the flickering widgets and the circle in the world. Button and
 * panel share one CanvasGroup, which Update fades by 0.2 per second once OnStepCompleted has ended
 * the last step. The circle keeps its own position and size between calls of DrawCircle,
 * independent of the panel.
 */
#include "ui/hud/TutorialView.h"

#include "engine/draw/Shader.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Ease.h"
#include "model/TranslationContainer.h"
#include "render/PictureAssets.h"
#include "render/SpriteBatch.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"
#include "world/World.h"
#include "world/WorldTime.h"

#include <cmath>

namespace tolvaren {

TutorialView::TutorialView(const HudFrame &hud, bool isRunning)
	: _hud(hud),
	  _group(AddGroup(hud.corners.topRight->Object(), "go_tutorial_parent_ui", {}).Add<engine::CanvasGroup>()),
	  _button(AddIconButton(_group.Object(), "go_tutorial_button_ui", "UI/Tutorial/s_tutorial_button",
		  {{18, 18}, {-23, -4}, atTopRight})),
	  _panel(AddImage(_group.Object(), "go_tutorial_description_background_ui", panelPlate,
		  {{18, 18}, {-HudFrame::margin, -24}, atTopRight})
				 .Object()),
	  _text(AddText(_panel, "go_tutorial_description_ui", "", {{-10, -10}})), _isRunning(isRunning),
	  _flicker(engine::Shader::Find("Interface/flicker"), nullptr) {
	_text.alignX = -1;
	_panel.Require<ImageUI>().color.a = 0.7f; // so that a creature behind it can be seen
	_group.alpha = isRunning ? 1 : 0;
	_button.onPointerDownAction.Add([this](auto &...) { ShowPanel(!_panel.ActiveSelf()); });
	ShowPanel(true);
}

// The highlighted widgets point to _flicker, which is destroyed with this view, so they must let
// go of it first.
TutorialView::~TutorialView() {
	ClearHighlights();
}

void TutorialView::SetText(const std::string &text) {
	_text.text = text;
}

void TutorialView::ShowPanel(bool isShown) const {
	_panel.SetActive(isShown);
	SetChosen(_button, isShown);
}

void TutorialView::OnStepCompleted(bool wasLast) {
	_button.PlayPointerDownAnimation();
	if (!wasLast)
		return;
	_isRunning = false;
	_panel.SetActive(false);
	// During the fade of about 5 seconds the button can still be seen, but a press must not open
	// the panel again.
	_group.interactable = _group.blocksHits = false;
	SetPlate(_button, greenButton);
	_button.buttonItemImage->Set(
		&PictureAssets::LoadTextureAtlas("UI/Tutorial/s_tutorial_completed_button_item", 18), 0);
}

void TutorialView::Highlight(engine::Graphic &graphic) {
	graphic.material = &_flicker;
	_highlighted.emplace_back(&graphic);
}

void TutorialView::ClearHighlights() {
	// A widget can be destroyed while it is highlighted, so each handle is tested before use.
	for (const engine::Handle<engine::Graphic> &graphic : _highlighted)
		if (graphic)
			graphic->material = nullptr;
	_highlighted.clear();
}

void TutorialView::DrawCircle(SpriteBatch &batch, std::optional<Vector2> target) {
	constexpr float smallest = 0.075f, depth = -5;
	// Without a target the last one is kept, so the circle shrinks where it is. The size only
	// approaches 0, hence the limit at which drawing stops.
	if (target)
		_circleTarget = *target;
	else if (_circleSize <= smallest)
		return;
	// A circle that was hidden appears on the target; a visible one moves there.
	const float delta = _hud.EffectDelta();
	_circlePosition = Lerp(_circlePosition, _circleTarget, _circleSize <= smallest ? 1 : EaseShare(10, delta));
	_circleSize += ((target ? 1.f : 0.f) - _circleSize) * EaseShare(3.5f, delta);

	// A triangle wave between 0 and 0.25 that repeats every 2/3 of a second: 0 at second 0, 0.25
	// at 1/3. A fully grown circle thus swings between 1 and 0.75.
	const double pulse = 0.25 - std::abs(std::fmod(_hud.world.Time().effectSecond * 0.75, 0.5) - 0.25);
	const float size = _circleSize - static_cast<float>(pulse);
	// The pulse can exceed a small circle, as in 0.1 - 0.25.
	if (size <= 0)
		return;
	batch.ClearColor();
	batch.CenterSet(&PictureAssets::LoadTextureAtlas("UI/Tutorial/s_circle_pointer", 16, PictureAssets::unlitShader), 0,
		_circlePosition.x, _circlePosition.y, depth, size, size);
}

void TutorialView::Update(bool isBagOpen) {
	if (!_isRunning && _group.alpha > 0)
		_group.alpha -= 0.2f * _hud.EffectDelta();
	_group.Object().SetActive(_group.alpha > 0);
	// Must follow SetActive above, because it is also false when the whole group is inactive.
	if (!_panel.ActiveInHierarchy())
		return;
	// Beside the bag the width already fills the room, so no scale is added: with 140 units there,
	// 104 * 1.4 = 145.6 would not fit.
	const float width = isBagOpen ? _hud.BesideBagWidth() : 104, scale = isBagOpen ? 1 : _hud.PhoneScale();
	_panel.SetLocalScale({scale, scale, 1});
	// The text is 10 units smaller than the panel both ways. A panel 104 wide measures its text at
	// 94, then adds 10 to the height.
	_panel.Require<engine::UiRect>().SetSize({width, _text.PreferredHeight(width - 10) + 10});
}

} // namespace tolvaren
