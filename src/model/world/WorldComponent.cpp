/*
 * Pairs the component's id with the sync action of each direction.
 */
#include "model/world/WorldComponent.h"

#include "net/Sync.h"

namespace tolvaren {

Sync WorldComponent::GetSync() const {
	return {{ClientActions::ComponentSync, id}, {ServerActions::ComponentSync, id}};
}

} // namespace tolvaren
