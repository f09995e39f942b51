#pragma once

namespace tolvaren {

class IDataContainer;

// The state of a trap. Times are in world seconds.
struct TrapSaveData {
	float fireTime = 0; // how long it fires
	float cooldown = 0; // how long it rests
	bool isFiring = false;
	double targetFire = 0;     // when the last firing ends, or ended
	double targetCooldown = 0; // when the trap became ready, or will be

	void WriteData(IDataContainer &message) const;
	void ReadData(IDataContainer &message);
};

} // namespace tolvaren
