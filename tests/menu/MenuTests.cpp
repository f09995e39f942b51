/*
 * Plays the whole menu without a window: input events are fed in, frames are run, and then the
 * visible objects, texts and settings are compared. A fixture builds the scene anew for each test
 * and finds widgets by name. Popups, notices and settings are static services of the game, so the
 * tests call them directly, as the game would, and watch the menu answer.
 */
#include "audio/SoundAssets.h"
#include "engine/sound/Mixer.h"
#include "engine/system/Input.h"
#include "engine/system/Screen.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiRect.h"
#include "foundation/TolvarenRandom.h"
#include "menu/MenuManager.h"
#include "menu/MenuScene.h"
#include "menu/PopupManager.h"
#include "model/device/Settings.h"
#include "tests/engine/Headless.h"
#include "tests/model/GameContent.h"
#include "ui/ButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"

using namespace tolvaren;
using engine::Scenes;

namespace {

// The whole menu. Most buttons of the first page are found by the key of their caption.
struct Menu : Headless {
	using Kind = engine::InputEvent::Kind;

	// The order matters: the content has to be there before the scene is built, and one frame has
	// to pass before the tests look at the scene.
	Menu() {
		LoadGameContent(); // the menu shows the heroes
		engine::Screen::SetSize(1920, 1080);
		Scenes::Register("menu in test", BuildMenuScene);
		Scenes::Load("menu in test");
		Frames(1);
	}

	engine::SceneObject &Find(const std::string &name) { return Scenes::Require(name); }
	bool IsVisible(const std::string &name) { return Find(name).ActiveInHierarchy(); }

	// Down and up get a frame each, so the menu sees a key that is held for one frame and then let
	// go.
	void Press(engine::Key key) {
		for (const Kind kind : {Kind::KeyDown, Kind::KeyUp}) {
			engine::Input::Feed({.kind = kind, .key = key});
			Frames(1);
		}
	}
	void Escape() { Press(engine::Key::Escape); }
	void Finger(Kind kind, Vector2 place) {
		engine::Input::Feed({.kind = kind, .position = place});
		Frames(1);
	}
	// Taps the middle of the widget, or whatever covers it.
	void Tap(const std::string &name) {
		const engine::UiRect &rect = Find(name).Require<engine::UiRect>();
		// The screen position is that of the pivot, hence this step to the middle. A pivot in the
		// middle gives no offset; a pivot of (0, 0) with a size of 20 by 10 gives (10, 5) * 5 =
		// (50, 25).
		const Vector2 toMiddle = Scale(Vector2{0.5f, 0.5f} - rect.Pivot(), rect.Size()) * 5;
		Finger(Kind::PointerDown, rect.ScreenPosition() + toMiddle);
		Finger(Kind::PointerUp, rect.ScreenPosition() + toMiddle);
	}
};

} // namespace

TEST_CASE("menu: settings and info open, and the back button and Escape lead to the first page") {
	Menu menu;
	const struct {
		const char *opener, *shown;
	} pages[]{{"tolvaren:ui.menu.settings", "settings"}, {"open info", "info"}};
	CHECK(menu.IsVisible("first page"));
	CHECK_FALSE(menu.IsVisible("back"));
	// Each page is opened twice, and left once by the button and once by the key.
	for (const auto &page : pages)
		for (const bool byKey : {false, true}) {
			INFO(page.shown);
			CHECK_FALSE(menu.IsVisible(page.shown));
			menu.Tap(page.opener);
			CHECK(menu.IsVisible(page.shown));
			CHECK_FALSE(menu.IsVisible("first page"));
			byKey ? menu.Escape() : menu.Tap("back");
			CHECK(menu.IsVisible("first page"));
			CHECK_FALSE(menu.IsVisible("back"));
		}
}

