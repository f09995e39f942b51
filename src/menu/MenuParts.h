#pragma once

#include "ui/Widgets.h"

namespace tolvaren {

// What the pages of the menu and the menu over a world have in common. For the builders of both scenes.

// Texts of pages are larger than those over a world: captions, and titles, whose dots are as large as those
// of the pictures.
inline constexpr float captionSize = 8, titleSize = 10;
inline constexpr Color titleGold{1, 0.83f, 0.42f};
// The room that the panel of a page has for its content.
inline constexpr Place belowTitle{{240, 144}, {0, 10}, atBottom};
inline constexpr Plate runePicture{"UI/Menu/s_elemental_rune"};

ButtonUI &AddPageButton(engine::SceneObject &page, const std::string &name, const std::string &caption,
	const Place &place, const Plate &plate = plainButton);
// At the top of a panel.
TextRendererUI &AddTitle(engine::SceneObject &panel, const std::string &caption);
// What most pages are: a panel with a title. It leaves room above for the back button, also in a narrow window.
engine::SceneObject &AddPagePanel(engine::SceneObject &page, const std::string &name, const std::string &title);

// What the player is most likely to press, at the foot of a panel. The enter key in a field above it does so too.
ButtonUI &AddMainButton(engine::SceneObject &panel, const std::string &name, const std::string &caption);
// A small panel with one line, which is given, that says what the player waits for.
TextRendererUI &AddProgressPanel(engine::SceneObject &page);

// A form is a panel as high as its rows and a main button need. A row has its caption; what is given is the room
// beside that, or the field that fills it.
engine::SceneObject &AddFormPanel(
	engine::SceneObject &page, const std::string &name, const std::string &title, int rows);
engine::SceneObject &AddFormRow(engine::SceneObject &panel, int row, const std::string &caption);
TextInputField &AddFormField(engine::SceneObject &panel, int row, const std::string &name, const std::string &caption,
	const std::string &placeholder = {});

// What players typed may be of any length. These cut it, to so many letters or to one line of the widget, and end it
// with dots.
std::string Shortened(const std::string &text, int letters);
void ShowTypedText(TextRendererUI &widget, const std::string &text);

// For landscapes, of which so much can always be seen: enlarges them in a very wide or high window.
void CoverWindow(engine::SceneObject &landscapes, Vector2 size);

// Darkens the whole window and takes all presses. What lies on it is laid out in pixels at 1080 lines.
engine::SceneObject &AddDimming(engine::SceneObject &canvas, const std::string &name);

} // namespace tolvaren
