/*
 * Joins the HUD's widgets into one view of a world and governs when they run. Build creates them,
 * the local player's spawn shows them, that player's leaving hides them, and Close destroys them.
 * Being shown is the gate for input, drawing and updates, so the widgets are not asked about a
 * player who is absent. Input is collected into the controls separately from Update, which
 * refreshes the widgets in a fixed order.
 */
#include "ui/hud/WorldUI.h"

#include "engine/system/Input.h"
#include "engine/widgets/Ui.h"
#include "player/Controls.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotId.h"
#include "ui/Widgets.h"
#include "ui/hud/BossBar.h"
#include "ui/hud/DashButtons.h"
#include "ui/hud/HudFrame.h"
#include "ui/hud/SkillButtons.h"
#include "ui/hud/WorldCombatUI.h"
#include "ui/hud/WorldSurvivalUI.h"
#include "ui/hud/WorldTutorial.h"
#include "ui/inventory/OptionButtonUI.h"
#include "ui/inventory/WorldInventoryUI.h"
#include "ui/windows/ChestWindow.h"
#include "ui/windows/EntityWindow.h"
#include "world/World.h"

namespace tolvaren {

// The order of the members matters: they are built from top to bottom and take references to those
// above, such as the inventory's descriptions for the combat display. They are destroyed in
// reverse, so the subscriptions go first and the frame last.
struct WorldUI::Parts {
	Parts(World &world, engine::SceneObject &canvasArea, engine::SceneObject &area) : hud(world, canvasArea, area) {}

	HudFrame hud;
	WorldInventoryUI inventory{hud};
	ChestWindow chest{hud, inventory};
	EntityWindow entity{hud, inventory};
	WorldSurvivalUI survival{hud};
	WorldCombatUI combat{hud, inventory.descriptions};
	BossBar boss{hud};
	SkillButtons skills{hud};
	DashButtons dash{hud};
	WorldTutorial tutorial{hud, inventory};
	Subscription playerSpawn;
	Subscription playerQuit;
};

WorldUI &WorldUI::Build(engine::SceneObject &area, World &world) {
	WorldUI &ui = AddGroup(area, "WorldUI", {}).Add<WorldUI>();
	// The component has to exist before its parts, because their group hangs below its object.
	ui._parts = std::make_unique<Parts>(world, area, AddGroup(ui.Object(), "hud", {}));
	// Held weakly, so the HUD does not keep a world alive; OnDestroy can tell whether it is still
	// there.
	ui._world = world.weak_from_this();
	world.view = &ui;
	return ui;
}

// Constructor and destructor stand here because Parts is complete only in this file, and the
// unique_ptr needs that to delete it.
WorldUI::WorldUI() = default;
WorldUI::~WorldUI() = default;

WorldInventoryUI &WorldUI::Inventory() const {
	return _parts->inventory;
}

WorldTutorial &WorldUI::Tutorial() const {
	return _parts->tutorial;
}

// ---- From the player's spawn to the end of the world

void WorldUI::OnWorldSceneInitialize() {
	WorldPlayer &players = _parts->hud.world.Players();
	_parts->playerSpawn = players.onPlayerSpawn.Listen([this, &players](std::int32_t id) {
		if (id == players.localPlayerId)
			OnLocalPlayerSpawn();
	});
	_parts->playerQuit = players.onPlayerQuit.Listen([this, &players](std::int32_t id) {
		if (id == players.localPlayerId)
			_parts->hud.SetShown(false);
	});
	// The local player may have spawned before the listeners were added, and that spawn would
	// otherwise be missed.
	if (players.GetLocalPlayer())
		OnLocalPlayerSpawn();
}

void WorldUI::OnLocalPlayerSpawn() {
	_parts->inventory.OnLocalPlayerSpawn();
	_parts->combat.OnLocalPlayerSpawn();
	_parts->tutorial.OnLocalPlayerSpawn();
	// Shown last, because this opens the gate for Update and input, and the parts should be
	// listening to the player by then.
	_parts->hud.SetShown(true);
}

bool WorldUI::IsShown() const {
	return _parts && _parts->hud.area.ActiveSelf();
}

// Hides the widgets first, because a press on a widget would use the parts destroyed below.
void WorldUI::Close() {
	if (_parts)
		_parts->hud.SetShown(false);
	_parts.reset();
}

void WorldUI::OnDestroy() {
	// Clears the pointer only if the world still lives and still points here, so a view set later
	// is left alone.
	if (const std::shared_ptr<World> world = _world.lock(); world && world->view == this)
		world->view = nullptr;
}

// ---- Input

void WorldUI::ListenInput(Controls &controls) {
	if (!IsShown())
		return;
	if (!_isMenuOpen) {
		ListenKeys();
		// Keys, wheel and finger come before the slot is read below, so a change reaches the
		// controls in the same call. With the menu open they are skipped, but the controls are
		// still filled.
		_parts->inventory.slots.StepActiveSlot(controls.wheel);
		_parts->inventory.slots.FollowFinger();
	}
	controls.inventorySlotId = _parts->inventory.slots.ActiveSlot();
	controls.playerCharacterType = _parts->inventory.character.ChosenCharacterType();
	controls.skills = _parts->skills.TakeHeld();
}

void WorldUI::ListenKeys() {
	using engine::Input, engine::Key;
	WorldInventoryUI &inventory = _parts->inventory;
	for (std::int32_t slotId = 0; slotId < SlotId::handCount; slotId++)
		if (Input::KeyDown(static_cast<Key>(static_cast<int>(Key::Digit1) + slotId)))
			inventory.slots.SetActiveSlot(slotId);
	if (Input::KeyDown(Key::Tab))
		inventory.OpenCloseBag();
	if (Input::KeyDown(Key::R))
		engine::Ui::Click(inventory.bag.ItemOptionButton().Object());
	_parts->skills.ListenKeys();
	_parts->dash.ListenKeys();
}

void WorldUI::SetMenuOpen(bool isOpen) {
	// Acts only on the change from closed to open; a repeated call drops nothing more. While
	// hidden, there may be no player to ask.
	if (isOpen && !_isMenuOpen && IsShown()) {
		_parts->hud.Player().inventory.DropDragItem();
		_parts->skills.ResetPlayerSkillsPress();
	}
	_isMenuOpen = isOpen;
}

bool WorldUI::Back() {
	if (!IsShown() || !_parts->inventory.IsOpenBag())
		return false;
	_parts->inventory.CloseBag();
	return true;
}

// ---- Each frame

void WorldUI::DrawMarks(SpriteBatch &batch) {
	if (IsShown())
		_parts->tutorial.DrawMarks(batch);
}

void WorldUI::Update() {
	if (!IsShown())
		return;
	Parts &parts = *_parts;
	// Read once before the parts run, so the bars, the combat display and the boss bar agree on
	// the bag within one update.
	const bool isBagOpen = parts.inventory.IsOpenBag();
	parts.hud.FitToWindow();
	parts.inventory.Update();
	parts.survival.Update(isBagOpen);
	parts.combat.Update(isBagOpen);
	parts.boss.Update(isBagOpen);
	parts.skills.Update();
	parts.dash.Update(parts.inventory.descriptions);
	parts.tutorial.Update();
}

} // namespace tolvaren
