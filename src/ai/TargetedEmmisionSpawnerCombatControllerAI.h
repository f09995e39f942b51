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

struct AttackCycle {
	float attackRadius = 0;     // the attack delay only runs while the target is this near
	float stopMovingRadius = 0; // how near to its target the creature stops; see HoldsStill
	// These three must be above 0.
	float attackDelay = 1;
	float attackTime = 1;
	float stopAfterAttackTime = 1;

	std::string_view spawns = {};        // key of a projectile, or of the creature that a mage summons
	MinMax<std::int32_t> spawnAmount{1}; // the maximum is exclusive, but {1} means exactly one
	MinMax<float> spawnOffset{0};        // distance from the creature
	Attack attack = {};

	std::string_view startSound = {};
	std::string_view attackSound = {};
	bool alwaysPlaySoundOnAttack = false; // also when it spawns nothing
	bool squishOnAttack = false;
	bool walksOn = false; // never stands still for its attack
};

// Attacks in three phases, over and over: the creature waits; it attacks, and spawns projectiles around itself at the
// end; it stops for a moment. Guests are told the phase in each step.
class TargetedEmmisionSpawnerCombatControllerAI : public CombatControllerEntityAI, public AttackCycle {
public:
	explicit TargetedEmmisionSpawnerCombatControllerAI(const AttackCycle &cycle);

	// The state in the last step.
	bool isAttacking = false;
	bool isStopping = false;
	bool isCloseEnough = false; // within stopMovingRadius of the target; false while attacking or stopping
	Vector2 aim;                // the point that a shooting creature aims at

	// Six tiles from the target in a random direction, or less where a wall or the map's border is nearer.
	static Vector2 DrawTeleportPoint(Vector2 target);

	void OnSpawn() override;
	void FixedUpdate() override;
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ReceiveServerControllerAIMessage(IDataContainer &message) override;

protected:
	// The first byte of what ReceiveServerControllerAIMessage gets.
	enum class CycleMessage : std::uint8_t {
		Attack,         // bool: whether it has spawned anything
		StartAttacking, // followed by what OnStartAttackingWriteMessage writes
		Other,          // sent by a derived class: a byte for the kind of message, then values
		Stop,
		Ball = 5, // a mage has thrown a ball
	};

	// ---- On the host

	virtual float CalculateAttackDelay() const { return attackDelay; }
	virtual float CalculateAttackTime() const { return attackTime; }
	virtual bool HoldsStill() const { return isAttacking || isStopping || (isCloseEnough && _noObstacle); }
	virtual void OnStartAttacking();
	virtual void OnStartAttackingWriteMessage(IDataContainer &) const {}
	// Called in each step of the attacking phase.
	virtual void OnAttacking(float /*seconds*/) {}
	// Called at the end of the attacking phase.
	virtual void OnAttack();
	// Spawns one of an attack's projectiles or creatures.
	virtual void Spawn(std::int32_t index);

	// Queues a projectile with this creature's attack. The caller may still change it.
	CombatProjectileEntity &Arm(std::string_view projectile, Vector2 from) const;
	// A random point, `spawnOffset` away from the creature.
	Vector2 DrawSpawnPoint() const;
	// Eases the aim towards the point; see EaseShare.
	void AimAt(Vector2 point, float rate);
	bool IsInSight(Vector2 point) const;

	// ---- On a guest

	virtual void OnClientStartAttacking(IDataContainer &message);
	virtual void OnClientAttack(bool hasSpawned);
	// Gets the messages that only a derived class handles.
	virtual void ReceiveOtherMessage(CycleMessage, IDataContainer &) {}

	// ---- Its state

	// Set by OnSpawn. Without a weapon, the item drawer is null.
	const TargeterCombatControllerEntityAI *_targeter = nullptr;
	TargetedMovingCombatControllerEntityAI *_movement = nullptr;
	ItemDrawerControllerEntityAI *_itemDrawer = nullptr;

	// On the host, whether the line of fire is free; while it is not, the attack delay stands still. Always true for
	// attackers that need no free line.
	bool _noObstacle = true;
	// On the host, the countdown that still runs tells the phase.
	Countdown _waiting, _attacking, _stopping;

private:
	void Wait(float seconds);
	void ShowAttack(bool hasSpawned);
};

} // namespace tolvaren
