/*
 * Ties together the bag, the three panels above it, and windows that others open there. Opening,
 * closing and choosing all end in Show, the one place that changes _window and _listener, so
 * sounds, visibility and the marked chooser stay in step. _window being null means that the bag is
 * closed; _listener is set only while someone else's window is shown. The widgets are built hidden
 * in the constructor, the parts that depend on the player follow in OnLocalPlayerSpawn, and Update
 * then refreshes the slots and the panel in view.
 */
#include "ui/inventory/WorldInventoryUI.h"

#include "audio/SoundPlayer.h"
#include "engine/widgets/UiRect.h"
#include "model/actors/PlayerCharacterType.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"
#include "world/World.h"

#include <utility>

namespace tolvaren {

namespace {

constexpr float bagWindowHeight = 110;

} // namespace

// Members are built in the order of their declaration, which matters here: AddWindow reads _hud,
// WindowOf reads _panels, and descriptions and slots are handed to the members after them. Moving
// a declaration in the header can pass on something not yet built.
WorldInventoryUI::WorldInventoryUI(const HudFrame &hud)
	: _hud(hud), _panels{&AddWindow("Crafting Parent", "tolvaren:ui.hud.crafting"),
					 &AddWindow("go_accesories_parent_ui", "tolvaren:ui.hud.equipment"),
					 &AddWindow("go_character_change_parent_ui", "tolvaren:ui.hud.heroes")},
	  _chooserParent(AddGroup(hud.middle, "go_default_other_inventory_ui", {})), descriptions(hud),
	  slots(hud, descriptions), bag(hud, slots, descriptions), crafting(hud, WindowOf(Panel::Crafting), descriptions),
	  equipment(hud, WindowOf(Panel::Equipment), slots), character(hud, WindowOf(Panel::Character)) {
	AddChoosers();
	bag.OpenCloseButton().onPointerDownAction.Add([this](auto &...) { OpenCloseBag(); });
	// Sets the closed state directly, because Show returns early without a local player and also
	// skips these calls when nothing opens or closes.
	bag.SetOpen(false);
	descriptions.SetBagOpen(false);
	_chooserParent.SetActive(false);
}

engine::SceneObject &WorldInventoryUI::AddWindow(const std::string &name, const std::string &title) const {
	engine::SceneObject &window =
		AddPanel(_hud.middle, name, {{HudFrame::bagWidth, bagWindowHeight}, {0, BagPanel::height}, atBottom});
	AddText(window, "title", title, {{-10, 8}, {0, -5}, atTop}).color = captionGold;
	window.SetActive(false);
	return window;
}

void WorldInventoryUI::AddChoosers() {
	// In the order of Panel, since the index of a button is cast to the panel it opens.
	const std::pair<const char *, const char *> namesAndIcons[] = {
		{"go_crafting_choose_button_ui", "UI/Inventory/s_choose_crafting"},
		{"go_accesories_choose_button_ui", "UI/Inventory/s_choose_equipment"},
		{"go_character_change_choose_button_ui", ""}, // shows the player's hero
	};
	for (std::size_t index = 0; index < _choosers.size(); index++) {
		const auto [name, icon] = namesAndIcons[index];
		_choosers[index] = &AddIconButton(_chooserParent, name, icon, {{18, 18}, {}, atTop});
		_choosers[index]->onPointerDownAction.Add([this, index](auto &...) { ChoosePanel(static_cast<Panel>(index)); });
	}
}

// Puts the buttons in a column beside the panel, or in a row if the game's window is narrow, to leave room for the
// descriptions.
void WorldInventoryUI::PlaceChoosers() const {
	constexpr float pitch = HudFrame::slotSize + 1, beside = -HudFrame::bagWidth / 2 - 10;
	const bool isColumn = _hud.HasWideSides();
	// The row starts two steps further left, so that its third button ends up at `beside`, clear
	// of the bag's width.
	Vector2 offset = isColumn ? Vector2(beside, -8) : Vector2(beside - 2 * pitch, -HudFrame::margin);
	for (const ExpandedButtonUI *chooser : _choosers) {
		chooser->Rect().SetAnchoredPosition(offset);
		offset += isColumn ? Vector2(0, -pitch) : Vector2(pitch, 0);
	}
}

ButtonUI &WorldInventoryUI::ChooserOf(Panel panel) const {
	return *_choosers[static_cast<std::size_t>(panel)];
}

void WorldInventoryUI::OpenBag() {
	Show(&WindowOf(_chosenPanel), nullptr);
}

void WorldInventoryUI::OpenBag(IInventoryBagListener &listener, engine::SceneObject &window) {
	Show(&window, &listener);
}

void WorldInventoryUI::CloseBag() {
	Show(nullptr, nullptr);
}

void WorldInventoryUI::ChoosePanel(Panel panel) {
	// The choice is kept in _chosenPanel, so a bag that is closed and opened again returns to the
	// same panel.
	if (!IsOpenBag() || _listener)
		return;
	_chosenPanel = panel;
	OpenBag();
}

void WorldInventoryUI::Show(engine::SceneObject *window, IInventoryBagListener *listener) {
	if (!_hud.world.Players().GetLocalPlayer())
		return;
	// The listener is cleared before it is told, so if it calls back into Show, for instance to
	// close the bag, it is not told a second time.
	if (IInventoryBagListener *former = std::exchange(_listener, nullptr))
		former->OnBagChangeToElse();
	_listener = listener;

	// Replacing one window by another while the bag is open plays no sound and leaves the bag as
	// it is.
	if (const bool opens = window != nullptr; opens != IsOpenBag()) {
		SoundPlayer::Play(opens ? "aud_inventory_open_0" : "aud_inventory_close_0", SoundType::UI);
		bag.SetOpen(opens);
		descriptions.SetBagOpen(opens);
	}
	// Opening the window already shown does not switch it off and on again.
	if (_window && _window != window)
		_window->SetActive(false);
	_window = window;
	if (window)
		window->SetActive(true);

	// The choosers switch between the bag's own panels, so they are hidden beside a listener's
	// window.
	descriptions.avoidsChoosers = window && !listener;
	_chooserParent.SetActive(window && !listener);
	// With the bag closed, `window` is null and matches no panel, which leaves each button
	// unmarked.
	for (std::size_t index = 0; index < _choosers.size(); index++)
		SetChosen(*_choosers[index], _panels[index] == window);
}

void WorldInventoryUI::OnLocalPlayerSpawn() {
	slots.OnLocalPlayerSpawn();
	crafting.OnLocalPlayerSpawn();
	equipment.OnLocalPlayerSpawn();
	character.OnLocalPlayerSpawn();
}

void WorldInventoryUI::Update() {
	slots.Update();
	descriptions.Update();
	bag.Update(); // may hide what its buttons have just described
	PlaceChoosers();
	// The last chooser is that of Panel::Character, created without an icon; setting it here
	// follows a change of hero.
	_choosers.back()->buttonItemImage->Set(_hud.Player().CharacterType().uiTexture);
	// Only the panel in view is refreshed, and none while the bag is closed or shows another
	// window.
	if (IsShown(Panel::Crafting))
		crafting.Update();
	else if (IsShown(Panel::Equipment))
		equipment.Update();
	else if (IsShown(Panel::Character))
		character.Update();
}

} // namespace tolvaren
