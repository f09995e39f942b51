#pragma once

#include "ui/FillImageControllerUI.h"

namespace tolvaren {

// Pictures that are filled like a dial, clockwise from the top, for cool-downs.
class RadialImageControllerUI : public FillImageControllerUI {
public:
	RadialImageControllerUI() { _shader = "Interface/radial_fill"; }
};

} // namespace tolvaren
