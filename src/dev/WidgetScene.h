#pragma once

namespace tolvaren {

// A scene for developers with every widget in all its states, above a small world that the sticks and
// the keyboard move in:
//     ./play --scene widgets
// Its pages are an example of how pages are built.
void RegisterWidgetScene();

} // namespace tolvaren
