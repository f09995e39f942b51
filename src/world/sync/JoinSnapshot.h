#pragma once

#include <cstdint>

namespace tolvaren {

class Message;
class World;

// The host's answer to a guest that joins: the size of the map, the players, the entities, the components and the
// events, in one compressed message. Tiles come later, chunk by chunk, and the time with every step.
class JoinSnapshot {
public:
	static Message Write(World &world, std::int32_t forId);
	// Reads into a new world, but leaves players, entities and events to OnWorldSceneInitialize. Read and
	// OnWorldSceneInitialize both throw if their part of the message is malformed.
	static void Read(World &world, Message &snapshot);
};

} // namespace tolvaren
