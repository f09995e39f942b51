/*
 * Makes an object of each initializer class in one fixed namespace and passes the loading hooks on
 * to them. FindInitializer must run first, as the hooks do nothing while the list is empty. Each
 * hook calls the initializers in the order in which their types were listed.
 */
#include "model/ResourceInitializerMaster.h"

namespace tolvaren {

void ResourceInitializerMaster::FindInitializer(const ContentTypes &types) {
	_initializers.clear();
	for (const ContentType *type : types) {
		if (type->Namespace() != InitializerNamespace)
			continue;
		// A class that does not derive from ResourceInitializer gives null here and is skipped.
		const auto initializer = std::dynamic_pointer_cast<ResourceInitializer>(std::shared_ptr(type->Create()));
		if (!initializer)
			continue;
		// Runs before the comparison, because it may set idName. Keys left empty count as equal,
		// so the second one throws.
		initializer->InitializerIdSetup();
		for (const auto &other : _initializers)
			if (other->idName == initializer->idName)
				throw DuplicateKeyError("Two resource initializers have the idName " + initializer->idName);
		_initializers.push_back(initializer);
	}
}

void ResourceInitializerMaster::OnPreContentLoad() {
	for (const auto &initializer : _initializers)
		initializer->OnPreContentLoad();
}

void ResourceInitializerMaster::OnPreContentIdSetupLoad() {
	for (const auto &initializer : _initializers)
		initializer->OnPreContentIdSetupLoad();
}

void ResourceInitializerMaster::OnPreContentLoadPhaseOneLoad() {
	for (const auto &initializer : _initializers)
		initializer->OnPreContentLoadPhaseOneLoad();
}

void ResourceInitializerMaster::OnPreContentLoadPhaseTwoLoad() {
	for (const auto &initializer : _initializers)
		initializer->OnPreContentLoadPhaseTwoLoad();
}

void ResourceInitializerMaster::OnPreRecipeLoad(RecipeMaster &recipes) {
	for (const auto &initializer : _initializers)
		initializer->OnPreRecipeLoad(recipes);
}

void ResourceInitializerMaster::OnPrePostLoad() {
	for (const auto &initializer : _initializers)
		initializer->OnPrePostLoad();
}

} // namespace tolvaren
