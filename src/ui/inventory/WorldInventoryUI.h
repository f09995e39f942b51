#pragma once

#include "ui/inventory/BagPanel.h"
#include "ui/inventory/CharacterPanel.h"
#include "ui/inventory/CraftingPanel.h"
#include "ui/inventory/Descriptions.h"
#include "ui/inventory/EquipmentPanel.h"
#include "ui/inventory/SlotWidgets.h"

namespace tolvaren {

// The bag and what opens above it: one of its own three panels, or the window of something in the world,
// such as a chest.
class WorldInventoryUI {
public:
	// The owner of a window above the bag.
	class IInventoryBagListener {
	public:
		// Called before the bag hides the owner's window, and when OpenBag is called for a window already shown.
		virtual void OnBagChangeToElse() = 0;

	protected:
		~IInventoryBagListener() = default;
	};

	enum class Panel { Crafting, Equipment, Character };

	explicit WorldInventoryUI(const HudFrame &hud);

	// A hidden panel above the bag, with room for 8 x 5 slots below its title, which may be a key of the translations.
	engine::SceneObject &AddWindow(const std::string &name, const std::string &title) const;

	bool IsOpenBag() const { return _window != nullptr; }
	// Shows the bag's own panel that was chosen last, or a listener's window. Does nothing without a local player.
	void OpenBag();
	void OpenBag(IInventoryBagListener &listener, engine::SceneObject &window);
	void CloseBag();
	void OpenCloseBag() { IsOpenBag() ? CloseBag() : OpenBag(); }

	// Does nothing while the bag is closed or shows a listener's window.
	void ChoosePanel(Panel panel);
	bool IsShown(Panel panel) const { return _window == &WindowOf(panel); }
	ButtonUI &ChooserOf(Panel panel) const;

	void OnLocalPlayerSpawn();
	void Update();

private:
	engine::SceneObject &WindowOf(Panel panel) const { return *_panels[static_cast<std::size_t>(panel)]; }
	void AddChoosers();
	void PlaceChoosers() const;
	void Show(engine::SceneObject *window, IInventoryBagListener *listener);

	const HudFrame &_hud;
	std::array<engine::SceneObject *, 3> _panels;
	std::array<ExpandedButtonUI *, 3> _choosers{};
	engine::SceneObject &_chooserParent;
	Panel _chosenPanel = Panel::Crafting;
	engine::SceneObject *_window = nullptr; // null while the bag is closed
	IInventoryBagListener *_listener = nullptr;

public:
	Descriptions descriptions;
	SlotWidgets slots;
	BagPanel bag;
	CraftingPanel crafting;
	EquipmentPanel equipment;
	CharacterPanel character;
};

} // namespace tolvaren
