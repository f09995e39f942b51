#pragma once

#include "model/items/Item.h"

namespace tolvaren {

class PlayerCharacter;

// An item with a picture and no use, such as a material. Also the base of items with a use.
class PlainItem : public Item {
public:
	void OnLoadPhaseOne() override { LoadPicture(); }

protected:
	// Makes each use take one item from the stack.
	void UseUp() {
		removeOnUse = true;
		removeAmount = 1;
	}

	// Throws when the caller acts for no player.
	static PlayerCharacter &UserOf(const CallerWorld &caller);
	static PlayerCharacter &UserOf(const ItemUse &use) { return UserOf(use.caller); }
	// Whether the pointer is at most `distance` tiles from the player; false for a pointer at NaN.
	static bool PointsWithin(const PlayerCharacter &user, float distance);
	static bool PointsWithinReach(const PlayerCharacter &user);
	// Gives the caller one item of that id.
	static void HandOut(const CallerWorld &caller, std::uint16_t itemId);

	// The text "item#variable.KEY" as a line of a description.
	static DescriptionItem Line(const std::string &key, std::vector<FormatArgument> values = {});
	// The given lines, then those of Item::GetDisplayPreDescription.
	std::vector<DescriptionItem> Describe(
		std::vector<DescriptionItem> lines, const ItemInfo &info, const CallerWorld &caller) const;
};

} // namespace tolvaren
