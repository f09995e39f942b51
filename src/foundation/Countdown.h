#pragma once

namespace tolvaren {

// A delay and what is left of it. Rounding in float decides the step in which it ends: 1 s lasts 51 steps of 0.02.
struct Countdown {
	float delay = 0;
	float left = delay; // Countdown{2.5f, 0} is over from the start

	// Counts down. True once nothing is left, until Restart.
	constexpr bool Elapse(float seconds) {
		left -= seconds;
		return IsOver();
	}
	// Counts down, but stops at 0.
	constexpr void RunDown(float seconds) { left = left > seconds ? left - seconds : 0; }
	constexpr bool IsOver() const { return left <= 0; }
	constexpr void Restart() { left = delay; }
};

} // namespace tolvaren
