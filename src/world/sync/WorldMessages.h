#pragma once

#include "foundation/Countdown.h"

namespace tolvaren {

class Message;
class World;

// Hands each world message that arrives to whoever reads it. A guest that sends an unreadable message is disconnected.
// An unreadable message from the host ends the guest's world.
class WorldMessages {
public:
	explicit WorldMessages(World &world) : _world(world) {}

	// Called in every frame. A guest sends its input and asks for chunks, but at most 60 times a second.
	void Update();
	// Called in every step. Handles the messages that are due. Once a second, a host announces itself on the local
	// network.
	void FixedUpdate();

private:
	void HearGuest(Message &message);
	void HearHost(Message &message);

	World &_world;
	Countdown _nextInput{1.f / 60, 0};
	Countdown _nextDiscovery{1};
};

} // namespace tolvaren
