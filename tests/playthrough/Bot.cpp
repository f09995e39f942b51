/*
 * Plays the game much as a user would, by feeding key, mouse and wheel events and stepping the
 * app, with a few shortcuts such as moving the player, skipping hours and weakening creatures.
 * Larger tasks are built from smaller ones: Hunt uses Kill, Kill uses Strike, and Strike uses
 * Work, which keeps the button down on a target. Loops that wait for a condition go through
 * Repeat, which fails after a limit of game time instead of hanging. Frame heals the player before
 * it steps and turns errors the app has caught into a failure. Place remembers where a station
 * stands, so that Craft can go there.
 */
#include "tests/playthrough/Bot.h"

#include "engine/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "engine/widgets/UiNode.h"
#include "entities/combat/CombatEntity.h"
#include "model/actors/CompleteStats.h"
#include "model/actors/EntityContent.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/items/RecipeMaster.h"
#include "physics/ActorBox.h"
#include "player/PlayerMovement.h"
#include "player/PlayerSurvival.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotId.h"
#include "tests/Play.h"
#include "tests/app/PlayGame.h"
#include "ui/hud/WorldUI.h"
#include "ui/inventory/CraftingSlotUI.h"
#include "ui/inventory/InventoryUIBehaviour.h"
#include "ui/inventory/WorldInventoryUI.h"
#include "world/WorldTime.h"

#include <cmath>

