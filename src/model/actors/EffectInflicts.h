#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

// An effect that a hit, a meal or a hero's skill gives.
struct EffectInflicts {
	std::string_view effect; // its key
	float duration = 0;

	// Call this while content loads, so that a misspelt key throws at the start of the game, not in a fight.
	static void CheckKeys(const std::vector<EffectInflicts> &effects);
	// "Causes" and the names of the effects, or none for an empty list.
	static std::optional<std::string> CreateEffectInflictsDesc(const std::vector<EffectInflicts> &effects);
};

} // namespace tolvaren
