/*
 * Carries an amount of experience as a pickup: the amount goes to clients in the spawn message and
 * into the save, next to what PickupEntity stores.
 */
#include "entities/ExperienceEntity.h"

#include "io/IDataContainer.h"
#include "io/TagCompound.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "physics/ActorBody.h"
#include "render/PictureAssets.h"

namespace tolvaren {

namespace {

const Content<ExperienceEntity> experienceEntity{"ExperienceEntity", 38, "experience"};

} // namespace

void ExperienceEntity::OnLoadPhaseOne() {
	texture = &PictureAssets::LoadTextureAtlas(
		std::string(Assets::entityAssetResourceDirectory) + "s_experience_entity", Assets::pixelScaleSize);
}

PickupBody &ExperienceEntity::SpawnBody() {
	return PickupBody::SpawnForExperience(*this, position);
}

PickupEntity::Picture ExperienceEntity::GetPicture() const {
	return {texture, 0, {1, 1}, 0.25f};
}

void ExperienceEntity::OnServerSpawnWriteMessage(IDataContainer &message) {
	message.Write(experienceValue);
}

// Must read exactly what OnServerSpawnWriteMessage wrote, in the same order and width, or later
// reads of the message start at the wrong place.
void ExperienceEntity::OnPreClientSpawn(IDataContainer &message) {
	experienceValue = message.ReadInt();
}

void ExperienceEntity::OnSavingEntity(TagCompound &data) {
	data.SetSerialize("experience_value", experienceValue);
	PickupEntity::OnSavingEntity(data);
}

void ExperienceEntity::OnReadingSaveEntity(const TagCompound &data) {
	experienceValue = data.GetDeserialize<std::int32_t>("experience_value");
	// An amount of 0 or less ends the entity, but the base class still reads its own data
	// afterwards.
	if (experienceValue < 1)
		Destroy();
	PickupEntity::OnReadingSaveEntity(data);
}

} // namespace tolvaren
