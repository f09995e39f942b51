/*
 * Keeps the time of the program as whole counters, which AdvanceClock moves once per frame and
 * AdvanceFixedClock once per fixed step, while the getters turn them into seconds. At scale 0 the
 * scaled counters stand still and the unscaled ones go on. Ticks, UtcNow and LocalNow read the
 * system's clocks instead and touch none of this state, which has no lock.
 */
#include "engine/Clock.h"

#include "engine/Frame.h"

#include <atomic>
#include <chrono>
#include <ctime>

namespace engine {

namespace {

// Whole microseconds or steps, because sums of floats would drift.
struct ClockState {
	std::int64_t delta = 0;
	std::int64_t time = 0;
	std::int64_t unscaledTime = 0;
	std::int64_t fixedSteps = 0;
	std::int64_t fixedUnscaledSteps = 0;
	float smoothDelta = 0;
	float scale = 1;
	std::uint64_t frameIndex = 0;
} now;

double ToSeconds(std::int64_t microseconds) {
	return static_cast<double>(microseconds) / 1e6;
}

constexpr std::int64_t yearOneToUnix = 621355968000000000; // in steps of 100 ns

} // namespace

float Clock::Delta() {
	return UnscaledDelta() * now.scale;
}

float Clock::UnscaledDelta() {
	return static_cast<float>(ToSeconds(now.delta));
}

float Clock::SmoothDelta() {
	return now.smoothDelta;
}

double Clock::Time() {
	return ToSeconds(now.time);
}

double Clock::UnscaledTime() {
	return ToSeconds(now.unscaledTime);
}

double Clock::FixedTime() {
	// Dividing a whole count by 50 steps per second adds up no rounding errors: 150 steps are
	// exactly 3 seconds.
	return static_cast<double>(now.fixedSteps) / 50;
}

double Clock::FixedUnscaledTime() {
	return static_cast<double>(now.fixedUnscaledSteps) / 50;
}

float Clock::Scale() {
	return now.scale;
}

void Clock::SetScale(float zeroOrOne) {
	// Any positive value becomes 1, so 0.5 runs at full speed; AdvanceClock relies on this when it
	// adds unscaled microseconds to the scaled time.
	now.scale = zeroOrOne > 0 ? 1.0f : 0.0f;
}

std::uint64_t Clock::FrameIndex() {
	return now.frameIndex;
}

std::uint32_t Clock::TickMs() {
	// Nanoseconds / 1000000; the cast keeps the low 32 bits, which wrap after about 49.7 days.
	return static_cast<std::uint32_t>(Ticks() / (TicksPerSecond() / 1000));
}

std::int64_t Clock::Ticks() {
	return std::chrono::duration_cast<std::chrono::nanoseconds>(std::chrono::steady_clock::now().time_since_epoch())
		.count();
}

std::int64_t Clock::TicksPerSecond() {
	return 1000000000;
}

std::int64_t Clock::UtcNow() {
	const auto sinceUnix = std::chrono::system_clock::now().time_since_epoch();
	return yearOneToUnix + std::chrono::duration_cast<std::chrono::nanoseconds>(sinceUnix).count() / 100;
}

std::int64_t Clock::LocalNow() {
	const std::int64_t utc = UtcNow();
	const std::time_t seconds = static_cast<std::time_t>((utc - yearOneToUnix) / 10000000);
	std::tm local{};
	localtime_r(&seconds, &local);
	return utc + local.tm_gmtoff * std::int64_t{10000000};
}

namespace frame {

void ResetClock() {
	// The scale returns to 1 as well.
	now = {.frameIndex = now.frameIndex};
}

void AdvanceClock(std::int64_t microseconds) {
	now.frameIndex++;
	now.delta = microseconds;
	now.unscaledTime += microseconds;
	if (now.scale > 0)
		now.time += microseconds;
	// Goes a fifth of the way to the new delta, which must be set by now: from 0, frames of 0.02
	// give 0.004, then 0.0072.
	now.smoothDelta += (Clock::Delta() - now.smoothDelta) * 0.2f;
}

void AdvanceFixedClock() {
	now.fixedUnscaledSteps++;
	if (now.scale > 0)
		now.fixedSteps++;
}

} // namespace frame

} // namespace engine
