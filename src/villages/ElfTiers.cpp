/*
 * Decides what an elf says and trades. GrantElfTiers goes through the tiers of the elf's job,
 * records each newly reached one in the node and adds a random part of its offers and sayings.
 * Draws within a tier don't repeat, and items or sayings that the node has already are left out.
 * The list stored under "tier" keeps repeated calls from granting a tier twice, so the function
 * can run whenever a talk opens.
 */
#include "villages/ElfTiers.h"

#include "components/EntityUserInterfaceWorldComponent.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "foundation/containers/WeightedList.h"
#include "io/TagCompound.h"
#include "model/ContentId.h"
#include "model/items/ItemContent.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

using enum ElfEntityJob;
using Amount = MinMax<std::int32_t>; // the maximum is exclusive, unless both are the same

// The keys of the tiers. Except for the first, each is also the key of the boss that has to be defeated.
constexpr std::string_view always = "default", afterRogue = "desert_rogue", afterDidedodez = "didedodez";
// Indexed by the value of ElfEntityJob, so the order must follow the enum. The keys become part of
// the sayings' types and translation keys.
constexpr const char *jobKeys[] = {"", "florist", "miner", "hunter"};

// How many sayings and offers an elf of this job gets with this tier.
struct ElfTier {
	ElfEntityJob job;
	// Also the name that GrantElfTiers passes to IsEntityDefeated, and a part of each saying's
	// type.
	std::string_view key;
	// Numbering starts at 0, so 6 stands for the endings _0 to _5. Raising it doesn't reach elves
	// that have been granted the tier already.
	int sayings; // how many the translations have; sayingsDrawn of them are picked
	Amount sayingsDrawn;
	// Counts items, each of which brings one offer: {2, 4} gives 2 or 3, and {1, 1} gives exactly
	// 1.
	Amount offersDrawn;
};

// The tiers of a job are granted in this order. A pair of job and key may stand here only once,
// because a second row would be skipped as already granted.
constexpr ElfTier elfTiers[] = {
	{Florist, always, 17, {9, 12}, {2, 4}},
	{Florist, afterRogue, 6, {3, 5}, {1, 2}},
	{Florist, afterDidedodez, 5, {2, 4}, {1, 1}},
	{Miner, always, 18, {9, 12}, {2, 4}},
	{Miner, afterRogue, 6, {3, 5}, {1, 1}},
	{Miner, afterDidedodez, 6, {3, 5}, {1, 1}},
	{Hunter, always, 17, {9, 12}, {2, 4}},
	{Hunter, afterRogue, 8, {3, 5}, {1, 3}},
	{Hunter, afterDidedodez, 6, {3, 5}, {1, 2}},
};

// Whether the elf sells the item for coins, or buys it with coins.
struct Dealing {
	std::string_view key;
	MinMax<float> restockSeconds; // real seconds until one purchase is back in stock
};
// MakeTrade tells the two apart by address, so an offer has to refer to one of these objects and
// not to a copy.
constexpr Dealing sells{"sell", {300, 600}}, buys{"buy", {250, 450}};

// Cost and result are the counts for one purchase.
struct ElfOffer {
	ElfEntityJob job;
	// Has to equal the key of a row in elfTiers with the same job, or the offer is never drawn.
	std::string_view tier;
	const Dealing &dealing;
	ContentId<ItemContent> item;
	// Relative to the other items of the same job and tier: rock with 2 is twice as likely in a
	// draw as marble_floor with 1.
	std::int32_t weight; // only the weight in the item's first row counts
	Amount stock;
	Amount cost;
	Amount result;
};

