#pragma once

#include "engine/widgets/Slider.h"

namespace tolvaren {

// The slider that AddSlider builds.
class SliderUI : public engine::Slider {};

} // namespace tolvaren
