#pragma once

namespace tolvaren {

// Teaches the developers' console its commands, such as "/give 0 wood 5". Each answers with a line in it.
void RegisterConsoleCommands();

} // namespace tolvaren
