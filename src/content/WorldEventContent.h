/*
 * Keeps the table of world events, whose own entries can be reached by id or idName.
 */
#pragma once

#include "content/ContentLoader.h"
#include "content/WorldEvent.h"

namespace tolvaren {

class WorldEventContent : public ContentTable<WorldEventContent, WorldEvent> {
public:
	WorldEventContent() : ContentTable("worldEvent") {}

	static WorldEvent &GetWorldEvent(std::int32_t id) { return At(id); }
	static WorldEvent &GetWorldEvent(std::string_view idName) { return At(idName); }
	// Unlike GetWorldEvent, this returns a separate object that the caller owns.
	static std::unique_ptr<WorldEvent> CreateWorldEvent(std::int32_t id) { return At(id).CreateNewInstance(); }
};

} // namespace tolvaren
