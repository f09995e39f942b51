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

// Tells which biome a place belongs to, by counting the tiles around it, and how warm it is there. Keeps track of every
// player's biome, and plays the ambience of the local player's. Each device does all this from its own copy of the map.
class WorldBiome {
public:
	static constexpr int analyzeHalfSize = 15; // cells to the left of a player and down; one less to the right and up
	static constexpr int ownMinimum = -1;      // for AnalyzeBiomeAt: the minimum of each biome

	explicit WorldBiome(World &world) : _world(world) {}

	// Raised with a biome's ambient temperature, so that weather can change it.
	Event<float &> getAmbientTemperatureModifyAction;

	// As of the last step; 0, the plain land, for a new or unknown player.
	std::uint16_t GetPlayerBiome(std::int32_t playerId) const { return _playerBiome.GetValueOrDefault(playerId); }
	std::uint16_t GetLocalBiomeId() const;

	// Of the biomes with more than minimumBiomePoints tiles within biomeCheckSize cells, the one with the most. The
	// plain land is left out. If no other biome qualifies, the result is the forest.
	std::uint16_t AnalyzeBiomeAt(int xPos, int yPos, int biomeCheckSize, int minimumBiomePoints);
	// How many tiles of each biome lie within biomeCheckSize cells, by biome id. Empty cells count as tiles of the
	// plain land. Valid until the next call or step.
	std::span<const std::int32_t> GetBiomePoints(int xPos, int yPos, int biomeCheckSize);

	float GetAmbientTemperature(std::uint16_t biomeId) const;
	// The ambient temperature, with the effect of warm and cold tiles around the cell.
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
	Countdown _biomeSoundChange{2, 0}; // so that a short visit to another biome does not change the sound
};

} // namespace tolvaren
