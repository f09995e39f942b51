/*
 * Declares the keeper of the resource initializers, which finds them by namespace and then calls
 * their loading hooks.
 */
#pragma once

#include "model/ContentLoader.h"
#include "model/ResourceInitializer.h"

namespace tolvaren {

class ResourceInitializerMaster {
public:
	// Compared for equality, so classes in namespaces nested inside this one are not found.
	static constexpr std::string_view InitializerNamespace = "Tolvaren.Loader.ResourceInitializers";

	// Throws when two initializers have the same key.
	void FindInitializer(const ContentTypes &types);

	void OnPreContentLoad();
	void OnPreContentIdSetupLoad();
	void OnPreContentLoadPhaseOneLoad();
	void OnPreContentLoadPhaseTwoLoad();
	void OnPreRecipeLoad(RecipeMaster &recipes);
	void OnPrePostLoad();

private:
	// In the order of the types given to FindInitializer.
	std::vector<std::shared_ptr<ResourceInitializer>> _initializers;
};

} // namespace tolvaren
