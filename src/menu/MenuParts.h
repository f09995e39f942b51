#pragma once

#include "ui/Widgets.h"

namespace tolvaren {

// Widgets and sizes for the builders of the main menu and the in-game menu.

// Text sizes in menus. At titleSize, a dot of the font is as large as a pixel of the pictures.
inline constexpr float captionSize = 8, titleSize = 10;
inline constexpr Color titleGold{1, 0.83f, 0.42f};
inline constexpr Place belowTitle{{240, 144}, {0, 10}, atBottom};
inline constexpr Plate runePicture{"UI/Menu/s_elemental_rune"};

ButtonUI &AddPageButton(engine::SceneObject &page, const std::string &name, const std::string &caption,
	const Place &place, const Plate &plate = plainButton);
TextRendererUI &AddTitle(engine::SceneObject &panel, const std::string &caption);
// Leaves room above for the back button, also in a narrow window.
engine::SceneObject &AddPagePanel(engine::SceneObject &page, const std::string &name, const std::string &title);

// The green button at the foot of a panel. Enter in a text field of the panel presses it too: add the fields first.
ButtonUI &AddMainButton(engine::SceneObject &panel, const std::string &name, const std::string &caption);
// Returns the line that says what the player waits for.
TextRendererUI &AddProgressPanel(engine::SceneObject &page);

// A form is as high as its rows and a main button need; row 0 is the top one. AddFormRow returns the space beside the
// caption, AddFormField a text field that fills it.
engine::SceneObject &AddFormPanel(
	engine::SceneObject &page, const std::string &name, const std::string &title, int rows);
engine::SceneObject &AddFormRow(engine::SceneObject &panel, int row, const std::string &caption);
TextInputField &AddFormField(engine::SceneObject &panel, int row, const std::string &name, const std::string &caption,
	const std::string &placeholder = {});

// For texts that a player typed. Shortened() keeps the first `letters` characters and adds dots if there are more;
// ShowTypedText() shows what fits into one line.
std::string Shortened(const std::string &text, int letters);
void ShowTypedText(TextRendererUI &widget, const std::string &text);

// Enlarges landscapes that are too small for the window. `size` is a landscape's size minus the distance it drifts.
void CoverWindow(engine::SceneObject &landscapes, Vector2 size);

// Darkens the whole window and takes all presses. Its own units are a fifth of a page's: scale its children by 5.
engine::SceneObject &AddDimming(engine::SceneObject &canvas, const std::string &name);

} // namespace tolvaren
