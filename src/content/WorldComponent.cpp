/*
 * Makes a component through CreateSameClass and gives it this one's id and idName.
 */
#include "content/WorldComponent.h"

namespace tolvaren {

std::unique_ptr<WorldComponent> WorldComponent::CreateNewInstance() const {
	std::unique_ptr<WorldComponent> instance = CreateSameClass<WorldComponent>();
	instance->id = id;
	instance->idName = idName;
	return instance;
}

} // namespace tolvaren
