/*
 * Works out how often an offer can be bought, takes its price and refills its stock, and turns
 * dialogs and offers into tags and back. The number of purchases is the smallest of several
 * limits, and paying relies on the caller having kept to it. The serializers nest: a node has
 * lists of dialogs and offers, which in turn contain answers, costs, a result and a stock. Offers
 * are checked as they are read.
 */
#include "components/EntityUserInterfaceNode.h"

#include "foundation/Format.h"
#include "io/TagSerializers.h"
#include "model/actors/EntityContent.h"
#include "model/items/IInventory.h"
#include "model/items/ItemContent.h"

#include <cmath>
#include <limits>

namespace tolvaren {

std::int32_t EntityTradeItemCost::GetMaxTradeCount(const IInventory &inventory) const {
	// The division rounds down: 7 pieces at a count of 3 pay twice. The count must not be 0, which
	// CheckTradedStack ensures for offers that were read.
	return (useTag ? inventory.GetItemCount(tag.value_or("")) : inventory.GetItemCount(itemData.id)) / count;
}

// The caller keeps `times` within GetMaxTradeCount, so that times * count is no more than the
// inventory holds.
void EntityTradeItemCost::Pay(std::int32_t times, IInventory &inventory) const {
	if (useTag)
		inventory.RemoveItem(tag.value_or(""), times * count, true);
	else
		inventory.RemoveItem(itemData.id, times * count, true);
}

ItemInfo EntityTradeItemCost::ShownStack() const {
	const auto pieces = static_cast<std::int16_t>(count);
	if (!useTag)
		return {itemData, pieces};
	const std::vector<std::uint16_t> &tagged = ItemContent::GetPhaseTwoTaggedItems(tag.value_or(""));
	return tagged.empty() ? ItemInfo::empty : ItemInfo(ItemData(tagged.front()), pieces);
}

bool EntityTradeStock::Restock(double now) {
	if (currentAvalaibleBought < maxAvalaibleBought) {
		// With 3 of 10 left, a cooldown of 360 and 800 seconds gone, 2 are due: the stock becomes
		// 5 and the clock moves on by 720, which leaves 80 seconds over.
		const double due = std::floor((now - currentBoughtUpdatedTime) / boughtCooldown);
		// A cooldown of 0 gives infinity or NaN here, and a clock ahead of `now` gives a negative
		// number; both leave the stock alone.
		if (!std::isfinite(due) || due < 1)
			return false;
		if (const double filled = currentAvalaibleBought + due; filled < maxAvalaibleBought) {
			// Time left over after the last full cooldown counts towards the next one.
			currentAvalaibleBought = static_cast<std::int32_t>(filled);
			currentBoughtUpdatedTime += static_cast<float>(due) * boughtCooldown;
			return true;
		}
		currentAvalaibleBought = maxAvalaibleBought;
	}
	// A full stock restarts its clock at each call, so time that passed while it was full does not
	// refill later purchases.
	currentBoughtUpdatedTime = now;
	return true;
}

std::int32_t EntityTradeItem::GetMaxTradeCount(const IInventory &inventory) const {
	// With a maxStack of 99, 5 left in stock and parts that can be paid 3 and 7 times, the answer
	// is 3.
	std::int32_t most = std::min<std::int32_t>(result.itemData.GetItem().maxStack, stock.currentAvalaibleBought);
	for (const EntityTradeItemCost &part : cost)
		most = std::min(most, part.GetMaxTradeCount(inventory));
	return most;
}

const IInteractableEntity &IInteractableEntity::Of(const EntityUserInterfaceNode &node) {
	const Entity &kind = EntityContent::GetEntity(node.entityMasterId);
	if (const auto *interactable = dynamic_cast<const IInteractableEntity *>(&kind))
		return *interactable;
	throw BadCastError("Nobody can talk to " + kind.idName);
}

namespace {

using NodeTag = std::shared_ptr<TagCompound>;

const RecordTagSerializer answerTagSerializer{TagField{"answer", &EntityInteractionItem::answer},
	TagField{"target_dialog", &EntityInteractionItem::targetDialog},
	TagField{"open_shop", &EntityInteractionItem::openShop}};
const RecordTagSerializer dialogTagSerializer{TagField{"type", &EntityInteractDialog::type},
	TagField{"content", &EntityInteractDialog::content}, TagField{"interacts", &EntityInteractDialog::interacts}};
const RecordTagSerializer tradeCostTagSerializer{
	TagField{"custom_translation_name", &EntityTradeItemCost::customTranslationName},
	TagField{"custom_translation_description", &EntityTradeItemCost::customTranslationDescription},
	TagField{"item_data", &EntityTradeItemCost::itemData}, TagField{"use_tag", &EntityTradeItemCost::useTag},
	TagField{"tag", &EntityTradeItemCost::tag}, TagField{"count", &EntityTradeItemCost::count}};
const RecordTagSerializer tradeResultTagSerializer{
	TagField{"item_data", &EntityTradeItemResult::itemData}, TagField{"count", &EntityTradeItemResult::count}};
const RecordTagSerializer tradeStockTagSerializer{
	TagField{"current_avalaible_bought", &EntityTradeStock::currentAvalaibleBought},
	TagField{"max_avalaible_bought", &EntityTradeStock::maxAvalaibleBought},
	TagField{"bought_cooldown", &EntityTradeStock::boughtCooldown},
	TagField{"current_bought_updated_time", &EntityTradeStock::currentBoughtUpdatedTime}};

const ArrayTagSerializer<EntityInteractionItem> answersTagSerializer;
const ArrayTagSerializer<EntityInteractDialog> dialogsTagSerializer;
const ArrayTagSerializer<EntityTradeItemCost> tradeCostsTagSerializer;
const ArrayTagSerializer<EntityTradeItem> tradesTagSerializer;

// The upper limit is 32767, so that Stack and ShownStack keep the count when they narrow it to 16
// bits.
void CheckTradedStack(ItemData item, std::int32_t count) {
	if (!ItemContent::Exists(item.id) || count < 1 || count > std::numeric_limits<std::int16_t>::max())
		throw OutOfRangeError(Format("An offer cannot have item {0} with count {1}", item.id, count));
}

// The tags are nested differently from the struct: cost and result share the compound
// `cost_result`, and the stock is called `bought`.
struct TradeTagSerializer : TagValueSerializer<EntityTradeItem, NodeTag> {
	NodeTag Serialize(const EntityTradeItem &trade) const override {
		const NodeTag tag = std::make_shared<TagCompound>(), terms = std::make_shared<TagCompound>();
		terms->SetSerialize("cost", trade.cost);
		terms->SetSerialize("result", trade.result);
		tag->SetSerialize("type", trade.type);
		tag->SetSerialize("bought", trade.stock);
		tag->SetSerialize("cost_result", terms);
		return tag;
	}
	EntityTradeItem Deserialize(const NodeTag &tag) const override {
		const auto terms = tag->GetDeserialize<NodeTag>("cost_result");
		EntityTradeItem trade{tag->GetDeserialize<std::string>("type"), tag->GetDeserialize<EntityTradeStock>("bought"),
			terms->GetDeserialize<std::vector<EntityTradeItemCost>>("cost"),
			terms->GetDeserialize<EntityTradeItemResult>("result")};
		// A part paid by tag is checked too, so its itemData must name an existing item even
		// though the price ignores it.
		for (const EntityTradeItemCost &cost : trade.cost)
			CheckTradedStack(cost.itemData, cost.count);
		CheckTradedStack(trade.result.itemData, trade.result.count);
		return trade;
	}
};
const TradeTagSerializer tradeTagSerializer;

// NodeOf looks for the keys of both lists by name before it reads a node, so a renamed key has to
// change there too.
const RecordTagSerializer nodeTagSerializer{TagField{"entity_master_id", &EntityUserInterfaceNode::entityMasterId},
	TagField{"guid", &EntityUserInterfaceNode::guid},
	TagField{"aditional_data", &EntityUserInterfaceNode::aditionalData},
	TagField{"entity_interactions", &EntityUserInterfaceNode::entityInteractions},
	TagField{"entity_trades", &EntityUserInterfaceNode::entityTrades}};

} // namespace

} // namespace tolvaren
