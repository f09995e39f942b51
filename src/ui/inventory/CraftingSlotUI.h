#pragma once

#include "ui/ButtonUI.h"
#include "ui/inventory/ItemView.h"

namespace tolvaren {

// One recipe in the list of the crafting panel.
class CraftingSlotUI : public ButtonUI {
public:
	static constexpr const char *templatePath = "UI/Inventory/Crafting/Prefabs/go_crafting_slot_ui";

	ItemView view;
	std::int32_t recipeId = -1;

	void SetData(const Recipe &recipe, bool canCraft, bool isChosen);
};

} // namespace tolvaren
