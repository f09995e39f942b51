#pragma once

namespace tolvaren {

// Widgets in different states, and an example of how pages are built:
//     ./play --scene widgets
void RegisterWidgetScene();

} // namespace tolvaren
