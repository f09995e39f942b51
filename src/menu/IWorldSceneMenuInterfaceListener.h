#pragma once

#include <string>

namespace tolvaren {

// A tab of the menu that opens over a world.
struct IWorldSceneMenuInterfaceListener {
	virtual ~IWorldSceneMenuInterfaceListener() = default;

	// Called once, when the scene of the world starts.
	virtual void OnWorldSceneSetup() = 0;
	// Called whenever the tab is opened. Sets the title above it.
	virtual void OnWorldSceneMenuChangeToThis(std::string &title) = 0;
};

} // namespace tolvaren