TEST_CASE("menu: popups wait for their turn, and Escape takes messages before questions") {
	Menu menu;
	const PopupManager &popups = *PopupManager::instance.Get();
	std::string order;
	// The answer to this question asks another one from within its own callback, so the popups
	// must cope with a call while they are closing one.
	PopupManager::CallPopupChoosing(
		[&](bool yes) {
			order += yes ? "yes " : "no ";
			PopupManager::CallPopupChoosing([&](bool answer) { order += answer ? "again " : "enough "; }, "sure?");
		},
		"really?");
	// Both messages are shown before the question, although it was asked first. The exception must
	// cost one logged error and must not hold up the second message.
	PopupManager::CallPopupMessage("first", [&] {
		order += "first ";
		throw std::runtime_error("a callback that fails");
	});
	PopupManager::CallPopupMessage("second", [&] { order += "second "; });
	CHECK(popups.popupMessageText->text == "first");

	menu.Escape();
	CHECK(menu.TakeErrors().size() == 1);
	CHECK(popups.popupMessageText->text == "second");
	menu.Tap("continue");
	CHECK_FALSE(menu.IsVisible("message"));
	menu.Tap("yes");
	CHECK(popups.choosePopupText->text == "sure?");
	// Escape counts as a no, which gives "enough ".
	menu.Escape();
	CHECK(order == "first second yes enough ");
	CHECK_FALSE(popups.IsOpen());

	PopupManager::CallPopupChoosing([&](bool yes) { order = yes ? "yes" : "no"; }, "by key?");
	PopupManager::CallPopupMessage("before that");
	// The first Enter only closes the message that lies over the question. It takes the second one
	// to say yes.
	menu.Press(engine::Key::Enter);
	CHECK(popups.IsOpen());
	menu.Press(engine::Key::Enter);
	CHECK(order == "yes");

	// With true as the last argument Enter does not answer, so the question is still open
	// afterwards.
	PopupManager::CallPopupChoosing([](bool) {}, "delete it?", true);
	menu.Press(engine::Key::Enter);
	CHECK(popups.IsOpen());
}

TEST_CASE("menu: nothing behind a popup can be pressed or typed into") {
	Menu menu;
	engine::InputField &field = menu.Object("field").Add<engine::InputField>();
	for (const bool isQuestion : {false, true}) {
		field.Focus();
		if (isQuestion)
			PopupManager::CallPopupChoosing([](bool) {}, "question");
		else
			PopupManager::CallPopupMessage("message");
		CHECK_FALSE(field.IsFocused());
		// Both taps land on the popup that covers the buttons, so no page may open. Escape then
		// removes the popup before the next round.
		menu.Tap("tolvaren:ui.menu.settings");
		menu.Tap("open info");
		CHECK(menu.IsVisible("first page"));
		menu.Escape();
	}
	// The same tap works once the popup is gone, which shows that it was the popup that held it
	// back.
	menu.Tap("tolvaren:ui.menu.settings");
	CHECK_FALSE(menu.IsVisible("first page"));
}

TEST_CASE("menu: whatever is pressed, dragged and asked in whatever order, the first page is never lost") {
	Menu menu;
	// The seed is fixed, so a failure comes back in the next run.
	TolvarenRandom random(7);
	int answers = 0, questions = 0;
	for (int i = 0; i < 20000; i++) {
		// The places reach 50 beyond each edge of the first screen size. After case 3 has shrunk
		// the screen, many more of them lie outside.
		const Vector2 place{
			static_cast<float>(random.NextInt(-50, 1970)), static_cast<float>(random.NextInt(-50, 1130))};
		switch (random.NextInt(0, 40)) {
		case 0:
			menu.Escape();
			break;
		case 1:
			questions++;
			PopupManager::CallPopupChoosing([&](bool) { answers++; }, "question");
			break;
		case 2:
			// The callback puts up a notice while its message is closing.
			PopupManager::CallPopupMessage("message", [] { MenuManager::PopupDescription("notice"); });
			break;
		case 3:
			engine::Screen::SetSize(random.NextInt(1, 2400), random.NextInt(1, 1080));
			break;
		default:
			menu.Finger(random.NextInt(0, 2) ? Menu::Kind::PointerDown : Menu::Kind::PointerMove, place);
			menu.Finger(Menu::Kind::PointerUp, place);
		}
	}
	// Open popups take Escape first, so they have to be gone before the key can leave pages.
	// Closing them also answers the waiting questions, without which the counts below would
	// differ.
	while (PopupManager::instance->IsOpen())
		menu.Escape();
	for (int depth = 0; depth < 4; depth++) // leaves up to four pages: form, worlds, host, multiplayer
		menu.Escape();
	CHECK(answers == questions);
	CHECK(menu.IsVisible("first page"));
}

