#pragma once

namespace engine {

class SceneObject;

// An example of how the engine is used, and a quick way to try a change to the engine: people in a meadow, one of whom
// the keyboard moves, and a few widgets.
//     Scenes::Register("demo", BuildDemo);
void BuildDemo(SceneObject &root);

} // namespace engine
