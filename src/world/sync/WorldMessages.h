#pragma once

#include "foundation/Countdown.h"

namespace tolvaren {

class Message;
class World;

// Hands each message that arrives to whoever reads it, by one table for the host and one for guests. A guest that
// sends an unreadable message is disconnected, and the others play on. An unreadable message from the host ends the
// guest's world.
class WorldMessages {
public:
	explicit WorldMessages(World &world) : _world(world) {}

	// Call this in every frame. On a guest it sends the input and asks for chunks, but at most 60 times a second.
	void Update();
	// Call this in every step. It handles the messages that are due; a host also announces itself on the local network
	// once a second.
	void FixedUpdate();

private:
	void HearGuest(Message &message);
	void HearHost(Message &message);

	World &_world;
	Countdown _nextInput{1.f / 60, 0};
	Countdown _nextDiscovery{1};
};

} // namespace tolvaren
