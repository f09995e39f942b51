/*
 * Checks how text is broken into lines, coloured, measured, drawn into font pages and placed in a
 * widget. The first tests use TextLayout alone, with a font that the helper Letters loads. The
 * others ask the font for single letters, or put a Text into an Interface and read the corners
 * that BuildUiPicture returns. Line widths are given as sample texts, so the expected breaks
 * follow from the font and not from fixed numbers.
 */
#include "engine/Resources.h"
#include "engine/draw/Font.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Ui.h"
#include "tests/engine/widgets/Interface.h"

using namespace engine;

namespace {

// REQUIRE ends the test when the font is missing, so callers get a valid reference.
Font &Letters() {
	Font *font = Resources::LoadFont("Fonts/f_interface");
	REQUIRE(font);
	return *font;
}

// Breaks a text into lines that are at most as wide as the text `room`, with a "|" between them and without spaces.
std::string Lines(const std::string &text, const std::string &room) {
	TextLayout layout;
	// One layout serves twice: it measures `room` first, and that width is read before the second
	// Update replaces the text.
	layout.Update(room, &Letters());
	layout.Update(text, &Letters(), layout.Width());
	std::string lines;
	int line = 0;
	for (const TextLayout::Letter &letter : layout.Letters(1)) {
		// Adds one bar for each line passed, so an empty line shows as two in a row: "a\n\nb c"
		// becomes "a||b|c".
		for (; line < letter.line; line++)
			lines += '|';
		// Letters outside ASCII become "#", so each counts as one character in the expected
		// result.
		lines += letter.character < 0x80 ? static_cast<char>(letter.character) : '#';
	}
	return lines;
}

} // namespace

TEST_CASE("text: breaks into lines at spaces, between ideographs and in words too long for a line") {
	const struct {
		const char *text, *room, *lines;
	} cases[]{
		{"one two three", "one two three four", "onetwothree"},
		{"one two three", "one two", "onetwo|three"},
		{"one two three", "one tw", "one|two|three"},
		{"one  two", "two ", "one|two"},
		{"a\n\nb c", "ab", "a||b|c"},
		{"aaaaaaaa bb", "aaa", "aaa|aaa|aa|bb"},
		{"well-known", "well-k", "well-|known"},
		{"\u6c34\u6c34\u3002\u6c34", "\u6c34\u6c34", "#|##|#"}, // no line begins with a full stop
		{"x <color=red>two words</color>", "x two wor", "xtwo|words"},
	};
	for (const auto &test : cases) {
		CAPTURE(test.text);
		CHECK(Lines(test.text, test.room) == test.lines);
	}
}

TEST_CASE("text: colour marks give letters their colour, and unknown marks are shown as text") {
	TextLayout layout;
	layout.Update("a<color=yellow>b<color=#ff000080>c</color>d</color>e<color=nosuch>", &Letters());
	const std::vector<TextLayout::Letter> &letters = layout.Letters(1);
	// The letters a to e, and the 14 characters of "<color=nosuch>", which is no known colour and
	// so stays text.
	REQUIRE(letters.size() == 5 + 14);
	CHECK(!letters[0].isMarked);
	CHECK(letters[1].color == Color(Color32{255, 235, 4}));
	CHECK(letters[2].color == Color(Color32{255, 0, 0, 128}));
	// The end of the inner mark brings back the colour of the outer one, so marks nest.
	CHECK(letters[3].color == letters[1].color);
	CHECK(!letters[4].isMarked);
	// With false as the last argument marks are not read, and all 11 characters are letters.
	layout.Update("<color=red>", &Letters(), TextLayout::unlimited, false);
	CHECK(layout.Letters(1).size() == 11);
}

TEST_CASE("text: knows its height right after a change, the same in every window") {
	Interface ui;
	Text &text = ui.Rect("text", {40, 20}).Object().Add<Text>();
	text.font = &Letters();
	text.size = 8;
	for (const int height : {1080, 720, 333}) {
		// At a height of 333 the sizes do not come out as whole pixels, yet the measured heights
		// must stay the same.
		Screen::SetSize(height * 2, height);
		text.text = "four four";
		CHECK(text.PreferredHeight(40) == 8);
		CHECK(text.PreferredHeight(text.PreferredWidth()) == 8);
		// A tenth of a unit less than the text needs forces the second word onto a new line: 2 * 8
		// = 16.
		CHECK(text.PreferredHeight(text.PreferredWidth() - 0.1f) == 16);
		text.text += "\nmore";
		CHECK(text.PreferredHeight(40) == 16);
		text.text = "";
		CHECK(text.PreferredHeight(40) == 0);
	}
}

