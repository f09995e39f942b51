#pragma once

#include "foundation/Countdown.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <cstdint>
#include <span>
#include <vector>

namespace tolvaren {

class World;

// Tells which biome a place belongs to, by the tiles around it, and how warm it is there. Also plays the ambience of
// the local player's biome. Each device does all this from its own copy of the map.
class WorldBiome {
public:
	static constexpr int analyzeHalfSize = 15; // cells to the left of a player and down; one less to the right and up
	static constexpr int ownMinimum = -1;      // makes AnalyzeBiomeAt use each biome's own minimum

	explicit WorldBiome(World &world) : _world(world) {}

	// Lets weather change a biome's ambient temperature.
	Event<float &> getAmbientTemperatureModifyAction;

	// As of the last step; 0, the plain land, for a new or unknown player.
	std::uint16_t GetPlayerBiome(std::int32_t playerId) const { return _playerBiome.GetValueOrDefault(playerId); }
	std::uint16_t GetLocalBiomeId() const;

	// Of the biomes with more than minimumBiomePoints tiles within biomeCheckSize cells, the one with the most, but
	// never the plain land. If none qualifies, the forest.
	std::uint16_t AnalyzeBiomeAt(int xPos, int yPos, int biomeCheckSize, int minimumBiomePoints);
	// The number of tiles of each biome within biomeCheckSize cells, by biome id. Empty cells count as plain land.
	// Valid until the next call or step.
	std::span<const std::int32_t> GetBiomePoints(int xPos, int yPos, int biomeCheckSize);

	float GetAmbientTemperature(std::uint16_t biomeId) const;
	// Includes the effect of warm and cold tiles around the cell.
	float GetTemperature(int xPos, int yPos, std::uint16_t biomeId) const;
	float GetPlayerTemperature(std::int32_t playerId) const;

	// ---- For the world

	void PostWorldSceneInitialize();
	void AnalyzeBiome(); // every step
	void Update();       // every frame

private:
	std::uint16_t AnalyzeAroundPlayer(Vector2Int cell);
	void CountTiles(Vector2Int first, Vector2Int last, bool countEmpty);

	World &_world;
	UnsafeDictionary<std::int32_t, std::uint16_t> _playerBiome;
	std::vector<std::int32_t> _biomePoints;

	std::uint16_t _activeBiomeSound = 0;
	Countdown _biomeSoundChange{2, 0}; // so that a short visit does not change the sound
};

} // namespace tolvaren
