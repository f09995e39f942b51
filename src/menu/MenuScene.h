#pragma once

namespace engine {
class SceneObject;
}

namespace tolvaren {

// The menu, shown after the start and after every world that was played.
void BuildMenuScene(engine::SceneObject &root);

} // namespace tolvaren
