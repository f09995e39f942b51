/*
 * Clamps the share to be shown, keeps it and writes it to the fill picture's own material, which
 * OnCreate prepares.
 */
#include "ui/BarUI.h"

#include "engine/draw/Material.h"
#include "ui/ImageUI.h"
#include "ui/WidgetPart.h"

#include <algorithm>

namespace tolvaren {

void BarUI::OnCreate() {
	RequirePart(fillImage, *this).UseFill("Interface/straight_fill");
	SetFill(_fill);
}

void BarUI::SetFill(float value) {
	_fill = std::clamp(value, 0.f, 1.f);
	fillImage->OwnMaterial().SetFloat("_Fill", _fill);
}

} // namespace tolvaren
