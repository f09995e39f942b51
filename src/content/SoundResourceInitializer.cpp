/*
 * Creates the game's sound groups before content loads. A static table pairs each group name with
 * a number of clips, and a single loop turns each row into a group and hands it the prefix of its
 * clip names. A further group therefore needs only a further row here.
 */
#include "audio/SoundAssets.h"
#include "audio/SoundGroup.h"
#include "model/ResourceInitializer.h"

namespace tolvaren {

namespace {

struct SoundGroupRow {
	const char *name;
	// Clip numbers start at 0, so a row with 1 has just the clip that ends in _0.
	int clips; // "aud_hit_0" and so on
};

constexpr SoundGroupRow soundGroupRows[] = {
	{"swing", 1},
	{"gunfire", 1},
	{"bow", 1},
	{"arrow_impact", 1},
	{"bullet_impact", 1},
	{"craft", 2},
	{"bottle_fill", 1},
	{"eat", 2},
	{"drink", 2},
	{"glass_break", 1},
	{"magic_cast", 1},
	{"spawn_cast", 1},
	{"smash", 1},
	{"roots_spawn", 1},
	{"hit", 5},
	{"kill", 2},
	{"big_kill", 1},
	{"exp_pick", 3},
	{"exp_upgrade", 1},
	{"item_pick", 3},
	{"grass_hit", 7},
	{"grass_break", 3},
	{"sand_hit", 5},
	{"sand_break", 2},
	{"rock_hit", 2},
	{"rock_break", 1},
	{"rock_step", 6},
	{"snow_hit", 6},
	{"snow_break", 2},
	{"wood_hit", 5},
	{"wood_break", 1},
	{"ice_hit", 5},
	{"ice_break", 2},
	{"water_hit", 5},
	{"water_break", 1},
	{"rain_thunder", 5},
	{"door_open", 1},
	{"door_close", 1},
	{"chest_open", 1},
	{"chest_close", 1},
	{"dash", 1},
	{"rock_roll", 1},
};

struct SoundResourceInitializer : ResourceInitializer {
	void InitializerIdSetup() override { idName = "sound"; }

	void OnPreContentLoad() override {
		// For the row {"hit", 5} this creates the group "hit" and calls AddSound("aud_hit", 0, 5).
		// The name becomes a std::string first, because two char pointers cannot be added.
		for (const SoundGroupRow &row : soundGroupRows)
			SoundAssets::CreateSoundGroup(row.name).AddSound("aud_" + std::string(row.name), 0, row.clips);
	}
};
const ContentClass<SoundResourceInitializer> soundInitializer{
	"Tolvaren.Loader.ResourceInitializers.SoundResourceInitializer"};

} // namespace

} // namespace tolvaren
