#pragma once

#include "model/items/Item.h"

namespace tolvaren {

class PlayerCharacter;

// An item that has its picture and does nothing, as materials do. It is also the base of all that do
// something, and has what their uses and descriptions share.
class PlainItem : public Item {
public:
	void OnLoadPhaseOne() override { LoadPicture(); }

protected:
	// Each use takes one.
	void UseUp() {
		removeOnUse = true;
		removeAmount = 1;
	}

	// Only players use items.
	static PlayerCharacter &UserOf(const CallerWorld &caller);
	static PlayerCharacter &UserOf(const ItemUse &use) { return UserOf(use.caller); }
	// Whether the pointer is at most so far from the player. One that is no number is not.
	static bool PointsWithin(const PlayerCharacter &user, float distance);
	static bool PointsWithinReach(const PlayerCharacter &user);
	// What a use leaves in the bag, such as an empty bottle.
	static void HandOut(const CallerWorld &caller, std::uint16_t itemId);

	// The text "item#variable.KEY" as a line of a description.
	static DescriptionItem Line(const std::string &key, std::vector<FormatArgument> values = {});
	// These lines, and below them those of every item.
	std::vector<DescriptionItem> Describe(
		std::vector<DescriptionItem> lines, const ItemInfo &info, const CallerWorld &caller) const;
};

} // namespace tolvaren
