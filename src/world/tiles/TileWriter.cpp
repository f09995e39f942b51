#include "world/tiles/TileWriter.h"

#include "model/tiles/ObjectTile.h"
#include "world/World.h"
#include "world/sync/WorldSaving.h"

namespace tolvaren {

namespace {

// The ids of the five by five cells around one, 0 outside of the map: all that the textures of the inner nine
// depend on.
class Surroundings {
public:
	Surroundings(const TileGrid<std::uint16_t> &ids, int x, int y) : _left(x - 2), _bottom(y - 2) {
		const int firstRow = std::max(-_bottom, 0);
		const int endRow = std::min(ids.Height() - _bottom, side);
		for (int column = std::max(-_left, 0); column < std::min(ids.Width() - _left, side); column++) {
			const auto cells = ids.Column(_left + column);
			for (int row = firstRow; row < endRow; row++)
				_ids[column][row] = cells[_bottom + row];
		}
	}

	std::uint16_t At(int x, int y) const { return _ids[x - _left][y - _bottom]; }

	// Which neighbours hold the same tile; see Tile::GetBitmapOutput.
	std::uint8_t MaskOf(int x, int y) const {
		const auto same = [&, id = At(x, y)](int right, int up) { return At(x + right, y + up) == id; };
		return static_cast<std::uint8_t>(same(-1, 1) | same(0, 1) << 1 | same(1, 1) << 2 | same(-1, 0) << 3 |
			same(1, 0) << 4 | same(-1, -1) << 5 | same(0, -1) << 6 | same(1, -1) << 7);
	}

private:
	static constexpr int side = 5;

	const int _left;
	const int _bottom;
	std::uint16_t _ids[side][side] = {};
};

} // namespace

void TileWriter::SetTile(TilePosition cell, std::uint16_t id) {
	const auto [x, y, layer] = cell;
	const Tile &tile = _world.GetTile(id, layer);
	WorldTilemap::WorldTilemapData &cells = _world.Tilemap().Layer(layer);
	const std::uint16_t lastId = cells.tileID.At(x, y);
	cells.tileID.At(x, y) = id;
	cells.tileHealth.At(x, y) = tile.health;
	FitTextures(cell, lastId);
	if (layer == WorldTilemap::OBJECT_INDEX)
		_world.Tilemap().tileObjectOffset.At(x, y) = static_cast<const ObjectTile &>(tile).GetTileObjectOffset(x, y);
}

void TileWriter::SetTexture(TilePosition cell, std::uint8_t textureId) {
	_world.Tilemap().Layer(cell.layer).tileTextureID.At(cell.x, cell.y) = textureId;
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
	const Surroundings around(cells.tileID, center.x, center.y);
	const bool isWatched = IsHost() || _world.Saving().HasTileBlock();
	const int lastX = _world.WorldClampWidth(center.x + 1);
	const int firstY = _world.WorldClampHeight(center.y - 1);
	const int lastY = _world.WorldClampHeight(center.y + 1);
	for (int x = _world.WorldClampWidth(center.x - 1); x <= lastX; x++) {
		const auto textures = cells.tileTextureID.Column(x);
		for (int y = firstY; y <= lastY; y++) {
			// A tile that was there before keeps its variant, or its state.
			const std::uint16_t id = around.At(x, y);
			const std::uint16_t lastId = x == center.x && y == center.y ? lastCenterId : id;
			textures[y] = _world.GetTile(id, center.layer).GetBitmapOutput(around.MaskOf(x, y), lastId, textures[y]);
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
