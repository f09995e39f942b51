/*
 * Counts the tiles of each biome in a rectangle and picks a winner, sums up the temperature around
 * a cell, and keeps the ambience sound in step with the local player's biome. AnalyzeBiome stores
 * one biome per player, and GetPlayerTemperature and Update work from that stored result rather
 * than counting again. All counts go through CountTiles into the one buffer _biomePoints, so each
 * new count overwrites the numbers behind a span that GetBiomePoints has returned.
 */
#include "world/WorldBiome.h"

#include "model/tiles/Tile.h"
#include "model/world/BiomeContent.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldSoundPlayer.h"

#include <cstdlib>

namespace tolvaren {

namespace {

constexpr std::uint16_t landBiome = 0;
constexpr std::uint16_t forestBiome = 1;
const std::string biomeAmbienceSoundKey = "biome_ambience";

// Calls visit(tile, x, fromY, endY) for each stretch of equal tiles in a column, on all layers. The area must lie
// within the map. Stretches save time: every step looks at thousands of cells, and most are like their neighbour.
template<class Visit> void ForEachStretchIn(const World &world, Vector2Int first, Vector2Int last, Visit &&visit) {
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++)
		for (int x = first.x; x <= last.x; x++) {
			const auto column = world.Tilemap().Layer(layer).tileID.Column(x);
			for (int y = first.y; y <= last.y;) {
				const int fromY = y;
				// Taking the first cell unconditionally guarantees progress. The end passed to
				// visit is exclusive: ids 5, 5, 7 in rows 10 to 12 give the stretches 10 to 12 and
				// 12 to 13.
				const std::uint16_t id = column[y++];
				// The bound is tested first, so the column is not read beyond last.y.
				while (y <= last.y && column[y] == id)
					y++;
				visit(world.GetTile(id, layer), x, fromY, y);
			}
		}
}

} // namespace

std::uint16_t WorldBiome::GetLocalBiomeId() const {
	return GetPlayerBiome(_world.Players().localPlayerId);
}

void WorldBiome::CountTiles(Vector2Int first, Vector2Int last, bool countEmpty) {
	// The buffer has one slot per biome and is indexed by biome id, so ids must be smaller than
	// the number of biomes. For a tile that breaks this, at() throws.
	_biomePoints.assign(BiomeContent::All().size(), 0);
	ForEachStretchIn(_world, first, last, [&](const Tile &tile, int, int fromY, int endY) {
		// Layers are counted separately, so a cell with tiles on two layers gives two points.
		if (countEmpty || tile.id != 0)
			_biomePoints.at(tile.biomeId) += endY - fromY;
	});
}

void WorldBiome::AnalyzeBiome() {
	// Starting from nothing drops the entries of players who are no longer in the list.
	_playerBiome.Clear();
	for (const std::shared_ptr<PlayerCharacter> &player : _world.Players().GetPlayers())
		_playerBiome.Add(player->id, AnalyzeAroundPlayer(player->GetPositionIndex()));
}

// Empty cells do not count. Unlike in AnalyzeBiomeAt, a biome with exactly its minimum of points qualifies, the plain
// land can win, and on equal points the lower id wins.
std::uint16_t WorldBiome::AnalyzeAroundPlayer(Vector2Int cell) {
	constexpr int reach = analyzeHalfSize;
	// The far side is one cell short: away from the map's edges, a player at x = 100 gets columns
	// 85 to 114, which is 30 and not 31.
	CountTiles({_world.WorldClampWidth(cell.x - reach), _world.WorldClampHeight(cell.y - reach)},
		{_world.WorldClampWidth(cell.x + reach) - 1, _world.WorldClampHeight(cell.y + reach) - 1}, false);
	std::uint16_t best = landBiome;
	std::int32_t mostPoints = 0;
	// Since mostPoints starts at 0 and must be exceeded, a biome without tiles cannot win even if
	// its minimum is 0.
	for (const Biome *biome : BiomeContent::All())
		if (const std::int32_t points = _biomePoints[biome->id];
			points >= biome->minimumBiomePoints && points > mostPoints) {
			best = biome->id;
			mostPoints = points;
		}
	return best;
}

std::span<const std::int32_t> WorldBiome::GetBiomePoints(int xPos, int yPos, int biomeCheckSize) {
	// Here both ends are included: away from the edges, a size of 10 covers 21 by 21 cells on each
	// layer.
	CountTiles({_world.WorldClampWidth(xPos - biomeCheckSize), _world.WorldClampHeight(yPos - biomeCheckSize)},
		{_world.WorldClampWidth(xPos + biomeCheckSize), _world.WorldClampHeight(yPos + biomeCheckSize)}, true);
	return _biomePoints;
}

