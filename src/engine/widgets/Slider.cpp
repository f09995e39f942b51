/*
 * Turns the place of a press or drag into a value between the limits; SetValue reports it at once,
 * while handle and fill follow in Arrange.
 */
#include "engine/widgets/Slider.h"

#include "engine/scene/SceneObject.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Slider::SetValue(float value) {
	if (wholeNumbers)
		value = std::nearbyint(value);
	// Comes after the rounding, which could leave the range: with a max of 2.7, 2.7 is rounded to
	// 3 and brought back.
	value = std::clamp(value, min, std::max(min, max));
	if (value == _value || std::isnan(value))
		return;
	_value = value;
	onChanged.Raise(value);
}

void Slider::OnPointerDown(PointerData &pointer) {
	pointer.dragsAtOnce = true;
	OnDrag(pointer);
}

void Slider::OnDrag(PointerData &pointer) {
	const UiNode node = UiNode::Of(&Object());
	Vector2 place;
	// `place` counts from the pivot: at width 100 and pivot 0.5, a press 25 to the right gives
	// 0.75.
	if (node.size.x > 0 && node.ToLocal(pointer.position, place))
		SetValue(min + (max - min) * std::clamp(place.x / node.size.x + node.pivot.x, 0.f, 1.f));
}

void Slider::Arrange() {
	const float share = max > min ? std::clamp((_value - min) / (max - min), 0.f, 1.f) : 0;
	if (share == _shownShare)
		return;
	_shownShare = share;
	if (handle)
		handle->SpanX(share, share, handle->Width());
	if (fill)
		fill->SpanX(0, share, 0);
}

} // namespace engine
