/*
 * Fills and empties a single stack, and converts it to tags and container data. AddItem and
 * ReduceItem both return the part they could not handle, so a caller can carry it on to the next
 * stack.
 */
#include "model/items/ItemInfo.h"

#include "foundation/Vector3Int.h"
#include "io/TagSerializers.h"
#include "model/items/Item.h"

namespace tolvaren {

namespace {

struct ItemInfoTagSerializer : TagValueSerializer<ItemInfo, std::shared_ptr<TagCompound>> {
	std::shared_ptr<TagCompound> Serialize(const ItemInfo &info) const override {
		auto tag = std::make_shared<TagCompound>();
		tag->SetSerialize("id", info.data.id);
		tag->SetSerialize("count", info.count);
		return tag;
	}
	ItemInfo Deserialize(const std::shared_ptr<TagCompound> &tag) const override {
		return {ItemData(tag->GetDeserialize<std::uint16_t>("id")), tag->GetDeserialize<std::int16_t>("count")};
	}
};
const ItemInfoTagSerializer itemInfoTagSerializer;
const ArrayTagSerializer<ItemInfo> itemInfoArrayTagSerializer;

// For the items in chests. A key is the chest's cell and the number of the slot.
using CompoundList = std::shared_ptr<TagList<std::shared_ptr<TagCompound>>>;
const ParallelMapTagSerializer<Vector3Int, ItemInfo, CompoundList, CompoundList>
	dictionaryVector3IntItemInfoTagSerializer;

} // namespace

std::int32_t ItemInfo::AddItem(ItemData item, std::int32_t addCount) {
	const std::int16_t maxStack = item.GetItem().maxStack;
	// A stack without a valid item takes on the new one with count 0, so the sum below starts from
	// nothing. A stack that is already full, or above maxStack, is left as it is.
	if (item != data) {
		if (data.IsValid())
			return addCount;
		*this = {item, 0};
	} else if (count >= maxStack)
		return addCount;

	// 64 bits keep the sum from overflowing. With maxStack 999, adding 20 to 990 makes 1010: the
	// stack keeps 999, and 11 are returned.
	const std::int64_t sum = std::int64_t{count} + addCount;
	count = static_cast<std::int16_t>(std::min<std::int64_t>(sum, maxStack));
	return static_cast<std::int32_t>(std::max<std::int64_t>(sum - maxStack, 0));
}

std::int32_t ItemInfo::ReduceItem(std::uint16_t itemId, std::int32_t reduceCount) {
	if (itemId != data.id)
		return reduceCount;
	const std::int64_t rest = std::int64_t{count} - reduceCount;
	if (rest >= 1) {
		count = static_cast<std::int16_t>(rest);
		return 0;
	}
	// Taking exactly all clears the stack as well, so no id stays behind with count 0. Taking 5
	// from 3 leaves a rest of -2, and 2 are returned as missing.
	Clear();
	return static_cast<std::int32_t>(-rest);
}

void ItemInfo::WriteData(IDataContainer &container) const {
	container.WriteShort(count);
	data.WriteData(container);
}

void ItemInfo::ReadData(IDataContainer &container) {
	count = container.ReadShort();
	data.ReadData(container);
}

} // namespace tolvaren
