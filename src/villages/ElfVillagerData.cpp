/*
 * Defines how villagers' house data is saved: one record as two named fields, a dictionary as
 * parallel arrays of guid strings and tag compounds.
 */
#include "villages/ElfVillagerData.h"

#include "foundation/Guid.h"
#include "io/TagSerializers.h"

namespace tolvaren {

namespace {

const RecordTagSerializer elfVillagerDataTagSerializer{TagField{"current_house", &ElfVillagerData::currentHouse},
	TagField{"current_house_timeout", &ElfVillagerData::currentHouseTimeout}};
const ParallelMapTagSerializer<Guid, ElfVillagerData, TagArray<std::string>, TagArray<std::shared_ptr<TagCompound>>>
	elfVillagersTagSerializer;

} // namespace

} // namespace tolvaren
