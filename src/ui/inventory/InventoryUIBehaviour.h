#pragma once

#include "player/inventory/SlotId.h"
#include "ui/Widgets.h"
#include "ui/inventory/ItemView.h"

#include <optional>

namespace tolvaren {

inline constexpr Plate slotPlate{"UI/Inventory/s_inventory_slot"};

// A slot of hand, bag, body or chest, or the dragged stack. What double presses and drags do is up to SlotActions; see
// SlotWidgets.
class InventoryUIBehaviour : public ButtonUI {
public:
	static constexpr double quickActionThresholdTime = 0.175; // real seconds

	std::int32_t slotId = SlotId::none;
	ItemView view;
	// Raised by a second press within quickActionThresholdTime.
	Event<> quickActionEvent;

	static const char *TemplatePath(std::int32_t slotId);

	ItemInfo ActiveInfo() const { return _activeInfo; }
	void SetItem(ItemInfo info);
	void SetActiveSlot(bool isActive); // marks the slot whose item is held

	void OnPointerDown(engine::PointerData &pointer) override;
	void OnDisable() override;

private:
	ItemInfo _activeInfo;
	std::optional<double> _firstPress;
};

} // namespace tolvaren
