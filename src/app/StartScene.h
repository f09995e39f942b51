#pragma once

namespace engine {
class SceneObject;
}

namespace tolvaren {

// The scene with which the program starts: all that outlives the later ones, the loading screen, and the
// screen that asks a new player for consent. Its texts are plain English: the translations come later.
void BuildStartScene(engine::SceneObject &root);

} // namespace tolvaren
