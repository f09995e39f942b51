#pragma once

namespace tolvaren {

// Small scenes that show the drawing at work, without the rest of the game. To start one:
//     ./play --scene BatcherTest
void RegisterDeveloperScenes();

} // namespace tolvaren
