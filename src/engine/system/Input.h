#pragma once

#include "engine/base/Vector2.h"
#include "engine/system/Key.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };
enum class TouchType { Direct, Indirect, Stylus };

// A finger, or the mouse with its left button down. Positions are pixels from the lower left.
struct Touch {
	std::int32_t fingerId = 0;
	Vector2 position;
	Vector2 rawPosition;
	Vector2 deltaPosition;
	float deltaTime = 0;
	std::int32_t tapCount = 0;
	TouchPhase phase = TouchPhase::Began;
	TouchType type = TouchType::Direct;
};

struct InputEvent {
	// PointersLost: no finger or mouse button counts as held any longer, though the player has released none.
	enum class Kind { KeyDown, KeyUp, Text, PointerDown, PointerMove, PointerUp, Wheel, PointersLost } kind;
	Key key = Key::None;
	int finger = 0;
	Vector2 position{}; // pixels, y up; of a wheel event: how far it turned
	std::string text{};
	int button = 0; // of the mouse, as in MouseHeld; touches and widgets use only the left one
};

// Events take effect at the start of a frame. A press and a release that arrive together are delivered in two frames.
struct Input {
	// Whether the last press came from a finger, not from the mouse.
	static inline bool touchSupported = false;

	static const std::vector<Touch> &Touches();
	static Vector2 MousePosition();    // pixels from the lower left; the last one once the mouse has left the window
	static bool IsMouseInside();       // over the window
	static bool MouseHeld(int button); // 0 left, 1 right, 2 middle
	static bool MouseDown(int button); // went down in this frame
	static bool MouseUp(int button);
	// While a text field has the focus, all keys but Escape and F1 to F12 read as not pressed.
	static bool KeyHeld(Key key);
	static bool KeyDown(Key key);
	static bool KeyUp(Key key);
	// What the player's keyboard has printed on the key that is this letter on a US one. It changes with the layout.
	static std::string PrintedLetter(Key letter);
	static float Axis(const std::string &name); // "Horizontal" or "Vertical": -1, 0 or 1

	// Queues an event, from the window or a test.
	static void Feed(const InputEvent &event);

	// This frame's events, for the widgets.
	static const std::vector<InputEvent> &Events();
};

} // namespace engine
