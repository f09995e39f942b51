/*
 * Supplies a handful of items and two objects with fixed ids, and an inventory that keeps just a
 * count for each item id. LoadTestCatalogue registers the content, together with any types a test
 * passes in. It has to run before the inventory is asked about tags, since those are looked up in
 * the loaded items.
 */
#pragma once

#include "content/Assets.h"
#include "content/Item.h"
#include "content/ObjectTile.h"
#include "player/IInventory.h"
#include "world/TileInfo.h"

#include <map>
#include <set>

// A few pieces of content, in place of the game's own.
namespace tolvaren::test {

// Sets the identity of a piece of content in the constructor's body, because the fields belong to
// Base. They need this-> since Base is a template parameter.
template<class Base> struct Named : Base {
	Named(std::uint16_t id, const char *idName) {
		this->id = id;
		this->idName = idName;
	}
};

struct NoItem : Named<Item> {
	NoItem() : Named(0, "none") {}
};
struct WoodItem : Named<Item> {
	WoodItem() : Named(1, "wood") {}
};
// Shares its tag with the white sand but not its id, so a request by tag has to add up several
// ids: 2 red and 3 white make 5 "sand".
struct RedSandItem : Named<Item> {
	RedSandItem() : Named(2, "red_sand") { tag = {"sand"}; }
};
struct WhiteSandItem : Named<Item> {
	WhiteSandItem() : Named(3, "white_sand") { tag = {"sand"}; }
};
struct GlassItem : Named<Item> {
	GlassItem() : Named(4, "glass") { maxStack = 10; }
};
struct ClockItem : Named<Item> {
	ClockItem() : Named(5, "clock") {
		maxStack = 1;
		allowBatchCrafting = false;
	}
};
// Objects are numbered apart from items: 1 is the wood among the items and the oven here.
struct NoObject : Named<ObjectTile> {
	NoObject() : Named(0, "none") {}
};
struct OvenObject : Named<ObjectTile> {
	OvenObject() : Named(1, "oven") {}
};

// Loads them, and what a test adds.
inline void LoadTestCatalogue(std::vector<const ContentType *> more = {}) {
	// Static, because LoadContent receives pointers to these. They are made on the first call, and
	// later calls pass the same ones.
	static const PrivateContentClass<NoItem> none("Tolvaren.Content.Items.NoItem");
	static const PrivateContentClass<WoodItem> wood("Tolvaren.Content.Items.WoodItem");
	static const PrivateContentClass<RedSandItem> redSand("Tolvaren.Content.Items.RedSandItem");
	static const PrivateContentClass<WhiteSandItem> whiteSand("Tolvaren.Content.Items.WhiteSandItem");
	static const PrivateContentClass<GlassItem> glass("Tolvaren.Content.Items.GlassItem");
	static const PrivateContentClass<ClockItem> clock("Tolvaren.Content.Items.ClockItem");
	static const PrivateContentClass<NoObject> noObject("Tolvaren.Content.Objects.NoObject");
	static const PrivateContentClass<OvenObject> oven("Tolvaren.Content.Objects.OvenObject");
	// The list was taken by value, so the caller's own vector stays as it was.
	more.insert(more.end(), {&none, &wood, &redSand, &whiteSand, &glass, &clock, &noObject, &oven});
	Assets::LoadContent(more);
}

// An inventory without slots.
struct TestInventory : IInventory {
	// An id may stay here with a count of 0 after its items are gone.
	std::map<std::uint16_t, std::int32_t> counts;
	// Grows with AddItem and is not reduced by removals, so an item that was used up still counts
	// as picked.
	std::set<std::uint16_t> picked;
	std::vector<TileInfo> nearby;
	// Counts calls, not items: adding 5 wood at once makes it 1.
	int additions = 0;

	// Takes any amount under one id; maxStack plays no part.
	void AddItem(ItemData data, std::int32_t itemCount, bool) override {
		additions++;
		counts[data.id] += itemCount;
		picked.insert(data.id);
	}
	std::int32_t GetItemCount(std::uint16_t itemId) const override {
		return counts.contains(itemId) ? counts.at(itemId) : 0;
	}
	std::int32_t GetItemCount(std::string_view itemTag) const override {
		std::int32_t sum = 0;
		for (const auto &[id, count] : counts)
			if (Has(id, itemTag))
				sum += count;
		return sum;
	}
	bool HadPickedItem(std::uint16_t itemId) const override { return picked.contains(itemId); }
	// Returns what could not be removed. With 3 in stock and 5 asked for, it takes 3 and returns
	// 2; an unknown id gives everything back and leaves an entry of 0.
	std::int32_t RemoveItem(std::uint16_t itemId, std::int32_t reduceCount, bool) override {
		const std::int32_t removed = std::min(reduceCount, counts[itemId]);
		counts[itemId] -= removed;
		return reduceCount - removed;
	}
	// Goes through the ids in ascending order and passes on the rest. With 2 red and 3 white sand,
	// asking for 4 takes 2 of each and returns 0. The ids are already in the map, so the inner
	// call adds no entry during the loop.
	std::int32_t RemoveItem(std::string_view tag, std::int32_t reduceCount, bool update) override {
		for (const auto &[id, count] : counts)
			if (Has(id, tag))
				reduceCount = RemoveItem(id, reduceCount, update);
		return reduceCount;
	}
	bool NearbyTileContains(const TileInfo &info) const override {
		return std::ranges::find(nearby, info) != nearby.end();
	}

	std::int32_t GetAccesoriesSlotCount() const override { return 0; }
	ItemInfo GetAccesoriesSlotItem(std::int32_t) const override { return {}; }
	std::int32_t GetActiveSlotIndex() const override { return 0; }
	ItemInfo GetItemInfo(std::uint8_t) const override { return {}; }
	// With no slots nothing is removed, so the full amount comes back, as in RemoveItem.
	std::int32_t RemoveItemAt(std::int32_t, std::int32_t reduceCount, bool) override { return reduceCount; }
	void SetNeedRefreshStats() override {}
	IInventoryStats &GetInventoryStats() override { throw Error("This inventory has no stats"); }

private:
	static bool Has(std::uint16_t id, std::string_view tag) {
		const std::vector<std::string> &tags = ItemData(id).GetItem().tag;
		return std::ranges::find(tags, tag) != tags.end();
	}
};

} // namespace tolvaren::test
