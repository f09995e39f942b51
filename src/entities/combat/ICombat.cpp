/*
 * Casts a caller's owner to ICombat; an owner who is none gives null.
 */
#include "entities/combat/ICombat.h"

#include "model/actors/Actor.h"

namespace tolvaren {

ICombat *ICombat::TryFrom(const CallerWorld &caller) {
	return dynamic_cast<ICombat *>(caller.TryGetOwner());
}

} // namespace tolvaren
