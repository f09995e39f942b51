/*
 * Brings a hero id into the range of the loaded types.
 */
#include "model/actors/PlayerCharacterTypeContent.h"

#include <algorithm>

namespace tolvaren {

std::uint16_t PlayerCharacterTypeContent::ClampCharacterType(std::uint16_t id) {
	// With four types, 9 becomes 3. With none the result is 0, as the inner max keeps the
	// subtraction from wrapping around.
	return std::min(id, static_cast<std::uint16_t>(std::max<std::size_t>(All().size(), 1) - 1));
}

} // namespace tolvaren
