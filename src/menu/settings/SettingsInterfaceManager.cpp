/*
 * Builds the settings page and switches between its tabs. Build creates the audio, graphics and
 * interface groups, gives each a tab button and its widgets, and registers them in order.
 * SetupInterface must follow: it publishes the instance, lets the groups attach their listeners
 * and opens the first one. From then on ChangeSettingsGroup works on that instance and shows one
 * group at a time, while NotifyEnable reloads the open group from the stored settings.
 */
#include "menu/settings/SettingsInterfaceManager.h"

#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "menu/MenuParts.h"
#include "menu/settings/AudioSettingsGroup.h"
#include "menu/settings/GraphicsSettingsGroup.h"
#include "menu/settings/UserInterfaceSettingsGroup.h"
#include "model/TranslationContainer.h"
#include "ui/ImageUI.h"
#include "ui/SliderPercentageUI.h"
#include "ui/SliderUI.h"
#include "ui/SwitcherUI.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

namespace {

constexpr float tabHeight = 20, contentHeight = 118;
constexpr float lowRow = 22, highRow = 38; // five low or three high rows fill the page
// Five low rows with four gaps take 5 * 22 + 4 * 2 = 118, and three high rows with two gaps take 3
// * 38 + 2 * 2 = 118. Both equal contentHeight, so these numbers must change together.
constexpr float betweenRows = 2;
constexpr Place rowControl{{104, 18}, {-8, 0}, atRight};

template<class Group>
Group &AddSettingsGroup(SettingsInterfaceManager &settings, const std::string &name, const std::string &caption) {
	// The number of groups registered so far places the new tab, so it must be read before the
	// push_back below. The third tab has index 2, starts at 2 * 81.5 = 163 and ends at 163 + 77 =
	// 240, the full width of the page.
	const auto index = static_cast<float>(settings.registeredSettingsGroups.size());
	ButtonUI &tab =
		AddPageButton(settings.Object(), name + " tab", caption, {{77, tabHeight}, {index * 81.5f, 0}, atTopLeft});
	Group &group =
		AddGroup(settings.settingsContentScrollRect->Object(), name, {{0, contentHeight}, {}, atTop}).Add<Group>();
	group.settingsChooseButton = &tab;
	settings.registeredSettingsGroups.push_back(&group);
	return group;
}

// The caller adds the widget.
engine::SceneObject &AddRow(SettingsGroup &group, const std::string &caption, float height = lowRow) {
	// The children already in the group give the position: after two low rows the next one lands
	// at -2 * (22 + 2) = -48. This works only while each child is a row and the rows of one group
	// share a height.
	const auto index = static_cast<float>(group.Object().ChildCount());
	engine::SceneObject &row =
		AddImage(group.Object(), caption, board, {{0, height}, {0, -index * (height + betweenRows)}, atTop}).Object();
	// In a high row the caption moves up by 6 to make room for the hint that AddExplainedRow
	// places at -7.
	AddText(row, "caption", caption, {{112, lowRow}, {8, height == lowRow ? 0 : 6.f}, atLeft}).size = captionSize;
	return row;
}

// A row with a hint below the caption.
engine::SceneObject &AddExplainedRow(SettingsGroup &group, const std::string &caption) {
	engine::SceneObject &row = AddRow(group, caption, highRow);
	AddText(row, "hint", caption + "_hint", {{112, 10}, {8, -7}, atLeft}).color.a = 0.6f;
	return row;
}

// Hands back the slider together with its text, because the callers link them differently:
// AddPercentageTo through a component, the update rate through GraphicsSettingsGroup.
struct SliderRow {
	SliderUI &slider;
	TextRendererUI &value;
};

SliderRow AddSliderTo(engine::SceneObject &row, float min, float max) {
	TextRendererUI &value = AddText(row, "value", "", {{26, 10}, {-8, 0}, atRight});
	value.size = captionSize;
	return {AddSlider(row, "slider", min, max, {{73, 18}, {-39, 0}, atRight}), value};
}

SliderUI *AddPercentageTo(engine::SceneObject &row, float min, float max) {
	const auto [slider, value] = AddSliderTo(row, min, max);
	SliderPercentageUI &percentage = slider.Object().Add<SliderPercentageUI>();
	percentage.slider = &slider;
	percentage.percentageText = &value;
	return &slider;
}

// The range is in decibels, so the top end, 0, is the loudest choice.
SliderUI *AddVolumeRow(SettingsGroup &group, const std::string &caption) {
	return AddPercentageTo(AddRow(group, caption), -80, 0);
}

} // namespace

