#pragma once

#include "engine/base/Utf8.h"

namespace tolvaren {
namespace utf8 = engine::utf8;
}
