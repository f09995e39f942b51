/*
 * Copies the player's needs, experience and temperature into bars, a level text, a thermometer and
 * a coloured haze. Update reads the player afresh each time; what it keeps between calls is the
 * emblem and temperature index shown last, so that a picture is loaded and flashed only on a
 * change. The haze is worked out from the stored temperature index, so it depends on the
 * thermometer having run first. The thermometer, bars and level text share a group that disappears
 * with an open bag, but the haze does not.
 */
#include "ui/hud/WorldSurvivalUI.h"

#include "engine/Clock.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Ease.h"
#include "model/TranslationContainer.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerExperience.h"
#include "player/PlayerSurvival.h"
#include "render/PictureAssets.h"
#include "ui/BarUI.h"
#include "ui/ImageUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

constexpr float changeFlashTime = 0.5f;
// Levels from here on share one emblem, and their experience bar stands full.
constexpr int highestEmblem = 5;

// Returns the inner image and not the plate, because ShowThermometer swaps its picture and shakes
// it while the plate stays still.
ImageUI &AddThermometer(engine::SceneObject &parent) {
	engine::SceneObject &plate = AddImage(parent, "thermometer", board, {{11, 17}, {63, -13}, atTopLeft}).Object();
	return AddImage(plate, "go_player_temperature_indicator_ui", {""}, {{8, 8}});
}

TextRendererUI &AddLevelText(engine::SceneObject &parent) {
	engine::SceneObject &plate = AddImage(parent, "level", board, {{23, 12}, {63, -38}, atTopLeft}).Object();
	TextRendererUI &text = AddText(plate, "go_player_level_text_ui", "", {});
	text.color = captionGold;
	text.wrap = false;
	return text;
}

} // namespace

// The last argument of AddStatusBar continues the numbering that the health bar starts with 0 in
// WorldCombatUI, so a new bar needs a number unused in both.
WorldSurvivalUI::WorldSurvivalUI(const HudFrame &hud)
	: _hud(hud), _haze(AddImage(hud.hazes, "go_temperature_haze_ui", {"UI/Survival/s_temperature_haze"}, {})),
	  _parent(AddGroup(hud.corners.topLeft->Object(), "go_survival_parent_ui", {})),
	  _food(AddStatusBar(_parent, "go_player_food_property_bar_ui", "UI/Survival/s_food_logo", barAmber, 1)),
	  _thirst(AddStatusBar(_parent, "go_player_thirst_property_bar_ui", "UI/Survival/s_thirst_logo", barBlue, 2)),
	  _mana(AddStatusBar(_parent, "go_magic_bar_ui", "UI/Magic/s_mana_logo", {0.75f, 0.6f, 1}, 3)),
	  _experience(AddStatusBar(
		  _parent, "go_player_experience_property_bar_ui", "UI/Experience/s_experience_logo", barGreen, 4)),
	  _levelText(AddLevelText(_parent)), _thermometer(AddThermometer(_parent)) {
	SetHazeAlpha(_haze, 0);
	_mana.barUi->fillImage->Set(&PictureAssets::LoadTexture("UI/Magic/s_mana_bar", engine::Filter::Point));
}

// The steps also run while the group is hidden, so that flashes run on and the haze keeps
// following the temperature.
void WorldSurvivalUI::Update(bool isBagOpen) {
	_parent.SetActive(!isBagOpen);
	ShowNeeds();
	ShowExperience();
	ShowThermometer();
	ShowHaze();
}

void WorldSurvivalUI::ShowNeeds() const {
	constexpr Color lacking{120 / 255.f, 120 / 255.f, 84 / 255.f};
	const PlayerSurvival &survival = _hud.Player().survival;
	const CompleteStats &stats = _hud.Player().GetStats();
	ShowOnBar(_food, survival.GetHungerPoint(), stats.maxHungerPoint);
	ShowOnBar(_thirst, survival.GetThirstPoint(), stats.maxThirstPoint);
	ShowOnBar(_mana, survival.GetMana(), stats.maxMana);
	// The logo turns dull as soon as the survival rules report hunger or thirst; no threshold is
	// decided here.
	_food.logoImage->color = survival.IsHungry() ? lacking : engine::white;
	_thirst.logoImage->color = survival.IsThirsty() ? lacking : engine::white;
}

