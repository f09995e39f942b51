/*
 * Draws a tree crown as tone characters from a list of ellipses. The constructor checks all
 * numbers once, so that Grow can divide by the radii. Grow first shades each ellipse and notes
 * which one is in front at each pixel, then uses those notes to add dark gaps and snow.
 */
#include "Grid.h"

#include <cmath>

namespace forge {

// Unsigned arithmetic wraps around, so negative arguments are fine too. The low 16 bits divided by
// 65536 give at most 65535/65536, which stays below 1.
double Hash(int x, int y, int seed) {
	std::uint32_t n = 374761393u * static_cast<std::uint32_t>(x) + 668265263u * static_cast<std::uint32_t>(y) +
		3u * 2147483647u * static_cast<std::uint32_t>(seed);
	n = (n ^ (n >> 13)) * 1274126177u;
	return ((n ^ (n >> 16)) & 65535) / 65536.0;
}

Crown::Crown(const Line &head, std::span<const Line> rows)
	: _width(ToInt(head.place, head.Word(2, "width"))), _height(ToInt(head.place, head.Word(3, "height"))),
	  _seed(ToInt(head.place, head.Word(4, "seed"))), _noise(ToNumber(head.place, head.Word(5, "noise"))) {
	if (_width < 1 || _height < 1 || _width > 512 || _height > 512)
		Fail(head.place, "a crown is 1 to 512 pixels wide and high");
	for (const Line &row : rows) {
		if (row.words.size() != 4)
			Fail(row.place, "an ellipse is CX CY RX RY");
		const auto number = [&row](int i) { return ToNumber(row.place, row.words[i]); };
		_ellipses.push_back({number(0), number(1), number(2), number(3)});
		if (_ellipses.back().width <= 0 || _ellipses.back().height <= 0)
			Fail(row.place, "an ellipse needs radii above 0");
	}
	if (_ellipses.empty())
		Fail(head.place, "a crown needs ellipses");
}

Grid Crown::Grow(int seed, bool snow) const {
	Grid grid{_width, _height, std::string(static_cast<std::size_t>(_width) * _height, '.')};
	// Which ellipse is in front at each pixel, -1 for none.
	std::vector<int> front(grid.cells.size(), -1);
	// Later ellipses overwrite earlier ones, so a higher index means further in front.
	for (int i = 0; i < static_cast<int>(_ellipses.size()); i++) {
		const Ellipse &ellipse = _ellipses[i];
		for (int y = 0; y < _height; y++)
			for (int x = 0; x < _width; x++) {
				const double u = (x + 0.5 - ellipse.x) / ellipse.width;
				const double v = (y + 0.5 - ellipse.y) / ellipse.height;
				const double angle = std::atan2(v, u);
				// The rim waves between 0.88 and 1.12 of the radius. Whole numbers of waves, 7 and
				// 11, make it close without a seam where the angle jumps from pi to -pi.
				const double rim = 1 + 0.07 * std::sin(7 * angle + 2.1 * i + seed) + 0.05 * std::sin(11 * angle + i);
				const double q = std::sqrt(u * u + v * v) / rim;
				if (q > 1)
					continue;
				// Light comes from the upper left, as y grows downwards. The middle of an ellipse
				// has 0.5 + 0.27 = 0.77 before noise and height are counted, which is tone 4. The
				// noise is shared by two neighbouring pixels, shifted by one in odd rows like
				// bricks.
				const double light = 0.5 + 0.5 * (-0.5 * u - 0.68 * v + 0.54 * std::sqrt(1 - q * q)) +
					_noise * (Hash((x + y % 2) / 2, y, seed + i) - 0.5) - 0.05 * ellipse.y / _height;
				const int tone = light < 0.30 ? 1 : light < 0.50 ? 2 : light < 0.74 ? 3 : light < 0.90 ? 4 : 5;
				grid.Set(x, y, ToneCell(0, tone));
				front[y * _width + x] = i;
			}
	}
	// Without dark gaps between the ellipses, the crown looks like a balloon.
	const Grid lit = grid;
	const auto frontAt = [&](int x, int y) { return y < 0 || y >= _height ? -1 : front[y * _width + x]; };
	for (int y = 0; y < _height; y++)
		for (int x = 0; x < _width; x++) {
			const int own = frontAt(x, y);
			if (own < 0)
				continue;
			const char cell = lit.Get(x, y);
			// Darkens a pixel right below an ellipse further in front, or right above an empty
			// one. The last row is exempt, since frontAt gives -1 outside the grid. This comes
			// before the snow, so snow never fills a gap.
			if (frontAt(x, y - 1) > own || (y + 1 < _height && frontAt(x, y + 1) < 0))
				grid.Set(x, y, '1');
			else if (snow && cell >= '2' && frontAt(x, y - 1) < own)
				grid.Set(x, y, ToneCell(2, 5));
			else if (snow && cell >= '4')
				grid.Set(x, y, ToneCell(2, cell - '0'));
		}
	return grid;
}

} // namespace forge
