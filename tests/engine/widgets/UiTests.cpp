/*
 * Feeds input events to widgets on a test canvas, steps frames, and checks which handlers ran,
 * what the widgets hold and what BuildUiPicture would draw. Handlers write into one log that is
 * shared by a whole test, and Take empties it, so a check sees what has happened since the last
 * Take. The order within the log is part of what is tested. The pictures are checked as data, by
 * their vertices, runs and clips.
 */
#include "engine/Resources.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/system/Input.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Ui.h"
#include "tests/engine/widgets/Interface.h"

using namespace engine;

namespace {

// Writes the object's name with the event, as in "button:down ", so that one string shows both who
// heard of it and in which order.
struct Listener : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit {
	std::string *log = nullptr;
	void Note(const char *event) { *log += Object().name + ":" + event + " "; }
	void OnPointerDown(PointerData &) override { Note("down"); }
	void OnPointerUp(PointerData &) override { Note("up"); }
	void OnPointerClick(PointerData &) override { Note("click"); }
	void OnPointerEnter(PointerData &) override { Note("enter"); }
	void OnPointerExit(PointerData &) override { Note("exit"); }
};

// Logs the stages of a drag without a name, so a test can have one such object and still tell
// whose they are.
struct Dragged : Component, IInitDrag, IBeginDrag, IDrag, IEndDrag {
	std::string *log = nullptr;
	void OnInitDrag(PointerData &) override { *log += "init "; }
	void OnBeginDrag(PointerData &) override { *log += "begin "; }
	void OnDrag(PointerData &) override { *log += "drag "; }
	void OnEndDrag(PointerData &) override { *log += "end "; }
};

struct Widgets : Interface {
	std::string log;

	// The Image makes the area something that can be hit, yet it has no handlers of its own. A
	// press on it is therefore passed up to a parent that has some.
	UiRect &Area(const std::string &name, Vector2 size, SceneObject *parent = nullptr) {
		UiRect &rect = Rect(name, size, parent);
		rect.Object().Add<Image>();
		return rect;
	}
	UiRect &Button(const std::string &name, Vector2 size, SceneObject *parent = nullptr) {
		UiRect &rect = Area(name, size, parent);
		rect.Object().Add<Listener>().log = &log;
		return rect;
	}
	std::string Take() { return std::exchange(log, {}); }

	// Runs a frame after the event, so that a press and its release fall into different frames and
	// the log holds the results on return.
	void Feed(InputEvent::Kind kind, Vector2 position, int finger = 0) {
		InputEvent event{};
		event.kind = kind;
		event.position = position;
		event.finger = finger;
		Input::Feed(event);
		Frames(1);
	}
	void Down(Vector2 position, int finger = 0) { Feed(InputEvent::Kind::PointerDown, position, finger); }
	void Move(Vector2 position, int finger = 0) { Feed(InputEvent::Kind::PointerMove, position, finger); }
	void Up(Vector2 position, int finger = 0) { Feed(InputEvent::Kind::PointerUp, position, finger); }
	// The parameter type needs its engine:: because inside this struct Key names the method. Both
	// halves of the stroke are fed before a frame runs, unlike a press and release of the pointer.
	void Key(engine::Key key) {
		InputEvent event{};
		event.kind = InputEvent::Kind::KeyDown;
		event.key = key;
		Input::Feed(event);
		event.kind = InputEvent::Kind::KeyUp;
		Input::Feed(event);
		Frames(2);
	}
	void Type(const std::string &text) {
		InputEvent event{};
		event.kind = InputEvent::Kind::Text;
		event.text = text;
		Input::Feed(event);
		Frames(1);
	}
};

// The centre of the 1920 x 1080 canvas, where a rectangle lies that is given neither anchors nor a
// position.
constexpr Vector2 middle{960, 540};

// One colour for each pixel of the given size. The tests look at the size and identity of a
// texture, not at its colours.
Texture Checks(int width, int height) {
	return Texture("", width, height, std::vector<Color32>(static_cast<std::size_t>(width * height)), Filter::Point);
}

} // namespace

