/*
 * Gives items their common helpers: finding the player behind a use, measuring the distance to the
 * pointer, handing out items and building descriptions.
 */
#include "content/items/PlainItem.h"

#include "model/TranslationContainer.h"
#include "model/actors/CompleteStats.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/PlayerInventory.h"

namespace tolvaren {

// Casting to a reference throws std::bad_cast on a mismatch, so callers get a valid player and
// need no null check.
PlayerCharacter &PlainItem::UserOf(const CallerWorld &caller) {
	return dynamic_cast<PlayerCharacter &>(caller.GetOwner());
}

// The limit itself counts as within: a pointer 3 across and 4 up is 5 away and passes for 5.
bool PlainItem::PointsWithin(const PlayerCharacter &user, float distance) {
	return (user.GetPointerPosition() - user.GetPosition()).Length() <= distance;
}

bool PlainItem::PointsWithinReach(const PlayerCharacter &user) {
	return PointsWithin(user, user.GetStats().tileReach);
}

void PlainItem::HandOut(const CallerWorld &caller, std::uint16_t itemId) {
	UserOf(caller).inventory.AddItem(ItemData(itemId), 1, true);
}

DescriptionItem PlainItem::Line(const std::string &key, std::vector<FormatArgument> values) {
	return {key, TranslationContainer::GetTranslation("tolvaren:item#variable." + key), std::move(values)};
}

// Takes the lines by value, so a caller can move its vector in.
std::vector<DescriptionItem> PlainItem::Describe(
	std::vector<DescriptionItem> lines, const ItemInfo &info, const CallerWorld &caller) const {
	for (DescriptionItem &line : Item::GetDisplayPreDescription(info, caller))
		lines.push_back(std::move(line));
	return lines;
}

} // namespace tolvaren
