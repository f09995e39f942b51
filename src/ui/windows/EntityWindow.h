#pragma once

#include "ui/inventory/WorldInventoryUI.h"
#include "ui/windows/DialogPanel.h"
#include "ui/windows/TradePanel.h"

namespace tolvaren {

class EntityUserInterfaceWorldComponent;
class ImageUI;
class TextRendererUI;

// The creature that the local player talks to, above the bag: its portrait and name, and below them either what it says
// or what it trades.
class EntityWindow final : public WorldInventoryUI::IInventoryBagListener {
public:
	EntityWindow(const HudFrame &hud, WorldInventoryUI &inventory);

	void OnBagChangeToElse() override;

private:
	void Open();
	void Close();

	EntityUserInterfaceWorldComponent &_interfaces;
	WorldInventoryUI &_inventory;
	engine::SceneObject &_window;
	TextRendererUI &_name;
	ImageUI &_portrait;
	DialogPanel _dialog;
	TradePanel _trade;
	std::array<Subscription, 2> _subscriptions;
};

} // namespace tolvaren
