#pragma once

namespace tolvaren {

// Small scenes that show the drawing at work, each by itself and without the rest of the game:
//     ./play --scene BatcherTest
// The others are DDATest, DrawTesttttr, NoiseTesting, UnsafeMeshTesting and UnsafeSpriteBatchTesting.
void RegisterDeveloperScenes();

} // namespace tolvaren
