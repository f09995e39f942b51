#pragma once

#include "entities/combat/CombatEntity.h"
#include "world/IBossEntity.h"

namespace tolvaren {

// A creature with boss music and a health bar on the HUD.
class BossCombatEntity : public CombatEntity, public IBossEntity {
public:
	explicit BossCombatEntity(const Values &values);

	engine::AudioClip *GetBossMusic() const override;
	std::string GetBossName() const override { return GetDisplayName(); }
	int GetBossHealth() const override { return health; }
	int GetBossMaxHealth() const override { return stats.maxHealth; }

	void OnSpawn() override;
	void FixedUpdate() override;
	void OnDestroy() override;

private:
	void Quake(const std::string &key) const;
};

} // namespace tolvaren
