#pragma once

#include "model/actors/PlayerCharacterType.h"
#include "player/StatBonus.h"

#include <array>
#include <functional>

namespace tolvaren {

// A character type that is told by its row: what its skills do, and what each level brings. Its pictures and
// texts are named after its key.
class Hero : public PlayerCharacterType {
public:
	// Where the rules run. False when it did not take place.
	using Action = std::function<bool(PlayerCharacter &)>;

	// Its icon is the cell of its index.
	struct Skill {
		std::string key;
		SkillCastType castType = SkillCastType::Press;
		float cooldown = 0;
		std::int32_t levelUnlock = 0;
		Action act;
		std::string_view particle = {}; // of a cast
	};

	struct Values {
		PlayerGenderType gender = PlayerGenderType::Male;
		std::int32_t price = 0;
		std::vector<Skill> skills;
		std::array<std::vector<StatBonus>, lastGrowthLevel> growth; // from level 1 on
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
