/*
 * Keeps the table of world components under the key "worldComponent" and gives read-only access to
 * its entries by id.
 */
#pragma once

#include "content/ContentLoader.h"
#include "content/WorldComponent.h"

namespace tolvaren {

class WorldComponentContent : public ContentTable<WorldComponentContent, WorldComponent> {
public:
	WorldComponentContent() : ContentTable("worldComponent") {}

	static const WorldComponent &GetWorldComponent(std::int32_t id) { return At(id); }

	void PreLoadSetup() override {} // components have no such phase
};

} // namespace tolvaren