TEST_CASE("menu: the landscape changes while a finger moves, up to the last one") {
	Menu menu;
	const std::vector<ImageUI *> &landscapes = MenuManager::instance->backgroundImage;
	// Runs ten frames of 0.1 s for each second. The finger jumps between x = 0 and x = 9, so that
	// it moves in each frame.
	const auto move = [&](int seconds) {
		for (int i = 0; i < seconds * 10; i++) {
			engine::Input::Feed({.kind = Menu::Kind::PointerMove, .position = {i % 2 * 9.f, 1}});
			menu.Frames(1, 0.1f);
		}
	};
	move(8); // the mouse only hovers
	CHECK(landscapes[0]->color.a == 1);
	menu.Finger(Menu::Kind::PointerDown, {1, 1});
	// Seven seconds with the finger down are enough for one change, where eight seconds of
	// hovering brought none.
	move(7);
	CHECK(landscapes[0]->color.a == 0);
	CHECK(landscapes[1]->color.a == 1);
	move(20);
	CHECK(landscapes[1]->color.a == 0);
	CHECK(landscapes[2]->color.a == 1);
}

TEST_CASE("menu: a notice fades by itself, and a new one starts again") {
	Menu menu;
	// A reference, so each check below reads the present value.
	const float &alpha = MenuManager::instance->descriptionPopupGroup->alpha;
	MenuManager::PopupDescription("careful");
	// After 1.4 s the notice is still full, after 2.4 s it is fading. The new notice is full at
	// once, without a frame in between, and is gone 4 s later.
	menu.Frames(14, 0.1f);
	CHECK(alpha == 1);
	menu.Frames(10, 0.1f);
	CHECK(alpha < 0.7f);
	MenuManager::PopupDescription("again");
	CHECK(alpha == 1);
	menu.Frames(40, 0.1f);
	CHECK(alpha == 0);
}

TEST_CASE("menu: settings apply at once, and looking at them changes none") {
	engine::Mixer mixer{{{"Master", "master_volume"}, {"Music", "music_volume"}, {"Ambience", "ambience_volume"},
		{"Sound", "sound_volume"}, {"UI", "ui_volume"}}};
	// The mixer is a local variable. The inner block destroys the menu while the mixer still
	// exists, and only then the old pointer comes back.
	engine::Mixer *mixerBefore = std::exchange(SoundAssets::audioMixer, &mixer);
	{
		Menu menu;
		// Searches the children of the row for the first slider. The row must have one, because
		// nothing else ends the loop.
		const auto sliderOf = [&](const std::string &row) -> engine::Slider & {
			const engine::SceneObject &object = menu.Find(row);
			int child = 0;
			while (!object.Child(child).Get<engine::Slider>())
				child++;
			return object.Child(child).Require<engine::Slider>();
		};
		// Set before the page opens and then written, so NeedSaving starts out false and the
		// sliders have values to pick up.
		Settings::SetAudioMusicVolume(-20);
		Settings::SetGraphicsLightUpdateRate(30);
		Settings::WriteSettings();
		menu.Tap("tolvaren:ui.menu.settings");
		CHECK(sliderOf("tolvaren:ui.settings.music_volume").Value() == -20);
		menu.Tap("graphics tab");
		CHECK_FALSE(menu.IsVisible("audio"));
		CHECK(sliderOf("tolvaren:ui.settings.light_update_rate").Value() == 30);
		menu.Tap("interface tab");
		CHECK_FALSE(Settings::NeedSaving());

		sliderOf("tolvaren:ui.settings.music_volume").SetValue(-35);
		CHECK(Settings::AudioMusicVolume() == -35);
		// The fraction is cut off, not rounded: 37.9 becomes 37.
		sliderOf("tolvaren:ui.settings.light_update_rate").SetValue(37.9f);
		CHECK(Settings::GraphicsLightUpdateRate() == 37);
		const bool wasEnabled = Settings::EnableSecondaryDashButton();
		menu.Tap("enabled");
		CHECK(Settings::EnableSecondaryDashButton() != wasEnabled);
		CHECK(Settings::NeedSaving());
		Settings::WriteSettings();
	}
	SoundAssets::audioMixer = mixerBefore;
}
