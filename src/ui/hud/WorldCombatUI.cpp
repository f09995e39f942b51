/*
 * Turns the local player's hits, effects and death into widgets in the HUD's top left corner and
 * middle. The two listeners set up at spawn only store results: a haze strength, a flash time and
 * a tip text. Update then reads those and the player once per call and moves the widgets, so spawn
 * has to come before the first hit that should show. The haze hangs outside the group that Update
 * hides, so it stays visible over an open bag.
 */
#include "ui/hud/WorldCombatUI.h"

#include "engine/widgets/Layout.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"
#include "entities/combat/EffectList.h"
#include "foundation/Ease.h"
#include "foundation/Format.h"
#include "foundation/TolvarenInput.h"
#include "model/TranslationContainer.h"
#include "model/actors/DamageProperties.h"
#include "model/actors/EffectContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerHealth.h"
#include "ui/ImageUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/EffectDisplayUI.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/Descriptions.h"
#include "world/World.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

WorldCombatUI::WorldCombatUI(const HudFrame &hud, Descriptions &descriptions)
	: _hud(hud), _descriptions(descriptions),
	  _haze(AddImage(hud.hazes, "go_damage_haze_ui", {"UI/Combat/s_damage_haze"}, {})),
	  _parent(AddGroup(hud.corners.topLeft->Object(), "go_combat_parent_ui", {})),
	  _healthBar(AddStatusBar(_parent, "go_player_health_property_bar_ui", "UI/Combat/s_heart_logo", barRed, 0)),
	  _effectGroup(AddGroup(_parent, "go_effect_display_group_ui", {{72, 54}, {3, -50}, atTopLeft})) {
	SetHazeAlpha(_haze, 0);
	_effectGroup.Add<engine::GridLayout>().columns = 4;
	AddDeathMessage();
}

void WorldCombatUI::AddDeathMessage() {
	_death = &AddImage(_hud.middle, "death", panelPlate, {{18, 18}}).Object();
	_deathTitle = &AddText(*_death, "title", "tolvaren:ui.hud.died", {{-4, 13}, {}, atTop});
	_deathTitle->color = barRed;
	_deathTitle->wrap = false;
	_deathMessage = &AddText(*_death, "go_player_death_message_text_ui", "", {{-4, 8}, {}, atTop});
	_deathTip = &AddText(*_death, "go_player_death_tip_text_ui", "", {{-10, -36}, {0, -12}});
	_deathTip->color = captionGold;
}

void WorldCombatUI::OnLocalPlayerSpawn() {
	PlayerCharacter &player = _hud.Player();
	_damaged = player.onPlayerDamaged.Listen([this, &player](const DamageProperties &hit) {
		// The max keeps a maximum health of 0 from dividing by zero. A hit of 20 on 100 health
		// gives 0.2, which OnDamaged turns into a strength of 1.
		OnDamaged(static_cast<float>(hit.damage) / static_cast<float>(std::max(player.GetStats().maxHealth, 1)));
	});
	_killed = player.onPlayerKilled.Listen([this](auto &) { OnKilled(); });
}

// Losing a fifth of all health makes the haze opaque; more makes it last longer.
void WorldCombatUI::OnDamaged(float shareOfHealth) {
	_hazeStrength += shareOfHealth * 5;
	// Set, not added: a quick second hit restarts the flash, while its haze adds to what is left
	// of the first.
	_heartFlash = 0.2f;
}

void WorldCombatUI::OnKilled() {
	// The count rises before the test, so the 5th and 10th deaths get an important tip, not the
	// first. The tip is drawn here, once per death, because a draw in ShowDeath would change the
	// text at each update.
	const bool isImportant = ++_killedCount % 5 == 0;
	const int index = _hud.world.UnsyncedRandom().NextInt(0, isImportant ? 4 : 8);
	_deathTip->text = TranslationContainer::GetTranslationFormat("tolvaren:ui.hud.tip",
		TranslationContainer::GetTranslation(
			Format("tolvaren:tip.{0}_death#{1}", isImportant ? "important" : "normal", index)));
}

