/*
 * Registers the world components by id. What it gives out is const, because each world works on
 * its own instance instead.
 */
#pragma once

#include "model/ContentLoader.h"
#include "model/world/WorldComponent.h"

namespace tolvaren {

class WorldComponentContent : public ContentTable<WorldComponentContent, WorldComponent> {
public:
	WorldComponentContent() : ContentTable("worldComponent") {}

	static const WorldComponent &GetWorldComponent(std::int32_t id) { return At(id); }

	void PreLoadSetup() override {} // components have no such phase
};

} // namespace tolvaren
