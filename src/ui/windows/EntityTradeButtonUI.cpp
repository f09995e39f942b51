/*
 * Builds and fills one row of a trade list. Build makes the fixed parts once, while Show can be
 * called again with another offer and adds cost slots when the offer needs more than the row has.
 * Presses and hovers on the slots are raised as the row's own events, so its owner decides what
 * they do.
 */
#include "ui/windows/EntityTradeButtonUI.h"

#include "components/EntityUserInterfaceNode.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Format.h"
#include "model/TranslationContainer.h"
#include "model/items/Item.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/Descriptions.h"
#include "ui/inventory/DisplaySlotUI.h"

namespace tolvaren {

namespace {

constexpr float offerRim = 3;

// Indexed by whether the offer is sold out and whether it is chosen.
constexpr Plate offerPlates[2][2] = {
	{{"UI/Entity/s_entity_shop_button_background", 4}, {"UI/Entity/s_entity_active_shop_button_background", 4}},
	{{"UI/Entity/s_entity_empty_shop_button_background", 4},
		{"UI/Entity/s_entity_empty_active_shop_button_background", 4}},
};

const SceneTemplate tradeButton(EntityTradeButtonUI::templatePath, EntityTradeButtonUI::Build);

DisplaySlotUI &AddOfferSlot(engine::SceneObject &parent, float left) {
	DisplaySlotUI &slot = AddTemplate<DisplaySlotUI>(parent, DisplaySlotUI::templatePath);
	slot.Object().Require<engine::UiRect>().HangFromLeft(left);
	return slot;
}

} // namespace

void EntityTradeButtonUI::Build(engine::SceneObject &root) {
	auto &button = MakeListRow<EntityTradeButtonUI>(root, size);
	button._group = &root.Add<engine::CanvasGroup>();
	// The arrow, result, name and stock share one parent, so EnsureDisplayCost can move them past
	// the costs in one step.
	engine::SceneObject &reward = AddGroup(button.buttonImage->Object(), "reward", {{120, size.y}, {}, atLeft});
	button._reward = &reward.Require<engine::UiRect>();
	AddImage(reward, "arrow", {"UI/s_arrow_right"}, {{8, 8}, {2, 0}, atLeft});
	button._result = &AddOfferSlot(reward, 12);
	button._result->onPointerDown.Add([&button] { button.onResultPointerDown.Raise(); });
	Descriptions::OnHover(button._result->Object(), [&button] { button.onResultHovered.Raise(); });
	button._name = &AddText(reward, "name", "", {{86, 8}, {33, 4.5f}, atLeft});
	button._name->wrap = false;
	button._stock = &AddText(reward, "stock", "", {{86, 8}, {33, -4.5f}, atLeft});
}

// Cost slots are made on demand and then reused: after an offer with 3 costs, one with 1 keeps the
// three slots and hides two.
void EntityTradeButtonUI::EnsureDisplayCost(std::size_t count) {
	const auto leftOf = [](std::size_t index) { return offerRim + HudFrame::slotSize * static_cast<float>(index); };
	// Starts behind the slots that exist already, so that none gets its listeners twice. The index
	// is captured by value and stays that slot's position.
	for (std::size_t index = _costs.size(); index < count; index++) {
		DisplaySlotUI &cost = *_costs.emplace_back(&AddOfferSlot(buttonImage->Object(), leftOf(index)));
		cost.onPointerDown.Add([this, index] { onCostPointerDown.Raise(index); });
		Descriptions::OnHover(cost.Object(), [this, index] { onCostHovered.Raise(index); });
	}
	for (std::size_t index = 0; index < _costs.size(); index++)
		_costs[index]->Object().SetActive(index < count);
	// The reward goes where the next cost would stand: after two costs that is offerRim plus two
	// slot widths.
	_reward->SetAnchoredPosition({leftOf(count), 0});
}

void EntityTradeButtonUI::Show(const EntityTradeItem &trade, const IInventory &inventory, bool isChosen) {
	EnsureDisplayCost(trade.cost.size());
	for (std::size_t index = 0; index < trade.cost.size(); index++) {
		const EntityTradeItemCost &cost = trade.cost[index];
		_costs[index]->view.Show(cost.ShownStack());
		// Marks a cost that the inventory can't cover for even one trade, so the player sees which
		// part is missing.
		_costs[index]->SetLacking(cost.GetMaxTradeCount(inventory) < 1);
		_costs[index]->view.SetDimmed(false); // the whole offer is already pale, and the price must stay readable
	}
	_result->view.Show(trade.result.Stack());
	_name->text = trade.result.itemData.GetItem().GetDisplayName();

	const std::int32_t left = trade.stock.currentAvalaibleBought;
	const bool isSoldOut = left < 1;
	_stock->text = Format(TranslationContainer::GetTranslation(
							  isSoldOut ? "tolvaren:ui.hud.trade_sold_out" : "tolvaren:ui.hud.trade_left"),
		left);
	_stock->color = isSoldOut ? Color(1, 0.55f, 0.5f) : captionGold;
	// The flags serve as indices, false as 0 and true as 1: a sold-out offer that isn't chosen
	// takes offerPlates[1][0].
	SetPlate(*this, offerPlates[isSoldOut][isChosen]);
	_group->alpha = trade.GetMaxTradeCount(inventory) < 1 ? 0.65f : 1;
}

} // namespace tolvaren
