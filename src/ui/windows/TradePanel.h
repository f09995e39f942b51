#pragma once

#include "ui/inventory/RepeatPanel.h"
#include "ui/windows/ButtonList.h"
#include "ui/windows/EntityTradeButtonUI.h"

#include <span>

namespace tolvaren {

class Descriptions;
class EntityUserInterfaceWorldComponent;
struct HudFrame;

// The offers of the creature that the local player talks to, and beside them how often to take the chosen offer.
class TradePanel {
public:
	TradePanel(const HudFrame &hud, engine::SceneObject &window, EntityUserInterfaceWorldComponent &interfaces,
		Descriptions &descriptions);

	// Chooses the first offer.
	void Show();
	void Hide();

private:
	std::span<const EntityTradeItem> Trades() const;
	void Connect(EntityTradeButtonUI &button, std::size_t index);
	void DescribeCost(std::size_t offer, std::size_t index) const;
	void DescribeResult(std::size_t offer) const;
	void Choose(std::size_t index);
	std::int32_t MaxCount() const; // how often the chosen offer can be taken at once
	void Refresh();

	const HudFrame &_hud;
	EntityUserInterfaceWorldComponent &_interfaces;
	Descriptions &_descriptions;
	engine::SceneObject &_panel;
	ButtonList<EntityTradeButtonUI> _offers;
	RepeatPanel _repeat;
	std::size_t _chosen = 0;
	std::array<Subscription, 2> _changes;
};

} // namespace tolvaren