TEST_CASE("pointer: a press reaches the topmost widget that wants it, or the world behind all") {
	Widgets ui;
	UiRect &world = ui.Button("world", {0, 0});
	world.Stretch();
	UiRect &button = ui.Button("button", {100, 100});
	UiRect &label = ui.Area("label", {50, 50}, &button.Object());
	UiRect &slot = ui.Button("slot", {20, 20}, &button.Object());
	// The slot has handlers and lies on top, but lets hits through, so the press at the centre
	// goes on to the label and from there to its parent, the button.
	slot.Object().Get<Image>()->takesHits = false;

	ui.Down(middle);
	ui.Up(middle);
	CHECK(ui.Take() == "button:enter button:down button:up button:click ");
	ui.Down({100, 100});
	ui.Up({100, 100});
	CHECK(ui.Take() == "button:exit world:enter world:down world:up world:click ");

	// A press that is released elsewhere is no click.
	ui.Down(middle);
	// The pointer's move to another widget is told first, as exit and enter. The release still
	// goes to the button that was pressed.
	ui.Up({100, 100});
	CHECK(ui.Take() == "world:exit button:enter button:down button:exit world:enter button:up ");

	// A press on a widget without handlers goes to its parents, not to what lies behind it.
	label.Object().SetParent(&ui.canvas);
	ui.Down(middle);
	ui.Up(middle);
	CHECK(ui.Take() == "world:exit ");

	std::vector<SceneObject *> hits;
	Ui::HitTest(middle, hits);
	// A hit test lists what lies at the point from front to back, with or without handlers. The
	// slot is missing because it takes no hits.
	CHECK(hits == std::vector<SceneObject *>{&label.Object(), &button.Object(), &world.Object()});
}

TEST_CASE("pointer: fingers are apart, and a hidden widget hears nothing") {
	Widgets ui;
	UiRect &left = ui.Button("left", {100, 100}), &right = ui.Button("right", {100, 100});
	left.SetAnchoredPosition({-200, 0});
	right.SetAnchoredPosition({200, 0});
	ui.Down(middle - Vector2(200, 0), 0);
	ui.Down(middle + Vector2(200, 0), 1);
	ui.Up(middle + Vector2(200, 0), 1);
	// Finger 1 leaves its widget as soon as it is lifted. Finger 0 stays over the widget after a
	// release, which is why the first test has no exit after its click.
	CHECK(ui.Take() == "left:enter left:down right:enter right:down right:up right:click right:exit ");
	// Hidden while it is still pressed, the left button gets neither the release, nor a click, nor
	// an exit.
	left.Object().SetActive(false);
	ui.Up(middle - Vector2(200, 0), 0);
	CHECK(ui.Take().empty());
}

TEST_CASE("pointer: groups switch widgets off, fade them and let presses through") {
	Widgets ui;
	UiRect &world = ui.Button("world", {0, 0});
	world.Stretch();
	UiRect &panel = ui.Rect("panel", {200, 200});
	CanvasGroup &group = panel.Object().Add<CanvasGroup>();
	UiRect &button = ui.Button("button", {100, 100}, &panel.Object());
	// Brings the pointer over the button beforehand and drops that enter from the log, so that the
	// checks below start with the pointer already there.
	ui.Move(middle);
	ui.Take();

	// The group still blocks hits, so the press does not fall through to the world either. A click
	// by code is refused in the same way.
	group.interactable = false;
	ui.Down(middle);
	ui.Up(middle);
	Ui::Click(button.Object());
	CHECK(ui.Take().empty());
	group.interactable = true;
	Ui::Click(button.Object());
	CHECK(ui.Take() == "button:down button:up button:click ");
	// Without blocking, the button no longer counts as being under the pointer: it is left, and
	// the world behind it gets the press.
	group.blocksHits = false;
	ui.Down(middle);
	CHECK(ui.Take() == "button:exit world:enter world:down ");
	ui.Up(middle);

	Texture texture = Checks(4, 4);
	button.Object().Get<Image>()->texture = &texture;
	CanvasGroup &last = panel.Object().Add<CanvasGroup>(); // of several groups on an object the last one counts
	CanvasGroup &outer = ui.canvas.Add<CanvasGroup>();
	outer.alpha = 0.5f;
	last.alpha = 0.5f;
	// The button's image is the one with a texture, so the picture is its single quad. The alphas
	// of nested groups multiply: 0.5 * 0.5 * 255 is 63.75, rounded to 64.
	REQUIRE(BuildUiPicture().vertices.size() == 4);
	CHECK(BuildUiPicture().vertices[0].color.a == 64);
	outer.alpha = 0;
	CHECK(BuildUiPicture().vertices.empty());
}

