#pragma once

namespace engine {
class SceneObject;
}

namespace tolvaren {

// The first scene: the loading screen, the consent screen, and the objects that outlive all later scenes. Its texts
// stand in the code, because the translations are not loaded yet.
void BuildStartScene(engine::SceneObject &root);

} // namespace tolvaren
