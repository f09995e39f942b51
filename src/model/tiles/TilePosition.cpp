#include "model/tiles/TilePosition.h"

#include "foundation/containers/OrderedSet.h"
#include "io/IDataContainer.h"
#include "io/TagSerializers.h"

namespace tolvaren {

namespace {

using Compounds = TagArray<std::shared_ptr<TagCompound>>;

const RecordTagSerializer tilePositionTagSerializer{
	TagField{"x", &TilePosition::x}, TagField{"y", &TilePosition::y}, TagField{"layer", &TilePosition::layer}};

// Maps in which components save one value for each tile.
const PackedMapTagSerializer<TilePosition, std::uint8_t> tilePositionByteTagSerializer;
const PackedMapTagSerializer<TilePosition, std::int32_t> tilePositionIntTagSerializer;
const PackedMapTagSerializer<TilePosition, float> tilePositionFloatTagSerializer;
const PackedMapTagSerializer<TilePosition, double> tilePositionDoubleTagSerializer;

// For respawning: the fountain of each player, and the players of each fountain.
const ParallelMapTagSerializer<std::string, TilePosition, TagArray<std::string>, Compounds>
	stringTilePositionTagSerializer;
const ParallelMapTagSerializer<TilePosition, OrderedSet<std::string>, Compounds,
	std::shared_ptr<TagList<TagArray<std::string>>>>
	tilePositionStringsTagSerializer;

} // namespace

void TilePosition::WriteData(IDataContainer &container) const {
	container.Write(x, y, layer);
}

void TilePosition::ReadData(IDataContainer &container) {
	*this = {container.ReadInt(), container.ReadInt(), container.ReadInt()};
}

} // namespace tolvaren