TEST_CASE("pointer: a drag begins after 8 pixels and is no click once a list takes it") {
	Widgets ui;
	UiRect &view = ui.Area("view", {100, 100});
	UiRect &content = ui.Rect("content", {100, 300}, &view.Object());
	// Anchor and pivot are both at the top, so an anchored y of 0 shows the start of the content,
	// and a larger y shows what is further down. The range is 300 - 100 = 200.
	content.SetAnchors({0.5f, 1}, {0.5f, 1});
	content.SetPivot({0.5f, 1});
	UiRect &row = ui.Button("row", {100, 300}, &content.Object());
	ScrollView &scroll = view.Object().Add<ScrollView>();
	scroll.content = &content;
	std::vector<Vector2> moves;
	scroll.onMoved.Add([&](Vector2 share) { moves.push_back(share); });

	ui.Down(middle);
	ui.Move(middle + Vector2(0, 7));
	ui.Up(middle + Vector2(0, 7));
	CHECK(ui.Take() == "row:enter row:down row:up row:click ");
	// Once the drag has begun, the content follows by the full 20 pixels, including the first 8.
	// The share told to listeners is 20 / 200 = 0.1.
	ui.Down(middle);
	ui.Move(middle + Vector2(0, 20));
	CHECK(content.AnchoredPosition().y == doctest::Approx(20));
	CHECK(moves.back().y == doctest::Approx(0.1));
	// A drag beyond the end stops at the range of 200.
	ui.Move(middle + Vector2(0, 500));
	CHECK(content.AnchoredPosition().y == doctest::Approx(200));
	ui.Up(middle);
	CHECK(ui.Take().find("click") == std::string::npos);
	// Whatever movement is left after the release must not carry the content past its start within
	// these 60 frames.
	ui.Frames(60);
	CHECK(content.AnchoredPosition().y >= 0);

	content.SetHeight(50); // content that fits is moved back into the view
	ui.Frames(1);
	CHECK(content.AnchoredPosition().y == doctest::Approx(0));
	CHECK(moves.back() == Vector2());
	content.SetHeight(300);
	// The pointer has to be over the view for the wheel to reach it. The position of a wheel event
	// holds the turn and not a place, so the move is an event of its own; one notch down scrolls
	// by 18.
	ui.Move(middle);
	ui.Feed(InputEvent::Kind::Wheel, {0, -1});
	CHECK(content.AnchoredPosition().y == doctest::Approx(18));

	// What lies outside of the view is neither drawn nor hit.
	std::vector<SceneObject *> hits;
	// The view ends 50 above the centre, but the row, scrolled by 18, reaches up to 68. The point
	// at 60 is thus on the row and is refused because of the view alone.
	Ui::HitTest(middle + Vector2(0, 60), hits);
	CHECK(hits.empty());
	Texture texture = Checks(4, 4);
	row.Object().Get<Image>()->texture = &texture;
	const UiRun run = BuildUiPicture().runs.at(0);
	// The clip is left, bottom, width and height in pixels: 960 - 50, 540 - 50, and the view's
	// size.
	CHECK(std::vector<int>(run.clip, run.clip + 4) == std::vector{910, 490, 100, 100});
	row.SetAnchoredPosition({0, 400});
	CHECK(BuildUiPicture().runs.empty());
}

TEST_CASE("pointer: drags go to one object from begin to end, and leave clicks alone") {
	Widgets ui;
	UiRect &slot = ui.Button("slot", {100, 100});
	slot.Object().Add<Dragged>().log = &ui.log;
	ui.Down(middle);
	ui.Move(middle + Vector2(30, 0));
	ui.Move(middle + Vector2(300, 0));
	ui.Up(middle);
	// The object goes on hearing of the drag after the pointer has left it. The release at the
	// centre first counts as a move, hence enter and drag before up. The click comes before the
	// end of the drag, and it comes at all because no list has taken the drag over.
	CHECK(ui.Take() == "slot:enter slot:down init begin drag slot:exit drag slot:enter drag slot:up slot:click end ");
}