// The rows of one item must stand together: they count as one in the draw, so an elf gets only one of them.
const ElfOffer elfOffers[] = {
	{Florist, always, sells, "berry", 1, {5, 8}, {1, 1}, {8, 14}},
	{Florist, always, buys, "berry", 1, {2, 5}, {26, 47}, {1, 1}},
	{Florist, always, sells, "corn", 1, {5, 8}, {1, 1}, {7, 12}},
	{Florist, always, buys, "corn", 1, {2, 5}, {23, 38}, {1, 1}},
	{Florist, always, sells, "sapling", 1, {5, 8}, {1, 1}, {8, 14}},
	{Florist, always, sells, "chili", 1, {5, 8}, {1, 1}, {9, 14}},
	{Florist, always, buys, "chili", 1, {2, 5}, {26, 48}, {1, 1}},
	{Florist, always, buys, "pillaged_elf_remains", 1, {1, 3}, {7, 13}, {1, 1}},
	{Florist, afterRogue, sells, "forest_gift", 1, {2, 3}, {30, 40}, {1, 1}},
	{Florist, afterRogue, buys, "forest_gift", 1, {2, 3}, {3, 4}, {14, 20}},
	{Florist, afterRogue, sells, "life_flower", 1, {2, 3}, {1, 1}, {3, 6}},
	{Florist, afterRogue, buys, "life_flower", 1, {2, 3}, {9, 15}, {1, 1}},
	{Florist, afterRogue, sells, "ice_crystal_flower", 1, {2, 3}, {2, 4}, {1, 1}},
	{Florist, afterRogue, buys, "ice_crystal_flower", 1, {2, 3}, {8, 13}, {1, 1}},
	{Florist, afterDidedodez, sells, "soul_flower", 1, {1, 3}, {1, 1}, {2, 3}},
	{Florist, afterDidedodez, buys, "soul_flower", 1, {1, 3}, {12, 16}, {1, 1}},
	{Florist, afterDidedodez, sells, "chlorophyte_goo", 1, {1, 3}, {1, 1}, {1, 2}},
	{Florist, afterDidedodez, buys, "chlorophyte_goo", 1, {1, 3}, {3, 4}, {1, 1}},

	{Miner, always, sells, "rock", 2, {5, 7}, {1, 1}, {4, 7}},
	{Miner, always, sells, "coal_ore", 2, {3, 5}, {1, 2}, {2, 3}},
	{Miner, always, sells, "iron_ingot", 2, {3, 5}, {2, 4}, {1, 1}},
	{Miner, always, sells, "wood", 2, {6, 10}, {1, 1}, {13, 20}},
	{Miner, always, sells, "marble_floor", 1, {5, 7}, {1, 1}, {8, 10}},
	{Miner, always, sells, "marble_block", 1, {5, 7}, {1, 1}, {8, 10}},
	{Miner, always, sells, "granite_floor", 1, {5, 7}, {1, 1}, {6, 9}},
	{Miner, always, sells, "granite_block", 1, {5, 7}, {1, 1}, {6, 9}},
	{Miner, afterRogue, sells, "gold_ingot", 1, {2, 3}, {5, 7}, {1, 1}},
	{Miner, afterRogue, sells, "bottle", 1, {5, 10}, {1, 1}, {4, 7}},
	{Miner, afterDidedodez, sells, "sulfur_dust", 1, {9, 12}, {1, 2}, {1, 1}},
	{Miner, afterDidedodez, sells, "cobalt_ingot", 1, {1, 2}, {12, 14}, {1, 1}},

	{Hunter, always, sells, "chupacabra_meat", 1, {2, 4}, {1, 1}, {4, 7}},
	{Hunter, always, buys, "chupacabra_meat", 1, {1, 3}, {18, 23}, {1, 1}},
	{Hunter, always, sells, "wooden_torch", 1, {5, 10}, {1, 1}, {7, 14}},
	{Hunter, always, sells, "ice", 1, {4, 7}, {1, 1}, {5, 10}},
	{Hunter, always, sells, "bone", 1, {2, 4}, {1, 1}, {3, 7}},
	{Hunter, always, buys, "bone", 1, {1, 3}, {12, 14}, {1, 1}},
	{Hunter, always, sells, "wooden_arrow", 1, {6, 9}, {1, 1}, {9, 15}},
	{Hunter, always, sells, "string", 1, {2, 4}, {3, 5}, {8, 15}},
	{Hunter, always, buys, "string", 1, {1, 3}, {9, 15}, {1, 1}},
	{Hunter, afterRogue, sells, "forgotten_ash", 1, {1, 3}, {1, 2}, {1, 1}},
	{Hunter, afterRogue, buys, "forgotten_ash", 1, {1, 2}, {2, 3}, {1, 1}},
	{Hunter, afterRogue, sells, "leather_cloth", 1, {1, 3}, {3, 6}, {4, 7}},
	{Hunter, afterRogue, buys, "leather_cloth", 1, {1, 2}, {3, 5}, {1, 1}},
	{Hunter, afterRogue, sells, "skull", 1, {1, 3}, {3, 6}, {1, 2}},
	{Hunter, afterRogue, sells, "bacteria_sample", 1, {1, 3}, {1, 3}, {1, 3}},
	{Hunter, afterRogue, sells, "icy_essence", 1, {1, 3}, {3, 6}, {1, 2}},
	{Hunter, afterRogue, sells, "spider_fang", 1, {1, 3}, {7, 8}, {1, 2}},
	{Hunter, afterDidedodez, sells, "clueless_soul", 1, {1, 2}, {1, 1}, {1, 2}},
	{Hunter, afterDidedodez, buys, "clueless_soul", 1, {1, 2}, {3, 4}, {1, 1}},
	{Hunter, afterDidedodez, sells, "icy_soul", 1, {1, 2}, {1, 2}, {1, 1}},
	{Hunter, afterDidedodez, buys, "icy_soul", 1, {1, 2}, {2, 3}, {1, 1}},
	{Hunter, afterDidedodez, sells, "merscale", 1, {1, 2}, {1, 1}, {1, 2}},
	{Hunter, afterDidedodez, buys, "merscale", 1, {1, 2}, {2, 4}, {1, 1}},
};

