#include "model/actors/PlayerCharacterTypeContent.h"

#include <algorithm>

namespace tolvaren {

std::vector<std::unique_ptr<PlayerCharacterType>> PlayerCharacterTypeContent::CreateInstance(World &world) {
	std::vector<std::unique_ptr<PlayerCharacterType>> instances;
	for (const PlayerCharacterType *type : All())
		instances.push_back(type->CreateNewInstance(world));
	return instances;
}

std::uint16_t PlayerCharacterTypeContent::ClampCharacterType(std::uint16_t id) {
	return std::min(id, static_cast<std::uint16_t>(std::max<std::size_t>(All().size(), 1) - 1));
}

} // namespace tolvaren
