#pragma once

#include <cstdint>

namespace tolvaren {

class Message;
class World;

// The host's answer to one who joins: the size of the map, the players, the entities, the components and the events,
// in one packed message. Tiles come later, chunk by chunk, and the time with every step.
class JoinSnapshot {
public:
	static Message Write(World &world, std::int32_t forId);
	// Into a fresh world. Players, entities and events wait there for its scene. Throws for what no host sends.
	static void Read(World &world, Message &snapshot);
};

} // namespace tolvaren