const ContentId<ItemContent> garudaCoin{"garuda_coin"};

// The offers of this tier, grouped by item, without the items that the elf deals in already.
WeightedList<std::vector<const ElfOffer *>> FindNewItems(const EntityUserInterfaceNode &node, const ElfTier &tier) {
	std::vector<std::vector<const ElfOffer *>> groups;
	for (const ElfOffer &offer : elfOffers) {
		// Tests the start of the type, so berry matches both berry_sell and berry_buy. It would
		// also match a longer id with the same start, as ice does with ice_crystal_flower; those
		// two belong to different jobs.
		const auto isOfItem = [&](const EntityTradeItem &trade) { return trade.type.starts_with(offer.item.idName); };
		if (offer.job != tier.job || offer.tier != tier.key || std::ranges::any_of(node.entityTrades, isOfItem))
			continue;
		// Starts a new group when the item differs from that of the last group: the two rows of
		// berry share one, and sapling gets its own.
		if (groups.empty() || groups.back().front()->item.idName != offer.item.idName)
			groups.emplace_back();
		groups.back().push_back(&offer);
	}
	WeightedList<std::vector<const ElfOffer *>> items;
	for (const std::vector<const ElfOffer *> &group : groups)
		items.Add(group, group.front()->weight);
	return items;
}

EntityTradeItem MakeTrade(World &world, const ElfOffer &offer) {
	TolvarenRandom &random = world.Random();
	const auto [soonest, latest] = offer.dealing.restockSeconds;
	// Drawn once and used for both stock amounts below, so that they start out equal.
	const std::int32_t stock = random.NextInt(offer.stock);
	// Drawn for each trade, so two offers with the same dealing can differ in their cooldown.
	const float cooldown = random.NextFloat(WorldTime::ScaleTime(soonest), WorldTime::ScaleTime(latest));
	// Decides which side the coins are on. The sells row of corn costs 1 coin and gives 7 to 11
	// corn; the buys row costs 23 to 37 corn and gives 1 coin.
	const bool isSold = &offer.dealing == &sells;
	// Gives types such as corn_buy, whose start FindNewItems compares with the item's id.
	return {.type = Format("{0}_{1}", offer.item.idName, offer.dealing.key),
		.stock = {stock, stock, cooldown, world.Time().second},
		.cost = {{ItemData(isSold ? garudaCoin : offer.item), random.NextInt(offer.cost)}},
		.result = {ItemData(isSold ? offer.item : garudaCoin), random.NextInt(offer.result)}};
}

