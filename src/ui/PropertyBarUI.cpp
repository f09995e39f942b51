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

void PropertyBarUI::SetMinValue(int value) {
	_minValue = value;
	UpdateAll();
}

void PropertyBarUI::SetValue(int value) {
	_value = value;
	UpdateAll();
}

void PropertyBarUI::UpdateAll() {
	_minValue = std::max(_minValue, 0);
	_maxValue = std::max(_maxValue, _minValue + 1);
	_value = std::clamp(_value, _minValue, _maxValue);
	propertyText->text = Format("{0}/{1}", _value, _maxValue);
	barUi->SetFill(static_cast<float>(_value - _minValue) / static_cast<float>(_maxValue - _minValue));
}

} // namespace tolvaren