SettingsInterfaceManager &SettingsInterfaceManager::Build(engine::SceneObject &parent, const Place &place) {
	engine::SceneObject &object = AddGroup(parent, "settings", place);
	SettingsInterfaceManager &settings = object.Add<SettingsInterfaceManager>();
	settings.settingsContentScrollRect = &AddScrollView(object, "view", {{0, -tabHeight - 6}, {}, atBottom});

	auto &audio = AddSettingsGroup<AudioSettingsGroup>(settings, "audio", "tolvaren:ui.settings.audio");
	audio.masterSlider = AddVolumeRow(audio, "tolvaren:ui.settings.master_volume");
	audio.musicSlider = AddVolumeRow(audio, "tolvaren:ui.settings.music_volume");
	audio.ambienceSlider = AddVolumeRow(audio, "tolvaren:ui.settings.ambience_volume");
	audio.soundSlider = AddVolumeRow(audio, "tolvaren:ui.settings.sound_volume");
	audio.uiSlider = AddVolumeRow(audio, "tolvaren:ui.settings.interface_volume");

	auto &graphics = AddSettingsGroup<GraphicsSettingsGroup>(settings, "graphics", "tolvaren:ui.settings.graphics");
	graphics.lightQualitySwitcher =
		&AddSwitcher(AddExplainedRow(graphics, "tolvaren:ui.settings.light_quality"), "quality",
			{"tolvaren:ui.settings.light_quality_low", "tolvaren:ui.settings.light_quality_medium",
				"tolvaren:ui.settings.light_quality_high"},
			rowControl);
	graphics.lightQualitySwitcher->textRenderer->size = captionSize;
	// The members of SliderRow are references, so the addresses taken below are those of the
	// widgets and stay valid after this function returns.
	const auto [rate, rateText] =
		AddSliderTo(AddExplainedRow(graphics, "tolvaren:ui.settings.light_update_rate"), 15, 60);
	graphics.lightUpdateRateSlider = &rate;
	graphics.lightUpdateRateText = &rateText;

	auto &buttons =
		AddSettingsGroup<UserInterfaceSettingsGroup>(settings, "interface", "tolvaren:ui.settings.interface");
	buttons.userInterfaceAdaptivePositionScaleSlider =
		AddPercentageTo(AddExplainedRow(buttons, "tolvaren:ui.settings.interface_position"), 0, 1);
	buttons.enableSecondaryDashButton =
		&AddPageButton(AddExplainedRow(buttons, "tolvaren:ui.settings.second_dash_button"), "enabled", "", rowControl);
	buttons.dashButtonParentPosition = &AddPageButton(
		AddExplainedRow(buttons, "tolvaren:ui.settings.second_dash_button_side"), "side", "", rowControl);
	return settings;
}

void SettingsInterfaceManager::SetupInterface() {
	instance = this;
	// Each SetupGroup hides its group, so the first tab can be opened only after this loop; opened
	// earlier, it would be hidden again. The at(0) below throws if no group is registered.
	for (SettingsGroup *group : registeredSettingsGroups)
		group->SetupGroup();
	ChangeSettingsGroup(*registeredSettingsGroups.at(0));
}

void SettingsInterfaceManager::ChangeSettingsGroup(SettingsGroup &group) {
	SettingsInterfaceManager &settings = *instance;
	// A reference to the pointer, so that the assignment below changes the member itself.
	SettingsGroup *&active = settings._activeSettingsGroup;
	if (active == &group)
		return;
	if (active)
		active->Object().SetActive(false);
	active = &group;
	// The groups share one scroll view, so its content has to follow the group that is shown.
	settings.settingsContentScrollRect->content = &group.Object().Require<engine::UiRect>();
	group.Object().SetActive(true);
	group.OnChangeToThis();
	settings.ShowTabs();
}

void SettingsInterfaceManager::NotifyEnable() {
	// Does nothing until SetupInterface has opened a tab. The group is called directly, because
	// ChangeSettingsGroup returns early for the one that is already active.
	if (instance && instance->_activeSettingsGroup)
		instance->_activeSettingsGroup->OnChangeToThis();
}

void SettingsInterfaceManager::OnWorldSceneMenuChangeToThis(std::string &title) {
	title = TranslationContainer::GetTranslation("tolvaren:ui.settings.title");
	NotifyEnable();
}

void SettingsInterfaceManager::ShowTabs() {
	for (const SettingsGroup *group : registeredSettingsGroups)
		SetChosen(*group->settingsChooseButton, group == _activeSettingsGroup);
}

} // namespace tolvaren
