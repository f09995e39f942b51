/*
 * Chains up each ContentKey as it is constructed, so that FindAll can later turn their names into
 * ids.
 */
#include "model/ContentId.h"

#include "foundation/Errors.h"

#include <utility>

namespace tolvaren {

namespace {

// constinit sets this before any constructor runs, so keys that are globals in other files can
// join the chain in any order.
constinit const ContentKey *newestContentKey = nullptr;

} // namespace

ContentKey::ContentKey(std::string_view idName, Find find)
	: idName(idName), _find(find), _next(std::exchange(newestContentKey, this)) {}

void ContentKey::FindAll(bool isWholeGame) {
	for (const ContentKey *key = newestContentKey; key; key = key->_next)
		try {
			key->_id = key->_find(key->idName);
		} catch (const KeyNotFoundError &) {
			// The game needs each key; a load of a few types gives 0 to those it lacks.
			if (isWholeGame)
				throw;
			key->_id = 0;
		}
}

} // namespace tolvaren
