#pragma once

namespace engine {
class SceneObject;
}

namespace tolvaren {

// The first scene: the objects that outlive all later scenes, the loading screen and the consent screen. Its texts
// stand in the code, because the translations are not loaded yet.
void BuildStartScene(engine::SceneObject &root);

} // namespace tolvaren
