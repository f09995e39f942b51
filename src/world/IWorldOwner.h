#pragma once

#include <functional>
#include <string>

namespace tolvaren {

// Whoever made a world and will end it: the program, or a test.
class IWorldOwner {
public:
	// Any thread; it takes effect in the next frame. The player is shown the message. After an error, that is with
	// a message and the flag, the world is not saved.
	virtual void QuitWorld(const std::string &message, bool errorIfMessage) = 0;
	// Saves without waiting for the file. Any thread may give the result.
	virtual void QuickSaveWorld(std::function<void(bool succeed)> callback) = 0;

protected:
	~IWorldOwner() = default;
};

} // namespace tolvaren
