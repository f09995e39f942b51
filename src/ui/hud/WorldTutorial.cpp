/*
 * Runs the tutorial as a row of steps, where CompleteIf is the one place that moves to the next
 * step and saves it. World and inventory events either finish a step at once or raise a count,
 * while Update tells the player what to do, tests counts and practice time, and highlights buttons
 * and slots. DrawMarks separately circles the closest fitting place in the world. They all depend
 * on the same current step, so a new step needs a look at RunStep, IsWanted and FindTarget, and at
 * the listeners if an event finishes it.
 */
#include "ui/hud/WorldTutorial.h"

#include "content/items/weapons/WeaponItem.h"
#include "engine/scene/Scenes.h"
#include "engine/system/Input.h"
#include "foundation/Format.h"
#include "foundation/TolvarenInput.h"
#include "foundation/Utility.h"
#include "model/ContentId.h"
#include "model/TranslationContainer.h"
#include "model/device/Progress.h"
#include "model/items/ItemContent.h"
#include "model/items/RecipeMaster.h"
#include "model/items/RecipeParts.h"
#include "model/tiles/ObjectContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInput.h"
#include "player/inventory/PlayerInventory.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/hud/HudFrame.h"
#include "ui/hud/TutorialView.h"
#include "ui/inventory/CraftingSlotUI.h"
#include "ui/inventory/InventoryUIBehaviour.h"
#include "ui/inventory/WorldInventoryUI.h"
#include "world/World.h"
#include "world/tiles/TileQueries.h"

#include <algorithm>

