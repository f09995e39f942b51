#pragma once

#include "ai/TargeterCombatControllerEntityAI.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "model/actors/EffectContent.h"
#include "model/actors/EntityContent.h"
#include "player/PlayerCharacter.h"

#include "tests/Play.h"

#include <map>
#include <set>

namespace tolvaren::test {

class Arena : public Play {
public:
	using Play::Play;

	std::shared_ptr<CombatEntity> Creature(std::string_view kind, Vector2 position) {
		return Spawn<CombatEntity>(kind, position);
	}
	// A creature that neither hunts nor wanders.
	std::shared_ptr<CombatEntity> Dummy(std::string_view kind, Vector2 position) {
		auto *dummy = GetWorld().Entities().ServerQueueSpawnEntity<CombatEntity>(EntityContent::GetID(kind), position);
		auto &targeter = dummy->GetAI<TargeterCombatControllerEntityAI>();
		targeter.targetFamily.clear();
		targeter.enableWandering = false;
		const std::shared_ptr<CombatEntity> held(dummy->shared_from_this(), dummy);
		Steps();
		return held;
	}
	CombatEntity &TheOnly(std::string_view kind) const {
		const auto found = Entities(kind);
		if (found.size() != 1)
			throw Error("There are " + std::to_string(found.size()) + " of " + std::string(kind));
		return dynamic_cast<CombatEntity &>(*found.front());
	}

	// How many entities of each kind appear while the condition is true. Throws after 30 seconds.
	std::map<std::string, int> CountWhile(const std::function<bool()> &condition) {
		std::set<std::int32_t> seen;
		for (const auto &[id, entity] : GetWorld().Entities().All())
			seen.insert(id);
		std::map<std::string, int> counts;
		const bool hasEnded = Until([&] {
			for (const auto &[id, entity] : GetWorld().Entities().All())
				if (seen.insert(id).second)
					counts[entity->idName]++;
			return !condition();
		});
		if (!hasEnded)
			throw Error("The condition still holds after 30 seconds");
		return counts;
	}
	std::map<std::string, int> CountFor(float seconds) {
		return CountWhile([steps = 0, seconds]() mutable { return steps++ < seconds * 50; });
	}

	// Stone blocks from the lower left corner to the upper right one, both included.
	Arena &Wall(Vector2Int from, Vector2Int to) {
		Fill("stone", from, to, WorldTilemap::BLOCK_INDEX);
		return *this;
	}
	bool IsInWall(const CombatEntity &creature) const {
		return Tile(World::GetWorldPositionIndex(creature.GetPosition())) == "stone";
	}

	// Until LetGo, the player is healed and put back to this place in every frame. Hits are counted from now on.
	Arena &StandFirm() {
		_hurt = Player().onPlayerDamaged.Listen([this](const DamageProperties &) { hitsTaken++; });
		_healing = onFrame.Listen([this, place = Player().GetPosition()] {
			Player().SetHealth(1000);
			Teleport(place);
		});
		return *this;
	}
	void LetGo() { _healing = {}; }
	int hitsTaken = 0;

private:
	Subscription _hurt;
	Subscription _healing;
};

inline void Inflict(IEffectUser &user, std::string_view effect, float seconds, const CallerWorld &caller = {}) {
	user.Effects().AddEffect(EffectContent::CreateEffect({effect, seconds}), caller);
}

inline Effect *EffectOn(IEffectUser &user, std::string_view effect) {
	return user.Effects().TryGetEffect(EffectContent::GetID(effect));
}

} // namespace tolvaren::test
