#pragma once

namespace tolvaren {

// Small scenes that show the drawing at work, without the rest of the game, such as
//     ./play --scene BatcherTest
void RegisterDeveloperScenes();

} // namespace tolvaren
