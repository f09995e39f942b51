/*
 * Maps fixed names to sound groups, so that callers need not spell them. Each call looks its group
 * up anew through Find and keeps nothing, so a change to the loaded groups shows at once.
 */
#pragma once

#include <string_view>

namespace tolvaren {

// The declaration is enough here, as only pointers pass through.
class SoundGroup;

// The sound groups that code asks for by name; none while the content is not loaded.
struct SoundId {
	// Null if no group has this name, or an exception while mustFindSounds is set. The same holds
	// for the methods below.
	static const SoundGroup *SwingSoundGroup() { return Find("swing"); }
	static const SoundGroup *BowSoundGroup() { return Find("bow"); }
	static const SoundGroup *GunfireSoundGroup() { return Find("gunfire"); }
	static const SoundGroup *EatSoundGroup() { return Find("eat"); }
	static const SoundGroup *DrinkSoundGroup() { return Find("drink"); }
	static const SoundGroup *HitSoundGroup() { return Find("hit"); }
	static const SoundGroup *KillSoundGroup() { return Find("kill"); }
	static const SoundGroup *BigKillSoundGroup() { return Find("big_kill"); }
	static const SoundGroup *SpawnCastSoundGroup() { return Find("spawn_cast"); }
	static const SoundGroup *MagicCastSoundGroup() { return Find("magic_cast"); }
	static const SoundGroup *SmashSoundGroup() { return Find("smash"); }
	static const SoundGroup *RootsSpawnSoundGroup() { return Find("roots_spawn"); }
	static const SoundGroup *ExpPickSoundGroup() { return Find("exp_pick"); }
	static const SoundGroup *ItemPickSoundGroup() { return Find("item_pick"); }
	static const SoundGroup *ArrowImpactSoundGroup() { return Find("arrow_impact"); }
	static const SoundGroup *BulletImpactSoundGroup() { return Find("bullet_impact"); }
	static const SoundGroup *CraftSoundGroup() { return Find("craft"); }
	static const SoundGroup *RockRollSoundGroup() { return Find("rock_roll"); }
	static const SoundGroup *DashSoundGroup() { return Find("dash"); }

private:
	// Defined in the source file, which keeps SoundAssets.h out of this header.
	static const SoundGroup *Find(std::string_view name);
};

} // namespace tolvaren
