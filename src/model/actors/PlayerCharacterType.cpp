/*
 * Makes a new object of this one's class and hands it the same tag and texture.
 */
#include "model/actors/PlayerCharacterType.h"

namespace tolvaren {

std::unique_ptr<PlayerCharacterType> PlayerCharacterType::CreateNewInstance(World &) const {
	std::unique_ptr<PlayerCharacterType> instance = CreateSameClass<PlayerCharacterType>();
	instance->tag = tag;
	instance->texture = texture;
	return instance;
}

} // namespace tolvaren
