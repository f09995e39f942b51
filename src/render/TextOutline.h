#pragma once

#include "foundation/Types.h"

namespace tolvaren {

// The line round white and coloured letters, with which they are read on any ground. Dark ones have none.
inline constexpr Color textOutline{0.09f, 0.08f, 0.12f};

} // namespace tolvaren
