/*
 * Steps through a range of whole numbers by two buttons, shows the choice and then tells the
 * listeners.
 */
#include "ui/SwitcherUI.h"

#include "foundation/Format.h"
#include "ui/ButtonUI.h"
#include "ui/TextRendererUI.h"
#include "ui/WidgetPart.h"

namespace tolvaren {

void SwitcherUI::OnEnable() {
	_nextClick = RequirePart(nextButton, *this).onPointerClickAction.Listen([this](ButtonUI &, engine::PointerData &) {
		AddValue(1);
	});
	_beforeClick =
		RequirePart(beforeButton, *this).onPointerClickAction.Listen([this](ButtonUI &, engine::PointerData &) {
			AddValue(-1);
		});
	UpdateInterface();
}

void SwitcherUI::SetValue(int value) {
	if (value == _value)
		return;
	// With 0 to 2, a step up from 2 gives 3 and so 0; a step down from 0 gives 2.
	_value = value > maxValue ? minValue : value < minValue ? maxValue : value;
	UpdateInterface();
	onValueChanged.Raise(_value);
}

void SwitcherUI::UpdateInterface() {
	// With a minimum of 3, the value 5 shows text 2. A missing text throws.
	textRenderer->text = showValueDirectly ? ToText(_value) : textValue.at(static_cast<std::size_t>(_value - minValue));
}

} // namespace tolvaren
