/*
 * Plays the pages where a world is chosen, created or hosted, with real files in the test's data
 * folder. The tests make worlds, copies or broken links first and open the page afterwards,
 * because the page has to show what it finds on the disk. Input goes through clicks, typed text or
 * single pointer events, and the outcome is read from the shown objects, the notices and the world
 * files.
 */
#include "engine/system/Files.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "menu/MenuManager.h"
#include "menu/worlds/HostMenuGroup.h"
#include "menu/worlds/MultiplayerMenuGroup.h"
#include "menu/worlds/WorldChooseButtonUI.h"
#include "tests/app/PlayGame.h"
#include "ui/SwitcherUI.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Runs one frame after the event, so that each point of a drag is handled by itself.
void Point(engine::InputEvent::Kind kind, Vector2 position) {
	engine::Input::Feed({.kind = kind, .position = position});
	Step(1);
}

// The alpha is 1 only while the notice is fresh, so an older one that is fading does not count.
// Comparing the end lets a test give just the last words of a long notice.
bool IsNoticed(const std::string &text) {
	return MenuManager::instance->descriptionPopupGroup->alpha == 1 &&
		MenuManager::instance->descriptionPopupText->text.ends_with(text);
}

} // namespace

TEST_CASE("world page: many worlds are sorted and scroll, long names are cut off, and a drag chooses nothing") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string last = MakeWorld("Zoo", 64);
		for (int copy = 0; copy < 28; copy++)
			engine::Files::Copy(last, WorldFiles::GetWorldPath(std::to_string(copy)));
		// The longest name that the form accepts; 220 letters are refused in the next test. The
		// backup adds the time to the name, and the file system must still take the result.
		const std::string longest(219, 'a');
		Expect(LoadWorld(MakeWorld(longest, 64)), "it does not load");
		WorldFiles::CreateWorldBackup(World::Main());
		Expect(engine::Files::List(engine::App::DataFolder() + "/backups", "*").size() == 1, "no room for the time");
		Main::QuitWorld();
		StepOutOfWorld();
		Click("tolvaren:ui.menu.single_player");

		const engine::UiRect &rows = *engine::Scenes::Require("worlds").Require<engine::ScrollView>().content;
		const auto &first = rows.Object().Child(0).Require<WorldChooseButtonUI>();
		const TextRendererUI &name = *first.nameText;
		// 28 copies, "Zoo" and the long name make 30 rows. The long name is on top because its
		// world was just played; by name alone "0" would come before it.
		Expect(
			rows.Object().ChildCount() == 30 && name.text.starts_with("aaa") && name.text.ends_with("..."), name.text);
		Expect(name.PreferredWidth() <= name.Object().Require<engine::UiRect>().Width(), "the name is too wide");

		using Kind = engine::InputEvent::Kind;
		const Vector2 top = first.Rect().ScreenPosition();
		// The finger goes up by 200 in two moves and is let go on the first row's old place. The
		// rows must follow it, and letting go must not count as a choice, which would bring up a
		// question.
		Point(Kind::PointerDown, top - Vector2(0, 200));
		Point(Kind::PointerMove, top - Vector2(0, 100));
		Point(Kind::PointerMove, top);
		Point(Kind::PointerUp, top);
		Expect(first.Rect().ScreenPosition().y > top.y && !IsShown("question"), "a drag scrolls, and no more");

		Click("new world");
		Click("back");
		Step(5);
		Expect(first.Rect().ScreenPosition() == top, "the list starts at the top again");
	}) == 0);
}

TEST_CASE("world page: the form says what is wrong with a name, and is empty the next time") {
	CHECK(RunGame([] {
		StartInMenu();
		// Made without the form, so that the last case below finds the name taken.
		MakeWorld("con", 64);
		Click("tolvaren:ui.menu.single_player");
		Click("new world");
		const auto &field = engine::Scenes::Require("world name").Require<TextInputField>();
		Expect(field.IsFocused(), "the caret is elsewhere");
		// The second name is a space and a no-break space, which count as empty. "CON" is refused
		// as a name, but "con" gets as far as the search for a world of that name.
		for (const auto &[name, notice] : {std::pair<std::string, const char *>{"", "World name cannot be empty"},
				 {" \u00A0", "World name cannot be empty"}, {std::string(220, 'a'), "World name is too long"},
				 {"CON", "letters and numbers."}, {"v1.0", "letters and numbers."},
				 {"con", "A world save is located with the same name"}}) {
			Type("world name", name);
			Click("create world");
			// The form stays open and keeps the text, so the player can correct it.
			Expect(IsNoticed(notice) && IsShown("world form") && field.text == name, notice);
		}
		Click("back");
		Click("back");
		Click("tolvaren:ui.menu.single_player");
		Expect(field.text.empty(), "the old name is still there");
	}) == 0);
}

TEST_CASE("world page: an empty list says whether there are no worlds, or only some that cannot be read") {
	CHECK(RunGame([] {
		StartInMenu();
		// Opens the page and leaves it again, so each call makes it look at the folder anew.
		const auto expectNote = [](const std::string &start) {
			Click("tolvaren:ui.menu.single_player");
			const std::string &note = engine::Scenes::Require("no worlds").Require<TextRendererUI>().text;
			Expect(IsShown("no worlds") && note.starts_with(start), note);
			Click("back");
		};
		const std::string folder = engine::App::DataFolder() + "/worlds";
		expectNote("No world yet.");
		// A link to nowhere is listed like a world, but opening it fails.
		std::filesystem::create_symlink("nowhere", folder + "/Home.world");
		expectNote("Your worlds cannot be read.");
		Expect(TolvarenDebug::VisibleText().find("Home.world, ex : No such file") != std::string::npos, "the reason");
		// Now the folder itself is such a link, so not even the list can be read. That must not
		// pass for having no worlds.
		std::filesystem::remove_all(folder);
		std::filesystem::create_symlink("nowhere", folder);
		expectNote("Your worlds cannot be read.");
	}) == 0);
}

TEST_CASE("multiplayer pages: ports lie between 1024 and 65535, and players between two and six") {
	// Just outside both ends of the range, then no text, a sign, a fraction and a word.
	for (const char *text : {"1023", "65536", "", "-2000", "2000.5", "port"})
		CHECK_FALSE(MultiplayerMenuGroup::ParsePort(text));
	CHECK(MultiplayerMenuGroup::ParsePort("1024") == 1024);
	CHECK(MultiplayerMenuGroup::ParsePort("65535") == 65535);

	CHECK(RunGame([] {
		StartInMenu();
		Click("tolvaren:ui.menu.multiplayer");
		Click("host");
		const auto &players = engine::Scenes::Require("players").Require<SwitcherUI>();
		// The switcher starts at two players, its lowest number, and goes round to the highest.
		engine::Ui::Click(players.beforeButton->Object());
		Expect(HostMenuGroup::instance->MaxClient() == 6, "below two comes six");
		Click("choose world");
		Expect(IsShown("host line") && HostMenuGroup::instance->Port() == 17493, "the list names the port");
		Click("back");
		Type("host port", "80");
		Click("choose world");
		Expect(IsNoticed("Port is not valid!") && IsShown("host page"), "a port of the system");
	}) == 0);
}
