/*
 * Feeds raw key, pointer and wheel events into a running world and checks what the player does
 * with them. The two tests of combined actions share DoAllAtOnce, which prepares a player, runs
 * the given hands and then measures the outcome, so keys and touch must pass the same checks.
 * Events are fed first and steps follow, because the game reacts while it steps.
 */
#include "engine/draw/Camera.h"
#include "engine/system/Screen.h"
#include "engine/widgets/UiNode.h"
#include "entities/combat/EffectList.h"
#include "model/actors/EffectContent.h"
#include "model/tiles/WorldTilemap.h"
#include "player/PlayerSkills.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotId.h"
#include "tests/app/PlayGame.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Feeds no PointerUp, so the finger stays down, and calls with other finger numbers add to it.
void PutDown(int finger, Vector2 pixel) {
	engine::Input::Feed({.kind = engine::InputEvent::Kind::PointerDown, .finger = finger, .position = pixel});
	Step(1);
}

Vector2 MiddleOfShown(const std::string &object) {
	Expect(IsShown(object), object + " is not shown");
	return engine::UiNode::Of(&engine::Scenes::Require(object)).Center();
}

void HoldKey(engine::Key key) {
	engine::Input::Feed({engine::InputEvent::Kind::KeyDown, key});
	Step(1);
}

// Clears eight columns, starting at the given cell, in three rows, because DoAllAtOnce expects a
// walk of more than 4 units.
void ClearWayToTheRight(Vector2Int from) {
	for (int x = from.x; x < from.x + 8; x++)
		for (int y = from.y - 1; y <= from.y + 1; y++)
			for (const int layer : {WorldTilemap::BLOCK_INDEX, WorldTilemap::OBJECT_INDEX})
				World::Main().ServerSetTile(x, y, layer, 0, CallerWorld::empty);
}

// `hands` must walk right, strike upwards, cast and dash, and release none of its keys or fingers.
void DoAllAtOnce(bool hasTouch, const std::function<void()> &hands) {
	// Set before StartInMenu, so that whatever the start builds already sees it.
	engine::Input::touchSupported = hasTouch;
	StartInMenu();
	PlayWorld(MakeWorld("Ours"));
	PlayerCharacter &player = LocalPlayer();
	ClearWayToTheRight(player.GetPositionIndex());
	player.inventory.Worn().Set(SlotId::firstAccessory, {"athletic_equipment", 1});
	player.GainExperience(150);
	player.skills.Active().FixedUpdate(1000);
	Step(55); // a new player cannot dash in the first second
	if (hasTouch)
		Click("go_skill_open_button_ui");

	int strikes = 0;
	const Subscription counting = player.inventory.onItemUse.Listen([&](auto...) { strikes++; });
	const Vector2 start = player.GetPosition();
	hands();
	Step(1);
	Expect(player.GetCurrentDashVelocity() > 0, "no dash");
	Expect(player.Effects().HasEffect(EffectContent::GetID("empower")), "no cast");
	// Dash and effect are checked one step after the hands; distance, aim and repeated strikes
	// need these further steps to build up.
	Step(40);
	Expect(player.GetPosition().x - start.x > 4, "no walk");
	// Both pairs of hands aim straight up, which is 90 degrees, so 75 to 105 passes.
	Expect(std::abs(player.GetLookRotation() - 90) < 15, "no aim");
	Expect(strikes > 1, "no strikes");
}

} // namespace

TEST_CASE("hands: one walks, aims, strikes, casts and dashes at once with keys and mouse") {
	CHECK(RunGame([] {
		DoAllAtOnce(false, [] {
			HoldKey(engine::Key::D);
			PutDown(0, engine::Camera::Main()->WorldToScreen(LocalPlayer().GetPosition() + Vector2(0, 3)));
			HoldKey(engine::Key::Q);
			HoldKey(engine::Key::Space);
		});
	}) == 0);
}

TEST_CASE("hands: one walks, aims, strikes, casts and dashes at once with four fingers") {
	CHECK(RunGame([] {
		DoAllAtOnce(true, [] {
			PutDown(0, MiddleOfShown("Movement Joystick") + Vector2(60, 0));
			PutDown(1, MiddleOfShown("Pointer Joystick") + Vector2(0, 80));
			PutDown(2, MiddleOfShown("go_skill_button_ui"));
			PutDown(3, MiddleOfShown("go_player_dash_button_ui"));
		});
	}) == 0);
}

TEST_CASE("hands: a notch of the wheel over the world takes the next slot, and over a window none") {
	CHECK(RunGame([] {
		StartInMenu();
		PlayWorld(MakeWorld("Ours"));
		const auto expectSlot = [](Vector2 pixel, float notches, int slot) {
			engine::Input::Feed({.kind = engine::InputEvent::Kind::PointerMove, .position = pixel});
			engine::Input::Feed({.kind = engine::InputEvent::Kind::Wheel, .position = {0, notches}});
			Step(3);
			const int held = LocalPlayer().inventory.GetActiveSlotIndex();
			Expect(held == slot, std::to_string(slot) + " expected, held is " + std::to_string(held));
		};
		const Vector2 world = engine::Camera::Main()->WorldToScreen(LocalPlayer().GetPosition() + Vector2(-9, 0));
		// The slots wrap around at eight: two notches back from 1 lead to 7. Half notches add up,
		// so the first leaves 7 and the second moves on to 0.
		expectSlot(world, -1, 1);
		expectSlot(world, 2, 7);
		expectSlot(world, -0.5f, 7);
		expectSlot(world, -0.5f, 0);
		Hit(engine::Key::Tab);
		// The notch over the bag is dropped, not saved up: the next one over the world leads to 1,
		// not 2.
		expectSlot(MiddleOfShown("Inventory Bag"), -1, 0);
		expectSlot(world, -1, 1);
	}) == 0);
}

TEST_CASE("hands: a second tap on the button of the menu does not leave the world, on a tablet either") {
	CHECK(RunGame([] {
		StartInMenu();
		engine::Screen::SetSize(1024, 768);
		PlayWorld(MakeWorld("Ours"));
		const Vector2 rim = engine::UiNode::Of(&engine::Scenes::Require("open menu")).LowerLeft() + Vector2(2, 30);
		// Both taps hit the same pixel, so the second meets whatever the opened menu shows there.
		for (int tap = 0; tap < 2; tap++) {
			PutDown(0, rim);
			engine::Input::Feed({.kind = engine::InputEvent::Kind::PointerUp, .position = rim});
			Step(5);
		}
		Expect(IsShown("resume"), "the menu is not shown");
	}) == 0);
}
