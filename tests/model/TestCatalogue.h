/*
 * Gives tests a small, fixed set of content and an inventory they can inspect. LoadTestCatalogue
 * hands static descriptors of TestItem and ObjectTile, plus a test's own types, to
 * Assets::LoadContent. TestInventory keeps counts by item id, and its tag methods look items up in
 * the loaded content, so a catalogue has to be loaded before they are used.
 */
#pragma once

#include "foundation/Errors.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "model/items/IInventory.h"
#include "model/items/Item.h"
#include "model/tiles/ObjectTile.h"
#include "model/tiles/TileInfo.h"

#include <map>
#include <set>

// A few pieces of content, in place of the game's own.
namespace tolvaren::test {

// Content that a test can make itself, without a loader.
template<class Base> struct Named : Base {
	Named(std::uint16_t id, const char *idName) {
		this->id = id;
		this->idName = idName;
	}
};

struct TestItem : Item {
	// Members left out keep these defaults: the glass entry sets maxStack to 10 and still has no
	// tags and allows batch crafting.
	struct Values {
		std::vector<std::string> tag = {};
		std::int16_t maxStack = 999;
		bool allowBatchCrafting = true;
	};
	explicit TestItem(const Values &values) {
		tag = values.tag;
		maxStack = values.maxStack;
		allowBatchCrafting = values.allowBatchCrafting;
	}
};

// Loads the items and objects below, and `types`.
inline void LoadTestCatalogue(std::vector<const ContentType *> types = {}) {
	// Static, so the addresses passed on stay valid after the function returns. Ids must run from
	// 0 without a gap, so items that a test adds through `types` start at 6, and objects at 2.
	static const PrivateContent<TestItem> items[] = {
		{"NoItem", 0, "none"},
		{"WoodItem", 1, "wood"},
		{"RedSandItem", 2, "red_sand", {.tag = {"sand"}}},
		{"WhiteSandItem", 3, "white_sand", {.tag = {"sand"}}},
		{"GlassItem", 4, "glass", {.maxStack = 10}},
		{"ClockItem", 5, "clock", {.maxStack = 1, .allowBatchCrafting = false}},
	};
	static const PrivateContent<ObjectTile> objects[] = {{"NoObject", 0, "none"}, {"OvenObject", 1, "oven"}};
	for (const ContentType &item : items)
		types.push_back(&item);
	for (const ContentType &object : objects)
		types.push_back(&object);
	Assets::LoadContent(types);
}

// An inventory without slots.
struct TestInventory : IInventory {
	std::map<std::uint16_t, std::int32_t> counts;
	std::set<std::uint16_t> picked;
	std::vector<TileInfo> nearby;
	// Counts calls, not pieces: one AddItem of 3 wood raises it by 1.
	int additions = 0;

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
	// Returns what could not be removed: with 3 in stock and 5 asked for, 3 go and 2 is returned.
	std::int32_t RemoveItem(std::uint16_t itemId, std::int32_t reduceCount, bool) override {
		const std::int32_t removed = std::min(reduceCount, counts[itemId]);
		counts[itemId] -= removed;
		return reduceCount - removed;
	}
	std::int32_t RemoveItem(std::string_view tag, std::int32_t reduceCount, bool update) override {
		// What one item cannot cover passes to the next, by rising id. For "sand", with 2 red, 3
		// white and 4 asked for, red gives 2, white gives 2 and 0 is returned. The inner call
		// writes to an entry that exists already, so the loop over the map stays valid.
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
	std::int32_t RemoveItemAt(std::int32_t, std::int32_t reduceCount, bool) override { return reduceCount; }
	ReadSortedSet<std::uint8_t> GetIndexs(std::string_view) const override {
		throw Error("This inventory has no slots");
	}
	void SetNeedRefreshStats() override {}
	IInventoryStats &GetInventoryStats() override { throw Error("This inventory has no stats"); }

private:
	static bool Has(std::uint16_t id, std::string_view tag) {
		const std::vector<std::string> &tags = ItemData(id).GetItem().tag;
		return std::ranges::find(tags, tag) != tags.end();
	}
};

} // namespace tolvaren::test
