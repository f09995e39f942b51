#pragma once

#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"
#include "foundation/Types.h"
#include "ui/controls/LeadingFinger.h"

#include <functional>
#include <optional>

namespace tolvaren {

class ImageUI;

// Where the player points in the world: a cross-hair that follows a press on the world. To let it follow the mouse
// without a press, call MoveTo in every frame; for a joystick, TranslateOnScreen. It lies behind all other widgets and
// gets the presses that none of them takes.
class PointerInput : public engine::Component,
					 public engine::IPointerDown,
					 public engine::IDrag,
					 public engine::IPointerUp,
					 public engine::IScroll {
public:
	ImageUI *pointerImage = nullptr;
	// Where the local player is drawn in the world.
	std::function<std::optional<Vector2>()> findLocalPlayer;

	bool IsPressing() const { return _isPressing; }       // the leading finger is on the world
	bool IsPointerDown() const { return _isPointerDown; } // a finger went down in this frame
	// Call it once per frame, after reading IsPointerDown.
	void UpdateOthers() { _isPointerDown = false; }
	// Whole notches scrolled over the world since the last call, positive when scrolling down.
	int TakeNotches();

	Vector2 GetWorldPointerPosition() const;
	// The point in the world that the newest press hit in the last picture. The camera may have moved since.
	Vector2 GetWorldPressPosition() const { return _pressPosition; }
	// Moves the cross-hair to a pixel of the screen.
	void MoveTo(Vector2 screen);
	// Moves the cross-hair to that many pixels from the player, or from the middle of the window if there is no player.
	// Ignored while a finger presses the world.
	void TranslateOnScreen(float xPosition, float yPosition);

	void OnPointerDown(engine::PointerData &pointer) override;
	void OnDrag(engine::PointerData &pointer) override;
	void OnPointerUp(engine::PointerData &pointer) override;
	void OnScroll(engine::PointerData &pointer) override { _notches -= pointer.wheel; }
	void OnDisable() override; // lets go: a hidden widget gets no release event

private:
	void LetGo();

	LeadingFinger _finger;
	bool _isPressing = false;
	bool _isPointerDown = false;
	Vector2 _pressPosition; // in the world
	float _notches = 0;     // fine wheels also turn by fractions of a notch
};

} // namespace tolvaren
