#include "ui/SwitcherUI.h"

#include "foundation/Format.h"
#include "ui/ButtonUI.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

void SwitcherUI::OnEnable() {
	_nextClick = nextButton->onPointerClickAction.Add([this](ButtonUI &, engine::PointerData &) { AddValue(1); });
	_beforeClick = beforeButton->onPointerClickAction.Add([this](ButtonUI &, engine::PointerData &) { AddValue(-1); });
	UpdateInterface();
}

void SwitcherUI::OnDisable() {
	nextButton->onPointerClickAction.Remove(_nextClick);
	beforeButton->onPointerClickAction.Remove(_beforeClick);
}

void SwitcherUI::SetValue(int value) {
	if (value == _value)
		return;
	_value = value;
	UpdateValue();
	UpdateInterface();
	onValueChanged.Raise(_value);
}

void SwitcherUI::UpdateValue() {
	if (_value > maxValue)
		_value = minValue;
	else if (_value < minValue)
		_value = maxValue;
}

void SwitcherUI::UpdateInterface() {
	textRenderer->text = showValueDirectly ? ToText(_value) : textValue.at(static_cast<std::size_t>(_value - minValue));
}

} // namespace tolvaren
