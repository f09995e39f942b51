#pragma once

#include "entities/combat/CombatControllerEntityAI.h"
#include "foundation/Countdown.h"
#include "foundation/Types.h"

#include <memory>

namespace tolvaren {

class DezidovovControllerEntityAI;
class MovingCombatDrawerCombatAI;
class TargeterCombatControllerEntityAI;

// One of Dezidovov's two eyes. It cannot be hurt before he raises his shield, and vanishes with him.
class DezidovovJudgementEyeControllerEntityAI : public CombatControllerEntityAI {
public:
	std::uint8_t damageStage = 0; // which cell of the eye's picture is drawn

	// Call it on the host, before the eye spawns.
	void Serve(std::weak_ptr<const DezidovovControllerEntityAI> boss, Vector2 offset);

	void OnSpawn() override;
	void FixedUpdate() override;
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ReceiveServerControllerAIMessage(IDataContainer &message) override;

private:
	void ShootBursts(int phase, float seconds);
	void ShootSingly(int phase, int attackType, float seconds);
	void Shoot(float spread);

	const TargeterCombatControllerEntityAI *_targeter = nullptr;
	MovingCombatDrawerCombatAI *_drawer = nullptr;
	std::weak_ptr<const DezidovovControllerEntityAI> _boss;
	Vector2 _offset; // from the boss
	Vector2 _target; // where its target was last seen
	float _height = 0;

	// Not reset when the boss changes his attack.
	Countdown _burstPause, _burst{0.45f, 0}, _nextOfBurst{0.15f};
	Countdown _nextSingle{1.5f};
};

} // namespace tolvaren
