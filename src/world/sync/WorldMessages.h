#pragma once

#include "foundation/Countdown.h"

namespace tolvaren {

class Message;
class World;

// Hands each message that arrives to whoever reads it, by one table for the host and one for guests. A guest whose
// message cannot be read is sent away, and the others play on; a host's ends the world of its guest. It also keeps
// the time of what is sent by the clock.
class WorldMessages {
public:
	explicit WorldMessages(World &world) : _world(world) {}

	// Every frame: a guest sends its input and asks for chunks.
	void Update();
	// Every step: all that has arrived, and a host calls out to the local network.
	void FixedUpdate();

private:
	void HearGuest(Message &message);
	void HearHost(Message &message);

	World &_world;
	Countdown _nextInput{1.f / 60, 0};
	Countdown _nextDiscovery{1};
};

} // namespace tolvaren
