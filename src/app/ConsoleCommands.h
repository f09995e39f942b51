#pragma once

namespace tolvaren {

// Registers the commands of the developers' console, such as "/give 0 wood 5".
void RegisterConsoleCommands();

} // namespace tolvaren
