/*
 * Shows name and health of the boss that the world reports, and lets the bar fade afterwards.
 * While there is a boss, Update sets alpha and _hideDelay back to 1. Without one, the delay runs
 * down first, then alpha falls by 0.5 per second, and only then is _boss released.
 */
#include "ui/hud/BossBar.h"

#include "engine/widgets/Layout.h"
#include "engine/widgets/UiRect.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"
#include "world/IBossEntity.h"
#include "world/World.h"
#include "world/WorldBoss.h"

namespace tolvaren {

BossBar::BossBar(const HudFrame &hud)
	: _hud(hud), _parent(AddGroup(hud.middle, "go_boss_parent_ui", {{128, 23}, {}, atTop})),
	  _group(AddImage(_parent, "go_boss_health_group_ui", panelPlate, {}).Object().Add<engine::CanvasGroup>()),
	  _bar(AddNumberedBar(_group.Object(), "go_boss_property_bar_ui", "", barRed, {{120, 9}, {0, 3}, atBottom})),
	  _name(AddText(_group.Object(), "go_boss_name_text_ui", "", {{120, 8}, {0, -3}, atTop})) {
	_group.alpha = 0;
	_name.color = captionGold;
}

void BossBar::Update(bool isBagOpen) {
	if (const auto boss = _hud.world.Boss().CurrentListenedTickBoss()) {
		_boss = boss;
		_group.alpha = 1;
		_hideDelay = 1;
		_name.text = boss->GetBossName();
	} else if (_hideDelay > 0)
		_hideDelay -= _hud.EffectDelta();
	else if (_group.alpha > 0)
		_group.alpha -= 0.5f * _hud.EffectDelta();
	else
		_boss.reset();
	// Also runs during the delay and the fade, so the bar still follows the health of a boss that
	// the world no longer reports.
	if (_boss)
		ShowOnBar(_bar, _boss->GetBossHealth(), _boss->GetBossMaxHealth());
	_parent.SetActive(!isBagOpen && _group.alpha > 0);
	// In a window higher than 216 units, _hud.middle lies at the lower edge, but the bar belongs at the upper one.
	_parent.Require<engine::UiRect>().SetAnchoredPosition({0, WindowSize().y - 216});
}

} // namespace tolvaren
