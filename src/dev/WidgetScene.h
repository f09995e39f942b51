#pragma once

namespace tolvaren {

// A scene for developers with every widget in all its states, above a meadow whose hero the sticks and
// the keyboard move:
//     ./play --scene widgets
// Its source is an example of how pages are built.
void RegisterWidgetScene();

} // namespace tolvaren
