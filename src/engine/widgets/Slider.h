/*
 * Holds a value that the player sets by pressing or dragging and that code changes through
 * SetValue, with an optional handle and fill to show it.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Pointer.h"

namespace engine {

class UiRect;

class Slider : public Component, public UiArranger, public IPointerDown, public IInitDrag, public IDrag {
public:
	Slider() : UiArranger(static_cast<Component &>(*this)) {}

	// New limits move handle and fill at the next Arrange, but the value itself stays until
	// SetValue is called.
	float min = 0;
	float max = 1;
	bool wholeNumbers = false;
	Handle<UiRect> handle;
	Handle<UiRect> fill;
	Event<float> onChanged; // also when code changes the value

	float Value() const { return _value; }
	void SetValue(float value);

	void OnPointerDown(PointerData &pointer) override;
	void OnInitDrag(PointerData &) override {}
	void OnDrag(PointerData &pointer) override;

protected:
	void Arrange() override;

private:
	float _value = 0;
	// The -1 equals no real share, so the first Arrange places both.
	float _shownShare = -1; // where handle and fill stand, 0 to 1
};

} // namespace engine
