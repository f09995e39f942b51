#pragma once

#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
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
					 public engine::IPointerUp {
public:
	ImageUI *pointerImage = nullptr;
	// Where the local player is drawn in the world, if there is one: the joystick steers around that place.
	std::function<std::optional<Vector2>()> findLocalPlayer;

	bool IsPressing() const { return _isPressing; }               // a finger holds the world
	bool IsPointerDown() const { return _isPointerDown; }         // one went down in this frame
	bool IsPointerTickDown() const { return _isPointerTickDown; } // or since the last fixed step
	// The world calls them at the end of each of its frames and fixed steps.
	void UpdateOthers() { _isPointerDown = false; }
	void TickUpdateOthers() { _isPointerTickDown = false; }

	Vector2 GetWorldPointerPosition() const;
	Vector2Int GetTileIndexPosition() const;
	// Puts the cross-hair that many pixels from the player. A finger on the world comes first.
	void TranslateOnScreen(float xPosition, float yPosition);

	void OnPointerDown(engine::PointerData &pointer) override;
	void OnDrag(engine::PointerData &pointer) override;
	void OnPointerUp(engine::PointerData &pointer) override;
	void OnDisable() override; // a hidden one hears of no release

private:
	void LetGo();
	void MoveTo(Vector2 screen);

	LeadingFinger _finger;
	bool _isPressing = false;
	bool _isPointerDown = false;
	bool _isPointerTickDown = false;
};

} // namespace tolvaren
