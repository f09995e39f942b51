/*
 * Shows a value and its maximum as text and as a filled bar. Set the maximum first: on a new bar,
 * SetValue(50) is cut to 1.
 */
#include "ui/PropertyBarUI.h"

#include "foundation/Format.h"
#include "ui/BarUI.h"
#include "ui/TextRendererUI.h"

#include <algorithm>

namespace tolvaren {

void PropertyBarUI::SetMaxValue(int value) {
	_maxValue = value;
	UpdateAll();
}

void PropertyBarUI::SetValue(int value) {
	_value = value;
	UpdateAll();
}

void PropertyBarUI::UpdateAll() {
	// Comes before the clamp and the division, which need a maximum above 0.
	_maxValue = std::max(_maxValue, 1);
	_value = std::clamp(_value, 0, _maxValue);
	propertyText->text = Format("{0}/{1}", _value, _maxValue);
	barUi->SetFill(static_cast<float>(_value) / static_cast<float>(_maxValue));
}

} // namespace tolvaren
