#pragma once

#include "ai/TargeterCombatControllerEntityAI.h"
#include "content/creatures/bosses/BossProjectiles.h"

namespace tolvaren {

class MovingCombatDrawerCombatAI;

// By turns, Didedodez throws swords, dashes inside a ring of them and, from his second phase on, has swords appear
// around his target. Without a player to fight he vanishes.
class DidedodezControllerEntityAI : public HostileTargeterCombatControllerEntityAI {
public:
	// In the order in which they take turns. A message about an attack's sound begins with this byte.
	enum class AttackMode : std::uint8_t { FloatingSwords, Dash, TargetSwords };

	DidedodezControllerEntityAI()
		: HostileTargeterCombatControllerEntityAI(
			  {.onlyTargetPlayer = true, .searchTargetRadius = 40, .enableWandering = false}) {}

	// Used on the host only.
	int phase = 0; // 0 to 2
	AttackMode attackMode = AttackMode::FloatingSwords;

	void OnSpawn() override;
	void FixedUpdate() override;
	void Draw(SpriteBatch &batch) override;
	void OnDestroy() override { _ring.reset(); }
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ReceiveServerControllerAIMessage(IDataContainer &message) override;

private:
	// The cells of his picture.
	enum Pose : std::uint8_t { aiming, throwing, dashing };

	void ChooseAttack(float seconds);
	void Begin(AttackMode mode);
	void ThrowFloatingSwords(Vector2 target);
	void ThrowTargetSwords(Vector2 target);
	void Dash(Vector2 target, float seconds);

	DidedodezSwordProjectileEntity &SpawnSword(Vector2 from, float rotation) const;
	void Cue(Vector2 at) const;
	void Show(Pose pose);

	MovingCombatDrawerCombatAI *_drawer = nullptr;
	Countdown _modeTime{5};

	// When the next swords appear and, if they come one by one, at which angle. Not reset when the attack changes.
	Countdown _nextFloating{0.35f}, _nextTargeted{0.35f};
	float _floatingAngle = 0, _targetedAngle = 0;

	std::shared_ptr<DidedodezSwordProjectileEntity::Ring> _ring;
	// The stages of a dash, in this order. He stares only in his last phase.
	Countdown _aiming, _staring{0.25f}, _dashing;
	Vector2 _dashGoal;
	bool _isDashStarted = false;
};

} // namespace tolvaren
