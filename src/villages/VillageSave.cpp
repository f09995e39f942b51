/*
 * Defines the tag serializers for a VillageSave, as a record of position and data, and for a map
 * of them by cell.
 */
#include "villages/VillageSave.h"

#include "io/TagSerializers.h"

namespace tolvaren {

namespace {

using Compounds = TagArray<std::shared_ptr<TagCompound>>;

const RecordTagSerializer villageSaveTagSerializer{
	TagField{"position", &VillageSave::position}, TagField{"data", &VillageSave::data}};
const ParallelMapTagSerializer<Vector2Int, VillageSave, Compounds, Compounds> villagesTagSerializer;

} // namespace

} // namespace tolvaren
