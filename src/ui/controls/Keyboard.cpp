/*
 * Polls the held keys and joins both axes into a unit vector, so diagonals are no faster: D and W
 * give about (0.71, 0.71).
 */
#include "ui/controls/Keyboard.h"

#include "engine/system/Input.h"

namespace tolvaren {

Vector2 Keyboard::GetMovementDirectionNormalized() const {
	using engine::Key;
	const auto isHeld = [](Key letter, Key arrow) {
		return engine::Input::KeyHeld(letter) || engine::Input::KeyHeld(arrow);
	};
	// With opposite keys held, right wins over left, and down over up.
	const float x = isHeld(Key::D, Key::Right) ? 1.f : isHeld(Key::A, Key::Left) ? -1.f : 0.f;
	const float y = isHeld(Key::S, Key::Down) ? -1.f : isHeld(Key::W, Key::Up) ? 1.f : 0.f;
	return Vector2(x, y).Normalized();
}

} // namespace tolvaren
