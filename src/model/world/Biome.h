#pragma once

#include "model/AssetContent.h"

namespace engine {
class AudioClip;
}

namespace tolvaren {

class PlayerCharacter;

// One kind of land, recognised by the tiles that belong to it.
class Biome : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Biomes";

	engine::AudioClip *dayAmbienceBackgroundSound = nullptr;
	engine::AudioClip *nightAmbienceBackgroundSound = nullptr;
	std::int32_t minimumBiomePoints = 0; // tiles needed to recognise the biome
	float dayTemperature = 28;
	float nightTemperature = 24;

	// Sets the limits of natural spawning around a player: one try in spawnCycleChance steps on average, up to a total
	// weight of maximumEntityWeight. True adds the usual limits. NaturalSpawning scales the result.
	virtual bool ModifySpawningProperties(
		PlayerCharacter & /*player*/, std::int32_t & /*spawnCycleChance*/, float & /*maximumEntityWeight*/) const {
		return true;
	}
	// False: `temperature` replaces dayTemperature and nightTemperature.
	virtual bool GetTemperature(float &temperature) const {
		temperature = 0;
		return true;
	}
};

} // namespace tolvaren
