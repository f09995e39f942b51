/*
 * Tries the interface as a whole: it builds templates by their path, makes widgets without their
 * parts to read the errors, and lets random fingers loose on the widget scene. That last test
 * notes the missing pictures before the scene loads, disturbs the scene, lifts the fingers and
 * waits. Then it expects no new missing picture and no control that is still held.
 */
#include "dev/WidgetScene.h"
#include "engine/Resources.h"
#include "engine/widgets/Text.h"
#include "tests/ui/Page.h"
#include "ui/BarUI.h"
#include "ui/ImageUI.h"
#include "ui/SwitcherUI.h"
#include "ui/controls/Joystick.h"
#include "ui/controls/PointerInput.h"

#include <random>

using namespace tolvaren;

TEST_CASE("templates: each is there under its path") {
	Page page;
	for (const char *path : {
			 "Audio/Prefabs/go_world_audio",
			 "UI/Prefabs/go_floating_text",
			 "UI/Inventory/Prefabs/go_player_inventory_slot_ui",
			 "UI/Inventory/Prefabs/go_drag_inventory_slot_ui",
			 "UI/Inventory/Accesories/Prefabs/go_player_helmet_slot_ui",
			 "UI/Inventory/Accesories/Prefabs/go_player_chestplate_slot_ui",
			 "UI/Inventory/Accesories/Prefabs/go_player_accesories_slot_ui",
			 "UI/Inventory/Accesories/Prefabs/go_player_powerup_slot_ui",
			 "UI/Chest/Prefabs/go_chest_slot_ui",
			 "UI/Inventory/Crafting/Prefabs/go_crafting_slot_ui",
			 "UI/Prefabs/go_display_slot_ui",
			 "UI/Prefabs/go_expanded_button_ui",
			 "UI/Inventory/Character/Prefabs/go_skill_button_ui",
			 "UI/Combat/Prefabs/go_effect_display_ui",
			 "UI/Entity/Prefabs/go_entity_interact_button_ui",
			 "UI/Entity/Prefabs/go_entity_trade_button_ui",
			 "UI/Menu/Prefabs/go_world_choose_button_ui",
			 "UI/Menu/Prefabs/go_join_discovery_button_ui",
			 "UI/Menu/Prefabs/go_quest_item_ui",
		 }) {
		CAPTURE(path);
		const engine::Template *entry = engine::Scenes::LoadTemplate(path);
		// REQUIRE ends the test on null, since the next line dereferences the pointer.
		REQUIRE(entry);
		engine::Scenes::Instantiate(*entry, &page.canvas);
	}
	page.Frames(2);
}

TEST_CASE("widgets: one that is made without its parts is named") {
	Page page;
	page.Object("bar").Add<BarUI>();
	page.Object("button").Add<ButtonUI>();
	page.Object("switcher").Add<SwitcherUI>();
	const std::vector<std::string> errors = page.TakeErrors();
	CHECK(errors.size() == 4); // one from each widget, and another from the button when it is shown
	CHECK(errors.back() == "A widget lacks one of its parts: switcher");
}

TEST_CASE("widget scene: all widgets work together, and no picture is missing") {
	Page page;
	RegisterWidgetScene();
	// The list may already hold paths from earlier tests, so its growth is what counts.
	const std::size_t missing = engine::Resources::MissingPaths().size();
	engine::Scenes::Load("widgets");
	page.Frames(2);

	// Four fingers act at random places, while the pages and the window's shape change.
	std::minstd_rand random(6);
	// Gives 0 to end - 1. The generator has a fixed seed and yields the same numbers in each run,
	// so a failure can be repeated.
	const auto draw = [&random](int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); };
	for (int i = 0; i < 3000; i++) {
		const engine::Vector2 place(static_cast<float>(draw(2000)), static_cast<float>(draw(1100)));
		const int finger = 1 + draw(4);
		// Half of the draws move, a quarter press and a quarter lift, whether or not the finger is
		// down, so odd orders such as two presses in a row occur as well.
		draw(2) ? page.Move(place, finger) : draw(2) ? page.Down(place, finger) : page.Up(place, finger);
		// Clicks "lists" at 0, 400 and 800, and "widgets" at 200, 600 and 1000, and so on in turn.
		if (i % 200 == 0)
			engine::Ui::Click(engine::Scenes::Require(i % 400 ? "widgets" : "lists"));
		if (i % 500 == 0)
			engine::Screen::SetSize(1200 + draw(1200), 1080);
	}
	// A finger left down would keep a control from its rest. The 100 frames that follow let the
	// press animations run out.
	for (int finger = 1; finger <= 4; finger++)
		page.Up({5, 5}, finger);
	page.Frames(100);
	CHECK(engine::Resources::MissingPaths().size() == missing);

	// Only the buttons that the scene itself presses are still down.
	engine::Scenes::ForEachObject([](engine::SceneObject &object) {
		CAPTURE(object.name);
		if (const ButtonUI *button = object.Get<ButtonUI>(); button && !object.name.starts_with("held")) {
			CHECK(button->buttonImage->color == button->GetColor());
			CHECK(button->buttonImage->Object().LocalScale().x == 1);
		}
		if (const Joystick *joystick = object.Get<Joystick>())
			CHECK(joystick->GetHandleMagnitude() == 0);
		if (const PointerInput *pointer = object.Get<PointerInput>())
			CHECK_FALSE(pointer->IsPressing());
		return false;
	});
	engine::Text::defaultFont = nullptr; // other tests expect none
}
