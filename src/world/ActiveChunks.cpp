/*
 * Moves the set of active chunks along with the players: all active chunks are first listed as
 * left, those still near a player are struck off, new ones raise onChunkActivate, and the rest are
 * removed.
 */
#include "world/ActiveChunks.h"

#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/tiles/CellSquare.h"

namespace tolvaren {

void ActiveChunks::QueryLogicalChunk() {
	_left.clear();
	for (const Vector2Int chunk : _active)
		_left.push_back(chunk);

	for (const std::shared_ptr<PlayerCharacter> &player : _world.Players().GetPlayers()) {
		const Vector2Int center = World::GetChunkIndexPosition(player->GetPosition());
		for (const Vector2Int chunk : CellSquare(center, 1)) {
			if (_world.ChunkWithinBounds(chunk) && _active.Add(chunk))
				_world.onChunkActivate.Raise(chunk);
			std::erase(_left, chunk);
		}
	}

	for (const Vector2Int chunk : _left)
		_active.Remove(chunk);
}

} // namespace tolvaren
