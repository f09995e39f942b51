/*
 * Declares a pickup whose only state of its own is an amount of experience, which its overrides
 * send to clients and keep in the save.
 */
#pragma once

#include "entities/PickupEntity.h"

namespace tolvaren {

class ExperienceEntity : public PickupEntity {
public:
	// Has to be at least 1 to survive reading from a save.
	std::int32_t experienceValue = 0;

	void OnLoadPhaseOne() override;
	void OnServerSpawnWriteMessage(IDataContainer &message) override;
	void OnPreClientSpawn(IDataContainer &message) override;
	void OnSavingEntity(TagCompound &data) override;
	void OnReadingSaveEntity(const TagCompound &data) override;

private:
	PickupBody &SpawnBody() override;
	Picture GetPicture() const override;
};

} // namespace tolvaren
