/*
 * Gives the state of a trap two forms: tagged fields for saves and a bare row of values for
 * messages.
 */
#include "components/TrapSaveData.h"

#include "io/IDataContainer.h"
#include "io/TagSerializers.h"
#include "model/tiles/TilePosition.h"

namespace tolvaren {

namespace {

using Compounds = TagArray<std::shared_ptr<TagCompound>>;

const RecordTagSerializer trapSaveDataTagSerializer{TagField{"f_t", &TrapSaveData::fireTime},
	TagField{"c", &TrapSaveData::cooldown}, TagField{"i_f", &TrapSaveData::isFiring},
	TagField{"t_f", &TrapSaveData::targetFire}, TagField{"t_c", &TrapSaveData::targetCooldown}};
const ParallelMapTagSerializer<TilePosition, TrapSaveData, Compounds, Compounds> tilePositionTrapTagSerializer;

} // namespace

// Nothing names the values, so ReadData has to read the same types in the same order.
void TrapSaveData::WriteData(IDataContainer &message) const {
	message.Write(fireTime, cooldown, isFiring, targetFire, targetCooldown);
}

// Braces evaluate their elements from left to right, which keeps these reads in order.
void TrapSaveData::ReadData(IDataContainer &message) {
	*this = {message.ReadFloat(), message.ReadFloat(), message.ReadBool(), message.ReadDouble(), message.ReadDouble()};
}

} // namespace tolvaren
