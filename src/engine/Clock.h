#pragma once

#include <cstdint>

namespace engine {

// Scaled times stand still at time scale 0.
struct Clock {
	static constexpr float fixedStep = 0.02f;

	static float Delta();         // of this frame, scaled
	static float UnscaledDelta(); // of this frame, real
	static float SmoothDelta();   // running mean of Delta
	static double Time();         // scaled, since the start
	static double UnscaledTime();
	static double FixedTime(); // scaled, sum of the fixed steps
	static double FixedUnscaledTime();

	static float Scale();
	static void SetScale(float zeroOrOne);

	static std::uint64_t FrameIndex();
	static std::uint32_t TickMs(); // may wrap
	static std::int64_t Ticks();   // monotonic, any thread
	static std::int64_t TicksPerSecond();
	static std::int64_t LocalNow(); // in units of 100 ns, since 1 January of year 1; any thread
	static std::int64_t UtcNow();   // likewise
};

} // namespace engine
