/*
 * Shows the local player's talk with a creature, either as a dialog or as a trade. Open reads the
 * talk and its node afresh each time, so it also works while the window is already on screen.
 * Closing runs both ways: the close event brings the bag back, and a change of the bag ends the
 * talk.
 */
#include "ui/windows/EntityWindow.h"

#include "components/EntityUserInterfaceWorldComponent.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/InventoryUIBehaviour.h"
#include "world/World.h"

namespace tolvaren {

namespace {

ImageUI &AddPortrait(engine::SceneObject &window) {
	constexpr float margin = HudFrame::margin, size = HudFrame::slotSize;
	ImageUI &frame = AddImage(window, "frame", slotPlate, {{size, size}, {margin, -margin}, atTopLeft});
	return AddImage(frame.Object(), "go_entity_title_image_ui", {""}, {{16, 16}});
}

TextRendererUI &AddNameBesidePortrait(engine::SceneObject &window) {
	TextRendererUI &name =
		AddText(window, "go_entity_title_text_ui", "", {{120, HudFrame::slotSize}, {26, -HudFrame::margin}, atTopLeft});
	name.color = captionGold;
	return name;
}

} // namespace

// The class must declare _window before the parts built inside it, as members are initialised in
// the order of their declaration.
EntityWindow::EntityWindow(const HudFrame &hud, WorldInventoryUI &inventory)
	: _interfaces(hud.world.GetComponent<EntityUserInterfaceWorldComponent>()), _inventory(inventory),
	  _window(inventory.AddWindow("go_entity_interface_ui", "")), _name(AddNameBesidePortrait(_window)),
	  _portrait(AddPortrait(_window)), _dialog(_window, _interfaces),
	  _trade(hud, _window, _interfaces, inventory.descriptions) {
	_subscriptions = {_interfaces.onOpen.Listen([this] { Open(); }), _interfaces.onClose.Listen([this] { Close(); })};
}

void EntityWindow::Open() {
	// Expects the talk and its node to exist, since both are dereferenced at once.
	const auto &talk = *_interfaces.GetLocalTalk();
	const EntityUserInterfaceNode &node = *_interfaces.TryGetInterfaceNode(talk.guid);
	const IInteractableEntity::Title title = IInteractableEntity::Of(node).MasterGetInterfaceTitle(node);
	_name.text = title.name;
	_portrait.Set(title.portraits, title.portrait);
	// Opening the window again would close it first, and so end the talk.
	if (!_window.ActiveSelf())
		_inventory.OpenBag(*this, _window);

	if (talk.isTrading) {
		_dialog.Hide();
		_trade.Show();
	} else {
		// Hiding the trade also ends its listening, so inventory changes don't refresh it during
		// the dialog.
		_trade.Hide();
		// The cast makes a negative index huge, so -1 fails the test just as 3 does with 3
		// interactions. Either way a default dialog is shown.
		const bool exists = static_cast<std::size_t>(talk.activeInteractDialog) < node.entityInteractions.size();
		_dialog.Show(exists ? node.entityInteractions[talk.activeInteractDialog] : EntityInteractDialog{});
	}
}

// The bag stays open and shows one of its own panels instead.
void EntityWindow::Close() {
	if (_window.ActiveSelf())
		_inventory.OpenBag();
}

void EntityWindow::OnBagChangeToElse() {
	// Stops the trade's refreshes before the talk that they read from is closed.
	_trade.Hide();
	_interfaces.CloseLocalInterface();
}

} // namespace tolvaren
