/*
 * Checks where rectangles end up on a canvas: how the canvas scales with the window, how anchors,
 * pivots, rotation and scale of the ancestors carry a child along, and how a grid places its
 * children. The tests of plain rectangles read positions directly after a change, with no frame in
 * between. The grid is given a frame after a change before its children are read.
 */
#include "engine/widgets/Layout.h"
#include "tests/engine/widgets/Interface.h"

using namespace engine;

namespace {

// Compares by distance with a tolerance of 0.01, because scaling and rotating leave rounding
// errors.
void CheckNear(Vector2 value, Vector2 expected) {
	INFO("(", value.x, ", ", value.y, ") for (", expected.x, ", ", expected.y, ")");
	CHECK(Distance(value, expected) < 0.01f);
}

} // namespace

TEST_CASE("interface: 1080 units high and as wide as the window's shape, or 1440 wide in a narrow one") {
	Interface ui;
	UiRect &corner = ui.Rect("corner", {10, 10});
	corner.SetAnchors({1, 1}, {1, 1});
	UiRect &whole = ui.Rect("whole", {0, 0});
	whole.Stretch(2);

	const struct {
		int width, height;
		Vector2 units;
	} windows[]{
		{1920, 1080, {1920, 1080}}, {1280, 720, {1920, 1080}}, {800, 600, {1440, 1080}}, {960, 1080, {1440, 1620}}};
	// At 800 x 600 the height stays 1080, so the width is 1080 * 800 / 600 = 1440. At 960 x 1080
	// that rule would give a width of 960, below 1440, so the width is held at 1440 and the height
	// grows to 1440 * 1080 / 960 = 1620.
	for (const auto &window : windows) {
		Screen::SetSize(window.width, window.height);
		CheckNear(corner.ScreenPosition(), {float(window.width), float(window.height)});
		// The margin of 2 on both sides takes 4 units from the width and from the height.
		CheckNear(whole.Size(), window.units - Vector2(4, 4));
	}
}

TEST_CASE("interface: rectangles are right at once after every change above them") {
	Interface ui;
	UiRect &root = ui.Rect("root", {384, 216});
	root.Object().SetLocalScale({5, 5, 0}); // a z scale of 0 hides nothing
	UiRect &panel = ui.Rect("panel", {100, 40}, &root.Object());
	UiRect &knob = ui.Rect("knob", {10, 10}, &panel.Object());
	knob.SetAnchors({1, 0.5f}, {1, 0.5f});
	CheckNear(knob.ScreenPosition(), {960 + 50 * 5, 540});

	panel.SetWidth(60);
	panel.SetAnchoredPosition({0, 20});
	// Half of the new width times the scale is 30 * 5, and the shift of 20 is scaled by 5 as well.
	CheckNear(knob.ScreenPosition(), {960 + 30 * 5, 540 + 100});
	CheckNear(knob.LocalPosition(), {30, 0});

	// The pivot is now the panel's left edge, so the knob on the right edge is the full 60 units
	// away from it. Turned by 90 degrees, those 60 * 5 = 300 pixels point upwards.
	panel.SetPivot({0, 0.5f});
	CheckNear(knob.LocalPosition(), {60, 0});
	panel.Object().SetRotation(90);
	CheckNear(knob.ScreenPosition(), {960, 540 + 100 + 300});

	knob.SetScreenPosition({700, 200});
	CheckNear(knob.ScreenPosition(), {700, 200});
	CheckNear(knob.Object().Position().Plane(), {700, 200});
	knob.SetLocalPosition({7, 8});
	CheckNear(knob.LocalPosition(), {7, 8});

	// Below a parent with an x scale of 0, setting a screen position does nothing.
	panel.Object().SetLocalScale({0, 1, 1});
	knob.SetScreenPosition({1, 1});
	CheckNear(knob.LocalPosition(), {7, 8});
}

TEST_CASE("interface: layouts follow their visible children") {
	Interface ui;
	UiRect &bag = ui.Rect("bag", {144, 72});
	GridLayout &grid = bag.Object().Add<GridLayout>();
	grid.columns = 2;
	std::vector<UiRect *> slots;
	for (int i = 0; i < 4; i++)
		slots.push_back(&ui.Rect("slot", {5, 5}, &bag.Object()));
	ui.Frames(1);
	// Cells are 18 units wide and high and start at the top left corner, which is (-72, 36) from
	// the bag's centre. Slot 3 is in the second column and row, so its centre is 18 + 9 = 27 from
	// both edges.
	CheckNear(slots[0]->LocalPosition(), {-72 + 9, 36 - 9});
	CheckNear(slots[3]->LocalPosition(), {-72 + 27, 36 - 27});
	CHECK(slots[3]->Width() == 18);

	// A hidden child takes no cell: slots 1, 2 and 3 move up, and slot 3 becomes the first of the
	// second row.
	slots[0]->Object().SetActive(false);
	ui.Frames(1);
	CheckNear(slots[3]->LocalPosition(), {-72 + 9, 36 - 27});
	slots[3]->Object().SetParent(&bag.Object(), 0);
	ui.Frames(1);
	CheckNear(slots[3]->LocalPosition(), {-72 + 9, 36 - 9});

	// The grid sets the size again in the next frame, so a height given to a child does not last.
	slots[2]->SetHeight(30);
	ui.Frames(1);
	CHECK(slots[2]->Height() == 18);
	Scenes::Destroy(slots[3]->Object());
	ui.Frames(1);
	CheckNear(slots[1]->LocalPosition(), {-72 + 9, 36 - 9});
}
