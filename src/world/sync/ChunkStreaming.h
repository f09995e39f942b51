#pragma once

#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"

namespace tolvaren {

class IDataContainer;
class Message;
class World;

// A guest starts with an empty map and asks for the chunks that its camera comes near. The host sends it each chunk
// once; from then on, messages about single cells keep the guest's copy up to date.
class ChunkStreaming {
public:
	static constexpr int CHUNK_CHECK_DISTANCE = 32; // cells to each side of the camera

	explicit ChunkStreaming(World &world) : _world(world) {}

	// ---- On the host

	// A new guest has no chunk yet, even if an earlier one had the same id.
	void ServerWelcome(std::int32_t clientId) { _sentChunks.Add(clientId, OrderedSet<Vector2Int>()); }
	void ServerAnswerRequest(Message &request);

	// ---- On a guest

	void SendClientWorldChunkRequest();
	// Expects a decompressed message.
	void ClientReadChunk(IDataContainer &message);
	bool IsChunkLoaded(Vector2Int chunk) const { return _loadedChunks.Contains(chunk); }
	// False also without a local player.
	bool AreChunksInViewLoaded() const;

private:
	void WriteChunk(Vector2Int chunk, IDataContainer &message) const;

	World &_world;
	UnsafeDictionary<std::int32_t, OrderedSet<Vector2Int>> _sentChunks; // by client
	OrderedSet<Vector2Int> _requestedChunks;
	OrderedSet<Vector2Int> _loadedChunks;
};

} // namespace tolvaren
