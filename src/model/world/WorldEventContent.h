#pragma once

#include "model/ContentLoader.h"
#include "model/world/WorldEvent.h"

namespace tolvaren {

class WorldEventContent : public ContentTable<WorldEventContent, WorldEvent> {
public:
	WorldEventContent() : ContentTable("worldEvent") {}

	static WorldEvent &GetWorldEvent(std::int32_t id) { return At(id); }
	static WorldEvent &GetWorldEvent(std::string_view idName) { return At(idName); }
	static std::unique_ptr<WorldEvent> CreateWorldEvent(std::int32_t id) { return At(id).CreateNewInstance(); }
};

} // namespace tolvaren
