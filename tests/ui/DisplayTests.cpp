/*
 * Gives values to display widgets and checks what a player would see: the fill and text of a bar,
 * an effect's dial, the width of a description, its place beside a finger and the life of a
 * floating text. Tables of cases run on one widget that is used again, so they also show that
 * nothing is left over from the case before. The floating text is advanced by hand, without
 * frames, to reach chosen moments of its life.
 */
#include "engine/Resources.h"
#include "engine/draw/Material.h"
#include "model/actors/Effect.h"
#include "render/FloatingTextMeshRenderer.h"
#include "render/TextMeshRenderer.h"
#include "tests/ui/Page.h"
#include "ui/BarUI.h"
#include "ui/ImageUI.h"
#include "ui/MovingAssetDescriptionUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/TextRendererUI.h"
#include "ui/hud/EffectDisplayUI.h"

#include <limits>
#include <tuple>

using namespace tolvaren;

TEST_CASE("property bar: the value stays between its ends") {
	Page page;
	PropertyBarUI &bar = page.Add([](engine::SceneObject &root) -> PropertyBarUI & {
		return AddPropertyBar(root, "bar", "UI/Combat/s_heart_logo", barRed, {{90, 8}});
	});
	// A maximum of 0 counts as 1, so the fill has something to be divided by; 12 of 10 is cut to
	// 10, and -3 is raised to 0.
	struct {
		int max, value;
		const char *text;
		float fill;
	} const cases[] = {
		{100, 50, "50/100", 0.5f},
		{0, 0, "0/1", 0},
		{10, 12, "10/10", 1},
		{4, -3, "0/4", 0},
	};
	for (const auto &example : cases) {
		bar.SetMaxValue(example.max);
		bar.SetValue(example.value);
		CHECK(bar.propertyText->text == example.text);
		CHECK(bar.barUi->fillImage->material->GetFloat("_Fill") == doctest::Approx(example.fill));
	}
	bar.barUi->SetFill(1.7f);
	CHECK(bar.barUi->Fill() == 1);
}

TEST_CASE("effect: the dial shows the time that is left") {
	Page page;
	EffectDisplayUI &display = page.AddTemplate<EffectDisplayUI>("UI/Combat/Prefabs/go_effect_display_ui");
	Effect effect;
	effect.id = 7;
	effect.displayTexture = engine::Resources::LoadTexture("UI/Combat/s_heart_logo", engine::Filter::Point);
	effect.startDuration = 10;
	// The fill is the time left divided by the starting time: 5 / 10 = 0.5. An effect without end
	// shows a full dial.
	const std::pair<float, float> cases[] = {{5.f, 0.5f}, {10.f, 1.f}, {std::numeric_limits<float>::infinity(), 1.f}};
	for (const auto &[duration, fill] : cases) {
		effect.duration = duration;
		display.UpdateDisplay(effect);
		CHECK(display.effectImage->material->GetFloat("_Fill") == fill);
	}
	CHECK(display.effectId == 7);
	CHECK(display.effectImage->texture == effect.displayTexture);
}

TEST_CASE("description: the panel is as wide as its texts need, counted in letters") {
	Page page;
	AssetDescriptionUI &description =
		page.Add([](engine::SceneObject &root) -> AssetDescriptionUI & { return AddDescription(root, "panel", {}); });
	const auto line = [](int length) { return std::string(static_cast<std::size_t>(length), 'x'); };
	// A text needs 3.75 for each letter of its longest line plus a margin of 10, and stops at 150,
	// where 51 letters would need 201.25. The name is not held to that limit: its 40 letters give
	// 178, or 4.2 each. Umlauts count once although they take two bytes in UTF-8, and the colour
	// tags do not count.
	const std::tuple<std::string, std::string, float> cases[] = {
		{line(40), "short", 178.f},
		{line(4), line(10) + "\n" + line(30) + "\n" + line(5), 31 * 3.75f + 10}, // 30 letters and the line break
		{line(4), line(10) + "\n" + line(50) + "\n" + line(5), 150.f},
		{"Äxte", "für Bäume", 9 * 3.75f + 10},
		{"", "<color=yellow>Can damage</color> rocks", 16 * 3.75f + 10},
		{"", "", 10.f},
	};
	for (const auto &[name, text, width] : cases) {
		description.Set(name, text);
		CHECK(description.Rect().Width() == doctest::Approx(width));
	}
}

