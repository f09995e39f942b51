#pragma once

#include "engine/system/Input.h"

#include <cstdint>
#include <optional>

namespace tolvaren {

// Makes one finger of the left mouse button. It moves on once a frame, when it is first asked.
class SimulateTouchWithMouse {
public:
	static SimulateTouchWithMouse &Instance();

	// The finger of this frame, if the button is or was just pressed.
	const std::optional<engine::Touch> &FakeTouch();

private:
	void Update();

	std::uint64_t _lastUpdate = ~std::uint64_t{0}; // the frame
	engine::Vector2 _prevMousePos;
	std::optional<engine::Touch> _fakeTouch;
};

} // namespace tolvaren
