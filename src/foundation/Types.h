#pragma once

#include "engine/Color.h"
#include "engine/Event.h"
#include "engine/RectF.h"
#include "engine/Vector2.h"
#include "engine/Vector3.h"

// The engine's everyday types, used by the game under their short names.
namespace tolvaren {

using engine::Color;
using engine::Color32;
using engine::Event;
using engine::RectF;
using engine::Vector2;
using engine::Vector3;

} // namespace tolvaren
