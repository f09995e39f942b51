/*
 * Works out which part of a stack a player's action moves: the whole, half or a chosen amount.
 */
#pragma once

#include "model/items/ItemInfo.h"

#include <algorithm>

namespace tolvaren {

// How much of a stack a player's drags and quick actions take.
struct InventoryBehaviourOption {
	enum class Type : std::uint8_t { Full, SplitHalf, Split };
	static constexpr std::int32_t maxSplitAmount = 999;

	Type type = Type::Full;
	std::int32_t targetSplitAmount = 1;

	bool IsValid() const {
		return type <= Type::Split && targetSplitAmount >= 1 && targetSplitAmount <= maxSplitAmount;
	}

	ItemInfo PartOf(ItemInfo stack) const {
		// Rounds up, so that half of 5 is 3 and a single item can still be taken.
		if (type == Type::SplitHalf)
			stack.count = static_cast<std::int16_t>((stack.count + 1) / 2);
		else if (type == Type::Split)
			stack.count = static_cast<std::int16_t>(std::min<std::int32_t>(targetSplitAmount, stack.count));
		return stack;
	}
};

} // namespace tolvaren
