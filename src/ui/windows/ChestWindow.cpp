/*
 * Shows the slots of the open chest in a window of the bag. The constructor makes chestCount slots
 * once, and the chest events then open or close the window or animate a slot. Closing runs both
 * ways: the close event brings the bag back, and when the bag changes to something else the chest
 * is closed.
 */
#include "ui/windows/ChestWindow.h"

#include "components/ChestWorldComponent.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/InventoryUIBehaviour.h"
#include "world/World.h"

namespace tolvaren {

ChestWindow::ChestWindow(const HudFrame &hud, WorldInventoryUI &inventory)
	: _chests(hud.world.GetComponent<ChestWorldComponent>()), _inventory(inventory),
	  _window(inventory.AddWindow("Chest Parent", "tolvaren:ui.hud.chest")) {
	engine::SceneObject &grid = AddSlotGrid(_window, "slots", {8, 5}, {0, HudFrame::margin});
	for (std::int32_t index = 0; index < SlotId::chestCount; index++)
		SetPlate(inventory.slots.Add(grid, SlotId::firstChest + index), {"UI/Inventory/s_crafting_slot"});

	_subscriptions = {
		_chests.onOpen.Listen([this] { Open(); }),
		_chests.onClose.Listen([this] { Close(); }),
		_chests.onSlotChanged.Listen([this](std::int32_t index, bool catchesEye) {
			if (catchesEye)
				_inventory.slots.At(SlotId::firstChest + index).PlayPointerDownAnimation();
		}),
	};
}

void ChestWindow::Open() {
	const auto count = static_cast<std::int32_t>(_chests.GetLocalSlots().size());
	// A chest of 10 slots shows indices 0 to 9 and hides the rest, which may still be active from
	// a larger chest.
	for (std::int32_t index = 0; index < SlotId::chestCount; index++)
		_inventory.slots.At(SlotId::firstChest + index).Object().SetActive(index < count);
	_inventory.OpenBag(*this, _window);
}

// The bag stays open and shows one of its own panels instead.
void ChestWindow::Close() {
	// If the bag has already changed to something else, this leaves that on screen.
	if (_window.ActiveSelf())
		_inventory.OpenBag();
}

void ChestWindow::OnBagChangeToElse() {
	_chests.CloseLocalChest();
}

} // namespace tolvaren
