#include "world/ActiveChunks.h"

#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"

namespace tolvaren {

void ActiveChunks::QueryLogicalChunk() {
	_left.clear();
	for (const Vector2Int chunk : _active)
		_left.push_back(chunk);

	for (const std::shared_ptr<PlayerCharacter> &player : _world.Players().GetPlayers()) {
		const Vector2Int center = World::GetChunkIndexPosition(player->GetPosition());
		for (int x = center.x - 1; x <= center.x + 1; x++)
			for (int y = center.y - 1; y <= center.y + 1; y++) {
				const Vector2Int chunk{x, y};
				if (_world.ChunkWithinBounds(chunk) && _active.Add(chunk))
					_world.onChunkActivate.Raise(chunk);
				std::erase(_left, chunk);
			}
	}

	for (const Vector2Int chunk : _left) {
		_world.onChunkDeactivate.Raise(chunk);
		_active.Remove(chunk);
	}
}

} // namespace tolvaren
