#pragma once

#include "ui/ButtonUI.h"

#include <vector>

namespace engine {
class CanvasGroup;
}

namespace tolvaren {

class DisplaySlotUI;
class IInventory;
class TextRendererUI;
struct EntityTradeItem;

// One offer, from left to right: the price, an arrow, the item, and its name above the stock.
class EntityTradeButtonUI : public ButtonUI {
public:
	static constexpr const char *templatePath = "UI/Entity/Prefabs/go_entity_trade_button_ui";
	static constexpr Vector2 size{144, 24};

	// The argument is the index of the cost.
	Event<std::size_t> onCostPointerDown, onCostHovered;
	Event<> onResultPointerDown, onResultHovered;

	void Show(const EntityTradeItem &trade, const IInventory &inventory, bool isChosen);

	static void Build(engine::SceneObject &root);

private:
	void EnsureDisplayCost(std::size_t count);

	engine::CanvasGroup *_group = nullptr;
	std::vector<DisplaySlotUI *> _costs;
	engine::UiRect *_reward = nullptr; // everything to the right of the costs
	DisplaySlotUI *_result = nullptr;
	TextRendererUI *_name = nullptr;
	TextRendererUI *_stock = nullptr;
};

} // namespace tolvaren
