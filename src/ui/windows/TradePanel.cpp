/*
 * Lists the offers of the current talk and lets the player take the chosen one several times at
 * once. Pointer events choose or describe an offer by its index, and the offers are looked up anew
 * through Trades, since they may have changed. Show subscribes to changes of the trades and of the
 * inventory, both of which lead to Refresh, and Hide unsubscribes.
 */
#include "ui/windows/TradePanel.h"

#include "components/EntityUserInterfaceWorldComponent.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/PlayerInventory.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/Descriptions.h"

namespace tolvaren {

namespace {

constexpr float offersHeight = 83; // shows a part of the fourth offer, a hint that there are more

} // namespace

TradePanel::TradePanel(const HudFrame &hud, engine::SceneObject &window, EntityUserInterfaceWorldComponent &interfaces,
	Descriptions &descriptions)
	: _hud(hud), _interfaces(interfaces), _descriptions(descriptions),
	  _panel(AddGroup(window, "go_entity_trade_parent_ui", {})),
	  _offers(_panel, "go_entity_trade_mask_ui",
		  {{EntityTradeButtonUI::size.x, offersHeight}, {0, HudFrame::margin}, atBottom},
		  std::bind_front(&TradePanel::Connect, this)),
	  _repeat(_panel, "Offer", "Trade", "tolvaren:ui.hud.trade", [this] { return MaxCount(); }) {
	_repeat.Button().onPointerDownAction.Add(
		[this](auto &...) { _interfaces.TradeLocal(static_cast<std::int32_t>(_chosen), _repeat.Count()); });
}

// The listeners capture the index, so a button stands for a place in the list and not for a
// certain offer.
void TradePanel::Connect(EntityTradeButtonUI &button, std::size_t index) {
	button.onPointerDownAction.Add([this, index](auto &...) { Choose(index); });
	button.onCostPointerDown.Add([this, index](std::size_t cost) {
		Choose(index);
		DescribeCost(index, cost);
	});
	button.onResultPointerDown.Add([this, index] {
		Choose(index);
		DescribeResult(index);
	});
	button.onCostHovered.Add([this, index](std::size_t cost) { DescribeCost(index, cost); });
	button.onResultHovered.Add([this, index] { DescribeResult(index); });
}

// Does nothing once the talk has ended.
void TradePanel::DescribeResult(std::size_t offer) const {
	if (offer < Trades().size())
		_descriptions.SetAssetDescription(Trades()[offer].result.Stack());
}

void TradePanel::DescribeCost(std::size_t offer, std::size_t index) const {
	// The order matters: the costs are looked at only once the offer is known to exist.
	if (offer >= Trades().size() || index >= Trades()[offer].cost.size())
		return;
	const EntityTradeItemCost &cost = Trades()[offer].cost[index];
	// Custom texts count only when both are set; with just one of them the stack's description is
	// shown.
	if (cost.customTranslationName && cost.customTranslationDescription)
		_descriptions.SetAssetDescription(
			cost.customTranslationName->GetTranslation(), cost.customTranslationDescription->GetTranslation());
	else
		_descriptions.SetAssetDescription(cost.ShownStack());
}

void TradePanel::Show() {
	_panel.SetActive(true);
	const auto refresh = [this] { Refresh(); };
	_changes = {_interfaces.onTradesChanged.Listen(refresh), _hud.Player().inventory.onInventoryUpdate.Listen(refresh)};
	// Reset before Refresh, which marks the chosen offer and checks the count against it.
	_chosen = 0;
	_repeat.SetCount(1);
	Refresh();
	_offers.ScrollToTop();
}

void TradePanel::Hide() {
	_panel.SetActive(false);
	_changes = {};
}

// Empty without a talk, so that callers find no offer at any index. The span views the node's own
// offers, so take it anew for each use instead of keeping it.
std::span<const EntityTradeItem> TradePanel::Trades() const {
	const auto *talk = _interfaces.GetLocalTalk();
	return talk ? std::span(_interfaces.TryGetInterfaceNode(talk->guid)->entityTrades) : std::span<EntityTradeItem>();
}

void TradePanel::Choose(std::size_t index) {
	// Choosing the same offer again keeps the count that the player has set.
	if (std::exchange(_chosen, index) == index)
		return;
	_repeat.SetCount(1);
	Refresh();
}

std::int32_t TradePanel::MaxCount() const {
	const std::span<const EntityTradeItem> trades = Trades();
	// Covers an empty list, and one that has shrunk to the chosen index or below.
	if (_chosen >= trades.size())
		return 0;
	return std::min(trades[_chosen].GetMaxTradeCount(_hud.Player().inventory), PlayerInventory::maxCraftingRepeatCount);
}

void TradePanel::Refresh() {
	const PlayerInventory &inventory = _hud.Player().inventory;
	const std::span<const EntityTradeItem> trades = Trades();
	_offers.Resize(trades.size());
	for (std::size_t index = 0; index < trades.size(); index++)
		_offers[index].Show(trades[index], inventory, index == _chosen);

	const std::int32_t most = MaxCount();
	// A count that is too high falls back to 1, not to the maximum: 5 with 3 possible becomes 1.
	// With 0 possible the count is 1 as well, but the button is made unusable.
	if (_repeat.Count() > most)
		_repeat.SetCount(1);
	SetUsable(_repeat.Button(), most >= 1);
}

} // namespace tolvaren
