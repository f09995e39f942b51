/*
 * Sends a heal through a message; both functions must list the same fields in the same order.
 */
#include "model/actors/HealProperties.h"

#include "io/IDataContainer.h"

namespace tolvaren {

void HealProperties::WriteData(IDataContainer &container) const {
	container.Write(heal, shouldNotify);
}

void HealProperties::ReadData(IDataContainer &container) {
	container.ReadInto(heal, shouldNotify);
}

} // namespace tolvaren
