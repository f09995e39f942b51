#pragma once

#include "entities/combat/CombatControllerEntityAI.h"
#include "foundation/Countdown.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"

#include <optional>
#include <vector>

namespace tolvaren {

class TargeterCombatControllerEntityAI;

struct Gait {
	bool ignoreTile = false;       // the creature's paths lead through walls
	bool isInstantVelocity = true; // otherwise its velocity changes gradually
	bool enableFlipping = true;    // it faces the way it goes
	bool playStepSound = true;
	bool usesDoors = false;       // opens them, and shuts them behind itself; pathfindingData needs "can_open_door"
	bool isFasterAtNight = false; // twice as fast
};

// Walks to where the targeter wants to go, along a short path, and keeps a little distance from other creatures. When
// the target gets out of reach, the creature presses on for up to ten seconds and then wanders or waits. On a guest
// this class only plays the sounds of steps, and is told which way the creature faces.
class TargetedMovingCombatControllerEntityAI : public CombatControllerEntityAI, public Gait {
public:
	explicit TargetedMovingCombatControllerEntityAI(const Gait &gait = {}) : Gait(gait) {}

	bool isWalkingEnabled = true; // some attackers set this in each step

	void OnSpawn() override;
	void PrePathfind() override;
	void OnThreadPathfind() override;
	void PostPathfind() override;
	void FixedUpdate() override;
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;

private:
	// A path search is repeated only when some of this has changed.
	struct Question {
		Vector2Int from;
		Vector2Int to;
		const TagCompound *data;
		bool ignoreTile;
		std::uint32_t tileChanges;

		bool operator==(const Question &) const = default;
	};
	struct Route {
		Vector2 goal;
		std::optional<Question> asked;
		std::vector<Vector2Int> path;
	};

	void Search(Route &route) const;
	void Walk(float seconds);
	void UseDoors(bool isWalking);
	void SoundSteps(float seconds);

	const TargeterCombatControllerEntityAI *_targeter = nullptr;
	bool _hasGoal = false;
	Route _main;
	Route _alternative;
	bool _missesGoal = false;
	bool _givesUp = false;
	Countdown _patience{4};
	Vector2 _waypoint;
	Vector2 _drift;
	Vector2Int _lastCell;
	float _untilStep = 0;
};

} // namespace tolvaren
