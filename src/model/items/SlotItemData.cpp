/*
 * Writes the item and then its slot number, and reads them in that same order, so both methods
 * have to change together.
 */
#include "model/items/SlotItemData.h"

#include "io/IDataContainer.h"

namespace tolvaren {

void SlotItemData::WriteData(IDataContainer &container) const {
	data.WriteData(container);
	container.WriteInt(slotId);
}

void SlotItemData::ReadData(IDataContainer &container) {
	data.ReadData(container);
	slotId = container.ReadInt();
}

} // namespace tolvaren
