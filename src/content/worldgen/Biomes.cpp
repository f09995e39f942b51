#include "audio/SoundAssets.h"
#include "model/Content.h"
#include "model/world/Biome.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

class WildBiome : public Biome {
public:
	struct Time {
		float temperature;
		const char *ambience;
		std::int32_t spawnCycleChance; // steps per try to spawn a creature, on average; NaturalSpawning scales them
		float maximumEntityWeight; // limit for the weight of creatures around a player; lower near the players' start
	};
	struct Values {
		Time day, night;
	};

	explicit WildBiome(const Values &values) : _values(values) {}

	void OnLoadPhaseOne() override {
		dayTemperature = _values.day.temperature;
		nightTemperature = _values.night.temperature;
		dayAmbienceBackgroundSound = SoundAssets::GetAudioClip(_values.day.ambience);
		nightAmbienceBackgroundSound = SoundAssets::GetAudioClip(_values.night.ambience);
	}

	bool ModifySpawningProperties(
		PlayerCharacter &, std::int32_t &spawnCycleChance, float &maximumEntityWeight) const override {
		const Time &now = World::MainTime().IsDay() ? _values.day : _values.night;
		spawnCycleChance = now.spawnCycleChance;
		maximumEntityWeight = now.maximumEntityWeight;
		return false;
	}

private:
	const Values _values;
};

// For tiles that belong to no other biome.
const Content<Biome> landBiome{"LandBiome", 0, "land"};

const Content<WildBiome> wildBiomes[] = {
	{"ForestBiome", 1, "forest",
		{{28, "aud_forest_ambience_day_0", 850, 6}, {24, "aud_forest_ambience_night_0", 650, 10}}},
	{"SnowBiome", 2, "snow", {{20, "aud_snow_ambience_0", 700, 8}, {14, "aud_snow_ambience_0", 600, 10}}},
	{"DesertBiome", 3, "desert", {{38, "aud_desert_ambience_0", 700, 8}, {29, "aud_desert_ambience_0", 600, 10}}},
	{"RockyBiome", 4, "rocky", {{31, "aud_rocky_ambience", 700, 8}, {17, "aud_rocky_ambience", 600, 10}}},
};

} // namespace

} // namespace tolvaren