void WorldSurvivalUI::ShowExperience() {
	const PlayerExperience &experience = _hud.Player().experience;
	const auto [level, begin, end] = experience.Level();
	// Level 7 shows emblem 5, while the text below still says 7. As the stored value starts at -1,
	// the first call loads an emblem; going from 5 to 6 loads and flashes nothing.
	const int emblem = std::clamp(level, 0, highestEmblem);
	if (emblem != _level) {
		_level = emblem;
		_levelFlash = changeFlashTime;
		_experience.logoImage->Set(&PictureAssets::LoadTextureAtlas("UI/Experience/s_experience_logo", 8), emblem);
	}
	_levelText.text = TranslationContainer::GetTranslationFormat("tolvaren:ui.hud.level", level);
	Flash(*_experience.logoImage, _levelFlash, _hud.EffectDelta());

	const bool isAtTop = emblem == highestEmblem;
	// Counts from the start of the present level: with bounds 100 and 250, a value of 160 shows as
	// 60 of 150. At the top emblem, 1 of 1 fills the bar, and the number is hidden because it
	// would mean nothing.
	ShowOnBar(_experience, isAtTop ? 1 : experience.GetExperienceValue() - begin, isAtTop ? 1 : end - begin);
	_experience.propertyText->Object().SetActive(!isAtTop);
}

void WorldSurvivalUI::ShowThermometer() {
	const int index = std::clamp(
		_hud.Player().survival.temperatureIndex, PlayerSurvival::freezingIndex, PlayerSurvival::overheatedIndex);
	if (index != _temperatureIndex) {
		_temperatureIndex = index;
		_temperatureFlash = changeFlashTime;
		_thermometer.Set(&PictureAssets::LoadTextureAtlas("UI/Survival/s_temperature_indicator", 8), index);
	}
	Flash(_thermometer, _temperatureFlash, _hud.EffectDelta());

	constexpr double width = 1.5, speed = 25;
	const bool shakes = index == PlayerSurvival::freezingIndex || index == PlayerSurvival::overheatedIndex;
	// A triangle wave. The fmod runs from 0 to 3, less 1.5 and made positive it goes 1.5, 0, 1.5,
	// and the last term centres it between 0.75 and -0.75. One full sway takes 3 / 25 = 0.12
	// seconds.
	const double sway = std::abs(std::fmod(engine::Clock::Time() * speed, 2 * width) - width) - width / 2;
	// Set in the calm case too, or the indicator would stop wherever the last sway left it.
	_thermometer.Object().Require<engine::UiRect>().SetAnchoredPosition({shakes ? static_cast<float>(sway) : 0, 0});
}

// At normal temperature, or one step away from it, the haze fades out.
void WorldSurvivalUI::ShowHaze() {
	constexpr Color cold{27 / 255.f, 73 / 255.f, 137 / 255.f}, hot{137 / 255.f, 41 / 255.f, 27 / 255.f};
	const int steps = _temperatureIndex - PlayerSurvival::normalIndex;
	// Near normal, the target keeps the present colour and only its alpha goes to 0, so a cold
	// haze stays blue while it fades. Two steps below normal aims at blue with alpha 130 / 255,
	// about 0.51; three steps above aims at red with about 0.86.
	Color target = std::abs(steps) < 2 ? _haze.color : steps < 0 ? cold : hot;
	target.a = std::abs(steps) < 2 ? 0 : std::abs(steps) == 2 ? 130 / 255.f : 220 / 255.f;
	// Moves only a share of the way each time, so a change from cold to hot blends instead of
	// jumping.
	_haze.color = Lerp(_haze.color, target, EaseShare(1, _hud.EffectDelta()));
	SetHazeAlpha(_haze, _haze.color.a);
}

} // namespace tolvaren
