/*
 * Declares the function that builds the main menu's objects under a root.
 */
#pragma once

namespace engine {
class SceneObject;
}

namespace tolvaren {

void BuildMenuScene(engine::SceneObject &root);

} // namespace tolvaren
