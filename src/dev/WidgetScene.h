#pragma once

namespace tolvaren {

// A scene for developers: widgets in different states, above a meadow where the stick or the keyboard moves a hero:
//     ./play --scene widgets
// Its source is an example of how pages are built.
void RegisterWidgetScene();

} // namespace tolvaren