TEST_CASE("pointer: when all are lost, widgets let go without a click, and the next press clicks again") {
	Widgets ui;
	UiRect &slot = ui.Button("slot", {100, 100});
	slot.Object().Add<Dragged>().log = &ui.log;
	ui.Down(middle);
	ui.Move(middle + Vector2(30, 0));
	// Losing the pointers ends both the press and the drag. The release that follows finds nothing
	// pressed and stays silent.
	ui.Feed(InputEvent::Kind::PointersLost, {});
	CHECK(ui.Take() == "slot:enter slot:down init begin drag slot:up end ");
	ui.Up(middle);
	CHECK(ui.Take().empty());
	ui.Down(middle);
	ui.Up(middle);
	// There is no second enter, since the pointer was not told to have left. The init comes with
	// the press itself, while begin and end need a movement.
	CHECK(ui.Take() == "slot:down init slot:up slot:click ");
}

TEST_CASE("slider: keeps its range and tells of real changes only") {
	Widgets ui;
	UiRect &rect = ui.Area("slider", {100, 10});
	Slider &slider = rect.Object().Add<Slider>();
	slider.max = 10;
	slider.wholeNumbers = true;
	slider.handle = &ui.Rect("handle", {4, 10}, &rect.Object());
	std::vector<float> values;
	slider.onChanged.Add([&](float value) { values.push_back(value); });
	slider.SetValue(3.4f);
	slider.SetValue(3);
	slider.SetValue(99);
	ui.Down(middle);
	ui.Move(middle + Vector2(19, 0));
	// 3.4 is rounded to 3, so setting 3 again is no change, and 99 is held to 10. A press at the
	// middle of the 100 wide slider gives 5; 19 further it is 69 / 100 * 10 = 6.9, rounded to 7.
	CHECK(values == std::vector<float>{3, 10, 5, 7});
	// A value of 7 out of 10 is 70 from the left edge, or 20 right of the centre.
	CHECK(slider.handle->LocalPosition().x == doctest::Approx(20));
}

TEST_CASE("input field: edits letters, not bytes") {
	Widgets ui;
	Font *font = Resources::LoadFont("Fonts/f_interface");
	UiRect &rect = ui.Area("field", {64, 10});
	InputField &field = rect.Object().Add<InputField>();
	UiRect &viewRect = ui.Rect("view", {64, 10}, &rect.Object());
	field.view = &viewRect.Object().Add<Text>();
	field.view->font = font;
	field.view->size = 16;
	field.placeholder = &ui.Rect("placeholder", {64, 10}, &rect.Object()).Object().Add<Text>();
	std::string changes;
	field.onChanged.Add([&](const std::string &text) { changes += text + ";"; });

	// Typing before the field has the focus changes nothing.
	ui.Type("lost");
	CHECK(field.text.empty());
	ui.Down(middle);
	ui.Up(middle);
	REQUIRE(field.IsFocused());
	CHECK(field.placeholder->Object().ActiveSelf());
	// The second letter takes two bytes in UTF-8 and the third takes three. The line break at the
	// end is not kept. Left then steps over the whole last letter, and Backspace removes the whole
	// one before it.
	ui.Type("a\u00e4\u6c34\n");
	ui.Key(Key::Left);
	ui.Key(Key::Backspace);
	ui.Type("b");
	CHECK(field.text == "ab\u6c34");
	// One report comes for each change of the text, and moving the cursor makes none.
	CHECK(changes == "a\u00e4\u6c34;a\u6c34;ab\u6c34;");
	CHECK(!field.placeholder->Object().ActiveSelf());
	CHECK(!Input::KeyDown(Key::Left));

	// A long text shows its end while it is written, and its start afterwards.
	field.SetText("0123456789");
	ui.Frames(1);
	// Eight digits fit into the width of 64, so the first two of the ten are cut off while the
	// field has the focus.
	CHECK(field.view->text == "23456789");
	ui.Down({1, 1});
	CHECK(!field.IsFocused());
	CHECK(field.view->text == "01234567");
	// Text written straight into the member reaches the view with the next frame. The tag counts
	// as plain letters when it is cut. The cut goes by width and not by number, so nine of these
	// letters fit where there were eight digits.
	field.text = "<color=red>";
	ui.Frames(1);
	CHECK(field.view->text == "<color=re");
}

