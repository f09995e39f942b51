#pragma once

#include "foundation/Utility.h"

#include <atomic>

namespace tolvaren {

class IDataContainer;
class TagWorldSave;
class World;

// The clock of a world, on which a day normally lasts twenty real minutes. Only the host moves it; guests are told the
// time in every step. It also gives the lengths of frames and steps. In a pause frames have no length, and the rules
// take no step.
class WorldTime {
public:
	static constexpr float defaultTimeSpeed = 72;
	static constexpr double firstDayDawnTime = 21600;

	explicit WorldTime(World &world) : _world(world) {}

	// The same on all devices.
	double second = firstDayDawnTime; // world seconds since the midnight before the first day
	double daySecond = second;        // since the last midnight; follows `second` once a step
	double effectSecond = 0;          // as fast as real time at the default speed: for animations
	float fixedDeltaTime = 0;         // real seconds of a step: for the timers of rules

	// Each device has its own.
	float timeSpeed = defaultTimeSpeed;             // world seconds per real second
	float internalDeltaTime = 0;                    // real seconds of this frame
	float effectDeltaTime = 0;                      // what this frame adds to animations
	std::atomic<double> internalUnsyncedSecond = 0; // real seconds of play; workers read it too

	double Hour() const { return second * Utility::divide3600; }
	double Day() const { return second * Utility::divide86400; }
	double DayHour() const { return daySecond * Utility::divide3600; }
	bool IsDay() const { return DayHour() > 5 && DayHour() < 19; }

	// To world seconds, at the default speed.
	static constexpr float ScaleTime(float realSeconds) { return realSeconds * defaultTimeSpeed; }

	void Update();
	void FixedUpdate();
	void ReadServerMessage(IDataContainer &message);

	void OnSaving(TagWorldSave &save) const;
	void OnReading(TagWorldSave &save);
	// Keeps the time if it is readable, and resets the speed.
	void OnFixing(TagWorldSave &save);

private:
	void UpdateDaySecond();

	World &_world;
};

} // namespace tolvaren
