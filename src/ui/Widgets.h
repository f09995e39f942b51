#pragma once

#include "engine/scene/SceneObject.h"
#include "foundation/SceneTemplate.h"
#include "foundation/Types.h"
#include "render/TextOutline.h"
#include "ui/ButtonUI.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class ScrollView;
}

namespace tolvaren {

class AssetDescriptionUI;
class BarUI;
class ExpandedButtonUI;
class ImageUI;
class Joystick;
class PointerInput;
class PropertyBarUI;
class ScreenPivotListenerUI;
class SliderPercentageUI;
class SliderUI;
class SwitcherUI;
class TextInputField;
class TextRendererUI;

// The building blocks of pages and the HUD. Most functions add one widget to a parent and return it for further
// settings:
//     engine::SceneObject &page = AddPanel(root, "settings", {{170, 150}});
//     AddText(page, "title", "tolvaren:ui.settings.title", {{150, 8}, {0, -8}, atTop});
//     AddButton(page, "back", "tolvaren:ui.game_menu.back", {{70, 18}, {0, 8}, atBottom})
//         .onPointerClickAction.Add([](ButtonUI &, engine::PointerData &) { ... });
// Add widgets in the builders of scenes and templates: only there does OnCreate wait until a widget has its parts. A
// running scene makes new widgets from a template, or with Scenes::Instantiate({"", builder}, parent).

// ---- Places

inline constexpr Vector2 atMiddle{0.5f, 0.5f}, atTop{0.5f, 1}, atBottom{0.5f, 0}, atLeft{0, 0.5f}, atRight{1, 0.5f},
	atTopLeft{0, 1}, atTopRight{1, 1}, atBottomLeft{0, 0}, atBottomRight{1, 0};

// Where a widget lies in its parent, in units: a page has 384 x 216, of which a 4:3 window shows the
// middle 288 x 216.
struct Place {
	Vector2 size = {};       // a width or height of 0 or less is added to the parent's
	Vector2 offset = {};     // from the parent's side to the same side of the widget
	Vector2 side = atMiddle; // a side, a corner or the middle
};

// ---- Pictures

// A picture and its border (see ImageUI).
struct Plate {
	std::string_view path;
	int border = 0;

