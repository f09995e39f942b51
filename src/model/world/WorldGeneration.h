#pragma once

#include "foundation/Reference.h"
#include "model/AssetContent.h"

namespace tolvaren {

class World;

// One pass of making a new world. Each function is a stage: all passes run it, in the order of their ids, before the
// next stage begins. The string is the loading screen's text.
class WorldGeneration : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.WorldGenerations";

	virtual void Clear() {} // main thread; the others run on the generation worker
	virtual void PreGenerate(World &, Reference<std::string> &) {}
	virtual void OnGenerate(World &, Reference<std::string> &) {}
	virtual void PostGenerate(World &, Reference<std::string> &) {}
	virtual void ExitGenerate(World &, bool /*succeed*/, Reference<std::string> &) {}

	// Not a stage: whether the world's seed, which was drawn at random, will do. If not, another is drawn. Main thread.
	virtual bool AcceptsSeed(World &) const { return true; }
};

} // namespace tolvaren