void WorldCombatUI::Update(bool isBagOpen) {
	const PlayerCharacter &player = _hud.Player();
	_parent.SetActive(!isBagOpen);
	ShowOnBar(_healthBar, player.GetHealth(), player.GetStats().maxHealth);
	ShowHit();
	ShowEffects();
	ShowDeath(isBagOpen);
}

void WorldCombatUI::ShowHit() {
	// Removes a share of what is left, so the haze fades fast at first and never drops below zero.
	// With a share of 0.1, a strength of 2 becomes 1.8, then 1.62.
	_hazeStrength *= 1 - EaseShare(1, _hud.EffectDelta());
	SetHazeAlpha(_haze, _hazeStrength);
	Flash(*_healthBar.logoImage, _heartFlash, _hud.EffectDelta());
}

void WorldCombatUI::ShowEffects() {
	const auto &effects = _hud.Player().Effects().All();
	// Displays are added up to the largest number of effects seen so far and then reused, never
	// removed.
	while (_effectDisplays.size() < effects.size()) {
		auto &added = AddTemplate<EffectDisplayUI>(_effectGroup, "UI/Combat/Prefabs/go_effect_display_ui");
		// The effect id is read when the description is wanted, not when the display is made,
		// because a reused display can stand for another effect by then. The captured reference
		// survives growth of the vector, which holds pointers.
		const auto describe = [this, &added](Vector2 point) {
			const Effect &effect = EffectContent::GetEffect(added.effectId);
			_descriptions.SetFloatingAssetDescription(
				effect.GetDisplayName(), DescriptionItem::GetDescription(effect.GetDisplayDescription()), point);
		};
		added.onPointerDownEffect.Add([describe](auto &, engine::PointerData &pointer) {
			if (TolvarenInput::TouchSupported())
				describe(pointer.position);
		});
		Descriptions::OnHover(added.Object(), [describe, &added] {
			const engine::UiNode icon = engine::UiNode::Of(&added.Object());
			// The lower right corner: from the lower left, one icon width along the icon's own
			// right direction.
			describe(icon.LowerLeft() + icon.right * icon.size.x);
		});
		_effectDisplays.push_back(&added);
	}
	// With five displays and two effects, 0 and 1 are updated and 2 to 4 hidden. The second test
	// keeps the index inside the effects.
	for (std::size_t index = 0; index < _effectDisplays.size(); index++) {
		_effectDisplays[index]->Object().SetActive(index < effects.size());
		if (index < effects.size())
			_effectDisplays[index]->UpdateDisplay(*effects[index]);
	}
}

// While the bag is open, there is no tip, and the message covers the title of the panel above the bag.
void WorldCombatUI::ShowDeath(bool isBagOpen) const {
	const PlayerHealth &health = _hud.Player().health;
	_death->SetActive(health.IsDead());
	if (!health.IsDead())
		return;
	// Rounds to the nearest second, and a negative rest counts as 0.
	_deathMessage->text = Format("{0} {1}", TranslationContainer::GetTranslation("tolvaren:player#respawning"),
		static_cast<int>(std::nearbyint(std::max(health.RespawnTimeLeft(), 0.f))));

	_deathTitle->size = isBagOpen ? 6.4f : 12.8f;
	_deathTitle->Object().Require<engine::UiRect>().SetAnchoredPosition({0, isBagOpen ? -0.5f : -5});
	_deathMessage->Object().Require<engine::UiRect>().SetAnchoredPosition({0, isBagOpen ? -10.f : -19.f});
	_deathTip->Object().SetActive(!isBagOpen);

	// The 130 and 36 match the tip's own inset of -10 and -36: 140 - 10 = 130. A tip 20 high makes
	// the plate 56 high.
	const Vector2 size =
		isBagOpen ? Vector2(HudFrame::bagWidth, 21) : Vector2(140, 36 + _deathTip->PreferredHeight(130));
	const float top = isBagOpen ? 108 : -14;
	engine::UiRect &rect = _death->Require<engine::UiRect>();
	rect.SetSize(size);
	// Places the centre so that the upper edge stays put whatever the height: 56 high below -14
	// gives -42, and with the bag open 108 - 10.5 gives 97.5.
	rect.SetAnchoredPosition({0, top - size.y / 2});
}

} // namespace tolvaren
