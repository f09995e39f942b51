#pragma once

#include "entities/combat/Attack.h"
#include "entities/combat/CombatControllerEntityAI.h"
#include "foundation/Countdown.h"
#include "foundation/MinMax.h"
#include "foundation/Types.h"

namespace tolvaren {

class CombatProjectileEntity;
class ItemDrawerControllerEntityAI;
class TargetedMovingCombatControllerEntityAI;
class TargeterCombatControllerEntityAI;

// The rhythm of an attacker and what it lets loose. All three times must be above 0.
struct AttackCycle {
	float attackRadius = 0;     // it waits for an attack only while the target is this near
	float stopMovingRadius = 0; // nearer than this it comes no closer
	float attackDelay = 1;
	float attackTime = 1;
	float stopAfterAttackTime = 1;

	std::string_view spawns = {};        // the key of a projectile, or of whom a mage summons; may be none
	MinMax<std::int32_t> spawnAmount{1}; // without the maximum
	MinMax<float> spawnOffset{0};        // from the creature
	Attack attack = {};

	std::string_view startSound = {};
	std::string_view attackSound = {};
	bool alwaysPlaySoundOnAttack = false; // also when it spawns nothing
	bool squishOnAttack = false;
	bool walksOn = false; // also while it attacks
};

// The attack of a creature, over and over: it waits, it attacks, at the end of that it spawns projectiles around
// itself, and it stops for a moment. Meanwhile it keeps the mover, which comes earlier in the list, from walking.
// Guests are told the phase in each step, and the three changes of phase for their sounds.
class TargetedEmmisionSpawnerCombatControllerAI : public CombatControllerEntityAI, public AttackCycle {
public:
	explicit TargetedEmmisionSpawnerCombatControllerAI(const AttackCycle &cycle);

	// As of its last step.
	bool isAttacking = false;
	bool isStopping = false;
	bool isCloseEnough = false; // only while it waits
	Vector2 aim;                // of those that shoot; the weapon points there

	// Up to six tiles from the target in a direction drawn by chance, short of any wall, and on the map.
	static Vector2 DrawTeleportPoint(Vector2 target);

	void OnSpawn() override;
	void FixedUpdate() override;
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ReceiveServerControllerAIMessage(IDataContainer &message) override;

protected:
	// The first byte of its messages.
	enum class CycleMessage : std::uint8_t {
		Attack,         // bool: it has spawned
		StartAttacking, // what OnStartAttackingWriteMessage adds
		Other,          // a byte and the values of a derived class
		Stop,
		Ball = 5, // a mage has thrown one
	};

	// ---- On the host

	virtual float CalculateAttackDelay() const { return attackDelay; }
	virtual float CalculateAttackTime() const { return attackTime; }
	virtual bool HoldsStill() const { return isAttacking || isStopping || (isCloseEnough && _noObstacle); }
	virtual void OnStartAttacking();
	virtual void OnStartAttackingWriteMessage(IDataContainer &) const {}
	// In each step of the attack.
	virtual void OnAttacking(float /*seconds*/) {}
	// At its end.
	virtual void OnAttack();
	// Each of an attack's spawns, counted from 0.
	virtual void Spawn(std::int32_t index);

	// Queues one with this creature's attack.
	CombatProjectileEntity &Arm(std::string_view projectile, Vector2 from) const;
	// At the spawn offset, in a direction drawn by chance.
	Vector2 DrawSpawnPoint() const;
	// Eases the aim at that rate a second.
	void AimAt(Vector2 point, float rate);
	bool IsInSight(Vector2 point) const;

	// ---- On a guest

	virtual void OnClientStartAttacking(IDataContainer &message);
	virtual void OnClientAttack(bool hasSpawned);
	// For the kinds that this class does not know.
	virtual void ReceiveOtherMessage(CycleMessage, IDataContainer &) {}

	// From the spawn on; a creature may lack the weapon.
	const TargeterCombatControllerEntityAI *_targeter = nullptr;
	TargetedMovingCombatControllerEntityAI *_movement = nullptr;
	ItemDrawerControllerEntityAI *_itemDrawer = nullptr;

	bool _noObstacle = true; // of those that need a free line of fire: without one they walk on, and do not get ready
	// The one that is not over tells the phase.
	Countdown _waiting, _attacking, _stopping;

private:
	void Wait(float seconds);
	void ShowAttack(bool hasSpawned);
};

} // namespace tolvaren
