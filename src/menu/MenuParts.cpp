#include "menu/MenuParts.h"

#include "engine/Resources.h"
#include "engine/base/Utf8.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "menu/PopupManager.h"
#include "menu/settings/AudioSettingsGroup.h"
#include "menu/settings/GraphicsSettingsGroup.h"
#include "menu/settings/SettingsInterfaceManager.h"
#include "menu/settings/UserInterfaceSettingsGroup.h"
#include "ui/ImageUI.h"
#include "ui/SliderPercentageUI.h"
#include "ui/SliderUI.h"
#include "ui/SwitcherUI.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

namespace {

constexpr float formRowPitch = 24;

// ---- Popups

// A panel in front of a dim screen, which takes all presses. Its text comes first; it sets the height.
engine::SceneObject &AddPopup(engine::SceneObject &canvas, const std::string &name) {
	engine::SceneObject &panel = AddPanel(AddDimming(canvas, name), "panel", {{200, 70}});
	panel.SetLocalScale({5, 5, 1});
	return panel;
}

TextRendererUI &AddPopupText(engine::SceneObject &panel) {
	return AddText(panel, "text", "", {{-28, -50}, {0, 12}});
}

// ---- Settings

constexpr float tabHeight = 20, contentHeight = 118;
constexpr float lowRow = 22, highRow = 38; // five or three of them fill the page
constexpr float betweenRows = 2;
constexpr Place rowControl{{104, 18}, {-8, 0}, atRight};

template<class Group>
Group &AddSettingsGroup(SettingsInterfaceManager &settings, const std::string &name, const std::string &caption) {
	const auto index = static_cast<float>(settings.registeredSettingsGroups.size());
	ButtonUI &tab =
		AddPageButton(settings.Object(), name + " tab", caption, {{77, tabHeight}, {index * 81.5f, 0}, atTopLeft});
	Group &group =
		AddGroup(settings.settingsContentScrollRect->Object(), name, {{0, contentHeight}, {}, atTop}).Add<Group>();
	group.settingsChooseButton = &tab;
	settings.registeredSettingsGroups.push_back(&group);
	return group;
}

// A line that says what is set; the widget that sets it follows.
engine::SceneObject &AddRow(SettingsGroup &group, const std::string &caption, float height = lowRow) {
	const auto index = static_cast<float>(group.Object().ChildCount());
	engine::SceneObject &row =
		AddImage(group.Object(), caption, board, {{0, height}, {0, -index * (height + betweenRows)}, atTop}).Object();
	AddText(row, "caption", caption, {{112, lowRow}, {8, height == lowRow ? 0 : 6.f}, atLeft}).size = captionSize;
	return row;
}

// The same with a few words on what is best.
engine::SceneObject &AddExplainedRow(SettingsGroup &group, const std::string &caption) {
	engine::SceneObject &row = AddRow(group, caption, highRow);
	AddText(row, "hint", caption + "_hint", {{112, 10}, {8, -7}, atLeft}).color.a = 0.6f;
	return row;
}

// Slider and value, which has its place at the end of the line.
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
	percentage.useDefaultPercentage = false; // it has decimals
	percentage.percentageEndText = "%";
	return &slider;
}

SliderUI *AddVolumeRow(SettingsGroup &group, const std::string &caption) {
	return AddPercentageTo(AddRow(group, caption), -80, 0);
}

} // namespace

ButtonUI &AddPageButton(engine::SceneObject &page, const std::string &name, const std::string &caption,
	const Place &place, const Plate &plate) {
	ButtonUI &button = AddButton(page, name, caption, place, plate);
	CaptionOf(button).size = captionSize;
	return button;
}

TextRendererUI &AddTitle(engine::SceneObject &panel, const std::string &caption) {
	TextRendererUI &title = AddText(panel, "title", caption, {{-20, 12}, {0, -7}, atTop});
	title.size = titleSize;
	title.color = titleGold;
	return title;
}

