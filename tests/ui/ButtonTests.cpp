/*
 * Presses, drags, hides and switches off buttons with simulated fingers and checks their colour,
 * their size, the order of their events and how they share a drag with a list. ButtonPage builds
 * one plain button and adds up the names of its events in `log`, so a whole gesture can be
 * compared as one string. Down, Move and Up each feed one event and run a frame, so a check sees
 * the button one frame after the gesture.
 */
#include "engine/widgets/ScrollView.h"
#include "menu/preparation/QuestItemUI.h"
#include "menu/worlds/JoinDiscoveryButtonUI.h"
#include "tests/ui/Page.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"

using namespace tolvaren;

namespace {

constexpr Vector2 buttonPlace{960, 540};

struct ButtonPage : Page {
	ButtonUI &button = Add([](engine::SceneObject &root) -> ButtonUI & {
		ButtonUI &made = AddButton(root, "button", "Go", {{18, 18}});
		// A tint that is not white shows that a press multiplies the colour: 0.8 times (1, 0.5,
		// 0.5) gives the (0.8, 0.4, 0.4) checked below, with alpha left at 1.
		made.buttonImage->color = {1, 0.5f, 0.5f, 1};
		return made;
	});
	std::string log;

	ButtonPage() {
		const auto note = [this](const char *event) {
			// Keeps `this` and the bare pointer, so the page must stay where it was made and
			// `event` must outlive the handler, as a literal does.
			return [this, event](ButtonUI &, engine::PointerData &) { log += event; };
		};
		button.onPointerDownAction.Add(note("down "));
		button.onPointerUpAction.Add(note("up "));
		button.onPointerClickAction.Add(note("click "));
		button.onBeginDragAction.Add(note("begin "));
		button.onDragAction.Add(note("drag "));
		button.onEndDragAction.Add(note("end "));
		button.onDisableAction.Add([this](ButtonUI &) { log += "disable "; });
	}
	~ButtonPage() { button.onDisableAction.Clear(); } // the end of the scene raises it, after `log` is gone
	float ImageScale() const { return button.buttonImage->Object().LocalScale().x; }
};

} // namespace

TEST_CASE("button: a press darkens it, makes it pop and tells whoever asked") {
	ButtonPage page;
	// The button spans 9 pixels to each side of its middle, so both ends of this gesture lie on it
	// and the release still counts as a click.
	page.Down(buttonPlace - Vector2(8, 8));
	CHECK(page.button.buttonImage->color == Color(0.8f, 0.4f, 0.4f, 1));
	CHECK(page.ImageScale() > 1.05f);
	page.Move(buttonPlace + Vector2(8, 8)); // far enough for a drag
	page.Up(buttonPlace + Vector2(8, 8));
	CHECK(page.button.buttonImage->color == Color(1, 0.5f, 0.5f, 1));
	CHECK(page.log == "down begin drag up click end ");

	// A second press does not make the button larger still.
	page.Down(buttonPlace);
	page.Up(buttonPlace);
	CHECK(page.ImageScale() < 1.2f);
	page.Frames(60);
	CHECK(page.ImageScale() == 1);
}

TEST_CASE("button: one that is off does nothing, but says when it is hidden") {
	ButtonPage page;
	page.button.isInteractable = false;
	page.Down(buttonPlace);
	page.Up(buttonPlace);
	CHECK(page.ImageScale() == 1);
	page.button.Object().SetActive(false);
	CHECK(page.log == "disable ");
}

TEST_CASE("button: one that was hidden or switched off while it was held comes back at rest") {
	ButtonPage page;
	page.Down(buttonPlace);
	// doctest runs the whole body once for each subcase, so each starts with a new page and a
	// button that is held.
	SUBCASE("hidden") {
		page.button.Object().SetActive(false);
		page.Frames(1);
		page.button.Object().SetActive(true);
	}
	SUBCASE("switched off") {
		// The release reaches a button that no longer reacts, yet it must still lose its pressed
		// look.
		page.button.isInteractable = false;
		page.Up(buttonPlace);
		page.Frames(60);
	}
	CHECK(page.ImageScale() == 1);
	CHECK(page.button.buttonImage->color == page.button.GetColor());
}

TEST_CASE("button: a picture on it takes its colour") {
	Page page;
	ExpandedButtonUI &button = page.AddTemplate<ExpandedButtonUI>("UI/Prefabs/go_expanded_button_ui");
	const Color pale(1, 1, 1, 0.5f);
	button.SetColor(pale);
	CHECK(button.buttonItemImage->color == pale);
	page.Down(buttonPlace);
	CHECK(button.buttonItemImage->color == button.colorChange);
	page.Up(buttonPlace);
	CHECK(button.buttonItemImage->color == pale);
}

TEST_CASE("button: a list scrolls when a finger drags its rows, and a tap chooses one") {
	Page page;
	engine::ScrollView &list = page.Add([](engine::SceneObject &root) -> engine::ScrollView & {
		return AddScrollView(root, "list", {{200, 100}});
	});
	list.content->SetHeight(300);
	JoinDiscoveryButtonUI &row =
		page.AddTemplate<JoinDiscoveryButtonUI>("UI/Menu/Prefabs/go_join_discovery_button_ui", &list.content->Object());
	row.Rect().SetAnchoredPosition({0, 130});
	row.Set("192.168.0.7", 17493);
	CHECK(row.portDisplay->text == "17493");
	std::string chosen;
	row.onChosen = [&chosen](const std::string &address, int port) { chosen = address + ":" + std::to_string(port); };

	const Vector2 place = row.Rect().ScreenPosition();
	page.Down(place);
	page.Move(place + Vector2(0, 30));
	// The same place once more: the row must have moved by 30 pixels in all, not by 30 for each
	// event.
	page.Move(place + Vector2(0, 30));
	CHECK(row.Rect().ScreenPosition().y == doctest::Approx(place.y + 30));
	page.Up(place + Vector2(0, 30));
	CHECK(chosen.empty());
	engine::Ui::Click(row.Object());
	CHECK(chosen == "192.168.0.7:17493");

	// A drag that begins on a row's button scrolls the list, too.
	QuestItemUI &quest = page.AddTemplate<QuestItemUI>("UI/Menu/Prefabs/go_quest_item_ui", &list.content->Object());
	quest.Object().Require<engine::UiRect>().SetAnchoredPosition({-80, 70});
	quest.trashButton->onPointerClickAction.Add([&chosen](ButtonUI &, engine::PointerData &) { chosen = "thrown"; });
	const engine::UiRect &trash = quest.trashButton->Rect();
	const Vector2 pressed = trash.ScreenPosition();
	page.Down(pressed);
	page.Move(pressed + Vector2(0, 20));
	page.Up(pressed + Vector2(0, 20));
	CHECK(trash.ScreenPosition().y > pressed.y + 15);
	// A plain button clicks even after a drag, as the first test shows. Here the drag scrolls the
	// list instead, so `chosen` still holds the address.
	CHECK(chosen != "thrown");
}
