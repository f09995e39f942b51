#pragma once

namespace tolvaren {

class IDataContainer;

// The state of a trap in the floor, as it is saved and sent. Times are in world seconds.
struct TrapSaveData {
	float fireTime = 0; // how long it fires, and how long it rests
	float cooldown = 0;
	bool isFiring = false;
	double targetFire = 0; // when it stops, and when it may fire again
	double targetCooldown = 0;

	void WriteData(IDataContainer &message) const;
	void ReadData(IDataContainer &message);
};

} // namespace tolvaren
