#pragma once

#include <cstdint>

namespace tolvaren {

class Message;
class World;

// The host's answer to a guest that joins, in one compressed message. Tiles come later, chunk by chunk, and the time
// with every step.
class JoinSnapshot {
public:
	static Message Write(World &world, std::int32_t forId);
	// Throws on a malformed message. So does OnWorldSceneInitialize, which reads its players, entities and events.
	static void Read(World &world, Message &snapshot);
};

} // namespace tolvaren
