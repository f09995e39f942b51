/*
 * Lets tags store a PersistentEntityType as one byte holding its numeric value, so changing the
 * order of the enumerators changes the meaning of existing saves.
 */
#include "entities/PersistentEntityType.h"

#include "io/TagCompound.h"

namespace tolvaren {

namespace {

struct PersistentEntityTypeTagSerializer : TagValueSerializer<PersistentEntityType, std::uint8_t> {
	std::uint8_t Serialize(const PersistentEntityType &type) const override { return static_cast<std::uint8_t>(type); }
	PersistentEntityType Deserialize(const std::uint8_t &type) const override {
		return static_cast<PersistentEntityType>(type);
	}
};
const PersistentEntityTypeTagSerializer persistentEntityTypeTagSerializer;

} // namespace

} // namespace tolvaren
