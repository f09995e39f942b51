#pragma once

namespace engine {
class SceneObject;
}

namespace tolvaren {

class PopupManager;
class SettingsInterfaceManager;
struct Place;

// What the menu and the menu over a world have in common. For the builders of both scenes.

// Messages and questions, on a canvas of their own above all others of the scene.
PopupManager &AddPopups(engine::SceneObject &scene);

// The settings with their tabs; they want 240 x 144 units. The title is the caller's, and the start:
// SetupInterface.
SettingsInterfaceManager &AddSettings(engine::SceneObject &parent, const Place &place);

} // namespace tolvaren
