/*
 * Update measures frames on each device, while FixedUpdate advances the world's time on the host
 * alone. The host sends totals rather than differences, so a lost message is made up for by the
 * next.
 */
#include "world/WorldTime.h"

#include "engine/Clock.h"
#include "foundation/Format.h"
#include "io/TagWorldSave.h"
#include "net/Sync.h"
#include "world/World.h"

#include <cmath>
#include <optional>

namespace tolvaren {

namespace {

constexpr const char *secondKey = "world_time_second";
constexpr const char *timeSpeedKey = "world_time_speed";

// NaN and infinity would survive every later addition, so they are stopped before they reach the
// clock.
template<class Number> Number CheckedTime(Number number) {
	if (!std::isfinite(number))
		throw Error(Format("The time of the world cannot be {0}", number));
	return number;
}

template<class Number> std::optional<double> TryReadSecond(const TagWorldSave &save) {
	try {
		// A missing value defaults to NaN, which CheckedTime rejects, so it ends up as nullopt
		// like an unreadable one.
		return CheckedTime(save.GetDeserializeCompound<Number>(secondKey, NAN));
	} catch (const std::exception &) {
		return std::nullopt;
	}
}

} // namespace

void WorldTime::Update() {
	internalDeltaTime = _world.isPaused ? 0 : engine::Clock::Delta();
	effectDeltaTime = internalDeltaTime * timeSpeed / defaultTimeSpeed;
	// A separate load and store, not an atomic addition, so only one thread may write this.
	internalUnsyncedSecond.store(internalUnsyncedSecond + internalDeltaTime, std::memory_order_relaxed);
}

void WorldTime::FixedUpdate() {
	if (IsGuest())
		return;
	fixedDeltaTime = _world.isPaused ? 0 : engine::Clock::fixedStep;
	second += fixedDeltaTime * timeSpeed;
	effectSecond += fixedDeltaTime * (timeSpeed / defaultTimeSpeed);
	UpdateDaySecond();
	Sync(ClientActions::TimeSync).Lossy().Announce(second, fixedDeltaTime, effectSecond);
}

void WorldTime::ReadServerMessage(IDataContainer &message) {
	second = CheckedTime(message.ReadDouble());
	fixedDeltaTime = CheckedTime(message.ReadFloat());
	effectSecond = CheckedTime(message.ReadDouble());
	UpdateDaySecond();
}

void WorldTime::UpdateDaySecond() {
	// At second 108000, Day() is 1.25; one whole day goes off and 21600 remains, six in the
	// morning.
	daySecond = second - std::floor(Day()) * 86400;
}

void WorldTime::OnSaving(TagWorldSave &save) const {
	save.PlaceHolder(secondKey, second);
	save.PlaceHolder(timeSpeedKey, timeSpeed);
}

void WorldTime::OnReading(TagWorldSave &save) {
	second = CheckedTime(save.GetDeserializeCompoundPlace<double>(secondKey, firstDayDawnTime));
	timeSpeed = CheckedTime(save.GetDeserializeCompoundPlace<float>(timeSpeedKey, defaultTimeSpeed));
	UpdateDaySecond();
}

void WorldTime::OnFixing(TagWorldSave &save) {
	// Plants and traps wait for a time of this clock, so it must not be set back. Worlds of version 1 store it as a
	// float.
	second = TryReadSecond<double>(save).value_or(TryReadSecond<float>(save).value_or(firstDayDawnTime));
	// The speed is not read above, so a new clock writes back its default.
	OnSaving(save);
}

} // namespace tolvaren
