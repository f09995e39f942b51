/*
 * Makes an event through CreateSameClass and gives it this one's id, idName and name.
 */
#include "content/WorldEvent.h"

namespace tolvaren {

std::unique_ptr<WorldEvent> WorldEvent::CreateNewInstance() const {
	std::unique_ptr<WorldEvent> instance = CreateSameClass<WorldEvent>();
	instance->id = id;
	instance->idName = idName;
	instance->name = name;
	return instance;
}

} // namespace tolvaren
