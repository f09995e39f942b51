#pragma once

namespace tolvaren {

// A scene for developers with the widgets in their states, above a meadow whose hero the left stick and the keyboard
// move:
//     ./play --scene widgets
// Its source is an example of how pages are built.
void RegisterWidgetScene();

} // namespace tolvaren
