#pragma once

namespace engine {

class SceneObject;

// Builds a meadow with people who wander about, one whom the keyboard moves, and a few widgets. It is an example of how
// the engine is used, and a quick way to try a change to the engine.
//     Scenes::Register("demo", BuildDemo);
void BuildDemo(SceneObject &root);

} // namespace engine
