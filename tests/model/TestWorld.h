#pragma once

#include "foundation/TolvarenRandom.h"
#include "model/IActiveWorld.h"
#include "model/tiles/WorldTilemap.h"

namespace tolvaren::test {

// A world of a few cells with nobody in it.
struct TestWorld : IActiveWorld {
	WorldTilemap tilemap{4, 4};
	TolvarenRandom random{1};

	const WorldTilemap &Tilemap() const override { return tilemap; }
	TolvarenRandom &Random() override { return random; }
	Actor *FindPlayer(std::int32_t) const override { return nullptr; }
	Actor *FindPlayer(const Guid &) const override { return nullptr; }
	Actor *FindEntity(std::int32_t) const override { return nullptr; }
};

} // namespace tolvaren::test
