#pragma once

#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/RectF.h"
#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"

namespace tolvaren {

using engine::Color;
using engine::Color32;
using engine::Event;
using engine::RectF;
using engine::Subscription;
using engine::Vector2;
using engine::Vector3;

} // namespace tolvaren