TEST_CASE("text: letters of many scripts, sharp to the pixel") {
	Font &font = Letters();
	const char32_t letters[]{U'A', U'ß', U'Ж', U'Ω', U'水', U'あ', U'한'};
	for (const char32_t character : letters)
		for (const int texels : {2, 3, 4, 5}) {
			const Font::Letter &letter = font.Draw(character, texels);
			REQUIRE(letter.page);
			// Every pixel is opaque or empty.
			int between = 0, full = 0;
			for (const Color32 &pixel : letter.page->Pixels()) {
				// Alpha may be off by 8 at either end. A value between means a blurred edge.
				between += pixel.a > 8 && pixel.a < 247;
				full += pixel.a >= 247;
			}
			CHECK(between == 0);
			CHECK(full > 0);
		}
	// A and i come from the bitmap font, the other two from the outline font.
	CHECK(font.Advance(U'A') == 6);
	CHECK(font.Advance(U'i') == 2);
	CHECK(font.Advance(U'Ж') == 5);
	CHECK(font.Advance(U'水') == 10);
	// A space has an advance but no picture, so callers must expect an empty page.
	CHECK(!font.Draw(U' ', 1).page);
	// A character that neither font has is replaced.
	CHECK(font.Draw(0x10fffd, 1).page);
	CHECK_THROWS(Font("/no/such/font.otf"));
}

TEST_CASE("text: stands where its alignment says") {
	Interface ui;
	UiRect &rect = ui.Rect("text", {101, 51});
	Text &text = rect.Object().Add<Text>();
	text.font = &Letters();
	text.size = 20;
	text.text = "HH";
	// Each letter has four corners, so two letters make eight. Corner 0 belongs to the first H and
	// corner 6 to the second.
	const auto bounds = [] {
		const UiPicture &picture = BuildUiPicture();
		REQUIRE(picture.vertices.size() == 8);
		return std::pair(picture.vertices[0].position, picture.vertices[6].position);
	};
	const auto [left, top] = bounds();
	text.alignX = 1;
	text.alignY = -1;
	const auto [right, bottom] = bounds();
	// The same corner is compared before and after, so the difference is how far the text moved:
	// the room that is left over. Two H at size 20 are 24 wide, which leaves 101 - 24 = 77, and
	// the height leaves 51 - 20 = 31. The odd sizes can cost up to a pixel in rounding.
	CHECK(std::abs(right.x - left.x - (101 - 24)) <= 1);
	CHECK(std::abs(top.y - bottom.y - (51 - 20)) <= 1);
	text.font = nullptr;
	CHECK(BuildUiPicture().vertices.empty());
}

TEST_CASE("text: has dots of whole pixels and nearly keeps within its width in every window") {
	Interface ui;
	UiRect &rect = ui.Rect("text", {100, 60});
	rect.Object().SetLocalScale({5, 5, 1}); // as in the game: 1080 pixels for 216 units
	Text &text = rect.Object().Add<Text>();
	text.font = &Letters();
	text.text = "Gives a chance of 15% to dodge an attack, and lets you breathe under water";
	for (int height = 600; height <= 2160; height += 60)
		for (const float size : {6.4f, 8.f, 9.6f}) {
			CAPTURE(height);
			CAPTURE(size);
			Screen::SetSize(height * 2, height);
			text.size = size;
			float left = 1e9f, right = -1e9f, unevenness = 0;
			for (const UiVertex &vertex : BuildUiPicture().vertices) {
				left = std::min(left, vertex.position.x);
				right = std::max(right, vertex.position.x);
				// The largest distance of any corner from a whole pixel. Dots of uneven width
				// would show up here.
				unevenness = std::max(unevenness, std::abs(vertex.position.x - std::round(vertex.position.x)));
			}
			CHECK(unevenness < 0.01f);
			// The widget is 100 units wide at a scale of 5, with 1080 pixels as the measure: 500
			// pixels at that height, and in proportion at others.
			const float room = 100 * static_cast<float>(height) / 216;
			// Letters made of whole pixels cannot match each size exactly, so lines may be up to 6
			// percent too wide. The lower bound catches text that shrinks or breaks far too early.
			CHECK(right - left < room * 1.06f);
			CHECK(right - left > room * 0.6f);
		}
}
