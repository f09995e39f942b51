#pragma once

#include <functional>
#include <string>

namespace tolvaren {

// Whoever made a world and will end it: the program, or a test.
class IWorldOwner {
public:
	// Any thread may call this; the world ends soon afterwards, and the player sees the message. With a message and
	// errorIfMessage, the world is not saved.
	virtual void QuitWorld(const std::string &message, bool errorIfMessage) = 0;
	// Saves without waiting for the file. The callback may come on any thread.
	virtual void QuickSaveWorld(std::function<void(bool succeed)> callback) = 0;

protected:
	~IWorldOwner() = default;
};

} // namespace tolvaren
