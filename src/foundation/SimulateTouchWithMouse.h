#pragma once

#include "engine/system/Input.h"

#include <cstdint>
#include <optional>

namespace tolvaren {

// Turns the left mouse button into one finger.
class SimulateTouchWithMouse {
public:
	static SimulateTouchWithMouse &Instance();

	// Present while the button is down and in the frame of its release.
	const std::optional<engine::Touch> &FakeTouch();

private:
	void Update();

	std::uint64_t _lastUpdate = ~std::uint64_t{0}; // frame index
	engine::Vector2 _prevMousePos;
	std::optional<engine::Touch> _fakeTouch;
};

} // namespace tolvaren