std::vector<std::string> FindNewSayings(const EntityUserInterfaceNode &node, const ElfTier &tier) {
	std::vector<std::string> types;
	for (int index = 0; index < tier.sayings; index++) {
		// For a miner's second tier this gives wisdom_miner_desert_rogue_0 to
		// wisdom_miner_desert_rogue_5. ElfEntity::ServerMasterChooseDialog recognises sayings by
		// the leading wisdom_, so change both together.
		std::string type = Format("wisdom_{0}_{1}_{2}", jobKeys[static_cast<int>(tier.job)], tier.key, index);
		if (std::ranges::count(node.entityInteractions, type, &EntityInteractDialog::type) == 0)
			types.push_back(std::move(type));
	}
	return types;
}

// The type doubles as the end of the translation key. The answers are the same for each saying,
// and the second one is marked to open the shop.
EntityInteractDialog MakeSaying(const std::string &type) {
	return {type, Translation("tolvaren:elfDialog." + type),
		{{.answer = Translation("tolvaren:elfInteraction.wisdom")},
			{.answer = Translation("tolvaren:elfInteraction.open_shop"), .openShop = true}}};
}

void AddFromTierToNode(World &world, EntityUserInterfaceNode &node, const ElfTier &tier) {
	const auto &interfaces = world.GetComponent<EntityUserInterfaceWorldComponent>();
	TolvarenRandom &random = world.Random();
	std::int32_t offers = random.NextInt(tier.offersDrawn);
	std::int32_t sayings = random.NextInt(tier.sayingsDrawn);

	// The list is made once and shrinks with each draw. The loop ends early when the items run
	// out, so a tier may add fewer offers than the number drawn.
	for (auto items = FindNewItems(node, tier); offers > 0 && items.Count() > 0; offers--) {
		// Held as a copy, because the group is removed from the list before its rows are used.
		const std::vector<const ElfOffer *> rows = items.Get(random.NextInt(0, items.WeightCount()));
		items.Remove(rows);
		// The rows of an item have equal chances, whatever their weights: berry is sold or bought
		// with 1 in 2 each.
		interfaces.RegisterTradeItem(node, MakeTrade(world, *rows[random.NextInt(0, static_cast<int>(rows.size()))]));
	}
	for (std::vector<std::string> types = FindNewSayings(node, tier); sayings > 0 && !types.empty(); sayings--) {
		const auto type = types.begin() + random.NextInt(0, static_cast<int>(types.size()));
		// Has to come before the erase, which invalidates the iterator.
		interfaces.RegisterInteraction(node, MakeSaying(*type));
		types.erase(type);
	}
}

} // namespace

void GrantElfTiers(World &world, EntityUserInterfaceNode &node, ElfEntityJob job) {
	// A copy of the stored list, so each new tier has to be written back below.
	auto granted = node.aditionalData->GetDeserialize<std::vector<std::string>>("tier");
	for (const ElfTier &tier : elfTiers) {
		// The first tier needs no defeated boss. A job without rows in elfTiers, such as None,
		// passes through the loop without any change.
		if (tier.job != job || std::ranges::count(granted, tier.key) > 0 ||
			(tier.key != always && !world.Entities().IsEntityDefeated(tier.key)))
			continue;
		granted.emplace_back(tier.key);
		// Written before RegisterUpdateAditionalData, so that the data registered there include
		// the new tier.
		node.aditionalData->SetSerialize("tier", granted);
		world.GetComponent<EntityUserInterfaceWorldComponent>().RegisterUpdateAditionalData(node);
		AddFromTierToNode(world, node, tier);
	}
}

} // namespace tolvaren
