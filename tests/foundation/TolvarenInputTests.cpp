/*
 * Feeds pointer events into a headless engine and reads them back as touches, one frame at a time.
 * An event shows only after the frame that follows it, and then stays the same until the next
 * frame.
 */
#include "foundation/Errors.h"
#include "foundation/TolvarenInput.h"
#include "tests/engine/Headless.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using engine::Input, engine::TouchPhase;
using Kind = engine::InputEvent::Kind;

TEST_CASE("input facade: the mouse is one finger") {
	Headless engine;
	engine.Frames(1);
	CHECK(TolvarenInput::Touches().empty());
	CHECK_THROWS_AS(TolvarenInput::GetTouch(0), OutOfRangeError);

	// A move of 0.05 still counts as standing still, although the new position is reported; a move
	// of about 4 does not.
	const struct {
		Kind kind;
		Vector2 position;
		TouchPhase phase;
	} frames[] = {{Kind::PointerDown, {10, 20}, TouchPhase::Began},
		{Kind::PointerMove, {10.05f, 20}, TouchPhase::Stationary}, {Kind::PointerMove, {14, 20}, TouchPhase::Moved},
		{Kind::PointerUp, {14, 20}, TouchPhase::Ended}};
	for (const auto &[kind, position, phase] : frames) {
		Input::Feed({.kind = kind, .position = position});
		engine.Frames(1);
		// Read twice, because reading must not use the touch up.
		for (int reading = 0; reading < 2; reading++) {
			REQUIRE(TolvarenInput::TouchCount() == 1);
			const engine::Touch touch = TolvarenInput::GetTouch(0);
			CHECK((touch.phase == phase && touch.position == position && touch.fingerId == 0));
		}
	}
	// An ended touch lasts for one frame only.
	engine.Frames(1);
	CHECK(TolvarenInput::TouchCount() == 0);
}