engine::SceneObject &AddPagePanel(engine::SceneObject &page, const std::string &name, const std::string &title) {
	engine::SceneObject &panel = AddPanel(page, name, {{260, 178}, {0, 6}, atBottom});
	AddTitle(panel, title);
	return panel;
}

ButtonUI &AddMainButton(engine::SceneObject &panel, const std::string &name, const std::string &caption) {
	return AddPageButton(panel, name, caption, {{120, 20}, {0, 10}, atBottom}, greenButton);
}

TextRendererUI &AddProgressPanel(engine::SceneObject &page) {
	TextRendererUI &text = AddText(AddPanel(page, "progress panel", {{180, 36}}), "progress text", "", {{-16, 0}});
	text.size = captionSize;
	return text;
}

engine::SceneObject &AddFormPanel(
	engine::SceneObject &page, const std::string &name, const std::string &title, int rows) {
	engine::SceneObject &panel = AddPanel(page, name, {{260, 62 + formRowPitch * static_cast<float>(rows)}});
	AddTitle(panel, title);
	return panel;
}

engine::SceneObject &AddFormRow(engine::SceneObject &panel, int row, const std::string &caption) {
	const float y = -26 - formRowPitch * static_cast<float>(row);
	AddText(panel, "caption", caption, {{56, 20}, {12, y}, atTopLeft}).size = captionSize;
	return AddGroup(panel, "row", {{180, 20}, {-10, y}, atTopRight});
}

TextInputField &AddFormField(engine::SceneObject &panel, int row, const std::string &name, const std::string &caption,
	const std::string &placeholder) {
	TextInputField &field = AddTextField(AddFormRow(panel, row, caption), name, placeholder, {});
	field.view->size = field.placeholder->size = captionSize;
	return field;
}

std::string Shortened(const std::string &text, int letters) {
	std::size_t end = 0;
	for (int count = 0; count < letters && end < text.size(); count++)
		engine::utf8::Next(text, end);
	return end < text.size() ? text.substr(0, end) + "..." : text;
}

void ShowTypedText(TextRendererUI &widget, const std::string &text) {
	constexpr int mostLetters = 64;
	const float width = widget.Object().Require<engine::UiRect>().Width();
	const std::string line = text.substr(0, text.find('\n'));
	widget.marks = widget.wrap = false;
	int letters = mostLetters;
	do
		widget.text = Shortened(line, letters);
	while (widget.PreferredWidth() > width && --letters > 0);
}

engine::SceneObject &AddDimming(engine::SceneObject &canvas, const std::string &name) {
	ImageUI &dim = AddImage(canvas, name, {"s_white_square"}, {});
	dim.color = {0.05f, 0.03f, 0.1f, 0.6f};
	dim.takesHits = true;
	return dim.Object();
}

PopupManager &AddPopups(engine::SceneObject &scene) {
	engine::SceneObject &canvas = *AddCanvas(scene, "popups", 5).Parent();
	PopupManager &popups = canvas.Add<PopupManager>();

	engine::SceneObject &question = AddPopup(canvas, "question");
	popups.choosePopupObject = question.Parent();
	popups.choosePopupText = &AddPopupText(question);
	popups.yesChooseButton =
		&AddPageButton(question, "yes", "tolvaren:ui.popup.yes", {{76, 20}, {-42, 9}, atBottom}, greenButton);
	popups.noChooseButton = &AddPageButton(question, "no", "tolvaren:ui.popup.no", {{76, 20}, {42, 9}, atBottom});

	engine::SceneObject &message = AddPopup(canvas, "message");
	popups.continuePopupGroup = message.Parent();
	popups.popupMessageText = &AddPopupText(message);
	popups.continueMessageButton =
		&AddPageButton(message, "continue", "tolvaren:ui.popup.continue", {{76, 20}, {0, 9}, atBottom}, greenButton);
	return popups;
}

SettingsInterfaceManager &AddSettings(engine::SceneObject &parent, const Place &place) {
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

} // namespace tolvaren
