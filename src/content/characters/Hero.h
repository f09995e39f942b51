#pragma once

#include "model/actors/PlayerCharacterType.h"
#include "player/StatBonus.h"

#include <array>
#include <functional>

namespace tolvaren {

// A character type that is defined by data. Its pictures and texts are named after its key.
class Hero : public PlayerCharacterType {
public:
	// Called on the host when the skill is cast or, for a passive skill, in each step. False if a cast did nothing:
	// then no cool-down begins.
	using Action = std::function<bool(PlayerCharacter &)>;

	// The icon of skill N is cell N of the hero's skill picture.
	struct Skill {
		std::string key;
		SkillCastType castType = SkillCastType::Press;
		float cooldown = 0;
		std::int32_t levelUnlock = 0;
		Action act;
		std::string_view particle = {};
	};

	struct Values {
		PlayerGenderType gender = PlayerGenderType::Male;
		std::int32_t price = 0;
		std::vector<Skill> skills;
		std::array<std::vector<StatBonus>, lastGrowthLevel> growth; // starts with level 1
	};

	explicit Hero(const Values &values) : _values(values) {}

	void OnLoadPhaseOne() override;
	void OnPlayerModifyStats(std::int32_t level, CompleteStats &stats) const override;
	std::string GetGrowthDescription(std::int32_t level) const override;
	std::int32_t AddToStore() const override { return _values.price; }

private:
	const Values _values;
};

} // namespace tolvaren
