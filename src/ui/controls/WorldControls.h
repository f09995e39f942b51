#pragma once

#include "engine/scene/Component.h"
#include "player/Controls.h"

namespace tolvaren {

class Joystick;
class Keyboard;
class PointerInput;
class ScreenPivotListenerUI;
class WorldPlayer;

// The player's controls in the world: the area for presses on the world, the two sticks and the keys for walking. While
// the player uses the mouse, the sticks are hidden and the pointer follows the mouse.
class WorldControls : public engine::Component {
public:
	static WorldControls &Build(ScreenPivotListenerUI &corners, const WorldPlayer &players);

	// Call it once per frame, after the camera has moved. The HUD fills in the other fields of the result.
	Controls Read();

private:
	PointerInput *_pointer = nullptr;
	Keyboard *_keyboard = nullptr;
	Joystick *_movementStick = nullptr;
	Joystick *_pointerStick = nullptr;
};

} // namespace tolvaren
