/*
 * Registers the template for the recipe widgets of CraftingPanel and refills such a widget, with
 * nothing left over from its former recipe.
 */
#include "ui/inventory/CraftingSlotUI.h"

#include "ui/ImageUI.h"
#include "ui/ScrollRectListenerUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

namespace {

constexpr Plate recipePlate{"UI/Inventory/s_crafting_slot"}, chosenRecipePlate{"UI/Inventory/s_crafting_slot_choosed"};

const SceneTemplate craftingSlot(CraftingSlotUI::templatePath, [](engine::SceneObject &root) {
	CraftingSlotUI &slot = MakeButton<CraftingSlotUI>(root, recipePlate);
	slot.view = ItemView::Add(slot.buttonImage->Object());
	root.Add<ScrollRectListenerUI>();
});

} // namespace

void CraftingSlotUI::SetData(const Recipe &recipe, bool canCraft, bool isChosen) {
	recipeId = recipe.registeredId;
	view.Show(recipe.result->GetGraphics());
	view.SetDimmed(!canCraft);
	view.SetRinged(isChosen);
	SetPlate(*this, isChosen ? chosenRecipePlate : recipePlate);
	// A chosen recipe keeps the full colour even if it cannot be made; then only its item is
	// dimmed.
	SetColor(canCraft || isChosen ? engine::white : Color(0.6f, 0.6f, 0.7f));
}

} // namespace tolvaren
