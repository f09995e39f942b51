#pragma once

namespace engine {

class SceneObject;

// Builds a meadow with animals, a walker for the keyboard and a few widgets: the engine's example to
// read, and a first look at every change to it.
//     Scenes::Register("demo", BuildDemo);
void BuildDemo(SceneObject &root);

} // namespace engine
