/*
 * Works a slider, a switcher and the corners of the interface and checks the values, texts and
 * places that result. The slider and the switcher are changed by calls, clicks and fingers, while
 * the corners answer to the window size and a setting. Those two are global, so each step of the
 * corner test builds on the one before.
 */
#include "engine/system/Screen.h"
#include "model/device/Settings.h"
#include "tests/ui/Page.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/SliderPercentageUI.h"
#include "ui/SliderUI.h"
#include "ui/SwitcherUI.h"
#include "ui/TextRendererUI.h"

using namespace tolvaren;

TEST_CASE("slider: its value stands beside it") {
	Page page;
	SliderPercentageUI *caption = nullptr;
	SliderUI &slider = page.Add([&caption](engine::SceneObject &root) -> SliderUI & {
		SliderUI &made = AddSlider(root, "slider", 0, 1, {{100, 12}});
		// Page::Add returns one widget, so the caption leaves the builder through the captured
		// pointer.
		caption = &AddPercentage(made);
		return made;
	});
	CHECK(caption->percentageText->text == "0%");
	const std::pair<float, const char *> shares[] = {{0.5f, "50.0%"}, {0.333f, "33.3%"}, {1.f, "100%"}};
	for (const auto &[value, text] : shares) {
		slider.SetValue(value);
		CHECK(caption->percentageText->text == text);
	}

	// The share counts, not the value: 50 of 200 is 25.0%.
	slider.max = 200;
	slider.SetValue(50);
	CHECK(caption->percentageText->text == "25.0%");
}

TEST_CASE("slider: all of its knob can be dragged, also what lies outside at an end") {
	Page page;
	SliderUI &slider = page.Add([](engine::SceneObject &root) -> SliderUI & {
		return AddSlider(root, "slider", 0, 1, {{100, 12}});
	});
	page.Frames(1);
	// The bar reaches from 910 to 1010, so 907 hits the part of the knob that sticks out at value
	// 0. The value then follows the finger itself: 960 gives 0.5, with no offset kept from the
	// grip.
	page.Down({960 - 50 - 3, 540});
	page.Move({960, 540});
	CHECK(slider.Value() == 0.5f);
}

TEST_CASE("switcher: the ends meet, and only a change is told") {
	Page page;
	SwitcherUI &switcher = page.Add([](engine::SceneObject &root) -> SwitcherUI & {
		return AddSwitcher(root, "switcher", {"a", "b", "c", "d"}, {{80, 18}});
	});
	std::string told;
	switcher.onValueChanged.Add([&told](int value) { told += std::to_string(value); });
	// The switcher starts at 0, so this tells nothing. Then 3 is told once, next wraps to 0,
	// before wraps to 3 and goes on to 2, and 2 + 5 lies past the end and gives 0.
	switcher.SetValue(0);
	switcher.SetValue(3);
	switcher.SetValue(3);
	CHECK(switcher.textRenderer->text == "d");
	engine::Ui::Click(switcher.nextButton->Object());
	engine::Ui::Click(switcher.beforeButton->Object());
	engine::Ui::Click(switcher.beforeButton->Object());
	switcher.AddValue(5); // any value beyond the end gives the first one
	CHECK(told == "30320");
}

TEST_CASE("corners: stand where the window and the settings want them, also after a change") {
	Page page;
	ScreenPivotListenerUI &corners = page.Add(
		[](engine::SceneObject &root) -> ScreenPivotListenerUI & { return AddCorners(AddCanvas(root, "interface")); });
	page.Frames(1);
	const auto left = [&corners] { return corners.topLeft->AnchoredPosition().x; };
	CHECK(left() == doctest::Approx(0));
	engine::Screen::SetSize(1440, 1080);
	CHECK(left() == doctest::Approx(48)); // a 4:3 window shows the middle 288 of 384 units
	CHECK(corners.bottomRight->AnchoredPosition().x == doctest::Approx(-48));
	CHECK(corners.topLeft->ScreenPosition().x == doctest::Approx(0));
	Settings::SetAdaptiveUIPositionScale(0);
	CHECK(corners.topLeft->ScreenPosition().x == doctest::Approx(0)); // never out of the window
	engine::Screen::SetSize(600, 1000);                               // narrower than 4:3
	CHECK(Distance(corners.topLeft->ScreenPosition(), {0, 1000}) < 0.01f);
	CHECK(Distance(corners.bottomRight->ScreenPosition(), {600, 0}) < 0.01f);
	engine::Screen::SetSize(2400, 1080);
	// With the scale at 0 the corners keep to the middle 1920 pixels of the wide window; at 1 the
	// right one moves out to the edge.
	CHECK(left() == 0);
	Settings::SetAdaptiveUIPositionScale(1);
	CHECK(corners.topRight->ScreenPosition().x == doctest::Approx(2400));
}
