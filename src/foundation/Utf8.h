#pragma once

#include "engine/base/Utf8.h"

// Makes the engine's UTF-8 functions known in the game's namespace.
namespace tolvaren {
namespace utf8 = engine::utf8;
}
