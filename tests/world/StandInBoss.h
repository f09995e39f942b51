#pragma once

#include "audio/SoundAssets.h"
#include "world/IBossEntity.h"

// A boss for the world and the HUD, without a creature behind it.
struct StandInBoss : tolvaren::IBossEntity {
	static constexpr const char *music = "aud_rain";

	engine::AudioClip *GetBossMusic() const override { return tolvaren::SoundAssets::GetAudioClip(music); }
	std::string GetBossName() const override { return "Boss"; }
	int GetBossHealth() const override { return 700; }
	int GetBossMaxHealth() const override { return 900; }
};
