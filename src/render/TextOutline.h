#pragma once

#include "foundation/Types.h"

namespace tolvaren {

// Keeps white and coloured letters readable on any background. Dark letters have no outline.
inline constexpr Color textOutline{0.09f, 0.08f, 0.12f};

} // namespace tolvaren
