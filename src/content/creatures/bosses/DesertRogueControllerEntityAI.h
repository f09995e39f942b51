#pragma once

#include "ai/Footing.h"
#include "ai/TargetedEmmisionSpawnerCombatControllerAI.h"

namespace tolvaren {

class MovingCombatDrawerCombatAI;

// The Desert Rogue alternates between bow and sword. With the bow he shoots from a distance, and in his last phase
// teleports; with the sword he flies at his target, over any wall. He attacks faster while his target is outside of the
// desert. Without a player to fight he vanishes.
class DesertRogueControllerEntityAI : public TargetedEmmisionSpawnerCombatControllerAI {
public:
	enum class AttackMode : std::uint8_t { Range = 1, Melee };

	DesertRogueControllerEntityAI()
		: TargetedEmmisionSpawnerCombatControllerAI(
			  {.attackRadius = 20, .stopMovingRadius = 10, .startSound = "dash"}) {}

	// Phase and weapon change only between two attacks.
	std::uint8_t phase = 0; // up to 2
	AttackMode attackMode = AttackMode::Range;
	std::optional<Vector2> teleportMark; // where he is about to appear
	// On the host only: whether his target was ever in the desert after the fight's first 5 seconds.
	bool touchedDesert = false;

	void OnSpawn() override;
	void FixedUpdate() override;
	void Draw(SpriteBatch &batch) override;
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;

private:
	// The kinds of CycleMessage::Other.
	enum class SyncMessageType : std::uint8_t {
		ChangePhase,      // u8
		ChangeAttackMode, // u8
		TeleportTarget,   // the point
		Teleported,       // the point
	};

	float CalculateAttackDelay() const override { return attackDelay * (_isOnDesert ? 1 : 0.45f); }
	float CalculateAttackTime() const override { return attackTime * (_isOnDesert ? 1 : 0.65f); }
	void OnStartAttacking() override;
	void OnAttack() override;
	void Spawn(std::int32_t) override;
	void ReceiveOtherMessage(CycleMessage kind, IDataContainer &message) override;

	std::uint8_t PhaseByHealth() const;
	void ChangeBetweenAttacks();
	void ChangePhase(std::uint8_t newPhase);
	void ChangeAttackMode(AttackMode mode);
	void TakeUpWeapon();

	void UseBow(Vector2 target, float seconds);
	void UseSword(float seconds);
	void Mark(Vector2 point);
	void ShowArrival(Vector2 point);
	void DrawMirage(SpriteBatch &batch, Vector2 at);

	MovingCombatDrawerCombatAI *_drawer = nullptr;
	Countdown _modeTime;
	bool _isOnDesert = true;
	Countdown _desertGrace{5};

	Countdown _untilMark{1.5f};
	Countdown _untilTeleport{1};
	float _mirageAge = 0;

	// Goal and direction follow the target until a flight begins.
	Vector2 _flightGoal;
	Vector2 _swordDirection;
	Footing _footing;
};

} // namespace tolvaren
