#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace tolvaren {

// An effect that a weapon or creature gives to those it hits.
struct EffectInflicts {
	std::uint16_t effectId = 0;
	float duration = 0; // seconds

	// "Inflicts" and the names of the effects, or none when there are none.
	static std::optional<std::string> CreateEffectInflictsDesc(const std::vector<EffectInflicts> &effects);
};

} // namespace tolvaren
