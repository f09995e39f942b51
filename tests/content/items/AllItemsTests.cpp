/*
 * Takes the items by their ids through everything a player can do with them, each in a small
 * hosted world of its own. An item's texts are read, it is worn if a slot takes it, used on three
 * kinds of cell in each of its modes, and then used directly with modes that no menu offers. At
 * the end the whole run is replayed as a guest and must give the host's digest. The test case only
 * deals out the ids.
 */
#include "model/items/ItemContent.h"
#include "model/items/ItemOptionContent.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/PlayerInventory.h"
#include "tests/content/UnseenDrawing.h"
#include "tests/model/GameContent.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Neither the prefix "tolvaren:" nor an opening brace, as in a placeholder like {0}, may be left
// in what the player reads. It is called with the empty caller and with a real one, since a text
// may depend on who asks.
void CheckTexts(const ItemInfo &stack, const CallerWorld &caller) {
	const Item &item = stack.GetItem();
	const std::string text =
		item.GetDisplayName(stack, caller) + DescriptionItem::GetDescription(item.GetDisplayDescription(stack, caller));
	CAPTURE(text);
	CHECK(text.find("tolvaren:") == std::string::npos);
	CHECK(text.find('{') == std::string::npos);
}

void TryEverythingWith(int id) {
	Play play({.width = 64, .mode = hosting, .floor = "grass", .buildScene = UnseenDrawing::Build});
	const Item &item = ItemContent::GetItem(id);
	const ItemInfo stack(ItemData(item.id), 1);
	CAPTURE(item.idName);
	REQUIRE(item.texture);
	CheckTexts(stack, CallerWorld::empty);
	CheckTexts(stack, play.Caller());

	// Given beforehand, so that an item which needs ammunition finds some when it is used.
	for (const char *ammunition : {"wooden_arrow", "bullet", "bone", "water_bottle", "havocmaker_rocket"})
		play.Give(ammunition, 3);
	Equipment &worn = play.Inventory().Worn();
	// Wear is called only when at least one slot accepts the item, as many items cannot be worn.
	if (std::ranges::any_of(worn.All(), [&](const Equipment::Slot &slot) { return worn.CanSet(slot.id, stack); }))
		play.Wear(item.idName);

	// Uses the item on ground, water and a block, and then presses for as long as the longest charge takes.
	play.Place("water", {32, 34}).Place("wood", {30, 32});
	ItemOption &option = ItemOptionContent::GetItemOption(item.itemOptionId);
	for (int mode = 0; mode < option.maxOptionValue; mode++, option.IncrementOption(1)) {
		// The item is given anew before each use, because a use may take it up. The wait is the
		// cooldown but at most 0.6 s: a cooldown of 0.3 s is waited out, one of 10 s is cut short
		// to keep the run quick.
		for (const Vector2 cell : {Vector2{34, 32}, {32, 34}, {30, 32}})
			play.Give(item.idName).Steps().Tap(cell).Seconds(std::min(item.cooldown, 0.6f));
		play.Give(item.idName).Seconds(std::min(item.cooldown, 2.5f)).Press({33, 30}).Seconds(3.2f).Release().Steps(3);
	}
	// The mode comes over the wire, and may be any number.
	for (const int mode : {-1, 2, 1 << 30}) {
		const CallerWorld caller = play.Caller();
		const ItemUse use{caller, stack, mode};
		CHECK_NOTHROW(item.GetItemDrawTextureId(use));
		// Asks in order, and uses the item only if both earlier answers allow it. A refusal is as
		// good as a use here; what matters is that an odd mode does not throw.
		if (item.ServerPreUseLogic(use) == Item::UseType::Default &&
			item.ServerCanUseLogic(use, Item::UseType::Default))
			item.ServerUseLogic(use, Item::UseType::Default);
	}

	// Taken after the direct calls too, so what they changed must also have reached the guest.
	const Digest host = play.Steps(2).Digest();
	CHECK(play.ReplayAsGuest() == host);
}

} // namespace

// Each part tests every fourth item, so that the four can run side by side.
TEST_CASE_TEMPLATE("items: each is held, used, worn, drawn and described, and a guest sees the same", Part,
	std::integral_constant<int, 0>, std::integral_constant<int, 1>, std::integral_constant<int, 2>,
	std::integral_constant<int, 3>) {
	LoadGameContent();
	const int itemCount = static_cast<int>(ItemContent::All().size());
	// Keeps the loop from passing on a list that is empty or has lost items.
	REQUIRE(itemCount >= 207);
	// Id 0 is left out by all four parts. Part 0 takes 1, 5, 9 and so on, part 3 takes 4, 8, 12,
	// so no id is tested twice.
	for (int id = 1 + Part::value; id < itemCount; id += 4)
		TryEverythingWith(id);
}