std::uint16_t WorldBiome::AnalyzeBiomeAt(int xPos, int yPos, int biomeCheckSize, int minimumBiomePoints) {
	const std::span<const std::int32_t> points = GetBiomePoints(xPos, yPos, biomeCheckSize);
	std::uint16_t best = forestBiome;
	std::int32_t mostPoints = 0;
	for (const Biome *biome : BiomeContent::All()) {
		const std::int32_t threshold =
			minimumBiomePoints == ownMinimum ? biome->minimumBiomePoints : minimumBiomePoints;
		// A biome must exceed the threshold: with a minimum of 50, 50 points fail and 51 pass. On
		// equal points the biome that comes later in All() wins.
		if (biome->id != landBiome && points[biome->id] > threshold && points[biome->id] >= mostPoints) {
			best = biome->id;
			mostPoints = points[best];
		}
	}
	return best;
}

// ---- Temperature

float WorldBiome::GetAmbientTemperature(std::uint16_t biomeId) const {
	const Biome &biome = BiomeContent::GetBiome(biomeId);
	float temperature = 0;
	// The day or night value applies only if the call returns true. Otherwise the temperature
	// stays as the call left it.
	if (biome.GetTemperature(temperature))
		temperature = _world.Time().IsDay() ? biome.dayTemperature : biome.nightTemperature;
	// Raised last, so that handlers can change the final value in place, whichever way it was
	// found.
	getAmbientTemperatureModifyAction.Raise(temperature);
	return temperature;
}

float WorldBiome::GetTemperature(int xPos, int yPos, std::uint16_t biomeId) const {
	constexpr int reach = analyzeHalfSize;
	// The far ends are exclusive until 1 is subtracted below, so offsets from the cell run from
	// -15 to 14.
	const Vector2Int first{_world.WorldClampWidthLength(xPos - reach), _world.WorldClampHeightLength(yPos - reach)};
	const Vector2Int last{
		_world.WorldClampWidthLength(xPos + reach) - 1, _world.WorldClampHeightLength(yPos + reach) - 1};
	float temperature = GetAmbientTemperature(biomeId);
	ForEachStretchIn(_world, first, last, [&](const Tile &tile, int x, int fromY, int endY) {
		// Skips a whole stretch at once if its tile cannot affect the temperature, which spares
		// the loop over single cells.
		if (tile.addTemperature == 0 && !tile.hasOwnTemperature)
			return;
		for (int y = fromY; y < endY; y++) {
			// If the tile's GetTemperature returns false, share counts as that call left it,
			// without the weighted part. The weight is 1 at an offset sum of 0, 0.5 at 15 and 0 at
			// -30, the lowest sum, so it does not turn negative.
			float share = 0;
			// The weight depends on the sum of both offsets, so it is full all along one diagonal.
			if (tile.GetTemperature(x, y, xPos, yPos, share))
				share += (1 - static_cast<float>(std::abs(x + y - xPos - yPos)) / (2 * reach)) * tile.addTemperature;
			temperature += share;
		}
	});
	return temperature;
}

float WorldBiome::GetPlayerTemperature(std::int32_t playerId) const {
	// The position is the current one, while the biome dates from the last AnalyzeBiome.
	const Vector2Int cell = _world.Players().GetPlayer(playerId).GetPositionIndex();
	return GetTemperature(cell.x, cell.y, GetPlayerBiome(playerId));
}

// ---- Ambience

void WorldBiome::PostWorldSceneInitialize() {
	_world.Sound().CreateMultipleAudioGroup(biomeAmbienceSoundKey, SoundType::Ambience);
}

void WorldBiome::Update() {
	const WorldTime &time = _world.Time();
	const std::uint16_t here = GetLocalBiomeId();
	// Elapse is reached only while the player is in another biome than the one heard, and coming
	// back restarts the countdown. Moving on to a third biome does not restart it; the biome at
	// the moment it elapses is taken. In a pause the frame length is 0, so the countdown stands
	// still.
	if (here == _activeBiomeSound || _biomeSoundChange.Elapse(time.internalDeltaTime)) {
		_activeBiomeSound = here;
		_biomeSoundChange.Restart();
	}
	const Biome &biome = BiomeContent::GetBiome(_activeBiomeSound);
	_world.Sound().PlayOnMultipleGroup(
		biomeAmbienceSoundKey, time.IsDay() ? biome.dayAmbienceBackgroundSound : biome.nightAmbienceBackgroundSound, 1);
}

} // namespace tolvaren
