/*
 * Keeps the definitions of world events by id.
 */
#pragma once

#include "model/ContentLoader.h"
#include "model/world/WorldEvent.h"

namespace tolvaren {

class WorldEventContent : public ContentTable<WorldEventContent, WorldEvent> {
public:
	WorldEventContent() : ContentTable("worldEvent") {}

	// The caller owns the new clone; the definition itself stays registered.
	static std::unique_ptr<WorldEvent> CreateWorldEvent(std::int32_t id) { return At(id).CreateNewInstance(); }
};

} // namespace tolvaren