	constexpr bool operator==(const Plate &) const = default;
};

inline constexpr Plate plainButton{"UI/s_button", 5}, greenButton{"UI/s_button_green", 5},
	redButton{"UI/s_button_red", 5}, yellowButton{"UI/s_button_yellow", 5};
inline constexpr Plate panelPlate{"UI/s_panel", 4};
// For rows of lists, text fields and the like.
inline constexpr Plate board{"UI/Menu/s_world_type_default", 4}, chosenBoard{"UI/Menu/s_world_type_choosed", 4};

inline constexpr Color barRed{0.87f, 0.27f, 0.26f}, barAmber{0.95f, 0.6f, 0.2f}, barBlue{0.35f, 0.65f, 0.95f},
	barGreen{0.35f, 0.75f, 0.4f};

// ---- Groups

// Returns the 16:9 area in the middle of the canvas, on which pages are laid out. A widget that fills the whole window
// belongs in the canvas itself, which is the area's parent.
engine::SceneObject &AddCanvas(engine::SceneObject &parent, const std::string &name, int order = 0);
// Adds four corners of size 0, which follow the window's corners (see ScreenPivotListenerUI).
ScreenPivotListenerUI &AddCorners(engine::SceneObject &area);
// The window's size in units: 216 high, or 288 wide if it is narrower than 4:3.
Vector2 WindowSize();
engine::SceneObject &AddGroup(engine::SceneObject &parent, const std::string &name, const Place &place);
engine::SceneObject &AddPanel(engine::SceneObject &parent, const std::string &name, const Place &place);
// The content hangs from the view's upper edge and starts with the size of the view.
engine::ScrollView &AddScrollView(engine::SceneObject &parent, const std::string &name, const Place &place);
// Adds a thin bar to the right of the view, hidden while all of the content fits.
void AddScrollBar(engine::ScrollView &view);

// ---- Things to see. They let presses through.

// An image with an empty path shows nothing until its picture is set.
ImageUI &AddImage(engine::SceneObject &parent, const std::string &name, const Plate &picture, const Place &place);
// The text may be a key of the translations. It is aligned left, centred or right, like the place's side.
TextRendererUI &AddText(
	engine::SceneObject &parent, const std::string &name, const std::string &text, const Place &place);
BarUI &AddBar(engine::SceneObject &parent, const std::string &name, Color color, const Place &place);
// An empty `logo` leaves out the icon.
PropertyBarUI &AddPropertyBar(
	engine::SceneObject &parent, const std::string &name, const char *logo, Color color, const Place &place);
template<class Description = AssetDescriptionUI>
Description &AddDescription(engine::SceneObject &parent, const std::string &name, const Place &place);

// ---- Things to use

ButtonUI &AddButton(engine::SceneObject &parent, const std::string &name, const std::string &caption,
	const Place &place, const Plate &plate = plainButton);
TextRendererUI &CaptionOf(ButtonUI &button); // of a button that AddButton made
// Changes a button's picture, and its caption's colour to match.
void SetPlate(ButtonUI &button, const Plate &plate);
inline void SetChosen(ButtonUI &button, bool isChosen) {
	SetPlate(button, isChosen ? yellowButton : plainButton);
}
// A button with the first cell of a picture on it, one unit per texel.
ExpandedButtonUI &AddIconButton(engine::SceneObject &parent, const std::string &name, const char *icon,
	const Place &place, const Plate &plate = plainButton);
// A button that cannot be used is half transparent and ignores presses.
void SetUsable(ButtonUI &button, bool isUsable);
// Adds an invisible area around a widget. Presses on it count for the widget, because thumbs are not exact.
void AddReach(engine::SceneObject &widget, const Place &place);

SliderUI &AddSlider(engine::SceneObject &parent, const std::string &name, float min, float max, const Place &place);
// The text stands to the right of the slider.
SliderPercentageUI &AddPercentage(SliderUI &slider);
// The switcher's value is the index of the text. Texts may be keys of the translations.
SwitcherUI &AddSwitcher(
	engine::SceneObject &parent, const std::string &name, const std::vector<std::string> &texts, const Place &place);
TextInputField &AddTextField(
	engine::SceneObject &parent, const std::string &name, const std::string &placeholder, const Place &place);

// Inside the joystick, a unit is a fifth of the parent's.
Joystick &AddJoystick(
	engine::SceneObject &parent, const std::string &name, const std::string &handleName, const Place &place);
// Adds an area behind all widgets of the canvas, for the presses that hit no widget.
PointerInput &AddPointerInput(engine::SceneObject &canvas, const std::string &name);

// ---- For templates

// Works in builders and in running scenes.
template<class Widget> Widget &AddTemplate(engine::SceneObject &parent, const char *path) {
	return engine::Scenes::Instantiate(*engine::Scenes::LoadTemplate(path), &parent).Require<Widget>();
}

// Turns an object into a button of any class. Without a UiRect, the object gets one in the size of a slot, 18 x 18.
template<class Button = ButtonUI> Button &MakeButton(engine::SceneObject &object, const Plate &plate = plainButton);
// Turns an object into a row of a list, which scrolls when a finger drags the row.
template<class Button = ButtonUI> Button &MakeListRow(engine::SceneObject &object, Vector2 size);

// ---- Used by the function templates above

void FinishButton(ButtonUI &button, const Plate &plate);
void FinishListRow(ButtonUI &row, Vector2 size);
void FinishDescription(AssetDescriptionUI &description);

template<class Button> Button &MakeButton(engine::SceneObject &object, const Plate &plate) {
	Button &button = object.Add<Button>();
	FinishButton(button, plate);
	return button;
}

template<class Button> Button &MakeListRow(engine::SceneObject &object, Vector2 size) {
	Button &row = object.Add<Button>();
	FinishListRow(row, size);
	return row;
}

template<class Description>
Description &AddDescription(engine::SceneObject &parent, const std::string &name, const Place &place) {
	Description &description = AddGroup(parent, name, place).template Add<Description>();
	FinishDescription(description);
	return description;
}

} // namespace tolvaren
