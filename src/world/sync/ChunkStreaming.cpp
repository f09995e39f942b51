/*
 * Guests fetch the map chunk by chunk as the camera moves. SendClientWorldChunkRequest asks for a
 * chunk once, ServerAnswerRequest sends it once to each guest, and ClientReadChunk copies it into
 * the tilemap and marks it loaded. WriteChunk and ClientReadChunk must keep the same order and
 * sizes, since nothing in the message separates the fields.
 */
#include "world/sync/ChunkStreaming.h"

#include "foundation/Format.h"
#include "model/world/WorldComponent.h"
#include "net/Sync.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/view/TileDrawing.h"

namespace tolvaren {

namespace {

// Visits the cells in the order of the message.
template<class Grid, class Visit> void ForCellsOfChunk(Grid &grid, Vector2Int chunk, Visit &&visit) {
	// The chunk must lie within the map, because subspan does not check its range.
	constexpr int side = WorldTilemap::CHUNK_SIZE;
	for (int x = chunk.x * side; x < (chunk.x + 1) * side; x++)
		for (auto &cell : grid.Column(x).subspan(chunk.y * side, side))
			visit(cell);
}

// The chunks under the corners of a square. Some may lie beyond the right or the upper edge of the map.
std::array<Vector2Int, 4> ChunksAround(Vector2Int cell, int reach) {
	// Only corners are looked up, so no chunk between them is missed only while 2 * reach is at
	// most the chunk size. A small square may yield the same chunk several times.
	const Vector2Int low = World::GetChunkIndexPosition(cell.x - reach, cell.y - reach);
	const Vector2Int high = World::GetChunkIndexPosition(cell.x + reach, cell.y + reach);
	return {{{low.x, high.y}, high, low, {high.x, low.y}}};
}

} // namespace

void ChunkStreaming::ServerAnswerRequest(Message &request) {
	const auto chunk = request.Read<Vector2Int>();
	// The bounds come first, so that _sentChunks records only real chunks. Add fails for a chunk
	// this guest has already been sent.
	if (!_world.ChunkWithinBounds(chunk) || !_sentChunks.At(request.fromId).Add(chunk))
		return;
	Message answer(ClientActions::WorldChunk);
	WriteChunk(chunk, answer);
	answer.Compress();
	answer.SendTo(request.fromId);
}

void ChunkStreaming::SendClientWorldChunkRequest() {
	// Chunks beyond the edge are requested too, but get no answer.
	for (const Vector2Int chunk : ChunksAround(_world.GetMainCameraIndexPosition(), CHUNK_CHECK_DISTANCE))
		if (_requestedChunks.Add(chunk))
			AskHost(ServerActions::RequestWorldChunk, PacketFlag::Reliable, chunk);
}

bool ChunkStreaming::AreChunksInViewLoaded() const {
	const PlayerCharacter *player = _world.Players().GetLocalPlayer();
	if (!player)
		return false;
	const Vector2Int cell = _world.GetWorldPositionIndexClamped(player->GetPosition());
	// A chunk outside the map is never sent, so waiting for it would keep this false forever.
	return std::ranges::all_of(ChunksAround(cell, TileDrawing::renderHalfWidthSize),
		[this](Vector2Int chunk) { return IsChunkLoaded(chunk) || !_world.ChunkWithinBounds(chunk); });
}

void ChunkStreaming::WriteChunk(Vector2Int chunk, IDataContainer &message) const {
	const WorldTilemap &tilemap = _world.Tilemap();
	const auto write = [&](const auto &cell) { message.WriteRaw(cell.Get()); };
	message.Write(chunk);
	for (const WorldTilemap::WorldTilemapData &layer : tilemap.tilemapLayer) {
		ForCellsOfChunk(layer.tileID, chunk, write);
		ForCellsOfChunk(layer.tileTextureID, chunk, write);
	}
	ForCellsOfChunk(tilemap.tileObjectOffset, chunk, write);
	// Components follow one another without lengths, so each must read exactly what it wrote, and
	// their order must be the same on both sides.
	for (const std::unique_ptr<WorldComponent> &component : _world.Components())
		component->ServerWriteChunkMessage(chunk.x, chunk.y, message);
}

void ChunkStreaming::ClientReadChunk(IDataContainer &message) {
	const auto chunk = message.Read<Vector2Int>();
	if (!_world.ChunkWithinBounds(chunk))
		throw OutOfRangeError(
			Format("The host has sent chunk {0}, {1}, which lies outside of the map", chunk.x, chunk.y));

	WorldTilemap &tilemap = _world.Tilemap();
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++) {
		// Workers may read the cells meanwhile, so no cell may ever hold an id that no tile has.
		ForCellsOfChunk(tilemap.Layer(layer).tileID, chunk, [&](Relaxed<std::uint16_t> &cell) {
			const std::uint16_t id = message.ReadUShort();
			// Called only for its check: an unknown id must fail here, before the cell takes it.
			_world.GetTile(id, layer);
			cell = id;
		});
		ForCellsOfChunk(tilemap.Layer(layer).tileTextureID, chunk, [&](auto &cell) { cell = message.ReadByte(); });
	}
	ForCellsOfChunk(tilemap.tileObjectOffset, chunk, [&](auto &cell) {
		// Braces evaluate from left to right, which keeps the two bytes in order; parentheses
		// would not guarantee that.
		cell = ObjectTileOffset{message.ReadByte(), message.ReadByte()};
	});
	for (const std::unique_ptr<WorldComponent> &component : _world.Components())
		component->ReceiveServerChunkMessage(chunk.x, chunk.y, message);
	// Marked last, so a chunk whose reading fails halfway does not count as loaded.
	_loadedChunks.Add(chunk);
}

} // namespace tolvaren
