#pragma once

#include "ui/Widgets.h"

namespace tolvaren {

class PopupManager;
class SettingsInterfaceManager;

// What the pages of the menu and the menu over a world have in common. For the builders of both scenes.

// Texts of pages are larger than those over a world: captions, and titles, whose dots are as large as those
// of the pictures.
inline constexpr float captionSize = 8, titleSize = 10;

ButtonUI &AddPageButton(engine::SceneObject &page, const std::string &name, const std::string &caption,
	const Place &place, const Plate &plate = plainButton);
// At the top of a panel.
void AddTitle(engine::SceneObject &panel, const std::string &caption);
// What most pages are: a panel with a title. It leaves room above for the back button, also in a narrow window.
engine::SceneObject &AddPagePanel(engine::SceneObject &page, const std::string &name, const std::string &title);

// Messages and questions, on a canvas of their own above all others of the scene.
PopupManager &AddPopups(engine::SceneObject &scene);

// The settings with their tabs; they want 240 x 144 units. The title is the caller's, and the start:
// SetupInterface.
SettingsInterfaceManager &AddSettings(engine::SceneObject &parent, const Place &place);

} // namespace tolvaren
