#pragma once

#include "engine/base/Utf8.h"

// The functions live in the engine, which needs them too.
namespace tolvaren {
namespace utf8 = engine::utf8;
}
