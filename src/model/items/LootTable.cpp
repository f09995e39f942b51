/*
 * Builds loot tables and rolls what they give. The Add methods append an entry and return the
 * table or group, so calls can be chained. AddDropItem and SetGroupChance check their values at
 * once, so a bad entry throws while the table is being built and not when something drops. A roll
 * goes through the entries in order, first draws the chance, then the amount, and lets Scatter
 * split it.
 */
#include "model/items/LootTable.h"

#include "foundation/TolvarenRandom.h"
#include "model/items/ItemContent.h"
#include "model/items/LootTableMaster.h"

namespace tolvaren {

namespace {

void CheckLootItem(const LootTable::LootItem &loot) {
	if (loot.data.IsEmpty())
		throw Error("ItemData is not valid!");
	const Item &item = loot.data.GetItem();
	const auto fits = [&](std::int32_t count) { return count >= 1 && count <= item.maxStack; };
	if (!fits(loot.minDrop))
		throw Error("Min drop cannot be zero or lower and mindrop cannot be higher than maxStack");
	if (!fits(loot.maxDrop) || loot.maxDrop < loot.minDrop)
		throw Error("Max drop cannot be zero or lower and maxdrop cannot be higher than maxStack and maxdrop cannot be "
					"lower than mindrop");
	// Both at 0 means that the drop is not split. If only one of them is 0, the checks below
	// throw.
	if (loot.scatterDropMin == 0 && loot.scatterDropMax == 0)
		return;
	if (!fits(loot.scatterDropMin) || loot.scatterDropMin > loot.maxDrop)
		throw Error("scatter drop min is not valid!");
	if (!fits(loot.scatterDropMax) || loot.scatterDropMax < loot.scatterDropMin)
		throw Error("scatter drop max is not valid!" + item.idName);
}

// Calls `add` with parts of random size, or with the whole amount if partMin is below 1.
template<class Add>
void Scatter(std::int32_t amount, std::int32_t partMin, std::int32_t partMax, TolvarenRandom &random, Add &&add) {
	if (partMin < 1)
		return add(amount);
	if (amount < 1)
		return;
	// A part is split off only if at least 1 remains after it; otherwise the whole rest becomes
	// the last part. The parts thus add up to the amount, but the last may be smaller than
	// partMin: 10 in parts of 4 gives 4, 4 and 2. The loop ends because each part is at least 1.
	for (;;) {
		const std::int32_t part = random.NextInt(partMin, partMax + 1);
		if (amount - part < 1)
			return add(amount);
		add(part);
		amount -= part;
	}
}

} // namespace

LootTable::LootItemGroup &LootTable::LootItemGroup::AddDropItem(std::string_view item, std::int32_t minDrop,
	std::int32_t maxDrop, std::int32_t scatterDropMin, std::int32_t scatterDropMax) {
	const LootItem loot{ItemData::Create(item), minDrop, maxDrop, scatterDropMin, scatterDropMax};
	CheckLootItem(loot);
	dropItems.push_back(loot);
	return *this;
}

LootTable::LootItemGroup &LootTable::LootItemGroup::SetGroupChance(
	std::int32_t newChance, std::int32_t newOutOfChance) {
	if (newChance < 1)
		throw Error("dropchance cannot be zero");
	if (newOutOfChance < newChance)
		throw Error("drop out of chance cannot be higher than chance itself");
	chance = newChance;
	outOfChance = newOutOfChance;
	return *this;
}

LootTable &LootTable::Create(const std::string &lootKey) {
	return LootTableMaster::SetLootTable(lootKey, std::make_unique<LootTable>());
}

LootTable &LootTable::AddLootItem(const LootRow &row) {
	// The row becomes a group of its own, so its chance is rolled apart from those of other rows.
	LootItemGroup group;
	group.AddDropItem(row.item, row.minDrop, row.maxDrop, row.scatterDropMin, row.scatterDropMax);
	group.SetGroupChance(row.chance, row.outOfChance);
	return AddLootGroup(std::move(group));
}

LootTable &LootTable::AddLootGroup(LootItemGroup group) {
	dropGroups.push_back(std::move(group));
	return *this;
}

LootTable &LootTable::AddExperience(const LootExperience &experience) {
	experienceItems.push_back(experience);
	return *this;
}

void LootTable::GetLootItemInfo(std::vector<ItemInfo> &drops, TolvarenRandom &random) const {
	for (const LootItemGroup &group : dropGroups) {
		// NextInt leaves out its upper bound: with a chance of 1 in 200 it gives 0 to 199, and
		// only 0 passes. Equal values always pass. The roll decides for the whole group, while
		// each item in it draws its own count.
		if (random.NextInt(0, group.outOfChance) >= group.chance)
			continue;
		for (const LootItem &item : group.dropItems) {
			const std::int32_t count = random.NextInt(item.minDrop, item.maxDrop + 1);
			Scatter(count, item.scatterDropMin, item.scatterDropMax, random, [&](std::int32_t part) {
				drops.push_back({item.data, static_cast<std::int16_t>(part)});
			});
		}
	}
}

void LootTable::GetExperience(std::vector<std::int32_t> &experiences, TolvarenRandom &random) const {
	for (const LootExperience &entry : experienceItems) {
		if (random.NextInt(0, entry.outOfChance) >= entry.chance)
			continue;
		// Without the + 1 used for items, 5 to 10 gives 5 to 9 here.
		const std::int32_t amount = random.NextInt(entry.minExperience, entry.maxExperience);
		Scatter(amount, entry.scatterExperienceMin, entry.scatterExperienceMax, random,
			[&](std::int32_t part) { experiences.push_back(part); });
	}
}

} // namespace tolvaren
