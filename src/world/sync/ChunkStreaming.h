#pragma once

#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"

namespace tolvaren {

class IDataContainer;
class Message;
class World;

// A guest starts with an empty map and asks for the chunks that its camera comes near. The host sends it each chunk
// once, with what some components add about the cells; from then on, messages about single cells keep the guest's copy
// up to date.
class ChunkStreaming {
public:
	static constexpr int CHUNK_CHECK_DISTANCE = 32; // cells to each side of the camera

	explicit ChunkStreaming(World &world) : _world(world) {}

	// ---- On the host

	// Notes that a new guest has no chunk yet, even if an earlier guest had the same id.
	void ServerWelcome(std::int32_t clientId) { _sentChunks.Add(clientId, OrderedSet<Vector2Int>()); }
	// Answers a guest's RequestWorldChunk, once for each chunk of the map.
	void ServerAnswerRequest(Message &request);

	// ---- On a guest

	void SendClientWorldChunkRequest();
	// Reads a WorldChunk message that is already decompressed.
	void ClientReadChunk(IDataContainer &message);
	bool IsChunkLoaded(Vector2Int chunk) const { return _loadedChunks.Contains(chunk); }
	// Whether this device's player and all chunks in view have arrived.
	bool AreChunksInViewLoaded() const;

private:
	void WriteChunk(Vector2Int chunk, IDataContainer &message) const;

	World &_world;
	UnsafeDictionary<std::int32_t, OrderedSet<Vector2Int>> _sentChunks; // by client
	OrderedSet<Vector2Int> _requestedChunks;
	OrderedSet<Vector2Int> _loadedChunks;
};

} // namespace tolvaren
