/*
 * Turns letters drawn as grids of dots into pictures of text and into a bitmap font. Read stores
 * plain letters at once but only notes marks; Compose later joins each mark with its base letter,
 * so it has to run after the last Read and before Draw or Bdf, or the marked letters are absent.
 * Stored letters share one map, sorted by code point, and one height of 13 rows, so they line up
 * without further offsets.
 */
#include "Letters.h"

#include <algorithm>
#include <cstdio>

namespace forge {

namespace {

// Decodes one UTF-8 character and cuts it off the front of the text, ready for the next call. The
// text must not be empty.
char32_t NextCharacter(const Place &place, std::string_view &text) {
	const auto first = static_cast<unsigned char>(text[0]);
	const std::size_t length = first < 0x80 ? 1 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
	if (text.size() < length)
		Fail(place, "the text is not UTF-8");
	// Longer forms keep fewer value bits in the first byte: `Á` is C3 81, so C3 & 1F gives 3, and
	// 3 << 6 | 1 gives U+00C1.
	char32_t character = length == 1 ? first : first & (0x7f >> length);
	for (std::size_t i = 1; i < length; i++)
		character = character << 6 | (text[i] & 0x3f);
	text.remove_prefix(length);
	return character;
}

char32_t ReadCharacter(const Place &place, const std::string &word) {
	std::string_view text = word;
	// The word `space` is not decoded, so its text stays full; the check below has to let it pass.
	const char32_t character = word == "space" ? ' ' : NextCharacter(place, text);
	if (character != ' ' && !text.empty())
		Fail(place, "'" + word + "' is more than one letter");
	return character;
}

// The first row with a dot, and the row after the last one.
std::pair<int, int> RowsOf(const Grid &grid) {
	// Cells lie row by row: with 5 columns, dots from index 12 to 33 give {2, 7}. A blank grid
	// gives an empty range.
	const std::size_t first = grid.cells.find('#'), last = grid.cells.rfind('#');
	if (first == std::string::npos)
		return {0, 0};
	return {static_cast<int>(first) / grid.width, static_cast<int>(last) / grid.width + 1};
}

Grid EmptyGrid(int width, int height) {
	return {width, height, std::string(static_cast<std::size_t>(width) * height, '.')};
}

void CopyDots(const Grid &from, Grid &to, int left, int top) {
	for (int y = 0; y < from.height; y++)
		for (int x = 0; x < from.width; x++)
			if (from.Get(x, y) == '#')
				to.Set(left + x, top + y, '#');
}

} // namespace

void Letters::Read(const Line &head, std::span<const Line> rows) {
	const bool isMark = head.words[0] != "letters";
	// Letters have one grid per word; a mark has a single grid that its words share.
	const std::size_t columns = isMark ? 1 : head.words.size() - 1;
	std::vector<Grid> grids;
	for (std::size_t column = 0; column < columns; column++) {
		std::vector<Line> cells;
		for (const Line &row : rows) {
			if (row.words.size() != columns)
				Fail(
					row.place, std::to_string(row.words.size()) + " grids for " + std::to_string(columns) + " letters");
			if (row.words[column].find_first_not_of(".#") != std::string::npos)
				Fail(row.place, "letters are made of '.' and '#'");
			cells.push_back({row.place, {row.words[column]}});
		}
		grids.push_back(ReadGrid(head, cells));
		// Bdf packs a row of dots into one byte, so a ninth column would have no bit.
		if (grids.back().width > 8)
			Fail(head.place, "a letter is at most 8 dots wide");
	}
	// A mark below has 2 rows; one above has 3, since Compose keeps a blank row under it. A letter
	// takes 7 rows to reach the baseline and at most 9 with a descender.
	const int rowCount = grids[0].height;
	if (isMark ? rowCount > (head.words[0] == "below" ? height - lineRow : capitalRow - 1)
			   : rowCount < lineRow - capitalRow || rowCount > height - capitalRow)
		Fail(head.place, std::to_string(rowCount) + " rows do not fit into the line");
	for (std::size_t i = 1; i < head.words.size(); i++) {
		if (isMark) {
			// The base letter may still be unread, so it is not looked up here.
			_marks.push_back({head.place, head.words[i], grids[0], head.words[0] == "below"});
			continue;
		}
		Grid letter = EmptyGrid(grids[i - 1].width, height);
		CopyDots(grids[i - 1], letter, 0, capitalRow);
		Add(head.place, head.words[i], std::move(letter));
	}
}

void Letters::Add(const Place &place, const std::string &word, Grid letter) {
	if (!_letters.emplace(ReadCharacter(place, word), std::move(letter)).second)
		Fail(place, "letter '" + word + "' is drawn twice");
}

void Letters::Compose() {
	for (const Mark &mark : _marks) {
		std::string_view marked = mark.word;
		// For `AÁ` this leaves `Á` in marked. The base may itself be composed, if its mark came
		// earlier.
		const auto found = _letters.find(NextCharacter(mark.place, marked));
		if (found == _letters.end() || marked.empty())
			Fail(mark.place, "'" + mark.word + "' is no letter that somebody has drawn, and what it becomes");
		const Grid &letter = found->second;
		const int width = std::max(letter.width, mark.grid.width);
		Grid composed = EmptyGrid(width, height);
		CopyDots(letter, composed, (width - letter.width) / 2, 0);
		// Over a capital that starts in row 4, a mark of 2 rows starts in row 1 and row 3 stays
		// blank. A lower letter draws its mark down with it.
		const int top = mark.isBelow ? lineRow : RowsOf(letter).first - 1 - mark.grid.height;
		CopyDots(mark.grid, composed, (width - mark.grid.width) / 2, top);
		Add(mark.place, std::string(marked), std::move(composed));
	}
	// A second call would otherwise add the same letters again and fail.
	_marks.clear();
}

Picture Letters::Draw(const Place &place, std::string_view text, Color color) const {
	std::vector<std::vector<const Grid *>> lines(1);
	if (text.empty())
		for (const auto &[character, letter] : _letters) {
			if (lines.back().size() == 26)
				lines.emplace_back();
			lines.back().push_back(&letter);
		}
	while (!text.empty()) {
		const std::string_view rest = text;
		const char32_t character = NextCharacter(place, text);
		const auto letter = _letters.find(character == '_' ? ' ' : character);
		if (letter == _letters.end())
			Fail(place, "nobody has drawn the letter '" + std::string(rest.substr(0, rest.size() - text.size())) + "'");
		lines.back().push_back(&letter->second);
	}
	int width = 0;
	for (const auto &line : lines) {
		// The last letter also gets a blank column on its right: widths 5 and 3 make 6 + 4 = 10
		// pixels.
		int lineWidth = 0;
		for (const Grid *letter : line)
			lineWidth += letter->width + 1;
		width = std::max(width, lineWidth);
	}
	Picture picture(width, height * static_cast<int>(lines.size()));
	for (std::size_t line = 0; line < lines.size(); line++) {
		int left = 0;
		for (const Grid *letter : lines[line]) {
			for (int y = 0; y < height; y++)
				for (int x = 0; x < letter->width; x++)
					if (letter->Get(x, y) == '#')
						picture.Set(left + x, static_cast<int>(line) * height + y, color);
			left += letter->width + 1;
		}
	}
	return picture;
}

std::string Letters::Bdf() const {
	const auto line = [](const char *format, auto... numbers) {
		char text[96];
		std::snprintf(text, sizeof text, format, numbers...);
		return std::string(text) + '\n';
	};
	int widest = 0;
	for (const auto &[character, letter] : _letters)
		widest = std::max(widest, letter.width);
	std::string text =
		"STARTFONT 2.1\nFONT -forge-letters-medium-r-normal--10-100-72-72-p-50-iso10646-1\nSIZE 10 72 72\n";
	text += line("FONTBOUNDINGBOX %d %d 0 %d", widest, height, lineRow - height);
	// The 4 counts the two properties here and the two in the next statement.
	text += line("STARTPROPERTIES 4\nFONT_ASCENT %d\nFONT_DESCENT %d", 8, height - lineRow);
	text += "CHARSET_REGISTRY \"ISO10646\"\nCHARSET_ENCODING \"1\"\nENDPROPERTIES\n";
	text += line("CHARS %d", static_cast<int>(_letters.size()));
	for (const auto &[character, letter] : _letters) {
		const auto [top, end] = RowsOf(letter);
		text +=
			line("STARTCHAR U+%04X\nENCODING %u", static_cast<unsigned>(character), static_cast<unsigned>(character));
		// SWIDTH counts thousandths of the 10 point size, so an advance of 6 pixels is 600. The
		// added pixel is the gap that Draw leaves too.
		text += line("SWIDTH %d 0\nDWIDTH %d 0", (letter.width + 1) * 100, letter.width + 1);
		// The offset is measured from the baseline: a letter ending before row 11 gets 0, a
		// descender ending before row 13 gets -2. A blank letter has height 0 and no bitmap rows.
		text += line("BBX %d %d 0 %d\nBITMAP", letter.width, end - top, end > top ? lineRow - end : 0);
		for (int y = top; y < end; y++) {
			// The leftmost dot is the highest bit: `#.#` becomes A0.
			unsigned row = 0;
			for (int x = 0; x < letter.width; x++)
				row |= (letter.Get(x, y) == '#') << (7 - x);
			text += line("%02X", row);
		}
		text += "ENDCHAR\n";
	}
	return text + "ENDFONT\n";
}

} // namespace forge
