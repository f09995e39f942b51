#pragma once

namespace engine {
class SceneObject;
}

namespace tolvaren {

// The builder of "scene_menu".
void BuildMenuScene(engine::SceneObject &root);

} // namespace tolvaren