namespace tolvaren {

namespace {

using engine::Key;
using Kind = engine::InputEvent::Kind;

// Steps of the game per frame during long work: fewer frames take less time.
constexpr int slowFrame = 5;
constexpr double patience = 60; // seconds of the game

WorldInventoryUI &Bag() {
	return engine::Scenes::Require("WorldUI").Require<WorldUI>().Inventory();
}

Vector2 PixelOf(const engine::SceneObject &widget) {
	return engine::UiNode::Of(&widget).Center();
}

Vector2 PixelOf(Vector2 point) {
	return engine::Camera::Main()->WorldToScreen(point);
}

// Walks up from the topmost widget under the centre, so a label on a button counts as the button,
// while something that covers the button does not.
bool IsClickable(const engine::SceneObject &widget) {
	std::vector<engine::SceneObject *> hits;
	engine::Ui::HitTest(PixelOf(widget), hits);
	for (const engine::SceneObject *hit = hits.empty() ? nullptr : hits.front(); hit; hit = hit->Parent())
		if (hit == &widget)
			return true;
	return false;
}

std::int32_t SlotOf(const std::string &item) {
	for (std::uint8_t slot = 0; slot < SlotId::bagCount; slot++)
		if (LocalPlayer().inventory.GetItemInfo(slot).data.id == Play::ItemId(item))
			return slot;
	throw Error("there is no " + item + " in the bag");
}

// The condition is checked before the first deed, so one that already holds costs nothing. The
// deed must move the game's clock on, as the limit is measured by it.
void Repeat(const Bot::Condition &isDone, const std::string &what, const std::function<void()> &deed) {
	const double end = engine::Clock::Time() + patience;
	while (!isDone()) {
		Expect(engine::Clock::Time() < end, "in vain: " + what);
		deed();
	}
}

} // namespace

// ---- Liberties

void Bot::GoTo(Vector2 position) {
	LocalPlayer().movement.SetPosition(position);
}

void Bot::GoTo(Vector2Int cell) {
	GoTo(CenterOf(cell));
	Frame(2); // the camera follows
}

void Bot::SkipHours(double hours) {
	World::MainTime().second += hours * 3600;
	Frame();
}

void Bot::SkipTo(double hourOfDay) {
	// Adding 24 keeps the sum from being negative, so time moves forward: from 22 to 6 is 8 hours,
	// and from 6 to 22 is 40, cut to 16.
	SkipHours(std::fmod(hourOfDay - World::MainTime().DayHour() + 24, 24));
}

void Bot::Refresh() {
	PlayerCharacter &player = LocalPlayer();
	// Checked before healing, so that a death is reported and not covered up by new health.
	Expect(!player.IsDead(), "the player has died");
	player.SetHealth(player.GetStats().maxHealth);
	player.survival.SetHungerPoint(player.GetStats().maxHungerPoint);
	player.survival.SetThirstPoint(player.GetStats().maxThirstPoint);
}

void Bot::Call(const std::string &creature) {
	const std::optional<Vector2Int> haunt = scout::TryFindHaunt(creature);
	Expect(haunt.has_value(), "no " + creature + " may come here and now");
	GoTo(*haunt + Vector2Int{20, 0}); // creatures appear just out of sight
	EntityContent::GetEntitySpawnData("single_" + creature).onSpawnAction(haunt->x, haunt->y);
	Frame();
}

void Bot::WearDown(CombatEntity &creature) {
	// The minimum keeps a creature that is already at 0 from gaining health.
	creature.SetHealth(std::min(creature.health, 1));
}

// ---- Time

void Bot::Frame(int steps) {
	if (Main::IsPlayingWorld() && World::MainPlayer().GetLocalPlayer())
		Refresh();
	engine::App::StepFrame(static_cast<float>(steps) * engine::Clock::fixedStep);
	if (!engine::App::CaughtErrors().empty())
		throw Error(engine::App::CaughtErrors().front());
}

void Bot::Wait(float seconds) {
	const double end = engine::Clock::Time() + seconds;
	// The time is checked every slowFrame steps, so a wait can run a little over. One of more than
	// 60 seconds would exceed patience and fail.
	WaitUntil([end] { return engine::Clock::Time() >= end; }, "waiting");
}

void Bot::WaitUntil(const Condition &isSo, const std::string &what) {
	Repeat(isSo, what, [this] { Frame(slowFrame); });
}

// ---- Keys and mouse

void Bot::Feed(const engine::InputEvent &event) {
	engine::Input::Feed(event);
	Frame();
}

void Bot::Click(const std::string &widget) {
	Click(engine::Scenes::Require(widget));
}

void Bot::Click(const engine::SceneObject &widget) {
	Frame(); // so that what has just opened is laid out
	Expect(IsClickable(widget), widget.name + " cannot be clicked");
	const Vector2 pixel = PixelOf(widget);
	for (const Kind kind : {Kind::PointerDown, Kind::PointerUp})
		Feed({.kind = kind, .position = pixel});
}

void Bot::HoldKeyUntil(Key key, const Condition &isSo) {
	Feed({Kind::KeyDown, key});
	WaitUntil(isSo, "holding a key");
	Feed({Kind::KeyUp, key});
}

void Bot::Work(const std::function<Vector2()> &point, Vector2 offset, int stepsOfFrame, const Condition &isDone,
	const std::string &what) {
	GoTo(point() + offset);
	// The pixel of the point depends on the camera, which needs these frames to catch up with the
	// player.
	Frame(2);
	Feed({.kind = Kind::PointerDown, .position = PixelOf(point())});
	Repeat(isDone, what, [&] {
		GoTo(point() + offset);
		// Fed directly, because Bot::Feed would step a frame of its own before the one of the
		// chosen length.
		engine::Input::Feed({.kind = Kind::PointerMove, .position = PixelOf(point())});
		Frame(stepsOfFrame);
	});
	Feed({.kind = Kind::PointerUp, .position = engine::Input::MousePosition()});
}

void Bot::PressUntil(Vector2 point, const Condition &isSo, const std::string &what) {
	// The offset is the distance from the point to where the player already stands, so the player
	// stays put unless something pushes them.
	Work([point] { return point; }, LocalPlayer().GetPosition() - point, slowFrame, isSo, what);
}

void Bot::Tap(Vector2 point) {
	Wait(1); // so that the last use of an item is over
	PressUntil(
		point, [] { return true; }, "a tap");
	Frame(2);
}

// ---- The bag

int Bot::Count(const std::string &item) const {
	return LocalPlayer().inventory.GetItemCount(Play::ItemId(item));
}

void Bot::Hold(const std::string &item) {
	const std::int32_t slot = SlotOf(item);
	if (slot < SlotId::handCount)
		return Hit(static_cast<Key>(static_cast<int>(Key::Digit1) + slot));
	Hit(Key::Tab);
	Click(Bag().slots.At(slot).Object());
	Hit(Key::Tab);
}

void Bot::Wear(const std::string &accessory) {
	Hit(Key::Tab);
	Click("go_accesories_choose_button_ui");
	const Vector2 from = PixelOf(Bag().slots.At(SlotOf(accessory)).Object());
	const Vector2 to = PixelOf(Bag().slots.At(SlotId::firstAccessory).Object());
	Feed({.kind = Kind::PointerDown, .position = from});
	Feed({.kind = Kind::PointerMove, .position = to});
	Feed({.kind = Kind::PointerUp, .position = to});
	// Back to the crafting panel, which ScrollToRecipe expects to find when the bag is next
	// opened.
	Click("go_crafting_choose_button_ui");
	Hit(Key::Tab);
}

void Bot::Become(const std::string &hero) {
	const std::vector<std::uint16_t> &offered = LocalPlayer().avalaiblePlayerCharacterTypes;
	// The hero must be among the offered types, as the position in that list is also the child's
	// position in the panel.
	const auto index = std::ranges::find(offered, PlayerCharacterTypeContent::GetID(hero)) - offered.begin();
	Hit(Key::Tab);
	Click("go_character_change_choose_button_ui");
	Click(engine::Scenes::Require("go_character_change_scrollable_ui").Child(static_cast<int>(index)));
	Click("go_character_choose_button_ui");
	Click("go_crafting_choose_button_ui");
	Hit(Key::Tab);
	WaitUntil([&] { return LocalPlayer().CharacterType().idName == hero; }, "becoming " + hero);
}

// Needs an open bag. Null if the recipe is not listed.
const engine::SceneObject *Bot::ScrollToRecipe(const std::string &recipe) {
	const std::int32_t id = RecipeMaster::GetRecipeId(recipe).value();
	const int rows = RecipeMaster::Count() / CraftingPanel::columns + 1;
	// The wheel acts on what is under the pointer. The first turn, by at least as many rows as the
	// recipes can fill, reaches the top, and then the rows are searched one by one going down.
	Feed({.kind = Kind::PointerMove, .position = PixelOf(engine::Scenes::Require("Recipe Mask"))});
	Feed({.kind = Kind::Wheel, .position = {0, static_cast<float>(rows)}});
	for (int row = 0; row < rows; row++) {
		for (const CraftingSlotUI *slot : Bag().crafting.Slots())
			if (slot->recipeId == id && IsClickable(slot->Object()))
				return &slot->Object();
		Feed({.kind = Kind::Wheel, .position = {0, -1}});
	}
	return nullptr;
}

bool Bot::Knows(const std::string &recipe) {
	Hit(Key::Tab);
	const bool isListed = ScrollToRecipe(recipe);
	Hit(Key::Tab);
	return isListed;
}

void Bot::Craft(const std::string &recipe, int count, const std::string &station) {
	const int before = Count(recipe);
	if (!station.empty())
		GoTo(_placed.at(station));
	Hit(Key::Tab);
	const engine::SceneObject *slot = ScrollToRecipe(recipe);
	Expect(slot, "the recipe of " + recipe + " does not show");
	Click(*slot);
	const TextRendererUI &shown = engine::Scenes::Require("Crafting Count Text").Require<TextRendererUI>();
	// This only counts up, so a count below the one shown at first runs into the time limit.
	Repeat([&] { return shown.text == std::to_string(count); }, "counting up " + recipe,
		[this] { Click("Crafting Count Add"); });
	Click("Crafting Craft Button");
	Hit(Key::Tab);
	// Holds for recipes that are named like their item and yield one piece per craft.
	Expect(Count(recipe) == before + count, recipe + " was not crafted");
}

// ---- Work

void Bot::WorkOn(Vector2Int cell, const Condition &isDone, const std::string &what) {
	GoTo(scout::FindStandBeside(cell).value());
	PressUntil(CenterOf(cell), isDone, what);
}

void Bot::Break(const scout::TileKind &kind) {
	const Vector2Int cell = scout::FindTile(kind);
	WorkOn(
		cell, [&] { return !scout::Is(cell, kind); }, "breaking " + kind.key);
}

bool Bot::CanBreak(const scout::TileKind &kind) {
	const Vector2Int cell = scout::FindTile(kind);
	// Must stay below patience, because here running out of time means false and not a failure.
	const double end = engine::Clock::Time() + 15; // more than twice what the hardest work takes
	WorkOn(
		cell, [&] { return !scout::Is(cell, kind) || engine::Clock::Time() > end; }, "trying " + kind.key);
	return !scout::Is(cell, kind);
}

void Bot::Gather(const std::string &item, int count, const scout::TileKind &source) {
	// The comma makes the loot be picked up before it is counted. Sources must yield at least one
	// piece each on average: for 3 pieces, a fourth is not broken.
	for (int broken = 0; PickUp(item), Count(item) < count; broken++) {
		Expect(broken < count, source.key + " yields too little " + item);
		Break(source);
	}
}

void Bot::PickUp(const std::string &item) {
	Frame(2); // so that new loot appears
	Repeat([&] { return !scout::FindLying(item); }, "picking up " + item,
		[&] {
			GoTo(*scout::FindLying(item));
			Frame(slowFrame);
		});
}

Vector2Int Bot::Place(const std::string &item) {
	Wait(2); // while the camera shakes from a boss's fall, the mouse misses its cell
	const Vector2Int cell = scout::FindClearing();
	Hold(item);
	WorkOn(
		cell, [&] { return !scout::IsClear(cell); }, "placing " + item);
	return _placed[item] = cell;
}

// ---- Fights

bool Bot::Offer(const std::string &item) {
	const int before = Count(item);
	Hold(item);
	Tap(LocalPlayer().GetPosition() + Vector2(2, 0));
	return Count(item) < before;
}

void Bot::Strike(const CombatEntity &creature, const Condition &isDone) {
	const Vector2 toHitbox = creature.hitbox->collider->Offset();
	Hold("wooden_sword");
	// The player stands one unit to the left of the hitbox, and one step per frame keeps the aim
	// on a creature that moves.
	Work([&] { return creature.GetPosition() + toHitbox; }, {-1, 0}, 1, isDone, "striking " + creature.idName);
}

void Bot::Wound(const std::string &creature) {
	const std::shared_ptr<CombatEntity> enemy = scout::FindCreature(creature);
	Expect(enemy != nullptr, "there is no " + creature);
	// The starting health is copied into the condition, so one real hit ends the strike. After
	// that at most 1 health is left.
	Strike(*enemy, [&, before = enemy->health] { return enemy->health < before; });
	WearDown(*enemy);
}

void Bot::Kill(const std::string &creature) {
	// Holding the shared pointer keeps the creature readable after the world has let go of it, as
	// isDead is asked until the end.
	const std::shared_ptr<CombatEntity> enemy = scout::FindCreature(creature);
	Wound(creature);
	if (!enemy->isDead)
		Strike(*enemy, [&] { return enemy->isDead; });
}

void Bot::Hunt(const std::string &item, int count, const std::string &creature) {
	// Loot already on the ground counts first, and a creature is called only if none is found. The
	// limit of 200 ends a hunt in which too little drops.
	for (int killed = 0; PickUp(item), Count(item) < count; killed++) {
		Expect(killed < 200, creature + " yields too little " + item);
		if (!scout::FindCreature(creature))
			Call(creature);
		Kill(creature);
	}
}

} // namespace tolvaren
