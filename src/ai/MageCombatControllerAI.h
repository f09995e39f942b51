#pragma once

#include "ai/TargetedEmmisionSpawnerCombatControllerAI.h"

namespace tolvaren {

class Entity;

// Throws ball after ball for as long as an attack lasts, and attacks faster as it loses health.
class MageCombatControllerAI : public TargetedEmmisionSpawnerCombatControllerAI {
public:
	// `ball` is the key of a projectile.
	MageCombatControllerAI(const AttackCycle &cycle, std::string_view ball);

	void FixedUpdate() override;
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;

protected:
	// Makes the mage attack faster at low health. Called in each step on the host.
	virtual void Rage(std::int32_t health) = 0;

	void OnAttacking(float seconds) override;
	void ReceiveOtherMessage(CycleMessage kind, IDataContainer &) override;

	int _phase = 0;
	Countdown _nextBall{0.5f, 0}; // runs only during attacks
	float _ballSpread = 0;        // to either side

private:
	const std::string_view _ball;
};

// Ends each attack by summoning creatures, unless many of them are near already.
class IceMageCombatControllerAI : public MageCombatControllerAI {
public:
	// Calls onSummon for each creature, before it spawns.
	IceMageCombatControllerAI(const AttackCycle &cycle, std::string_view ball, void (*onSummon)(Entity &))
		: MageCombatControllerAI(cycle, ball), _onSummon(onSummon) {}

private:
	void Rage(std::int32_t health) override;
	void OnAttack() override;
	void Spawn(std::int32_t) override;

	void (*const _onSummon)(Entity &);
};

// Marks a spot near its target when an attack begins, and teleports there when the attack ends.
class TrollCultistCombatControllerAI : public MageCombatControllerAI {
public:
	using MageCombatControllerAI::MageCombatControllerAI;

private:
	void Rage(std::int32_t health) override;
	void OnStartAttacking() override;
	void OnStartAttackingWriteMessage(IDataContainer &message) const override;
	void OnClientStartAttacking(IDataContainer &message) override;
	void OnAttack() override;
	void OnClientAttack(bool hasSpawned) override;

	void ShowMark(float seconds) const;
	void ShowArrival() const;

	bool _teleports = false;
	Vector2 _teleportPosition;
};

} // namespace tolvaren
