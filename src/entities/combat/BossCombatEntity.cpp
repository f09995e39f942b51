/*
 * Registers a creature as a boss while it is in the world, and marks its coming and going with a
 * particle and a camera shake.
 */
#include "entities/combat/BossCombatEntity.h"

#include "audio/SoundAssets.h"
#include "world/World.h"
#include "world/WorldBoss.h"
#include "world/view/WorldParticle.h"

namespace tolvaren {

namespace {

const ParticleId bossAwakeParticle{"boss_awake"};

} // namespace

BossCombatEntity::BossCombatEntity(const Values &values) : CombatEntity(values) {
	_killParticle = "boss_blood_emmision";
}

engine::AudioClip *BossCombatEntity::GetBossMusic() const {
	static const std::string music = "aud_boss_battle";
	return SoundAssets::GetAudioClip(music);
}

void BossCombatEntity::OnSpawn() {
	CombatEntity::OnSpawn();
	World::Main().Boss().RegisterBoss(*this);
	Quake("boss-spawn-");
}

void BossCombatEntity::FixedUpdate() {
	// The pointer shares ownership with the creature but points at its IBossEntity part.
	World::Main().Boss().TickListenBoss(std::shared_ptr<const IBossEntity>(shared_from_this(), this));
	CombatEntity::FixedUpdate();
}

void BossCombatEntity::OnDestroy() {
	CombatEntity::OnDestroy();
	World::Main().Boss().UnRegisterBoss(*this);
	// Comes after CombatEntity::OnDestroy, which sets `position` to the body's last place.
	Quake("boss-destroy-");
}

void BossCombatEntity::Quake(const std::string &key) const {
	World::MainParticle().SpawnParticle(bossAwakeParticle, position);
	// The id in the key tells the shakes of two bosses apart.
	World::Main().ShakeCamera(key + std::to_string(worldId), position, 2, 1.5f);
}

} // namespace tolvaren
