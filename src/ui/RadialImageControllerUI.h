#pragma once

#include "ui/FillImageControllerUI.h"

namespace tolvaren {

// The same as a dial, clockwise from the top, with the rest dimmed: waiting times on buttons.
class RadialImageControllerUI : public FillImageControllerUI {
public:
	RadialImageControllerUI() { _shader = "Interface/radial_fill"; }
};

} // namespace tolvaren
