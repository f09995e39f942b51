#include "ui/inventory/Descriptions.h"

#include "engine/system/Screen.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/UiRect.h"
#include "model/items/Item.h"
#include "model/items/Recipe.h"
#include "player/PlayerCharacter.h"
#include "ui/AssetDescriptionUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"

#include <algorithm>

namespace tolvaren {

Descriptions::Descriptions(const HudFrame &hud)
	: _hud(hud),
	  _beside(Add(hud, "go_asset_description_inventory_pivot_group_ui", "go_asset_description_inventory_ui")),
	  _floating(Add(hud, "go_floating_asset_description_group_ui", "go_floating_asset_description_ui")) {
	_beside.panel->displayNameHorizontalScaleMultiplier = 3.5f;
}

Descriptions::Fading Descriptions::Add(const HudFrame &hud, const char *groupName, const char *name) {
	engine::CanvasGroup &group = AddGroup(hud.front, groupName, {}).Add<engine::CanvasGroup>();
	group.alpha = 0;
	return {&group, &AddDescription(group.Object(), name, {{18, 18}})};
}

void Descriptions::Fading::Show() {
	delay = 2;
	group->alpha = 1;
}

void Descriptions::SetAssetDescription(const ItemInfo &stack, Vector2 point) {
	if (!stack.IsValid())
		return;
	const CallerWorld caller = _hud.Player().Caller();
	const Item &item = stack.GetItem();
	SetAssetDescription(item.GetDisplayName(stack, caller),
		DescriptionItem::GetDescription(item.GetDisplayDescription(stack, caller)), point);
}

void Descriptions::SetAssetDescription(const IRecipePart &part, Vector2 point) {
	const auto [name, description] = part.GetAssetDescription(_hud.Player().Caller());
	SetAssetDescription(name, description, point);
}

void Descriptions::SetAssetDescription(const std::string &name, const std::string &description, Vector2 point) {
	constexpr float rims = 10, gap = 2, choosers = HudFrame::slotSize + 1, top = 100;
	const float room = _hud.SideWidth() - 2 * gap;
	// Where the window is wide enough, it leaves the choosers free.
	const float kept = room - choosers >= 90 ? choosers : 0;
	AssetDescriptionUI &panel = *_beside.panel;
	panel.widthOverflowMax = std::min(room - kept, 130.f) - rims;
	panel.Set(name, description);

	// A long name in a narrow window reaches over the slots: then over those of the other half.
	const Vector2 size = panel.Rect().Size();
	const bool makesWay =
		size.x > room + HudFrame::margin && point.y > static_cast<float>(engine::Screen::Height()) / 2;
	panel.Rect().SetAnchoredPosition({-HudFrame::bagWidth / 2 - gap - kept - size.x / 2,
		makesWay ? size.y / 2 - top - HudFrame::margin : top - size.y / 2});
	panel.MoveTo(panel.Rect().ScreenPosition(), {});
	_beside.Show();
}

void Descriptions::SetFloatingAssetDescription(const std::string &name, const std::string &description, Vector2 point) {
	_floating.panel->Set(name, description);
	_floating.panel->MoveTo(point, {0.5f, -0.5f});
	_floating.Show();
}

void Descriptions::SetBagOpen(bool isOpen) {
	_beside.group->Object().SetActive(isOpen);
	_beside.group->alpha = 0;
}

void Descriptions::Update() {
	for (Fading *fading : {&_beside, &_floating})
		if (fading->delay > 0)
			fading->delay -= _hud.EffectDelta();
		else
			fading->group->alpha = std::max(fading->group->alpha - _hud.EffectDelta(), 0.f);
}

} // namespace tolvaren
