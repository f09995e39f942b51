#pragma once

#include "engine/base/Utf8.h"

// Makes the functions of the engine known in the game's namespace.
namespace tolvaren {
namespace utf8 = engine::utf8;
}
