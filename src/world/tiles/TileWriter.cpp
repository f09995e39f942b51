#include "world/tiles/TileWriter.h"

#include "model/tiles/ObjectTile.h"
#include "world/World.h"
#include "world/sync/WorldSaving.h"

#include <bit>

namespace tolvaren {

namespace {

// Three cells, one above the other, compared in one instruction. The fourth lane is spare.
using ThreeIds [[gnu::vector_size(8)]] = std::uint16_t;

// The ids of one column: `level` holds those at y - 1, y and y + 1; `below` begins one cell lower, `above` one higher.
struct IdColumn {
	ThreeIds below = {}, level = {}, above = {};

	// Ids outside of the map are 0.
	static IdColumn Read(const TileGrid<std::uint16_t> &ids, int x, int y) {
		if (x < 0 || x >= ids.Width())
			return {};
		const auto cells = ids.Column(x);
		const auto at = [&](std::size_t row) -> std::uint64_t { return row < cells.size() ? cells[row].Get() : 0; };
		const std::uint64_t upper = at(y - 1) | at(y) << 16 | at(y + 1) << 32 | at(y + 2) << 48;
		return {std::bit_cast<ThreeIds>(upper << 16 | at(y - 2)), std::bit_cast<ThreeIds>(upper),
			std::bit_cast<ThreeIds>(upper >> 16)};
	}
};

// For each cell of the middle column, a mask of the neighbours that hold the same tile; see Tile::GetBitmapOutput.
auto MasksOf(const IdColumn &left, const IdColumn &middle, const IdColumn &right) {
	const ThreeIds own = middle.level;
	return ((left.above == own) & 1) | ((middle.above == own) & 2) | ((right.above == own) & 4) |
		((left.level == own) & 8) | ((right.level == own) & 16) | ((left.below == own) & 32) |
		((middle.below == own) & 64) | ((right.below == own) & 128);
}

} // namespace

void TileWriter::SetTile(TilePosition cell, std::uint16_t id) {
	const auto [x, y, layer] = cell;
	const Tile &tile = _world.GetTile(id, layer);
	WorldTilemap::WorldTilemapData &cells = _world.Tilemap().Layer(layer);
	const std::uint16_t lastId = cells.tileID.At(x, y);
	cells.tileID.At(x, y) = id;
	if (_world.IsSceneReady())
		changes.Note(x, y);
	cells.tileHealth.At(x, y) = tile.health;
	FitTextures(cell, lastId);
	if (layer == WorldTilemap::OBJECT_INDEX)
		_world.Tilemap().tileObjectOffset.At(x, y) = static_cast<const ObjectTile &>(tile).GetTileObjectOffset(x, y);
}

void TileWriter::SetTexture(TilePosition cell, std::uint8_t textureId) {
	_world.Tilemap().Layer(cell.layer).tileTextureID.At(cell.x, cell.y) = textureId;
	changes.Note(cell.x, cell.y);
	OnTextureChanged(cell);
}

void TileWriter::SetHealth(TilePosition cell, std::int16_t health) {
	_world.Tilemap().Layer(cell.layer).tileHealth.At(cell.x, cell.y) = health;
	_world.Saving().MarkCell(cell.x, cell.y);
}

TileUpdate TileWriter::Describe(TileUpdate::Kind kind, TilePosition cell, TileUpdateMode mode) const {
	return TileUpdate::Of(_world.Tilemap(), kind, cell, mode);
}

void TileWriter::FitTextures(TilePosition center, std::uint16_t lastCenterId) {
	WorldTilemap::WorldTilemapData &cells = _world.Tilemap().Layer(center.layer);
	const bool isWatched = IsHost() || _world.Saving().HasTileBlock();
	const int firstY = _world.WorldClampHeight(center.y - 1);
	const int lastY = _world.WorldClampHeight(center.y + 1);
	IdColumn columns[5];
	for (int i = 0; i < 5; i++)
		columns[i] = IdColumn::Read(cells.tileID, center.x - 2 + i, center.y);

	for (int i = 1; i <= 3; i++) {
		const int x = center.x - 2 + i;
		if (!_world.WithinBounds(x, center.y))
			continue;
		const auto masks = MasksOf(columns[i - 1], columns[i], columns[i + 1]);
		const auto textures = cells.tileTextureID.Column(x);
		for (int y = firstY; y <= lastY; y++) {
			const int lane = y - center.y + 1;
			const std::uint16_t id = columns[i].level[lane];
			// Only the centre may have a new tile; the others keep their variant or state.
			const std::uint16_t lastId = x == center.x && y == center.y ? lastCenterId : id;
			const auto mask = static_cast<std::uint8_t>(masks[lane]);
			textures[y] = _world.GetTile(id, center.layer).GetBitmapOutput(mask, lastId, textures[y]);
			if (isWatched)
				OnTextureChanged({x, y, center.layer});
		}
	}
}

void TileWriter::OnTextureChanged(TilePosition cell) {
	_world.Saving().MarkCell(cell.x, cell.y);
	Announce(TileUpdate::Kind::Update, cell, TileUpdateMode::Default);
}

} // namespace tolvaren
