#pragma once

#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"
#include "foundation/Types.h"
#include "ui/controls/LeadingFinger.h"

namespace engine {
class UiRect;
}

namespace tolvaren {

// A stick on the screen. The handle follows the finger, and returns to the middle when released.
class Joystick : public engine::Component,
				 public engine::IPointerDown,
				 public engine::IDrag,
				 public engine::IPointerUp {
public:
	engine::UiRect *handleImage = nullptr; // a child of the joystick; the joystick's pivot must be in the middle
	bool squareBound = false;              // the handle stays in a square, not in a circle

	void SetHandlePos(Vector2 screen);
	Vector2 GetHandlePosition() const;  // from the middle, in units of the joystick
	Vector2 GetHandleDirection() const; // of length 1 at the edge of the circle
	float GetHandleMagnitude() const;   // 0 to 1
	Vector2 GetHandleDirectionNormalized() const;

	void OnCreate() override;
	void OnPointerDown(engine::PointerData &pointer) override;
	void OnDrag(engine::PointerData &pointer) override;
	void OnPointerUp(engine::PointerData &pointer) override;
	void OnDisable() override; // lets go: a hidden widget gets no release event

private:
	void LetGo();

	float _xyMinMax = 0; // how far the handle may move from the middle
	LeadingFinger _finger;
};

} // namespace tolvaren
