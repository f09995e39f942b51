/*
 * Addresses a controller's messages by localId, the index with which CombatEntity::ReadController
 * finds its counterpart on a guest.
 */
#include "entities/combat/CombatControllerEntityAI.h"

#include "entities/combat/CombatEntity.h"
#include "entities/combat/CreatureMessage.h"
#include "net/Sync.h"

namespace tolvaren {

Sync CombatControllerEntityAI::GetSync() const {
	return entity->GetSync().Inside(CreatureMessage::ControllerSync, localId);
}

} // namespace tolvaren
