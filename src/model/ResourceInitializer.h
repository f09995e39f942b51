#pragma once

#include "foundation/TypeCatalogue.h"

#include <string>

namespace tolvaren {

class RecipeMaster;

// Registers what has no definition of its own: loot tables, sounds, recipes, quests. Found like content, by its
// namespace "Tolvaren.Loader.ResourceInitializers".
class ResourceInitializer : public ContentObject {
public:
	std::string idName;

	virtual void InitializerIdSetup() {}
	virtual void OnPreContentLoad() {}
	virtual void OnPreContentIdSetupLoad() {}
	virtual void OnPreContentLoadPhaseOneLoad() {}
	virtual void OnPreContentLoadPhaseTwoLoad() {}
	virtual void OnPreRecipeLoad(RecipeMaster &) {}
	virtual void OnPrePostLoad() {}
};

} // namespace tolvaren
