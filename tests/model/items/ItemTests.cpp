/*
 * Checks item stacks, their byte layout, the texts shown for an item, and item options. The small
 * test catalogue serves where stack limits and names matter; the byte case loads the full game
 * content instead.
 */
#include "io/DataContainer.h"
#include "model/actors/CallerWorld.h"
#include "model/items/ItemOption.h"
#include "model/items/RecipeMaster.h"
#include "model/items/SlotItemData.h"

#include "tests/io/Bytes.h"
#include "tests/model/GameContent.h"
#include "tests/model/TestCatalogue.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

TEST_CASE("items: stacks take what fits and give what they have") {
	LoadTestCatalogue();
	constexpr std::uint16_t wood = 1, clock = 5;
	// AddItem returns what did not fit: 997 wood and 5 more stop at 999 and return 3. A different
	// item is returned whole, and an empty stack takes one clock of three. A negative count
	// removes wood but stops at zero, with nothing returned.
	struct {
		ItemInfo stack;
		std::uint16_t item;
		int count;
		ItemInfo after;
		int rest;
	} const additions[] = {
		{{ItemData(wood), 997}, wood, 5, {ItemData(wood), 999}, 3},
		{{ItemData(wood), 999}, wood, 5, {ItemData(wood), 999}, 5},
		{{ItemData(wood), 1}, clock, 1, {ItemData(wood), 1}, 1},
		{{ItemData(0), 7}, clock, 3, {ItemData(clock), 1}, 2}, // the count of an empty stack is ignored
		{{ItemData(wood), 3}, wood, -3, {ItemData(wood), 0}, 0},
	};
	for (const auto &[stack, item, count, after, rest] : additions) {
		ItemInfo changed = stack;
		CHECK(changed.AddItem(ItemData(item), count) == rest);
		CHECK(changed == after);
	}
	CHECK_THROWS_AS(ItemInfo().AddItem(ItemData(99), 1), OutOfRangeError);

	ItemInfo stack(ItemData(wood), 4);
	// ReduceItem returns what it could not take: all of it for another item, and 7 when 10 are
	// asked of the remaining 3.
	CHECK(stack.ReduceItem(clock, 1) == 1);
	CHECK(stack.ReduceItem(wood, 1) == 0);
	CHECK(stack.count == 3);
	CHECK(stack.ReduceItem(wood, 10) == 7);
	CHECK(stack.IsEmpty());
}

TEST_CASE("items: stacks and slots as bytes") {
	LoadGameContent();
	DataContainer bytes;
	ItemInfo(ItemData(12), 3).WriteData(bytes);
	SlotItemData(7, ItemData(12)).WriteData(bytes);
	// The low byte comes first. A stack writes its count before the item, a slot writes the item
	// before its number, so readers must keep to each order.
	CHECK(Written(bytes) == FromHex("03 00 0C 00  0C 00 07 00 00 00"));
	bytes.SeekBegin();
	ItemInfo info;
	info.ReadData(bytes);
	SlotItemData slot;
	slot.ReadData(bytes);
	CHECK(info == ItemInfo(ItemData(12), 3));
	CHECK(slot == SlotItemData(7, ItemData(12)));
}

TEST_CASE("items: names and descriptions") {
	LoadTestCatalogue();
	// This recipe uses wood, which is why the "material" line appears below.
	Recipe("clock").AddItem("wood", 1).SetResult("clock", 1).Register();
	Named<Item> wood(1, "wood");
	wood.name = Translation("name", "Wood");
	wood.description = Translation("description", "It burns.");
	// Joins the keys in their order, so that one comparison covers both the lines and their
	// sequence.
	const auto keysOf = [](const std::vector<DescriptionItem> &lines) {
		std::string keys;
		for (const DescriptionItem &line : lines)
			keys += line.key + " ";
		return keys;
	};
	CHECK(wood.GetDisplayName({ItemData(1), 1}, {}) == "Wood x1");
	CHECK(keysOf(wood.GetDisplayDescription()) == "material description_spacing description ");
	// With a stack limit of 1 a single item is named without a count, but five still show "x5".
	wood.maxStack = 1;
	wood.showItemDefaultDescription = wood.removeOnUse = true;
	CHECK(wood.GetDisplayName({ItemData(1), 1}, {}) == "Wood");
	CHECK(wood.GetDisplayName({ItemData(1), 5}, {}) == "Wood x5");
	CHECK(keysOf(wood.GetDisplayPreDescription({}, {})) == "cooldown material ");
	// Setting removeOnUse was not enough for the "consumable" line; an amount to remove is needed
	// too.
	wood.removeAmount = 1;
	CHECK(keysOf(wood.GetDisplayPreDescription({}, {})) == "consumable cooldown material ");
}

TEST_CASE("items: an option turns round and keeps within its modes") {
	ItemOption option;
	option.IncrementOption(1);
	CHECK(option.GetOptionSettings() == 0);
	// Two modes, 0 and 1. Stepping wraps round at both ends, so -1 from 0 gives 1, whereas setting
	// a mode directly clamps, so 5 gives 1 and -3 gives 0.
	option.maxOptionValue = 2;
	for (const auto &[step, mode] : {std::pair(1, 1), {1, 0}, {-1, 1}}) {
		option.IncrementOption(step);
		CHECK(option.GetOptionSettings() == mode);
	}
	for (const auto &[chosen, mode] : {std::pair(5, 1), {-3, 0}, {1, 1}}) {
		option.SetOption(chosen);
		CHECK(option.GetOptionSettings() == mode);
	}
}
