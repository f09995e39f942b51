#pragma once

#include "ui/inventory/WorldInventoryUI.h"

namespace tolvaren {

class ChestWorldComponent;

// The slots of the chest that the local player has open, above the bag.
class ChestWindow final : public WorldInventoryUI::IInventoryBagListener {
public:
	ChestWindow(const HudFrame &hud, WorldInventoryUI &inventory);

	void OnBagChangeToElse() override;

private:
	void Open();
	void Close();

	ChestWorldComponent &_chests;
	WorldInventoryUI &_inventory;
	engine::SceneObject &_window;
	std::array<Subscription, 3> _subscriptions;
};

} // namespace tolvaren
