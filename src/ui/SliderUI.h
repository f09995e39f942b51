#pragma once

#include "engine/widgets/Slider.h"

namespace tolvaren {

// A value to drag, as the settings have them.
class SliderUI : public engine::Slider {};

} // namespace tolvaren
