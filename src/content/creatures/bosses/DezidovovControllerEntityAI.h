#pragma once

#include "entities/combat/CombatControllerEntityAI.h"
#include "foundation/Countdown.h"
#include "foundation/Reference.h"
#include "foundation/Types.h"

#include <vector>

namespace tolvaren {

class DezidovovLaserProjectileEntity;
class MovingCombatDrawerCombatAI;
class OvertimeParticle;
class TargetedMovingCombatControllerEntityAI;
class TargeterCombatControllerEntityAI;

// The fight of Dezidovov, in constant rain. Two or three attacks take turns in each phase:
//     0  he chases                    he throws tears
//     1  he sweeps a laser            he throws tears
//     2  he sweeps a laser            bursts of tears      he dashes      (shielded, until both his eyes are dead)
//     3  he dashes, sweeps a laser    four lasers spin
// Without a player to fight he vanishes.
class DezidovovControllerEntityAI : public CombatControllerEntityAI {
public:
	// On the host: row and column of the table above, from 0.
	int phase = 0;
	int attackType = 0;

	bool isShieldActive = false;

	void OnSpawn() override;
	void FixedUpdate() override;
	void Draw(SpriteBatch &batch) override;
	void OnKill() override { KillLasers(); }
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ReceiveServerControllerAIMessage(IDataContainer &message) override;

private:
	enum class SyncMessageType : std::uint8_t {
		PlayAttackEffects,        // i32, always 0
		PlaySpawningLaserEffects, // f32 time, f32 lifetime
		PlayLaserEffects,
	};
	// Frames of his picture.
	enum Pose : std::int32_t { moving, throwing, lasering };

	void SpawnEyes();
	void Hover(float seconds);
	void ChoosePhase();
	void ChooseAttack(float seconds);
	void Begin(int type);
	void KeepRaining() const;

	// ---- A step of an attack

	void Act(float seconds);
	void ThrowTears(float seconds);
	void ThrowTearBursts(float seconds);
	bool Dash(float seconds); // false when it is the laser's turn
	void FireLaser(float seconds);
	void Sweep(float seconds);
	void SpinLasers(float seconds);

	void ThrowTear(Vector2 target);
	void SpawnLaser(float rotation);
	void KillLasers();

	// ---- What is seen

	void PlayAttackEffects();
	void PlaySpawningLaserEffects(float time, float lifetime);
	void PlayLaserEffects();
	void ShowCharge(float time, float lifetime);
	void ShowDischarge();
	void DrawCharge(SpriteBatch &batch, Vector2 at);
	void DrawShield(SpriteBatch &batch, Vector2 center);

	const TargeterCombatControllerEntityAI *_targeter = nullptr;
	TargetedMovingCombatControllerEntityAI *_movement = nullptr;
	MovingCombatDrawerCombatAI *_drawer = nullptr;
	std::vector<std::shared_ptr<const CombatEntity>> _eyes;
	Vector2 _target;

	Countdown _attackTime{7.5f};
	bool _isMidAttack = false; // the next attack has to wait

	Countdown _nextTear{1}, _tearBurst{1}, _nextTearOfBurst{0.35f};

	// The stages of a dash and those of a laser: the first that is not over is the one that runs.
	Countdown _dashPause{0.15f}, _dashAim{1}, _dash{1};
	Countdown _nextTearOfDash{0.35f};
	Vector2 _dashGoal;
	Countdown _laserPause{1}, _laserCharge, _laserSweep;
	Vector2 _laserGoal;

	Countdown _spinCharge{0.5f};
	float _spinAngle = 0, _spinSpeed = 0;

	std::vector<std::shared_ptr<DezidovovLaserProjectileEntity>> _lasers;
	const SharedReference<Vector2> _laserAnchor = std::make_shared<Reference<Vector2>>();
	std::weak_ptr<OvertimeParticle> _charge;
	Countdown _chargeGlow{1.05f, 0}; // longer than any charge, so the glow lasts until the laser appears

	Pose _pose = moving;
	float _height = 0;
	float _hoverTime = 0;
	bool _holdsHeight = false;
	float _shieldSize = 0;
};

} // namespace tolvaren
