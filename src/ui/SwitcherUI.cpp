#include "ui/SwitcherUI.h"

#include "foundation/Format.h"
#include "ui/ButtonUI.h"
#include "ui/TextRendererUI.h"
#include "ui/WidgetPart.h"

namespace tolvaren {

void SwitcherUI::OnEnable() {
	_nextClick = RequirePart(nextButton, *this).onPointerClickAction.Add([this](ButtonUI &, engine::PointerData &) {
		AddValue(1);
	});
	_beforeClick = RequirePart(beforeButton, *this).onPointerClickAction.Add([this](ButtonUI &, engine::PointerData &) {
		AddValue(-1);
	});
	UpdateInterface();
}

void SwitcherUI::OnDisable() {
	RequirePart(nextButton, *this).onPointerClickAction.Remove(_nextClick);
	RequirePart(beforeButton, *this).onPointerClickAction.Remove(_beforeClick);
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