namespace tolvaren {

namespace {

namespace lesson {
const ContentId<ItemContent> wood{"wood"}, rock{"rock"}, coal{"coal_ore"}, berry{"berry"};
// An item and the object it places have separate ids: crafting and holding are tested with the
// item, placing and standing near with the object.
const ContentId<ItemContent> workbench{"workbench"}, furnace{"furnace"};
const ContentId<ObjectContent> rockObject{"rock"}, workbenchObject{"workbench"};

constexpr int floors = WorldTilemap::FLOOR_INDEX, blocks = WorldTilemap::BLOCK_INDEX,
			  objects = WorldTilemap::OBJECT_INDEX;
constexpr float practiceTime = 3; // of walking, and of using an item

// The layer is tested first, because a tile id from another layer must not be looked up among the
// objects.
bool IsObjectTagged(std::uint16_t tileId, std::int32_t layer, const std::string &tag) {
	return layer == objects && Utility::ContainsItem(ObjectContent::All().at(tileId)->tag, tag);
}
} // namespace lesson

} // namespace

WorldTutorial::WorldTutorial(const HudFrame &hud, WorldInventoryUI &inventory)
	: _hud(hud), _inventory(inventory),
	  _step(std::min(Step{Progress::GetDeserializeOtherGameData<std::uint16_t>(saveKey, 0)}, Step::Completed)) {
	// Made here and not in the initialiser list, because the view is declared before the step and
	// would be initialised before it.
	_view = std::make_unique<TutorialView>(hud, _step != Step::Completed);
}

// Defined here, where TutorialView is a complete type, as the unique_ptr needs that to delete it.
WorldTutorial::~WorldTutorial() = default;

// ---- What the player does

void WorldTutorial::OnLocalPlayerSpawn() {
	// The subscriptions are the last member, so they are destroyed first, before the view that the
	// listeners reach through CompleteIf.
	const auto listen = [this](auto &event, auto listener) { _subscriptions.push_back(event.Listen(listener)); };
	PlayerInventory &inventory = _hud.Player().inventory;
	listen(TileContent::destroyTileListener, [this](auto tileId, auto layer) { OnTileDestroy(tileId, layer); });
	listen(TileContent::placeTileListener, [this](auto tileId, auto layer) {
		CompleteIf(Step::PlaceWorkbench, layer == lesson::objects && tileId == lesson::workbenchObject);
	});
	listen(TileContent::harvestTileListener, [this](auto tileId, auto layer) {
		CompleteIf(Step::HarvestBerry, lesson::IsObjectTagged(tileId, layer, "berry"));
	});
	// Two steps end by crafting, so this passes the current step and leaves the choice to
	// IsWantedRecipe, which refuses outside those two. That also keeps a finished tutorial from
	// stepping past Completed.
	listen(inventory.onCraftItem, [this](auto recipeId, auto) { CompleteIf(_step, IsWantedRecipe(recipeId)); });
	listen(inventory.onItemUse, [this](auto, auto itemId) { CompleteIf(Step::EatBerry, itemId == lesson::berry); });
}

// Only counts; RunBreaking compares the count with the goal at the next Update. A tree felled
// during BreakObject counts there, but not again for BreakTree, which starts from 0.
void WorldTutorial::OnTileDestroy(std::uint16_t tileId, std::int32_t layer) {
	const bool isObject = layer == lesson::objects;
	if ((_step == Step::BreakFloor && layer == lesson::floors) ||
		(_step == Step::BreakBlock && layer == lesson::blocks) || (_step == Step::BreakObject && isObject) ||
		(_step == Step::BreakTree && lesson::IsObjectTagged(tileId, layer, "tree")) ||
		(_step == Step::BreakRock && isObject && tileId == lesson::rockObject))
		_brokenCount++;
}

// Does nothing unless the given step is the current one, so an event that comes too early is lost
// and has to happen again: a workbench placed before its step does not finish it.
void WorldTutorial::CompleteIf(Step step, bool isDone) {
	if (_step != step || !isDone)
		return;
	const auto next = static_cast<std::uint16_t>(static_cast<int>(_step) + 1);
	_step = Step{next};
	// Time and count belong to one step; left standing, ten broken floors would finish the next
	// step at once.
	_seconds = 0;
	_brokenCount = 0;
	_view->OnStepCompleted(_step == Step::Completed);
	// Only the step is saved, not its progress: after a restart, a half finished step begins again
	// with a count of 0.
	Progress::SetOtherGameData(saveKey, next);
}

// ---- What the player is told

void WorldTutorial::DrawMarks(SpriteBatch &batch) {
	const std::optional<Vector2Int> cell = FindTarget();
	_view->DrawCircle(batch, cell ? std::optional(MarkedPoint(*cell)) : std::nullopt);
}

// An object on a block is drawn higher, and so is the circle that marks it.
Vector2 WorldTutorial::MarkedPoint(Vector2Int cell) const {
	// In the BreakBlock step the block itself is the target, so the mark stays at the cell's own
	// height.
	const bool isRaised = _step != Step::BreakBlock && _hud.world.GetTileID(cell.x, cell.y, lesson::blocks) != 0;
	const int object = _hud.world.GetTileID(cell.x, cell.y, lesson::objects);
	return CenterOf(cell) - Vector2{0, isRaised ? ObjectContent::GetObjectTile(object).onFloorYOffset : 0};
}

// Highlights last for one update: they are cleared first and set again by whatever still applies.
// RunStep may move to the next step, and the items are then chosen for that new step. The view is
// updated even after the tutorial has ended.
void WorldTutorial::Update() {
	_view->ClearHighlights();
	if (_step != Step::Completed) {
		RunStep();
		HighlightWantedItems();
	}
	_view->Update(_inventory.IsOpenBag());
}

void WorldTutorial::RunStep() {
	const PlayerCharacter &player = _hud.Player();
	switch (_step) {
	case Step::Move:
		return RunPractice("#0_move", "go_movement_handle_ui", player.input.moveNormalDirection != Vector2());
	// Time counts only while the player presses with a fitting item in hand, so pressing with a
	// berry does not help.
	case Step::UseItem:
		return RunPractice("#1_use_item", "go_pointer_handle_ui",
			player.input.isPressing && IsWanted(player.inventory.GetHoldItem().GetItem()));
	case Step::BreakFloor:
		return RunBreaking("#2_break_floor", 10);
	case Step::BreakBlock:
		return RunBreaking("#3_break_block", 10);
	case Step::BreakObject:
		return RunBreaking("#4_break_object", 10);
	case Step::BreakTree:
		return RunBreaking("#5_break_tree", 5);
	case Step::BreakRock:
		return RunBreaking("#6_break_rock", 3);
	case Step::CraftWorkbench:
		// The first lack decides the text and stops the chain. With 16 wood and 3 rock, the first
		// call returns false, the second asks for rock with 3 of 5, and crafting is not mentioned
		// yet.
		if (!AskFor("#7_collect_wood", lesson::wood, 16) && !AskFor("#7_collect_rock", lesson::rock, 5))
			AskToCraft("#7_craft_workbench");
		return;
	// From here on, steps that only tell are finished by the listeners in OnLocalPlayerSpawn.
	case Step::PlaceWorkbench:
		return Tell("#8_place_workbench");
	case Step::CraftFurnace:
		return AskForFurnace();
	case Step::HarvestBerry:
		return Tell("#10_harvest_berry");
	case Step::EatBerry:
		return Tell("#11_eat_berry");
	case Step::Completed:
		return;
	}
}

// A step that is done differently with the mouse has a second text.
void WorldTutorial::Tell(const std::string &name, int count, int goal) const {
	using engine::Input, engine::Key;
	// The mouse text falls back to the plain one, so only steps that differ need a second
	// translation. In both, {0} is the goal and {1} the count, the reverse of the parameter order,
	// and {2} to {5} are the letters for W, A, S and D.
	const std::string key = "tolvaren:tutorial." + name, text = TranslationContainer::GetTranslation(key);
	_view->SetText(
		Format(TolvarenInput::TouchSupported() ? text : TranslationContainer::GetTranslation(key + "_mouse", text),
			goal, count, Input::PrintedLetter(Key::W), Input::PrintedLetter(Key::A), Input::PrintedLetter(Key::S),
			Input::PrintedLetter(Key::D)));
}

void WorldTutorial::RunPractice(const char *key, const char *stickHandle, bool isPractising) {
	Tell(key);
	// The handle is looked up by name only when none is held or the step wants another one, and
	// again at each call while none is found.
	if (!_stickHandle || _stickHandle->name != stickHandle)
		_stickHandle = engine::Scenes::Find(stickHandle);
	if (_stickHandle)
		_view->Highlight(_stickHandle->Require<ImageUI>());
	// Pausing keeps the time gathered so far, so 2 seconds of walking, a rest and a little over 1
	// more second finish the step.
	if (isPractising)
		_seconds += _hud.EffectDelta();
	CompleteIf(_step, _seconds > lesson::practiceTime);
}

void WorldTutorial::RunBreaking(const char *key, int goal) {
	Tell(key, _brokenCount, goal);
	CompleteIf(_step, _brokenCount >= goal);
}

bool WorldTutorial::AskFor(const char *key, std::uint16_t itemId, int goal) const {
	// Counts what is carried now, not what was ever gathered: spending wood brings the request for
	// wood back.
	const int count = _hud.Player().inventory.GetItemCount(itemId);
	if (count < goal)
		Tell(key, count, goal);
	return count < goal;
}

void WorldTutorial::AskToCraft(const char *key) const {
	using Panel = WorldInventoryUI::Panel;
	Tell(key);
	// Points at the next press only: the bag's button while the bag is closed, then the button of
	// the crafting panel. The fitting recipe and, once it is chosen, the craft button are marked
	// below.
	if (!_inventory.IsOpenBag())
		_view->Highlight(*_inventory.bag.OpenCloseButton().buttonImage);
	else if (!_inventory.IsShown(Panel::Crafting))
		_view->Highlight(*_inventory.ChooserOf(Panel::Crafting).buttonImage);
	for (const CraftingSlotUI *slot : _inventory.crafting.Slots())
		if (IsWantedRecipe(slot->recipeId))
			_view->Highlight(*slot->buttonImage);
	if (IsWantedRecipe(_inventory.crafting.ChosenRecipe()))
		_view->Highlight(*_inventory.crafting.CraftButton().buttonImage);
}

void WorldTutorial::AskForFurnace() {
	// Cleared before the early return, or FindTarget would go on circling a workbench after the
	// player has run short of rock or coal.
	_seeksWorkbench = false;
	if (AskFor("#9_collect_rock", lesson::rock, 15) || AskFor("#9_collect_coal", lesson::coal, 6))
		return;
	_seeksWorkbench = !_hud.Player().inventory.NearbyTileContains({lesson::objects, lesson::workbenchObject});
	if (_seeksWorkbench)
		Tell("#9_near_workbench");
	else
		AskToCraft("#9_craft_furnace");
}

bool WorldTutorial::IsWanted(const Item &item) const {
	// Null for an item that is no weapon, which breaks() then answers with false for each layer.
	const auto *weapon = dynamic_cast<const WeaponItem *>(&item);
	const auto breaks = [weapon](int layer) { return weapon && weapon->BreaksTiles(layer); };
	switch (_step) {
	case Step::UseItem:
		return (weapon && weapon->IsSword()) || breaks(lesson::floors) || breaks(lesson::blocks) ||
			breaks(lesson::objects);
	case Step::BreakFloor:
		return breaks(lesson::floors);
	case Step::BreakBlock:
		return breaks(lesson::blocks);
	case Step::BreakObject:
	case Step::BreakTree:
	case Step::BreakRock:
		return breaks(lesson::objects);
	case Step::PlaceWorkbench:
		return item.id == lesson::workbench;
	case Step::EatBerry:
		return item.id == lesson::berry;
	// The walking, crafting and harvesting steps want no particular item, so no slot is
	// highlighted.
	default:
		return false;
	}
}

bool WorldTutorial::IsWantedRecipe(std::int32_t recipeId) const {
	// A negative id stands for no recipe and must be refused before the lookup below. A recipe
	// whose result is not an item fails the cast and is not wanted either.
	if (recipeId < 0 || (_step != Step::CraftWorkbench && _step != Step::CraftFurnace))
		return false;
	const auto *result = dynamic_cast<const ItemRecipeResultInfo *>(RecipeMaster::GetRecipe(recipeId).result.get());
	return result &&
		result->resultInfo.data.id == (_step == Step::CraftWorkbench ? lesson::workbench : lesson::furnace);
}

// Also highlights the bag's button, if the bag has to be opened to reach a wanted item, or can be closed because such
// an item is held.
void WorldTutorial::HighlightWantedItems() const {
	// Slots below handCount are the hand and the rest lie in the bag. One flag is set per place,
	// and isHeld only for the active slot.
	bool isHeld = false, isInHand = false, isInBag = false;
	for (std::uint8_t slotId = 0; slotId < SlotId::bagCount; slotId++)
		if (IsWanted(_hud.Player().inventory.GetItemInfo(slotId).GetItem())) {
			_view->Highlight(*_inventory.slots.At(slotId).buttonImage);
			isHeld |= slotId == _inventory.slots.ActiveSlot();
			(slotId < SlotId::handCount ? isInHand : isInBag) = true;
		}
	// With a wanted tool only in the bag, the button is marked so that the player opens it. Once
	// open, the mark returns when the tool lies in the active slot, meaning the bag can be closed.
	// A tool in an inactive hand slot marks just that slot.
	if (_inventory.IsOpenBag() ? isHeld : isInBag && !isInHand && !isHeld)
		_view->Highlight(*_inventory.bag.OpenCloseButton().buttonImage);
}

// Steps without a place in the world give no target. Breaking and seeking start from the player's
// cell, while the free cell for the workbench is sought from the exact position.
std::optional<Vector2Int> WorldTutorial::FindTarget() const {
	constexpr int reach = 10;
	const TileQueries tiles(_hud.world);
	const Vector2Int here = _hud.Player().GetPositionIndex();
	switch (_step) {
	case Step::BreakFloor:
		return tiles.FindClosestBreakableTile(here, reach, lesson::floors, 1);
	case Step::BreakBlock:
		return tiles.FindClosestBreakableTile(here, reach, lesson::blocks, 1);
	case Step::BreakObject:
		return tiles.FindClosestBreakableTile(here, reach, lesson::objects, 1);
	case Step::BreakTree:
		return tiles.FindClosestTile(here, reach, "tree", lesson::objects);
	case Step::BreakRock:
		return tiles.FindClosestTile(here, reach, lesson::rockObject, lesson::objects);
	case Step::PlaceWorkbench:
		return tiles.FindClosestFreeCell(_hud.Player().GetPosition(), reach);
	case Step::CraftFurnace:
		// AskForFurnace sets this flag at each update of the step, so the circle appears only when
		// the materials are there and no workbench is near.
		return _seeksWorkbench ? tiles.FindClosestTile(here, reach, lesson::workbenchObject, lesson::objects)
							   : std::nullopt;
	case Step::HarvestBerry:
		return tiles.FindClosestGrowableTile(here, reach, "berry", lesson::objects, 1);
	default:
		return std::nullopt;
	}
}

} // namespace tolvaren
