/*
 * Converts between the characters of a drawing and pairs of ramp and tone, and reads ramps and
 * grids with checks. FindTone and ToneCell share one table of first letters, so a change there
 * alters both directions and the meaning of existing drawings.
 */
#include "Grid.h"

#include <algorithm>

namespace forge {

namespace {

// The letter of tone 1, for each ramp after the first. Tones 2 to 5 have the next letters of the alphabet.
constexpr std::string_view rampLetters = "aAfFkKpPuU";

} // namespace

Ramp ReadRamp(const Place &place, std::span<const std::string> colors) {
	Ramp ramp;
	if (colors.size() != ramp.size())
		Fail(place, "a ramp has six colours, not " + std::to_string(colors.size()));
	for (std::size_t i = 0; i < ramp.size(); i++)
		ramp[i] = ToColor(place, colors[i]);
	return ramp;
}

std::optional<RampTone> FindTone(char cell) {
	if (cell >= '0' && cell <= '5')
		return RampTone{0, cell - '0'};
	// The first letters are five apart within each case, so no ranges overlap: `c` is tone 3 of
	// ramp 1, and `z` belongs to none.
	for (int i = 0; i < static_cast<int>(rampLetters.size()); i++)
		if (cell >= rampLetters[i] && cell < rampLetters[i] + 5)
			return RampTone{i + 1, cell - rampLetters[i] + 1};
	return std::nullopt;
}

// ToneCell(3, 4) is `f` + 3, which is `i`. The ramp is not checked and has to be 0 to 10.
char ToneCell(int ramp, int tone) {
	return static_cast<char>(ramp == 0 ? '0' + tone : rampLetters[ramp - 1] + std::max(tone, 1) - 1);
}

Grid ReadGrid(const Line &head, std::span<const Line> rows) {
	Grid grid;
	for (const Line &row : rows) {
		const std::string &cells = row.words[0];
		if (row.words.size() > 1)
			Fail(row.place, "a row of a grid has no spaces");
		// The first row sets the width that all later rows must match, because Get and Set find a
		// cell at y * width + x.
		if (grid.height++ == 0)
			grid.width = static_cast<int>(cells.size());
		if (static_cast<int>(cells.size()) != grid.width)
			Fail(row.place,
				"row is " + std::to_string(cells.size()) + " wide, the first one " + std::to_string(grid.width));
		for (const char cell : cells)
			if (cell != '.' && cell != '#' && cell != '*' && cell != '~' && !FindTone(cell))
				Fail(row.place, std::string("unknown character '") + cell + "'");
		grid.cells += cells;
	}
	if (grid.height == 0)
		Fail(head.place, "'" + head.words[0] + "' has no rows");
	return grid;
}

} // namespace forge
