#include "ui/SliderPercentageUI.h"

#include "engine/widgets/Slider.h"
#include "foundation/Format.h"
#include "ui/TextRendererUI.h"
#include "ui/WidgetPart.h"

namespace tolvaren {

void SliderPercentageUI::OnEnable() {
	_change = RequirePart(slider, *this).onChanged.Add([this](float) { UpdateInterface(); });
	UpdateInterface();
}

void SliderPercentageUI::OnDisable() {
	RequirePart(slider, *this).onChanged.Remove(_change);
}

void SliderPercentageUI::UpdateInterface() {
	const float value = slider->Value(), range = slider->max - slider->min;
	const float percentage = range > 0 ? (value - slider->min) / range * 100 : 0;
	// Only the ends have no decimal.
	const auto write = [](float number) { return ToText(number, number == 0 || number == 100 ? "0" : "0.0"); };
	if (useDefaultPercentage)
		percentageText->text = write(percentage) + "%";
	else
		percentageText->text =
			(useValueDirectly ? write(value) : ToText(percentage, directValueFormat)) + percentageEndText;
}

} // namespace tolvaren
