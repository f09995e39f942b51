/*
 * Builds a touch from the state of mouse button 0. FakeTouch is the way in: its first call in a
 * frame runs Update, and later calls in that frame return the stored result, so the movement is
 * not measured twice.
 */
#include "foundation/SimulateTouchWithMouse.h"

#include "engine/Clock.h"

namespace tolvaren {

SimulateTouchWithMouse &SimulateTouchWithMouse::Instance() {
	static SimulateTouchWithMouse instance;
	return instance;
}

const std::optional<engine::Touch> &SimulateTouchWithMouse::FakeTouch() {
	if (const std::uint64_t frame = engine::Clock::FrameIndex(); frame != _lastUpdate) {
		_lastUpdate = frame;
		Update();
	}
	return _fakeTouch;
}

void SimulateTouchWithMouse::Update() {
	using engine::Input, engine::TouchPhase;
	// Tracked even while the button is up, so a new press does not start with a jump from the last
	// release.
	const engine::Vector2 position = Input::MousePosition();
	const engine::Vector2 delta = position - _prevMousePos;
	_prevMousePos = position;

	_fakeTouch.reset();
	if (!Input::MouseDown(0) && !Input::MouseHeld(0) && !Input::MouseUp(0))
		return;
	engine::Touch touch;
	touch.position = touch.rawPosition = position;
	touch.deltaPosition = delta;
	touch.deltaTime = engine::Clock::Delta();
	touch.tapCount = 1;
	touch.type = engine::TouchType::Indirect;
	// A press wins over holding, and a squared length below 0.01 means a movement shorter than
	// 0.1.
	if (Input::MouseDown(0))
		touch.phase = TouchPhase::Began;
	else if (Input::MouseHeld(0))
		touch.phase = delta.SquaredLength() < 0.01f ? TouchPhase::Stationary : TouchPhase::Moved;
	else
		touch.phase = TouchPhase::Ended;
	_fakeTouch = touch;
}

} // namespace tolvaren
