/*
 * Checks text from line breaking and colour marks to glyph pixels and final placement. Layout
 * tests call the layout directly with a width; the later ones put a text component into an
 * interface and read its preferred sizes or the vertices of the built picture. All use one font,
 * whose narrow letters are half as wide as the text is high, so the expected widths can be worked
 * out by hand.
 */
#include "engine/Font.h"
#include "engine/Resources.h"
#include "engine/Text.h"
#include "engine/TextLayout.h"
#include "engine/Texture.h"
#include "engine/Ui.h"
#include "tests/engine/Interface.h"

using namespace engine;

namespace {

Font &Unifont() {
	Font *font = Resources::LoadFont("Fonts/f_interface");
	REQUIRE(font);
	return *font;
}

// The lines as they were broken, with a "|" between them. Spaces are not kept.
std::string Lines(const std::string &text, float letters) {
	TextLayout layout;
	layout.Update(text, &Unifont(), letters * 8);
	std::string lines;
	int line = 0;
	for (const TextLayout::Letter &letter : layout.Letters(1)) {
		// Adds a bar for every line passed, so an empty line shows as two bars in a row.
		for (; line < letter.line; line++)
			lines += '|';
		lines += letter.character < 0x80 ? static_cast<char>(letter.character) : '#';
	}
	return lines;
}

} // namespace

TEST_CASE("text: breaks into lines at spaces, between ideographs and in words too long for a line") {
	// "one two" is 7 letters with its space, 56 units, and no longer fits in 6.9. Four letters
	// hold two ideographs, yet the second moves down with the full stop, which may not begin a
	// line.
	const struct {
		const char *text;
		float letters;
		const char *lines;
	} cases[]{
		{"one two three", 100, "onetwothree"},
		{"one two three", 7, "onetwo|three"},
		{"one two three", 6.9f, "one|two|three"},
		{"one  two", 4, "one|two"},
		{"a\n\nb c", 2, "a||b|c"},
		{"abcdefgh ij", 3, "abc|def|gh|ij"},
		{"well-known", 6, "well-|known"},
		{"\u6c34\u6c34\u3002\u6c34", 4, "#|##|#"}, // no line begins with a full stop
		{"x <color=red>two words</color>", 9, "xtwo|words"},
	};
	for (const auto &test : cases) {
		CAPTURE(test.text);
		CHECK(Lines(test.text, test.letters) == test.lines);
	}
}

TEST_CASE("text: colour marks colour, and what is none is shown") {
	TextLayout layout;
	layout.Update("a<color=yellow>b<color=#ff000080>c</color>d</color>e<color=nosuch>", &Unifont());
	const std::vector<TextLayout::Letter> &letters = layout.Letters(1);
	// Five letters are left of the valid marks, and the 14 characters of the unknown one are shown
	// as text.
	REQUIRE(letters.size() == 5 + 14);
	CHECK(!letters[0].isMarked);
	CHECK(letters[1].color == Color(Color32{255, 235, 4}));
	CHECK(letters[2].color == Color(Color32{255, 0, 0, 128}));
	// Marks nest: closing the inner one brings back yellow.
	CHECK(letters[3].color == letters[1].color);
	CHECK(!letters[4].isMarked);
	layout.Update("<color=red>", &Unifont(), TextLayout::unlimited, false);
	// With the last argument false, marks are not read, and all 11 characters remain.
	CHECK(layout.Letters(1).size() == 11);
}

TEST_CASE("text: knows its height right after a change, the same in every window") {
	Interface ui;
	Text &text = ui.Rect("text", {40, 20}).Object().Add<Text>();
	text.font = &Unifont();
	text.size = 8;
	for (const int height : {1080, 720, 333}) {
		Screen::SetSize(height * 2, height);
		text.text = "four four";
		// At size 8 a letter is 4 wide, so nine take 36: they fit in 40 but not in 35.9, which
		// makes two lines of 8.
		CHECK(text.PreferredHeight(40) == 8);
		CHECK(text.PreferredHeight(35.9f) == 16);
		CHECK(text.PreferredHeight(text.PreferredWidth()) == 8);
		// No frame passes before the next check, so the height must follow the text at once.
		text.text += "\nmore";
		CHECK(text.PreferredHeight(40) == 16);
		text.text = "";
		CHECK(text.PreferredHeight(40) == 0);
	}
}

TEST_CASE("text: letters of many scripts, sharp to the pixel") {
	Font &font = Unifont();
	const char32_t letters[]{U'A', U'ß', U'Ж', U'Ω', U'水', U'あ', U'한'};
	for (const char32_t character : letters)
		for (const int texels : {1, 2, 3}) {
			const Font::Letter &letter = font.Draw(character, texels);
			REQUIRE(letter.page);
			// Whole texels are full or empty: nothing is blurred.
			CHECK(letter.page->Pixels().size() == letter.page->width * letter.page->height);
			int between = 0, full = 0;
			for (const Color32 &pixel : letter.page->Pixels()) {
				// Alpha from 9 to 246 counts as blurred; the margins leave room for rounding.
				between += pixel.a > 8 && pixel.a < 247;
				full += pixel.a >= 247;
			}
			CHECK(between == 0);
			CHECK(full > 0);
		}
	CHECK(font.Advance(U'A') == 8);
	CHECK(font.Advance(U'水') == 16);
	CHECK(!font.Draw(U' ', 1).page);
	// Beyond the typeface: its sign for that.
	CHECK(font.Draw(0x10fffd, 1).page);
	CHECK_THROWS(Font("/no/such/font.otf"));
}

TEST_CASE("text: stands where its alignment says, on whole pixels") {
	Interface ui;
	UiRect &rect = ui.Rect("text", {101, 51});
	Text &text = rect.Object().Add<Text>();
	text.font = &Unifont();
	text.size = 16;
	text.text = "||";
	const auto bounds = [] {
		const UiPicture &picture = BuildUiPicture();
		// Four vertices for each of the two letters. Vertex 0 belongs to the first and vertex 6 to
		// the second.
		REQUIRE(picture.vertices.size() == 8);
		return std::pair(picture.vertices[0].position, picture.vertices[6].position);
	};
	const auto [left, top] = bounds();
	CHECK(left.x == std::floor(left.x));
	text.alignX = 1;
	text.alignY = -1;
	const auto [right, bottom] = bounds();
	// Two letters at size 16 take 16 by 16, so changing sides moves them by 85 and 35, give or
	// take a pixel for rounding.
	CHECK(std::abs(right.x - left.x - (101 - 16)) <= 1);
	CHECK(std::abs(top.y - bottom.y - (51 - 16)) <= 1);
	text.font = nullptr;
	CHECK(BuildUiPicture().vertices.empty());
}
