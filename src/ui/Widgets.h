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

// What pages and the world's interface are put together from. Each function adds one widget below a
// parent, complete with its pictures and texts, and gives it back for more:
//     engine::SceneObject &page = AddPanel(root, "settings", {{170, 150}});
//     AddText(page, "title", "tolvaren:ui.settings.title", {{150, 8}, {0, -8}, atTop});
//     AddButton(page, "back", "tolvaren:ui.menu.back", {{70, 18}, {0, 8}, atBottom})
//         .onPointerClickAction.Add([](ButtonUI &, engine::PointerData &) { ... });
// They are for the builders of scenes and templates. A scene that runs makes new widgets from a template,
// or with Scenes::Instantiate({"", builder}, parent): a widget looks at its parts when it is created.

// ---- Places

// The middle, a side or a corner of a rectangle.
inline constexpr Vector2 atMiddle{0.5f, 0.5f}, atTop{0.5f, 1}, atBottom{0.5f, 0}, atLeft{0, 0.5f}, atRight{1, 0.5f},
	atTopLeft{0, 1}, atTopRight{1, 1}, atBottomLeft{0, 0}, atBottomRight{1, 0};

// Where a widget lies in its parent, in units: a page has 384 x 216, of which a 4:3 window shows the
// middle 288 x 216.
struct Place {
	Vector2 size = {};       // 0 and below: as large as the parent, less that much
	Vector2 offset = {};     // of the widget's side from...
	Vector2 side = atMiddle; // ...the same side of the parent
};

// ---- Pictures

// A picture by its path, and how much of its rim keeps its size when it is stretched.
struct Plate {
	std::string_view path;
	int border = 0;

	constexpr bool operator==(const Plate &) const = default;
};

inline constexpr Plate plainButton{"UI/s_button", 5}, greenButton{"UI/s_button_green", 5},
	redButton{"UI/s_button_red", 5}, yellowButton{"UI/s_button_yellow", 5};
inline constexpr Plate panelPlate{"UI/s_panel", 4};
// Rows of lists, text fields; and the one that is chosen.
inline constexpr Plate board{"UI/Menu/s_world_type_default", 4}, chosenBoard{"UI/Menu/s_world_type_choosed", 4};

// Tints of bars.
inline constexpr Color barRed{0.87f, 0.27f, 0.26f}, barAmber{0.95f, 0.6f, 0.2f}, barBlue{0.35f, 0.65f, 0.95f},
	barGreen{0.35f, 0.75f, 0.4f};

// ---- Groups

// A canvas with the 16:9 area in its middle, on which all is laid out. What fills the window hangs
// directly below the canvas, which is the area's parent.
engine::SceneObject &AddCanvas(engine::SceneObject &parent, const std::string &name, int order = 0);
// Corners of that area which follow the window's (see ScreenPivotListenerUI). They have no size.
ScreenPivotListenerUI &AddCorners(engine::SceneObject &area);
// In the area's units: 216 high, or 288 wide in a window narrower than 4:3.
Vector2 WindowSize();
engine::SceneObject &AddGroup(engine::SceneObject &parent, const std::string &name, const Place &place);
engine::SceneObject &AddPanel(engine::SceneObject &parent, const std::string &name, const Place &place);
// Its content hangs on the given side and starts with the size of the view.
engine::ScrollView &AddScrollView(
	engine::SceneObject &parent, const std::string &name, const Place &place, Vector2 contentSide = atTop);
// A thin line to the right of it, which tells what part is seen; none while all is.
void AddScrollBar(engine::ScrollView &view);

// ---- Things to see. They let presses through.

// An empty path makes a picture that is set later.
ImageUI &AddImage(engine::SceneObject &parent, const std::string &name, const Plate &picture, const Place &place);
// The text may be a key of the translations. It is aligned to the side on which it hangs.
TextRendererUI &AddText(
	engine::SceneObject &parent, const std::string &name, const std::string &text, const Place &place);
BarUI &AddBar(engine::SceneObject &parent, const std::string &name, Color color, const Place &place);
// A sign of 8 x 8, which may be missing, the bar and its numbers, in a line.
PropertyBarUI &AddPropertyBar(
	engine::SceneObject &parent, const std::string &name, const char *logo, Color color, const Place &place);
// A panel that takes the size of its texts.
template<class Description = AssetDescriptionUI>
Description &AddDescription(engine::SceneObject &parent, const std::string &name, const Place &place);

// ---- Things to use

ButtonUI &AddButton(engine::SceneObject &parent, const std::string &name, const std::string &caption,
	const Place &place, const Plate &plate = plainButton);
TextRendererUI &CaptionOf(ButtonUI &button); // of a button that AddButton made
// Changes the colour of a button: the chosen one of several is yellow.
void SetPlate(ButtonUI &button, const Plate &plate);
inline void SetChosen(ButtonUI &button, bool isChosen) {
	SetPlate(button, isChosen ? yellowButton : plainButton);
}
// With the first cell of a picture, as large as that is.
ExpandedButtonUI &AddIconButton(engine::SceneObject &parent, const std::string &name, const char *icon,
	const Place &place, const Plate &plate = plainButton);
// One that cannot be used is pale and takes no press.
void SetUsable(ButtonUI &button, bool isUsable);
// A thumb is not exact: a press on this unseen place counts for the widget too.
void AddReach(engine::SceneObject &widget, const Place &place);

SliderUI &AddSlider(engine::SceneObject &parent, const std::string &name, float min, float max, const Place &place);
// Writes the slider's value to the right of it.
SliderPercentageUI &AddPercentage(SliderUI &slider);
// Its values count from 0. Texts may be keys of the translations.
SwitcherUI &AddSwitcher(
	engine::SceneObject &parent, const std::string &name, const std::vector<std::string> &texts, const Place &place);
TextInputField &AddTextField(
	engine::SceneObject &parent, const std::string &name, const std::string &placeholder, const Place &place);

// On the real window or below a corner.
Joystick &AddJoystick(
	engine::SceneObject &parent, const std::string &name, const std::string &handleName, const Place &place);
// The area that fills the canvas behind all widgets.
PointerInput &AddPointerInput(engine::SceneObject &canvas, const std::string &name);

// ---- For templates

// Makes a widget from its template, in a builder or in a scene that runs.
template<class Widget> Widget &AddTemplate(engine::SceneObject &parent, const char *path) {
	return engine::Scenes::Instantiate(*engine::Scenes::LoadTemplate(path), &parent).Require<Widget>();
}

// Makes a button, of any class, of an object; one without a place gets the size of a slot, 18 x 18. Its
// picture fills it, and what lies on the picture pops along with it.
template<class Button = ButtonUI> Button &MakeButton(engine::SceneObject &object, const Plate &plate = plainButton);
// The same for a row of a list, which scrolls when a finger drags it.
template<class Button = ButtonUI> Button &MakeListRow(engine::SceneObject &object, Vector2 size);

// ---- How the templates above do it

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
