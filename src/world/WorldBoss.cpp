/*
 * Each step plays the music of the boss that last announced itself, then forgets it, so a boss
 * must keep announcing itself to stay the one heard.
 */
#include "world/WorldBoss.h"

#include "world/World.h"
#include "world/view/WorldSoundPlayer.h"

namespace tolvaren {

namespace {

const std::string bossMusicSoundKey = "boss_music";

} // namespace

void WorldBoss::PostWorldSceneInitialize() {
	_world.Sound().CreateMultipleAudioGroup(bossMusicSoundKey, SoundType::Music);
}

void WorldBoss::FixedUpdate() {
	if (const std::shared_ptr<const IBossEntity> boss = CurrentListenedTickBoss())
		_world.Sound().PlayOnMultipleGroup(bossMusicSoundKey, boss->GetBossMusic(), 1);
	_currentListenedTickBoss.reset();
}

} // namespace tolvaren
