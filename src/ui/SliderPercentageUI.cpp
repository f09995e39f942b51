/*
 * Rewrites the percentage when the slider changes, and once on enabling, since no change event has
 * come by then.
 */
#include "ui/SliderPercentageUI.h"

#include "engine/widgets/Slider.h"
#include "foundation/Format.h"
#include "ui/TextRendererUI.h"
#include "ui/WidgetPart.h"

namespace tolvaren {

void SliderPercentageUI::OnEnable() {
	_change = RequirePart(slider, *this).onChanged.Listen([this](float) { UpdateInterface(); });
	UpdateInterface();
}

void SliderPercentageUI::UpdateInterface() {
	const float value = slider->Value(), range = slider->max - slider->min;
	// From 2 to 6, a value of 3 gives 25.0%. An empty range gives 0% instead of dividing by zero.
	const float percentage = range > 0 ? (value - slider->min) / range * 100 : 0;
	percentageText->text = ToText(percentage, percentage == 0 || percentage == 100 ? "0" : "0.0") + "%";
}

} // namespace tolvaren