TEST_CASE("moving description: follows its finger, the newest when none is named, and leaves with it") {
	int hidden = 0; // outlives the page, whose end may still increase it
	Page page;
	MovingAssetDescriptionUI &description = page.Add([](engine::SceneObject &root) -> MovingAssetDescriptionUI & {
		auto &made = AddDescription<MovingAssetDescriptionUI>(root, "panel", {{100, 40}});
		// Shifts the panel by none of its width and one whole height: a finger at (500, 300) puts
		// it at (500, 340).
		made.movingScalePositionOffsetMultiplier = {0, 1};
		// Hidden before the listener is added, so this first disabling does not count in `hidden`.
		made.Object().SetActive(false);
		return made;
	});
	description.onDisableAction.Add([&hidden](MovingAssetDescriptionUI &) { hidden++; });

	SUBCASE("nobody touches the screen") {
		description.Activate(MovingAssetDescriptionUI::newestFinger);
		CHECK_FALSE(description.Object().ActiveSelf());
		CHECK(hidden == 1); // counted although the description was never shown
	}
	SUBCASE("its finger is gone already") {
		page.Down({100, 100}, 1);
		description.Activate(5);
		CHECK_FALSE(description.Object().ActiveSelf());
		CHECK(hidden == 1);
	}
	SUBCASE("two fingers") {
		page.Down({100, 100}, 1);
		page.Down({500, 300}, 2);
		description.Activate(MovingAssetDescriptionUI::newestFinger);
		CHECK(description.Rect().ScreenPosition() == Vector2(500, 340));
		page.Move({520, 300}, 2);
		page.Up({100, 100}, 1);
		CHECK(description.Rect().ScreenPosition() == Vector2(520, 340));
		// Unbounded, the panel would stand at (1900, 1110). Half of its 100 by 40 pixels must fit
		// on each side, which leaves 1920 - 50 and 1080 - 20.
		page.Move({1900, 1070}, 2);
		CHECK(description.Rect().ScreenPosition() == Vector2(1870, 1060)); // all of it stays in the window
		CHECK(hidden == 0);
		page.Up({520, 300}, 2);
		page.Frames(1);
		CHECK_FALSE(description.Object().ActiveSelf());
		CHECK(hidden == 1);
	}
}

TEST_CASE("floating text: rises, waits, fades and ends") {
	Page page;
	auto &text = page.AddTemplate<FloatingTextMeshRenderer>("UI/Prefabs/go_floating_text");
	text.Object().SetActive(false);
	text.Play({.startPosition = {3, 4, -1},
		.text = "12",
		.yDistance = 0.5f,
		.positionSpeed = 180,
		.sizeBase = 0.4f,
		.sizePingPong = 0.1f,
		.sizeSpeed = 0.05f,
		.baseColor = RGBColor::red,
		.lerpColor = RGBColor::white,
		.colorLerpChangeDelay = 0.55f,
		.fadeDelay = 1.05f,
		.fadeSpeed = 7.5f,
		.duration = 2});
	const auto play = [&text](int frames) {
		for (int i = 0; i < frames; i++)
			text.TextUpdate(0.1f);
	};
	CHECK(text.Object().ActiveSelf());
	CHECK(text.textMesh->text == "12");
	play(10);
	CHECK(text.Object().LocalPosition().y == doctest::Approx(4.5f)); // after half its time: the top of its sine curve
	CHECK(text.Object().LocalScale().x == doctest::Approx(0.35f));
	// One second has passed, and the fade waits until 1.05.
	CHECK(text.textMesh->color.a == 1);
	CHECK(text.textMesh->color.g > 0.2f); // on the way to the other colour
	play(9);
	// At 1.9 seconds the text can hardly be seen, but it lives until its duration of 2 is over.
	CHECK(text.textMesh->color.a < 0.01f);
	CHECK_FALSE(text.IsDead());
	// Two steps, as the rounding of added 0.1f steps could leave the sum just below 2 after one.
	play(2);
	CHECK(text.IsDead());
}
