#pragma once

#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"
#include "foundation/Types.h"
#include "ui/controls/LeadingFinger.h"

#include <functional>
#include <optional>

namespace tolvaren {

class ImageUI;

// Where the player points in the world: a cross-hair that follows a finger on the world, or is steered
// by a joystick. It lies behind all other widgets and gets the presses that none of them takes.
class PointerInput : public engine::Component,
					 public engine::IPointerDown,
					 public engine::IDrag,
					 public engine::IPointerUp,
					 public engine::IScroll {
public:
	ImageUI *pointerImage = nullptr;
	// Where the local player is drawn in the world, if there is one: the joystick steers around that place.
	std::function<std::optional<Vector2>()> findLocalPlayer;

	bool IsPressing() const { return _isPressing; }       // a finger holds the world
	bool IsPointerDown() const { return _isPointerDown; } // one went down in this frame
	// Once the frame has read it.
	void UpdateOthers() { _isPointerDown = false; }
	// Whole notches of the wheel since the last call, towards the player.
	int TakeNotches();

	Vector2 GetWorldPointerPosition() const;
	// Puts the cross-hair under a mouse, pressed or not.
	void MoveTo(Vector2 screen);
	// Puts the cross-hair that many pixels from the player. A finger on the world comes first.
	void TranslateOnScreen(float xPosition, float yPosition);

	void OnPointerDown(engine::PointerData &pointer) override;
	void OnDrag(engine::PointerData &pointer) override;
	void OnPointerUp(engine::PointerData &pointer) override;
	void OnScroll(engine::PointerData &pointer) override { _notches -= pointer.wheel; }
	void OnDisable() override; // a hidden one hears of no release

private:
	void LetGo();

	LeadingFinger _finger;
	bool _isPressing = false;
	bool _isPointerDown = false;
	float _notches = 0; // a fine wheel turns by parts of one
};

} // namespace tolvaren