TEST_CASE("image: cells of an atlas, borders that keep their size") {
	Interface ui;
	Texture atlas = Checks(32, 16);
	SpriteImage &image = ui.Rect("image", {100, 50}).Object().Add<SpriteImage>();
	image.texture = &atlas;
	// Builds the picture anew on each call, so that it shows the latest settings. Of the four
	// vertices of a quad, 0 is the lower left and 2 the upper right.
	const auto uv = [](std::size_t vertex) { return BuildUiPicture().vertices.at(vertex).uv; };
	CHECK(uv(2) == Vector2(1, 1));
	image.OwnMaterial().SetFloat("_TextureCellSize", 8);
	// Cells of 8 make 4 columns and 2 rows of the 32 x 16 atlas. Cells are counted from the top
	// left, so cell 5 is the second one in the lower row: u from 0.25 to 0.5 and v from 0 to 0.5.
	image.OwnMaterial().SetFloat("_TextureID", 5);
	CHECK(uv(0) == Vector2(0.25f, 0));
	CHECK(uv(2) == Vector2(0.5f, 0.5f));
	image.OwnMaterial().SetFloat("_TextureID", 8); // beyond the last cell
	CHECK(BuildUiPicture().vertices.empty());
	// A part that is set directly wins over the cell, so the image is drawn again although its
	// cell number is still out of range.
	image.uv = {0, 0, 0.5f, 1};
	CHECK(uv(2) == Vector2(0.5f, 1));

	// A border cuts the image into 3 x 3 quads that are still drawn in one run. The corner is 4
	// units wide and shows 4 pixels of the atlas, whatever the size of the image. The fill, by
	// contrast, runs across the whole image and reaches (1, 1) in the last quad.
	image.border = 4;
	const UiPicture &picture = BuildUiPicture();
	REQUIRE(picture.vertices.size() == 9 * 4);
	CHECK(picture.runs.size() == 1);
	CHECK(picture.vertices[2].position - picture.vertices[0].position == Vector2(4, 4));
	CHECK(picture.vertices[2].uv == Vector2(4 / 32.f, 4 / 16.f));
	CHECK(picture.vertices[34].fill == Vector2(1, 1));
}

TEST_CASE("interface: pictures are drawn together unless something lies between them") {
	Interface ui;
	Texture slot = Checks(4, 4), item = Checks(4, 4);
	const auto add = [&ui](Texture &texture, float x) -> UiRect & {
		UiRect &rect = ui.Rect("image", {18, 18});
		rect.SetAnchoredPosition({x, 0});
		rect.Object().Add<Image>().texture = &texture;
		return rect;
	};
	add(slot, 0);
	add(item, 0);
	UiRect &next = add(slot, 18);
	add(item, 18);
	const UiPicture &picture = BuildUiPicture();
	// The pairs touch at their edges without overlapping, so the second slot can be drawn before
	// the first item. Quads 0 and 1 are then the slots, and quads 2 and 3 the items. Vertex 4
	// begins the second slot, whose left edge is at 960 + 18 - 9.
	REQUIRE(picture.runs.size() == 2);
	CHECK(picture.runs[0].texture == &slot);
	CHECK(picture.runs[1].firstQuad == 2);
	CHECK(picture.vertices[4].position.x == 960 + 9);

	next.SetAnchoredPosition({9, 0}); // over the first item and under the second, so no two can be drawn together
	CHECK(BuildUiPicture().runs.size() == 4);
}

TEST_CASE("interface: canvases are drawn by their order") {
	Interface ui;
	Texture texture = Checks(4, 4), other = Checks(4, 4);
	ui.Rect("first", {10, 10}).Object().Add<Image>().texture = &texture;
	SceneObject &back = ui.Object("back");
	Canvas &canvas = back.Add<Canvas>();
	ui.Rect("second", {10, 10}, &back).Object().Add<Image>().texture = &other;
	CHECK(BuildUiPicture().runs.at(0).texture == &texture);
	// The lower order is drawn first and so lies behind. Before this the canvases had no order
	// set, and the one made first was drawn first.
	canvas.order = -1;
	CHECK(BuildUiPicture().runs.at(0).texture == &other);
	// A canvas that is switched off takes its images out of the picture.
	back.SetActive(false);
	CHECK(BuildUiPicture().runs.size() == 1);
}
