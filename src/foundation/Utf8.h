#pragma once

#include "engine/base/Utf8.h"

// The engine reads text letter by letter too, so the functions are its own.
namespace tolvaren {
namespace utf8 = engine::utf8;
}
